namespace Content;

/// <summary>A long vault lined with jars. Launch pads fire balls at the cracked ones.</summary>
public static class Chapter2Map4
{
    internal const float AlleyWidth = 12, HallWidth = 22;

    /// <summary>An arch that a cracked jar fills.</summary>
    const float OpeningWidth = 3.6f, OpeningHeight = 5;

    static readonly CisternStyle Style = new() { Paving = CisternStyle.AddBricks };

    public static readonly MapRecipe Recipe = new("Ch2_Map4", JarAlley.Build, JarHall.Build, FiringLine.Build)
    {
        SunYawDegrees = 205,
        SunElevationDegrees = 52,
        IsIndoors = true,
        Palette = palette => palette with { Stone = Color.Hex("#86706A"), Clay = Color.Hex("#B9814F"), Style = Style },
        Weather = weather => weather with
        {
            SkyTop = Color.Hex("#33262E"),
            SkyHorizon = Color.Hex("#6E5A58"),
            Fog = Color.Hex("#4A3434D0"),
            SunColor = Color.Hex("#FFDDB0") * 0.8f,
        },
    };

    /// <summary>A wall across the vault whose passage is stopped by a cracked jar, which is returned.</summary>
    internal static SceneObject StoppedArch(this AreaBuilder area, float z, float width, params SceneObject[] opens)
    {
        area.Kit.VaultEnd(new(0, 0, z), width, OpeningWidth, OpeningHeight);
        return area.KeepOpen(area.Kit.CrackedJar(new(0, 0, z), OpeningHeight - 0.1f, opens));
    }

    /// <summary>A ball that respawns when it is lost, which includes lying out of sight on top of a jar.</summary>
    /// <remarks>It is gone in a saved game that resumes further on, where it would serve for the next pad.</remarks>
    internal static SceneObject Ball(this AreaBuilder area, Vector3 at, string name)
    {
        area.Bounds = Bounds.Empty.With(new Vector3(-HallWidth / 2, -1, -5)).With(new Vector3(HallWidth / 2, 2.4f, 45));
        var ball = area.Kit.Ball(at).Named(name);
        ball.Add(new Respawner { Area = area });
        return area.RemoveOnceCleared(ball);
    }

    /// <summary>A launch pad that takes only the balls of its own area, each of which is needed there.</summary>
    internal static LaunchPad BallPad(this AreaBuilder area, Vector3 at, float yaw = 0)
    {
        var pad = area.Kit.LaunchPad(at, yaw);
        pad.Accepts = load => load.Get<Respawner>()?.Area == area;
        return pad;
    }

    /// <summary>Jars against a side wall, each with its z and height; <paramref name="wallX"/> is negative for the left wall.</summary>
    internal static void JarRow(this Kit kit, float wallX, params ReadOnlySpan<(float Z, float Height)> jars)
    {
        foreach (var (z, height) in jars) kit.Jar(new(wallX - MathF.Sign(wallX) * (height * JarPiece.Belly * 0.8f + 0.2f), 0, z), height);
    }
}
