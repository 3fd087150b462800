namespace Content;

public static class GlowWormsPiece
{
    /// <summary>Swarms of glow-worms that hang in beaded threads from the roof, in a disc around the position.</summary>
    public static void GlowWorms(this Kit kit, Vector3 center, float radius) => kit.AddShell(center, 0, m =>
    {
        const int Swarms = 34, Threads = 9;
        for (var swarm = 0; swarm < Swarms; swarm++)
        {
            var middle = Masonry.Polar(swarm * 137.5f, radius * MathF.Sqrt((swarm + 0.5f) / Swarms)) with { Y = m.RandomRange(0, 9) };
            for (var thread = 0; thread < Threads; thread++)
            {
                var tip = middle + new Vector3(m.RandomRange(-5, 5), m.RandomRange(0, 5), m.RandomRange(-5, 5));
                for (var bead = 0; bead < 4; bead++)
                    m.Paper(kit.Palette.Leaf * (1 - 0.2f * bead), glow: 1).At(tip.X, tip.Y + 1.1f * bead, tip.Z)
                        .Lathe(3, new(0, 0), new(0.13f, 0.28f), new(0, 0.8f));
            }
        }
    });
}
