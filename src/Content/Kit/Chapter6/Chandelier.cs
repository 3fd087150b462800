using static Content.KilnShapes;
using static Engine.Maths;

namespace Content;

public static class ChandelierPiece
{
    /// <summary>Tiers of hoops set with oil lamps. The position is the centre of the lowest and smallest one.</summary>
    public static void Chandelier(this Kit kit, Vector3 at, float radius, float drop) => kit.AddShell(at, yaw: 0, m =>
    {
        const int Tiers = 3;
        const float TierMetres = 1.3f;
        for (var tier = 0; tier < Tiers; tier++)
        {
            var hoop = radius * (tier + 1) / Tiers;
            var count = (int)(hoop * 4.4f);
            SpiritShapes.AddRing(m.Lacquer(Palette.Gold, 0.3f).At(0, tier * TierMetres, 0), hoop, 0.14f, 0.12f, 2 * count);
            for (var i = 0; i < count; i++)
            {
                var lamp = Polar(i * 360f / count, hoop, tier * TierMetres + 0.05f);
                m.Lacquer(Porcelain, 0.4f).At(lamp).Lathe(6, new(0, 0), new(0.38f, 0.32f));
                m.Paper(Flame, 0.9f).Lathe(4, new(0.17f, 0.32f), new(0, 0.95f));
            }
        }
        m.Lacquer(Palette.Gold, 0.3f).At(0, 0, 0);
        for (var yaw = 45; yaw < 360; yaw += 90)
            m.Tube([Polar(yaw, radius / Tiers), Polar(yaw, radius, (Tiers - 1) * TierMetres), Vector3.UnitY * drop], 0.04f, 4);
    });
}
