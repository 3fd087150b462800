using static Content.Chapter2Map4;

namespace Content;

/// <summary>
/// Twist: the balls come from the partner's panel, where she stands right in front of the pad. She has to be moved before each shot,
/// unless the player thinks of fetching both balls at once.
/// </summary>
static class FiringLine
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Vault(new(0, 0, -2), AlleyWidth, length: 45);
        kit.VaultEnd(new(0, 0, 43), AlleyWidth);
        kit.JarRow(-AlleyWidth / 2, (0.5f, 3.6f), (20.5f, 5), (25.4f, 3), (35.5f, 4), (40.4f, 5));
        kit.JarRow(AlleyWidth / 2, (0.5f, 2.4f), (20.5f, 3.4f), (25.4f, 4.6f), (35.5f, 4), (40.4f, 5));

        var pad = area.BallPad(new(0, 0, 7));
        RefuseToFireAtPartner(pad);
        SceneObject[] balls = [area.Ball(default, "FirstBall"), area.Ball(default, "SecondBall")];
        var dispenser = kit.Dispenser(new(-5.6f, 0, 10), yaw: -90, balls);
        var line = kit.GlowLine(dispenser, new(0.9f, 0, 14), new(0.9f, 0, 12.3f), new(-1.2f, 0, 12.3f), new(-2.5f, 0, 10.8f));

        // She gets off a metre from the seal, towards the console: on the line of fire.
        var panel = kit.Panel(new(-1, 0, 14), yaw: 90, activeSeconds: 0.5f, line);
        kit.Put("FiringLine", new(0, 0.012f, 8.5f), 0, o => kit.AddStaticMesh(o, m =>
        {
            for (var z = 0.5f; z < 11; z += 1.2f)
                m.Paper(Palette.Red, 0.3f).At(0, 0.02f, z).Face(new(-0.3f, 0, 0), new(0, 0, 0.6f), new(0.3f, 0, 0));
        }));
        area.Marker("Aside", new(3.6f, 0, 11));

        kit.CrackedJar(new(0, 0, 22), height: 3.6f).Named("FrontJar");
        var lastJar = area.StoppedArch(z: 28, AlleyWidth).Named("ArchJar");

        bool HasBall() => balls[0].Active || balls[1].Active;
        kit.PanelHints(new(0, 1, 13), size: new(AlleyWidth, 4, 28), panel, "VO_P0001_HintFiringLine",
            isNeeded: () => lastJar.IsIn("Off") && !HasBall());
        area.Hint("VO_P0001_HintMoveMe", afterSeconds: 25, when: () => HasBall() && IsInLineOfFire(pad));
        area.Hint("VO_P0001_HintPad", afterSeconds: 40, when: () => HasBall() && !IsInLineOfFire(pad), about: "LaunchPad");

        foreach (var side in Kit.Sides) kit.Lantern(new(side * 2.4f, 0, 39.6f));
        area.EndAtGoal(new(0, 0, 38));
    }

    static bool IsInLineOfFire(LaunchPad pad)
    {
        const float HalfWidthMetres = 1.2f;
        var partner = pad.Transform.PointToLocal(Partner.Instance.Transform.Position);
        return partner.Z > 0 && MathF.Abs(partner.X) < HalfWidthMetres;
    }

    /// <summary>While she is in the line of fire, the drum only makes her cry out.</summary>
    static void RefuseToFireAtPartner(LaunchPad pad) => pad.Button._OnActivate = () =>
    {
        if (pad.Load == null || !IsInLineOfFire(pad))
        {
            pad.Fire();
            return;
        }

        BossSound.Play("SE_MAP_PAD_EMPTY", pad.Transform);
        PartnerLines.SayInBackground("VO_P0001_DontFire", PartnerLines.Answer(() => IsInLineOfFire(pad)));
    };
}
