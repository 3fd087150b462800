using static Content.Chapter6Map6;

namespace Content;

/// <summary>The scenes before and after the fight with the Rival. He comes close for both, so that his face can be read.</summary>
static class RivalScenes
{
    static readonly Vector3 Near = new(0, 0, 8), InKiln = new(0, 0.6f, KilnHall.DoorZ + 2.5f);

    /// <summary>Where he sinks down, behind the rubble of the middle bow stand.</summary>
    static readonly Vector3 BeatenAt = new(0, 0, 10.2f);

    static readonly Vector3 PartnerAt = new(1.5f, 0, 2.6f), FettersAt = new(2.4f, 0, 2.2f);

    /// <summary>He turns from the kiln's open door, which shuts, and comes to answer her.</summary>
    public static void WriteEntrance(StoryScript s, BossRival rival, KilnDoorLeaves door)
    {
        var voice = rival._Model.VocalizationController!;
        var start = Home + Vector3.UnitZ * 2;
        rival.Transform.LocalPose = new Pose(start, Quaternion.Identity);
        door.SetOpen(0.5f);

        s.PlacePartner(PartnerAt, FettersAt).LookAt(rival.BodyCenterTransform.Object).Wait(0.8f)
            .Say("VO_RIVAL_LetGo_01", pose: "VoAction_Resolve", Mood.Angry, Mood.Sad);
        s.Sound("SE_BOSS_06_MOTION_STAGE3_MOVEMENT")
            .Animate(1.6f, t => door.SetOpen(0.5f * (1 - t)))
            .Animate(1.6f, t => rival.Transform.LocalRotation = Maths.Euler(0, 180 * t, 0))
            .Wait(0.9f).Animate(2.4f, t => rival.Transform.LocalPosition = Vector3.Lerp(start, Near, t))
            .Do(() => rival.LookAtSystem!.SetLookAt("Rival:Scene", BossTarget.Player, LookAtSystem.LayerName.Base)).Wait(2.4f);
        s.Pose("Talk", 2.6f, rival.Animator).Say(voice, "VO_SABI_NeverFell_01", Mood.Angry, Mood.Stern)
            .Say(voice, "VO_SABI_NoSeam_01", Mood.Stern, Mood.Happy);
        s.Animate(2, t => rival.Transform.LocalPosition = Vector3.Lerp(Near, Home, t)).Wait(2.1f).Do(() =>
        {
            door.SetOpen(0);
            rival.Transform.LocalPose = new Pose(Home, BossRival.FacingArena);
        });
    }

    /// <summary>His sphere is gone, and he hangs in the air as after the fight.</summary>
    public static void ShowBeaten(BossRival rival)
    {
        rival.BodyCenterTransform.Find("Mirror")!.Object.SetActive(false);
        rival._ArrowShield.Object.SetActive(false);
        rival.DisableBodyColliders();
        rival.Animator.Play("beaten");
    }

    /// <summary>Beaten, he rises and drifts backwards into the kiln's fire.</summary>
    public static void WriteExit(StoryScript s, BossRival rival, KilnDoorLeaves door)
    {
        const float FlightSeconds = 5;
        var voice = rival._Model.VocalizationController!;
        s.Sequence.Signal(0, () =>
        {
            rival.Transform.LocalPose = new Pose(BeatenAt, BossRival.FacingArena);
            // It stands open in a game that was resumed after the fight.
            door.SetOpen(0);
        });

        var sabi = rival.BodyCenterTransform.Object;
        s.PlacePartner(PartnerAt, FettersAt).LookAt(sabi).Wait(0.8f)
            .LookAt(null, delay: 0.6f).Say("VO_RIVAL_Mend_01", pose: "VoAction_Offer", Mood.Sad, Mood.Happy)
            .LookAt(sabi).Say(voice, "VO_SABI_FireMyself_01", Mood.Sad, Mood.Resolved);
        s.Sequence.Signal(s.Time, () => rival.Animator.SetTrigger("Ascend"));
        s.Sound("SE_BOSS_06_MOTION_STAGE3_MOVEMENT").Animate(3, door.SetOpen).Wait(1)
            .Animate(FlightSeconds, t => rival.Transform.LocalPosition = Vector3.Lerp(BeatenAt, InKiln, t));
        var arrival = s.Time + FlightSeconds;
        s.Sequence.Command(rival, arrival - 0.8f, "FormChangeStart").Command(rival, arrival + 0.6f, "FormChangeHide");
        s.Wait(1).Say("VO_RIVAL_Wait_01", pose: "VoAction_Surprised", Mood.Surprised, Mood.Afraid)
            .Wait(MathF.Max(arrival - 0.8f - s.Time, 0))
            .Sound("SE_BOSS_06_MOTION_FALTER").Wait(2.4f);
    }

    /// <summary>Calls back with a value that eases from 0 to 1, while the script goes on.</summary>
    static StoryScript Animate(this StoryScript s, float seconds, Action<float> apply)
    {
        s.Sequence.Track<CurveTrack>().At(s.Time, seconds, new CurveClip(Curve.Ease(0, 0, seconds, 1), apply));
        return s;
    }
}
