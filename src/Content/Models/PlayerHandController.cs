/*
 * Builds one animator controller per hand, which turns finger and thumb joints according to
 * HandMode, the button and trigger flags and the finger and thumb positions. Three layers work
 * side by side: Hand poses the hand as a whole, while Index and Thumb refine their own digits as
 * long as HandMode is below 3. At 3 both of these go to Free, which has no clip, and leave their
 * digits to the open or clasping pose of Hand. Make wires the states, and its local functions Curl
 * and Thumb mirror the angles by side.
 */
using static Content.PlayerHandModel;

namespace Content;

/// <summary>How the player's hand holds a device, with a finger on the trigger and the thumb where the player's is, and how it opens.</summary>
static class PlayerHandController
{
    /// <summary>Degrees at the three joints of a finger: stretched out, round the grip of a device, and round another hand.</summary>
    static readonly Vector3 Flat = new(6, 8, 6), Gripping = new(88, 84, 62), Clasping = new(52, 58, 34);

    /// <summary>
    /// Stands below the joint angles because static fields are initialised in textual order.
    /// </summary>
    public static readonly AnimatorController Left = Make(-1), Right = Make(1);

    static AnimatorController Make(int side)
    {
        var it = new AnimatorController("PlayerHand")
            .Ints("HandMode")
            .Bools("ButtonDown", "ButtonUp", "TriggerDown", "TriggerUp")
            .Floats("ThumbPosX", "ThumbPosY", "IndexFingerPosition", "MiddleFingerPosition");

        var hand = it.Layer("Hand");
        hand.State("Hold Device", Pose(p => Curl(p, 0, 4, Gripping)))
            .To("Open Hand").When("HandMode", 3).Over(0.12f);
        hand.State("Open Hand", Pose(p =>
        {
            Curl(p, 0, 1, Vector3.Lerp(Flat, Gripping, Closed(p, "IndexFingerPosition")));
            // The middle finger's value drives fingers 1 to 3. At 0 it counts as half closed, so
            // the first joint stands at 6 + (88 - 6) / 2 = 47 degrees.
            Curl(p, 1, 4, Vector3.Lerp(Flat, Gripping, Closed(p, "MiddleFingerPosition")));
            Thumb(p, 20 - 30 * Closed(p, "MiddleFingerPosition"), -35, 0);
        }))
            .To("Hold Device").WhenBelow("HandMode", 3).Over(0.1f)
            .To("Hold Hand").WhenAbove("IndexFingerPosition", 0.9f).WhenAbove("MiddleFingerPosition", 0.9f).Over(0.15f);
        // Entered when both finger values exceed 0.9, but within HandMode 3 only the middle finger
        // falling below 0.9 ends it; the index finger may move freely.
        hand.State("Hold Hand", Pose(p =>
        {
            Curl(p, 0, 4, Clasping);
            Thumb(p, 5, -25, 0);
        }))
            .To("Hold Device").WhenBelow("HandMode", 3).Over(0.1f)
            .To("Open Hand").WhenBelow("MiddleFingerPosition", 0.9f).Over(0.15f);

        var index = it.Layer("Index");
        index.Anywhere.To("Free").When("HandMode", 3).Over(0.1f);
        index.State("Touching", Pose(p => Curl(p, 0, 1, new Vector3(62, 70, 40))))
            .To("Pulling").When("TriggerDown").Over(0.03f)
            .To("Pointing").When("TriggerUp").Over(0.12f);
        index.State("Pulling", Pose(p => Curl(p, 0, 1, new Vector3(74, 84, 52)))).To("Touching").Unless("TriggerDown").Over(0.08f);
        index.State("Pointing", Pose(p => Curl(p, 0, 1, new Vector3(30, 16, 10)))).To("Touching").Unless("TriggerUp").Over(0.08f);
        index.State("Free").To("Touching").WhenBelow("HandMode", 3).Over(0.1f);

        var thumb = it.Layer("Thumb");
        thumb.Anywhere.To("Free").When("HandMode", 3).Over(0.1f);
        thumb.State("Stick", Pose(p => Thumb(p, 8 * p["ThumbPosY"], 12 * p["ThumbPosX"], 0)))
            .To("Raised").When("ButtonUp").Over(0.12f)
            .To("Near").When("HandMode", 1).Over(0.08f)
            .To("Far").When("HandMode", 2).Over(0.08f);
        thumb.State("Near", Pose(p => Thumb(p, p["ButtonDown"] > 0 ? 10 : 4, 14, 0)))
            .To("Raised").When("ButtonUp").Over(0.12f)
            .To("Stick").When("HandMode", 0).Over(0.08f)
            .To("Far").When("HandMode", 2).Over(0.08f);
        thumb.State("Far", Pose(p => Thumb(p, p["ButtonDown"] > 0 ? 4 : -2, 14, 0)))
            .To("Raised").When("ButtonUp").Over(0.12f)
            .To("Stick").When("HandMode", 0).Over(0.08f)
            .To("Near").When("HandMode", 1).Over(0.08f);
        // Returns by way of Stick, from where HandMode 1 or 2 leads on to Near or Far.
        thumb.State("Raised", Pose(p => Thumb(p, -14, 0, 0))).To("Stick").Unless("ButtonUp").Over(0.08f);
        thumb.State("Free").To("Stick").WhenBelow("HandMode", 3).Over(0.1f);
        return it;

        // The poses read parameters and not the time, so the clip's length adds no motion.
        AnimationClip Pose(Action<Posing> pose) => new AnimationClip(1, pose).Looping();

        // Excludes the finger at to. Sideways turns change sign with the hand: 88 degrees become
        // -88 on the right and +88 on the left.
        void Curl(Posing p, int from, int to, Vector3 joints)
        {
            for (var finger = from; finger < to; finger++)
                for (var joint = 0; joint < Joints; joint++) p.Turn(Fingers[finger] + joint, 0, -side * joints[joint], 0);
        }

        void Thumb(Posing p, float lower, float inwards, float roll)
        {
            p.Turn("Thumb0", lower, -side * inwards, roll);
            p.Turn("Thumb1", lower, 0, 0);
        }
    }

    /// <summary>
    /// Maps -1..1 to 0..1 without clamping: -1 gives 0, and 0.9 gives 0.95.
    /// </summary>
    static float Closed(Posing p, string finger) => (p[finger] + 1) / 2;
}
