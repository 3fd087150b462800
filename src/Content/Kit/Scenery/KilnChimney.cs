namespace Content;

public static class KilnChimneyPiece
{
    const float Height = 150;

    /// <summary>The end of the journey on the horizon, ahead and a little to the left. It comes nearer with each chapter.</summary>
    public static SceneObject KilnChimney(this Kit kit, int chapter)
    {
        var position = Maths.Polar(-16, 760 - 100 * chapter, height: -30);
        return kit.Put("KilnChimney", position, 0, o => kit.AddDynamicMesh(o, m =>
        {
            m.Paper(Palette.Ink).Lathe(10, new(4, -40), new(46, -6), new(44, 16), new(26, 40), new(12, 52), new(8, Height));
            m.At(0, Height - 2, 0).Lathe(10, new(8, 0), new(12, 4), new(12, 9), new(7, 9));
            m.Paper(Color.Hex("#FF8A4A"), glow: 1).At(0, Height + 7, 0).Cone(7, 6.5f, 16);
            m.At(0, 0, 0);
            foreach (var (radius, y) in (ReadOnlySpan<(float, float)>)[(26.4f, 40), (12.4f, 53), (11.6f, 72), (10.8f, 91)])
                m.Lathe(10, new(radius, y), new(radius - 0.1f, y + 1.6f));
            // The smoke is a trail of flat, overlapping clouds.
            for (var puff = 1; puff <= 7; puff++)
                m.Paper(Palette.Paper).At(puff * puff * 2, Height + 16 + puff * 6, 0, size: 4 + puff * 3)
                    .Lathe(12, new(0.6f, -0.14f), new(1, 0), new(0.75f, 0.2f), new(0.3f, 0.3f));
        }).CastsShadow = false);
    }
}
