using static Content.KilnShapes;
using static Engine.Maths;

namespace Content;

public static class GlazeFloorPiece
{
    const int Sectors = 24;
    const float RingMetres = 1.7f, HubMetres = 1.2f;

    /// <summary>A round floor of glossy tiles that interlock like petals. The position is the centre of its top.</summary>
    public static SceneObject GlazeFloor(this Kit kit, Vector3 at, float radius) => kit.PutStoneGround("GlazeFloor", at, 0, o =>
    {
        o.Add(new HullCollider { Mesh = new MeshBuilder().At(0, -0.4f, 0).Prism(Sectors, radius, 0.4f).Build("GlazeFloor") });
        kit.AddStaticMesh(o, m =>
        {
            m.Lacquer(kit.Palette.Stone * 0.8f).At(0, -0.4f, 0).Prism(Sectors, radius, 0.385f);
            m.Lacquer(Porcelain * 0.8f).At(0, -0.02f, 0).Prism(Sectors, HubMetres, 0.02f);
            var rings = Math.Max((int)MathF.Round((radius - HubMetres) / RingMetres), 1);
            for (var ring = 0; ring < rings; ring++)
                AddPetals(m, kit.Palette, float.Lerp(HubMetres, radius - 0.2f, (float)ring / rings),
                    float.Lerp(HubMetres, radius - 0.2f, (ring + 1f) / rings), ring);
        });
    });

    static void AddPetals(MeshBuilder m, Palette palette, float inner, float outer, int ring)
    {
        var count = outer < 5 ? Sectors / 2 : outer < 10 ? Sectors : 2 * Sectors;
        var step = 360f / count;
        m.At(0, -0.004f, 0).Lacquer(ring % 2 == 0 ? palette.Ground * 1.25f : palette.Glaze * 1.2f);
        for (var i = 0; i < count; i++)
        {
            var yaw = (i + ring % 2 / 2f) * step;
            m.Face(Polar(yaw - step / 2, inner), Polar(yaw, outer), Polar(yaw + step / 2, inner));
        }
        if (ring % 2 == 0) SpiritShapes.AddFlatRing(m.Lacquer(Palette.Gold).At(0, 0, 0), inner, 0.09f, count);
    }
}
