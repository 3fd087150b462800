namespace Content;

public static class SpoutPiece
{
    /// <summary>
    /// A brick lip from which water pours towards the piece's front, and foams on a lake <paramref name="drop"/> metres below.
    /// </summary>
    public static void Spout(this Kit kit, Vector3 at, float yaw, float width, float drop)
    {
        const float ReachMetres = 3.2f;
        kit.Waterfall(at, yaw, width);
        kit.AddShell(at, yaw, m =>
        {
            m.Paper(kit.Palette.Clay).At(0, -0.4f, 0.6f).Box(new Vector3(width + 0.7f, 0.7f, 2.8f), 0.12f);
            m.Paper(Color.Hex("#B9DDE2"), glow: 0.4f);
            for (var i = 0; i < 7; i++)
                m.At(width * (i / 6f - 0.5f) * 1.5f, -drop, m.RandomRange(-0.7f, 0.5f) - ReachMetres).Dome(m.RandomRange(0.5f, 1.1f), 6);
        });
    }
}
