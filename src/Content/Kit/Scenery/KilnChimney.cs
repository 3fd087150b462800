namespace Content;

public static class KilnChimneyPiece
{
    const float Height = 150;

    /// <summary>The end of the journey on the horizon, ahead and a little to the left. It comes nearer with each chapter.</summary>
    public static SceneObject KilnChimney(this Kit kit, int chapter)
    {
        var position = Maths.Euler(0, -16, 0).Forward() * (760 - 100 * chapter) - Vector3.UnitY * 30;
        return kit.Put("KilnChimney", position, 0, o => kit.AddDynamicMesh(o, m =>
        {
            m.Paper(Palette.Ink).Lathe(10, new(4, -40), new(46, -6), new(44, 16), new(26, 40), new(12, 52), new(8, Height));
            m.At(0, Height - 2, 0).Lathe(10, new(8, 0), new(12, 4), new(12, 9), new(7, 9));
            m.Paper(Color.Hex("#FF8A4A"), glow: 1).At(0, Height + 7, 0).Cone(7, 6.5f, 16);
            for (var puff = 1; puff <= 4; puff++)
                m.Paper(Palette.Paper).At(puff * puff * 4, Height + 14 + puff * 11, 0).Sphere(4 + puff * 2.5f, 7, 0.1f);
        }).CastsShadow = false);
    }
}
