using static Content.Kit;

namespace Content;

/// <summary>The architecture that the three halls of <see cref="Chapter6Map1"/> share.</summary>
static class ArrowGallery
{
    public const float Width = 17, Height = 10;

    /// <summary>How far behind its area's start a hall begins.</summary>
    public const float Porch = 2;

    const float BayMetres = 6;

    /// <summary>Side walls, arches and vault, up to <paramref name="end"/>.</summary>
    public static void BuildNave(Kit kit, float end)
    {
        var length = end + Porch;
        var middle = new Vector3(0, 0, (end - Porch) / 2);
        foreach (var side in Sides) kit.Wall(middle with { X = side * Width / 2 }, length, Height, yaw: 90);
        kit.KilnVault(middle with { Y = Height }, Width, length);
        kit.KilnGable(new(0, Height, end), Width);
        var bays = MathF.Round(length / BayMetres);
        for (var i = 1; i < bays; i++) kit.KilnArch(new(0, 0, i * length / bays - Porch), Width - 1, Height);
    }

    /// <summary>A stretch of floor from wall to wall or, if it is narrower, between two trenches.</summary>
    public static void BuildFloor(Kit kit, float from, float to, float width = Width)
    {
        var z = (from + to) / 2;
        kit.Floor(new(0, 0, z), width, to - from);
        if (width >= Width) return;
        foreach (var side in Sides)
        {
            kit.FireTrench(new(side * (width + Width) / 4, 0, z), (Width - width) / 2, to - from);
            kit.Railing(new(side * (width / 2 - 0.1f), 0, from), new(side * (width / 2 - 0.1f), 0, to), height: 0.7f);
        }
    }

    /// <summary>A drawn golden bow that lies level under the vault, with its arrow pointing down the hall.</summary>
    public static void HangBow(Kit kit, Vector3 at) => kit.AddShell(at, yaw: 0, m =>
    {
        Vector3[] limb = [new(0, 0, 1.6f), new(1.8f, 0, 1.5f), new(3.8f, 0, 0.6f), new(5.4f, 0, -0.9f), new(6.4f, 0, -0.8f)];
        var nock = new Vector3(0, 0, -4.6f);
        foreach (var side in Sides)
        {
            var half = Array.ConvertAll(limb, p => p with { X = side * p.X });
            m.Lacquer(Palette.Gold, 0.35f).Tube(half, 0.24f).Tube([half[2], half[2] + Vector3.UnitY * 10], 0.04f, 4);
            m.Paper(KilnShapes.Porcelain, 0.5f).Tube([half[^1], nock], 0.05f, 4);
            m.Lacquer(Palette.Red, 0.3f)
                .Beam(nock + new Vector3(side * 0.3f, 0, 0.2f), nock + new Vector3(side * 0.2f, 0, 1.8f), new(0.5f, 0.06f));
        }
        m.Lacquer(Palette.Red, 0.3f).Tube([new(-0.7f, 0, 1.6f), new(0.7f, 0, 1.6f)], 0.32f);
        m.Lacquer(Palette.Gold, 0.35f).Tube([nock, new(0, 0, 4.6f)], 0.1f).At(0, 0, 4.6f, new Vector3(90, 0, 0)).Cone(4, 0.5f, 1.6f);
    });

    /// <summary>The wall that ends a hall, and its door.</summary>
    public static SceneObject BuildExit(AreaBuilder area, float z) => area.KeepOpen(area.Kit.PortalWall(new(0, 0, z), Width, Height));

    /// <summary>An arrow target on a corbel above the door at <paramref name="z"/>.</summary>
    public static ArrowTarget BuildHighLock(Kit kit, float z, params SceneObject[] opens)
    {
        var foot = new Vector3(0, 6.3f, z - 1.3f);
        kit.AddStaticMesh(kit.Put("Corbel", foot + new Vector3(0, -0.9f, 0.5f)), m =>
        {
            m.Lacquer(Palette.Gold).Lathe(8, new(0.1f, 0), new(1.1f, 0.6f), new(1.4f, 0.75f), new(1.4f, 0.9f));
            KilnShapes.AddLancet(m.Paper(Palette.Ink).At(0, 0.9f, 0.5f), width: 3, height: 3.7f);
        });
        var target = kit.ArrowTarget(foot, yaw: 0, opens);
        kit.AddLight(kit.Put("LockLight", foot - Vector3.UnitZ * 2), height: 2);
        return target;
    }
}
