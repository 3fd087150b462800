using static Content.KilnShapes;
using static Content.Kit;
using static Engine.Maths;

namespace Content;

/// <summary>Arrangements of walls that enclose a hall.</summary>
public static class KilnWallPieces
{
    const float DoorWidth = 3, DoorHeight = 3.2f, JambsMetres = 0.4f;

    /// <summary>The shut door by which the two came in, against the wall behind a map's start.</summary>
    public static void WayIn(this Kit kit, Vector3 wall) => kit.Door(wall + Vector3.UnitZ * 0.3f, DoorWidth, DoorHeight).Named("WayIn");

    /// <summary>A wall along x with a door in its middle. Returns the door.</summary>
    public static SceneObject PortalWall(this Kit kit, Vector3 at, float width, float height, float yaw = 0)
    {
        var wall = kit.Within("PortalWall", at, yaw);
        wall.FlankingWalls(default, from: (DoorWidth + JambsMetres) / 2, to: width / 2, height);
        wall.Wall(Vector3.UnitY * DoorHeight, DoorWidth + JambsMetres, height - DoorHeight);
        return kit.Door(at, DoorWidth, DoorHeight, yaw);
    }

    /// <summary>
    /// The walls of a regular polygon, with a pier at each corner. Side 0 lies towards +Z, <paramref name="distance"/> from the centre,
    /// and the sides are counted clockwise; those listed in <paramref name="without"/> are left out. A side that another room has built
    /// already, with the piers at its ends, is the <paramref name="sharedSide"/>. Returns the width of a side.
    /// </summary>
    public static float Rotunda(
        this Kit kit, Vector3 at, float distance, float height, int sides, int? sharedSide = null, params int[] without)
    {
        var width = 2 * distance * MathF.Tan(MathF.PI / sides);
        for (var i = 0; i < sides; i++)
        {
            var yaw = i * 360f / sides;
            if (i != sharedSide && !without.Contains(i)) kit.Wall(at + Polar(yaw, distance), width, height, yaw);
            if (i == sharedSide || i + 1 == sharedSide) continue;
            kit.AddStaticMesh(kit.Put("Pier", at + Polar(yaw + 180f / sides, distance / MathF.Cos(MathF.PI / sides))), m => m
                .Lacquer(Palette.Ink).Prism(8, 0.5f, 0.9f, 0.06f)
                .Lacquer(Porcelain * 0.85f).Prism(8, 0.4f, height)
                .Lacquer(Palette.Gold).At(0, height - 0.2f, 0).Prism(8, 0.56f, 0.35f, 0.06f));
        }
        return width;
    }

    /// <summary>Closes the end of a <see cref="KilnRoofPieces.KilnVault"/>, with a rose window in the shape of the emblem.</summary>
    public static SceneObject KilnGable(this Kit kit, Vector3 at, float width, float yaw = 0) =>
        kit.Put("KilnGable", at, yaw, o => kit.AddDynamicMesh(o, m =>
        {
            var rise = width * ArchRise;
            foreach (var side in Sides)
            {
                AddLancet(m.From(default, new Vector3(0, 90 + 90 * side, 0)).Paper(Brick * 0.85f), width + 0.6f, rise * 1.08f);
                m.Paper(Ember, 0.8f).At(0, rise * 0.42f, 0, FaceFront).Prism(16, width * 0.17f, 0.05f);
                SpiritShapes.AddRing(m.Lacquer(Porcelain), width * 0.18f, 0.3f, width * 0.025f, 16);
                Emblem.AddEmblem(m, new Vector3(0, rise * 0.42f, -0.2f), width * 0.3f);
            }
        }).CastsShadow = false);
}
