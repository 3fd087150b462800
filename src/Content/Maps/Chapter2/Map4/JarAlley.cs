using static Content.Chapter2Map4;
using static Game.Spirit;

namespace Content;

/// <summary>Introduction: a ball, and a pad that already points at the jar in the arch.</summary>
static class JarAlley
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Vault(new(0, 0, -5), AlleyWidth, length: 35);
        kit.VaultEnd(new(0, 0, -5), AlleyWidth);

        // The first jar on each side touches the end wall: behind it, there is no room for the player and his partner.
        kit.JarRow(-AlleyWidth / 2, (-3.9f, 3), (2.5f, 4.4f), (12.5f, 5.2f), (17.5f, 4), (22.5f, 5.4f), (27, 2.4f));
        kit.JarRow(AlleyWidth / 2, (-3.6f, 4), (7.5f, 2.6f), (12.5f, 4.2f), (17.5f, 5.4f), (27.4f, 4.4f));
        kit.Talk(new(0, 1, 4), size: new(AlleyWidth, 4, 18), "VO_P0001_JarAlley", when: ScreenText.Always, about: "CrackedJar");

        area.Ball(new(-1.8f, 0, 7.6f), "Ball");

        // Seen from the start, the pad and its drum fit between the jar and the partner.
        area.BallPad(new(0.6f, 0, 9), yaw: -1.6f);
        var hint = kit.Hint(new(0, 1, 12), size: new(AlleyWidth, 4, 34), "VO_P0001_HintPad", afterSeconds: 30,
            when: TalkPieces.UntilSolved, about: "LaunchPad");
        area.StoppedArch(z: 30, HallWidth, hint);

        // In the nook behind the one jar that is pulled out from the wall.
        kit.Charger(new(-2.4f, 0, 26.4f), SpiritType.Wind);
        kit.Jar(new(3.1f, 0, 21.4f), height: 3.4f);
        kit.SecretTarget(new(4.9f, 1.2f, 19.7f), id: 1, yaw: 180);
        area.Marker("SecretView", new(4.8f, 0, 24));
        area.EndAt(new(0, 0, 32));
    }
}
