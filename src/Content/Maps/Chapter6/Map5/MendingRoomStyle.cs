namespace Content;

/// <summary>Walls of dark lacquer whose cracks have been mended with gold.</summary>
sealed class MendingRoomStyle : LastHallsStyle
{
    protected override Color WallColor => Color.Hex("#33325C");

    protected override void AddBay(MeshBuilder m, Palette palette, Vector2 size, int storey)
    {
        const int Joints = 6;
        m.Paper(Palette.Gold, 0.45f).At(0, 0, -0.165f);
        var from = new Vector3(m.RandomRange(-0.3f, 0.3f) * size.X, 0, 0);
        for (var i = 1; i <= Joints; i++)
        {
            var to = new Vector3(float.Lerp(from.X, m.RandomRange(-0.45f, 0.45f) * size.X, 0.6f), size.Y * i / Joints, 0);
            AddCrack(m, from, to, 0.035f, 0.035f);
            if (i % 2 == 0) AddCrack(m, from, to with { X = MathF.CopySign(size.X / 2, from.X - to.X) }, 0.03f, 0.004f);
            from = to;
        }
    }

    static void AddCrack(MeshBuilder m, Vector3 from, Vector3 to, float fromHalfWidth, float toHalfWidth)
    {
        var right = Vector3.Cross(to - from, Vector3.UnitZ).Normalized();
        m.Face(from - right * fromHalfWidth, to - right * toHalfWidth, to + right * toHalfWidth, from + right * fromHalfWidth);
    }
}
