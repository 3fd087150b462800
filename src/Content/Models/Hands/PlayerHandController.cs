using static Content.PlayerHandModel;

namespace Content;

/// <summary>
/// Animator controllers for the player's hands: gripping the device with finger and thumb following the input, open, or holding hands.
/// </summary>
static class PlayerHandController
{
    /// <summary>Curl in degrees at a finger's three joints: flat, around the device's grip, and around another hand.</summary>
    static readonly Vector3 Flat = new(6, 8, 6), Gripping = new(88, 84, 62), Clasping = new(52, 58, 34);

    public static readonly AnimatorController Left = Make(-1), Right = Make(1);

    /// <summary>For the menu hands: a fixed pointing pose.</summary>
    public static readonly AnimatorController LeftPointing = MakePointing(-1), RightPointing = MakePointing(1);

    static AnimatorController MakePointing(int side)
    {
        var controller = new AnimatorController("PointingHand");
        controller.Layer("Hand").State("Point", Pose(p =>
        {
            p.Curl(side, 0, 1, new Vector3(4, 8, 5));
            p.Curl(side, 1, 4, Gripping);
            p.Thumb(side, 4, 6);
        }));
        return controller;
    }

    static AnimatorController Make(int side)
    {
        var controller = new AnimatorController("PlayerHand")
            .Ints("HandMode")
            .Bools("ButtonDown", "ButtonUp", "TriggerDown", "TriggerUp")
            .Floats("ThumbPosX", "ThumbPosY", "IndexFingerPosition", "MiddleFingerPosition");

        var hand = controller.Layer("Hand");
        hand.State("Hold Device", Pose(p => p.Curl(side, 0, 4, Gripping)))
            .To("Open Hand").When("HandMode", 3).Over(0.12f);
        hand.State("Open Hand", Pose(p =>
        {
            p.Curl(side, 0, 1, Vector3.Lerp(Flat, Gripping, CurlAmount(p, "IndexFingerPosition")));
            p.Curl(side, 1, 4, Vector3.Lerp(Flat, Gripping, CurlAmount(p, "MiddleFingerPosition")));
            p.Thumb(side, -10, 12 * CurlAmount(p, "MiddleFingerPosition"));
        }))
            .To("Hold Device").WhenBelow("HandMode", 3).Over(0.1f)
            .To("Hold Hand").WhenAbove("IndexFingerPosition", 0.9f).WhenAbove("MiddleFingerPosition", 0.9f).Over(0.15f);
        hand.State("Hold Hand", Pose(p =>
        {
            p.Curl(side, 0, 4, Clasping);
            p.Thumb(side, -4, 16);
        }))
            .To("Hold Device").WhenBelow("HandMode", 3).Over(0.1f)
            .To("Open Hand").WhenBelow("MiddleFingerPosition", 0.9f).Over(0.15f);

        var index = controller.Layer("Index");
        index.AnyState.To("Free").When("HandMode", 3).Over(0.1f);
        index.State("Touching", Pose(p => p.Curl(side, 0, 1, new Vector3(62, 70, 40))))
            .To("Pulling").When("TriggerDown").Over(0.03f)
            .To("Pointing").When("TriggerUp").Over(0.12f);
        index.State("Pulling", Pose(p => p.Curl(side, 0, 1, new Vector3(74, 84, 52)))).To("Touching").Unless("TriggerDown").Over(0.08f);
        index.State("Pointing", Pose(p => p.Curl(side, 0, 1, new Vector3(30, 16, 10)))).To("Touching").Unless("TriggerUp").Over(0.08f);
        index.State("Free").To("Touching").WhenBelow("HandMode", 3).Over(0.1f);

        var thumb = controller.Layer("Thumb");
        thumb.AnyState.To("Free").When("HandMode", 3).Over(0.1f);
        thumb.State("Stick", Pose(p => p.Thumb(side, 8 * p["ThumbPosY"], 12 * p["ThumbPosX"])))
            .To("Raised").When("ButtonUp").Over(0.12f)
            .To("Near").When("HandMode", 1).Over(0.08f)
            .To("Far").When("HandMode", 2).Over(0.08f);
        thumb.State("Near", Pose(p => p.Thumb(side, p["ButtonDown"] > 0 ? 10 : 4, 14)))
            .To("Raised").When("ButtonUp").Over(0.12f)
            .To("Stick").When("HandMode", 0).Over(0.08f)
            .To("Far").When("HandMode", 2).Over(0.08f);
        thumb.State("Far", Pose(p => p.Thumb(side, p["ButtonDown"] > 0 ? 4 : -2, 14)))
            .To("Raised").When("ButtonUp").Over(0.12f)
            .To("Stick").When("HandMode", 0).Over(0.08f)
            .To("Near").When("HandMode", 1).Over(0.08f);
        thumb.State("Raised", Pose(p => p.Thumb(side, -14, 0))).To("Stick").Unless("ButtonUp").Over(0.08f);
        thumb.State("Free").To("Stick").WhenBelow("HandMode", 3).Over(0.1f);
        return controller;
    }

    static AnimationClip Pose(Action<PoseWriter> pose) => new AnimationClip(1, pose).Looping();

    static void Curl(this PoseWriter p, int side, int from, int to, Vector3 joints)
    {
        for (var finger = from; finger < to; finger++)
            for (var joint = 0; joint < Joints; joint++) p.Rotate(FingerBones[finger][joint], 0, -side * joints[joint]);
    }

    /// <summary>Rotates the thumb, in degrees, down towards the device and in towards the fingers.</summary>
    static void Thumb(this PoseWriter p, int side, float lower, float inwards)
    {
        p.Rotate("Thumb0", lower, -side * inwards);
        p.Rotate("Thumb1", lower);
    }

    static float CurlAmount(PoseWriter p, string finger) => (p[finger] + 1) / 2;
}
