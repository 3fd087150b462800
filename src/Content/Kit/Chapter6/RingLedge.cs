using static Content.KilnShapes;

namespace Content;

public static class RingLedgePiece
{
    const float RiserHeight = 0.2f, LevelSegmentDegrees = 10;

    /// <summary>A ledge lower than this is built up from the floor, since nobody could stand below it.</summary>
    const float SolidBelowMetres = 3.2f, SlabMetres = 0.7f;

    /// <summary>
    /// A ledge or stair that curves clockwise round the kit's origin, between two radii. <paramref name="from"/> and
    /// <paramref name="to"/> are the yaw and the height of its ends.
    /// </summary>
    public static void RingLedge(this Kit kit, float inner, float outer, (float Yaw, float Y) from, (float Yaw, float Y) to)
    {
        var rise = to.Y - from.Y;
        var count = (int)MathF.Round(rise > 0 ? rise / RiserHeight : (to.Yaw - from.Yaw) / LevelSegmentDegrees);
        var degrees = (to.Yaw - from.Yaw) / count;
        for (var i = 0; i < count; i++)
        {
            var top = from.Y + rise * (i + 1) / count;
            var depth = top < SolidBelowMetres ? top : SlabMetres;
            var tone = i % 2 == 0 ? 1.3f : 1.05f;
            kit.PutStoneGround("RingLedge", Vector3.UnitY * top, from.Yaw + i * degrees, o =>
            {
                o.Add(new HullCollider { Mesh = new MeshBuilder().With(m => AddWedge(m, inner, outer, 0, -depth)).Build("Ledge") });
                kit.AddStaticMesh(o, m =>
                {
                    AddWedge(m.Lacquer(kit.Palette.Ground * tone), inner + 0.3f, outer, 0, -0.1f);
                    AddWedge(m.Lacquer(Porcelain * 0.7f), inner - 0.05f, inner + 0.3f, 0.02f, -0.1f);
                    AddWedge(m.Paper(kit.Palette.Clay * 0.85f * tone), inner + 0.05f, outer, -0.1f, -depth);
                });
            });
        }

        void AddWedge(MeshBuilder m, float near, float far, float top, float bottom) =>
            AddRevolved(m, [new(near, top), new(far, top), new(far, bottom), new(near, bottom)], segments: 1, toYaw: degrees);
    }
}
