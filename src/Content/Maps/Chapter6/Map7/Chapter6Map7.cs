using static Content.KilnDome;
using static Game.Spirit;

namespace Content;

/// <summary>
/// The God, in the hearth of the kiln. One charger of each element stands on the ring; the twin for a strong spirit comes from the mobs.
/// </summary>
public static class Chapter6Map7
{
    public static readonly MapRecipe Recipe = new("Ch6_Map7", arena: Kiln)
    {
        SunYawDegrees = 160,
        SunElevationDegrees = 40,
        IsIndoors = true,
        Weather = weather => weather with { SunColor = Color.Hex("#FFE9D2") * 1.15f },
    };

    static readonly Vector3 FettersAt = new(2.5f, 0, 4.6f);

    static readonly GlazeRope.Layout Rope =
        new(Root: At(140, 3.6f, -0.6f), Seized: new(1.4f, 0, 4.6f), Held: new(4.8f, 2.5f, 9.4f), Released: new(3.6f, 0, 5.8f));

    static BossEncounter Kiln(AreaBuilder area)
    {
        var kit = area.Kit;
        KilnDome.Build(kit);
        area.EndAt(Center * 2);
        area.Area._PartnerStartPoint!.LocalPosition = Rope.Seized;
        area.Area._FettersStartPoint!.LocalPosition = FettersAt;
        kit.Charger(At(-160, 9), SpiritType.Fire);
        kit.Charger(At(180, 9), SpiritType.Earth);
        kit.Charger(At(162, 9), SpiritType.Wind);
        // One on the front of the hearth, one between a pile of saggars and the wall.
        kit.SecretTarget(new(-2.66f, 0.45f, 14.14f), id: 1, yaw: 45).Named("Secret1");
        kit.SecretTarget(At(SaggarYaw - 2, SaggarDistance + 0.9f, 1.8f), id: 2, yaw: SaggarYaw + 145).Named("Secret2");
        kit.ShardTrail(At(SaggarYaw - 8, SaggarDistance - 3), At(SaggarYaw - 7, SaggarDistance + 1.6f));
        area.Marker("SecretView1", new(-5, 0, 9));
        area.Marker("SecretView2", At(SaggarYaw - 7, 20));

        var god = GodModel.Build(kit, Center, Rope, area.Area._FettersStartPoint);
        var clay = new ClayFigure(kit.Put("ClayFigure", new(-0.25f, 0, 1.25f)));
        god._MiniBossGod = clay.Object;
        return new BossEncounter(god, Entrance: s => WriteEntrance(s, kit, god), Victory: clay.WriteScene)
        {
            ShowBeaten = () =>
            {
                god.Object.SetActive(false);
                god.Tentacle.Object.SetActive(false);
                clay.Object.SetActive(true);
            },
        };
    }

    /// <summary>The God rises from the fire, and his rope takes her.</summary>
    static void WriteEntrance(StoryScript s, Kit kit, BossGod god)
    {
        var speaker = kit.Put("GodVoice", At(180, 12, 3));
        var voice = speaker.Add(new VocalizationController { SoundAgent = speaker.Add<SoundAgent>() });
        var cue = kit.Graph(m => m.State("Appear", new BossGodStartAppearEvent { BossGodObject = god.Object }), "AppearCue");
        cue.SetActive(false);

        s.Sequence.Signal(0.3f, () => cue.SetActive(true));
        s.PlacePartner(Rope.Seized, FettersAt).LookAt(god._CoreList[^1].Object).Sound("SE_BOSS_06_MOTION_STAGE3_MOVEMENT").Wait(3)
            .Say(voice, "VO_GOD_NoSeam_01");

        var seize = s.Time + 0.8f;
        s.Sequence.Signal(seize, () => god.Tentacle.GetAnimator().SetTrigger("Seize"))
            .Command(god, seize, BossGod.ShowTentacleCommand);
        s.Say(voice, "VO_GOD_LastShard_01").LookAt(null).Say("VO_GOD_LetGo_01", pose: null, Mood.Surprised, Mood.Afraid);

        var faint = seize + GlazeRope.LiftStartSeconds - 0.8f;
        s.Sequence.Signal(faint, () => Partner.Instance.Animator.SetTrigger("Faint"))
            .Signal(faint, () => Partner.Instance.SetFettersChainVisible(false))
            .Track<CommonTracks.BossGodBindPartnerTrack>().At(faint + 0.7f, 0.5f, new BossGodBindPartner { _God = god });
        s.Wait(MathF.Max(seize + GlazeRope.LiftEndSeconds - s.Time, 0)).Do(() =>
        {
            god.Animator.ResetTrigger("Appear");
            god.Tentacle.GetAnimator().ResetTrigger("Seize");
            if (!god.Animator.Current().IsNamed("idle")) god.Animator.Play("idle");
        });
    }
}
