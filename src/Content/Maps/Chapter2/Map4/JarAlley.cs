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
        kit.JarRow(-AlleyWidth / 2, (-2.4f, 3), (2.5f, 4.4f), (12.5f, 5.2f), (17.5f, 4), (22.5f, 5.4f), (27, 2.4f));
        kit.JarRow(AlleyWidth / 2, (-2.4f, 4), (7.5f, 2.6f), (12.5f, 4.2f), (17.5f, 5.4f), (27.4f, 4.4f));
        kit.Remark(new(0, 1, 4), size: new(AlleyWidth, 4, 18), "VO_P0001_JarAlley");

        area.Ball(new(-1.8f, 0, 7.6f), "Ball");

        // Off the axis, so that it does not hide the jar from the start.
        kit.LaunchPad(new(1.1f, 0, 9), yaw: -3);
        var hint = kit.Hint(new(0, 1, 12), size: new(AlleyWidth, 4, 34), "VO_P0001_HintPad", afterSeconds: 30);
        area.StoppedArch(z: 30, HallWidth, hint);

        // In the one empty bay, on the back of its jar.
        kit.Charger(new(-2.4f, 0, 26.4f), SpiritType.Wind);
        kit.SecretTarget(new(5, 1.2f, 19.9f), id: 1, yaw: 160);
        area.Marker("SecretView", new(1.6f, 0, 24.6f));
        area.EndAt(new(0, 0, 32));
    }
}
