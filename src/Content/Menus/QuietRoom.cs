namespace Content;

/// <summary>
/// A terrace in the sky with a gate and a dark board in it: where a map's result is read and where a life is begun anew.
/// It lies around its object; who stands there looks along the z axis at the board.
/// </summary>
sealed record QuietRoom
{
    static readonly Vector3 BoardPlace = new(0, 1.76f, 3.35f);
    static readonly Vector2 BoardSize = new(3.7f, 2);

    public Color Stone { get; init; } = Color.Hex("#8A93AB");
    public Color Gate { get; init; } = Color.Hex("#CE4534");
    public Color Lantern { get; init; } = Color.Hex("#FFC765");
    public Weather Weather { get; init; } = new();

    /// <summary>Builds it and gives the panel on its board.</summary>
    public MenuPanel Build(SceneObject o)
    {
        o.Add<Surroundings>(s => s.Weather = Weather with { MistHeight = o.Transform.Position.Y + Weather.MistHeight });
        Stand(o, "Terrace", Terrace());
        Stand(o, "Gate", GateAndBoard());
        Stand(o, "Distance", Distance());
        return new MenuPanel(o.Child("Board", b =>
        {
            b.Layer = Const.LayerUI;
            b.Transform.LocalPosition = BoardPlace - new Vector3(0, 0, 0.05f);
            b.Add<PlateCollider>(c => c.Size = new Vector3(BoardSize, 0.01f));
        }));
    }

    static void Stand(SceneObject o, string name, MeshBuilder shape) => o.Child(name).Add<MeshRenderer>(r =>
    {
        r.Mesh = shape.Build(name);
        r.Materials = [new Material(name, Color.White)];
    });

    MeshBuilder Terrace()
    {
        var it = new MeshBuilder(3).Paint(Stone * 0.8f).Vary(0.1f).At(0, -0.25f, 1).Island(5.4f, 4, Stone * 0.9f, 15);
        it.Paint(Stone).At(0, -0.25f, 1).Prism(24, 4.3f, 0.2f, 0.04f).Paint(Stone * 1.15f);
        for (var ring = 0; ring < 4; ring++)
        {
            var count = 5 + ring * 6;
            for (var i = 0; i < count; i++)
            {
                var angle = (i + ring * 0.37f) * 360 / count;
                var place = Maths.Euler(0, angle, 0).Forward() * (0.55f + ring * 0.98f);
                it.At(place.X, -0.04f, place.Z + 1, new Vector3(0, angle, 0)).Box(new Vector3(ring == 0 ? 0.62f : 0.92f, 0.09f, 0.88f), 0.03f);
            }
        }
        return it;
    }

    MeshBuilder GateAndBoard()
    {
        var it = new MeshBuilder(5).Vary(0.05f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            it.Paint(Stone * 0.7f).At(side * 2.25f, 0, 3.5f).Prism(8, 0.26f, 0.28f, 0.05f);
            it.Paint(Gate).At(side * 2.25f, 0.2f, 3.5f).Prism(8, 0.15f, 3.35f, 0, 0.85f);
            AddLantern(it, side * 3.1f, 2.95f);
        }
        it.Paint(Gate).At(0, 3, 3.5f).Box(new Vector3(4.9f, 0.2f, 0.16f), 0.03f);
        it.Paint(Gate * 0.85f).At(0, 0, 3.5f).Beam(new(-2.9f, 3.55f, 0), new(2.9f, 3.55f, 0), new(0.26f, 0.22f), 0.2f, 1.3f, 0.03f);
        it.Paint(Color.Hex("#2B2833")).At(0, 0, 3.5f).Beam(new(-3.05f, 3.74f, 0), new(3.05f, 3.74f, 0), new(0.36f, 0.1f), 0.24f, 1.25f, 0.02f);

        var at = BoardPlace;
        it.Paint(Lantern * 0.75f).At(at.X, at.Y, at.Z + 0.03f).Box(new Vector3(BoardSize + new Vector2(0.06f), 0.06f), 0.02f);
        return it.Paint(Color.Hex("#211F2A"), 0.5f).At(at.X, at.Y, at.Z).Box(new Vector3(BoardSize, 0.08f), 0.02f);
    }

    void AddLantern(MeshBuilder it, float x, float z)
    {
        it.Paint(Stone * 0.75f).At(x, 0, z).Prism(6, 0.2f, 0.12f, 0.03f).At(x, 0.1f, z).Prism(6, 0.08f, 0.85f);
        it.At(x, 0.95f, z).Prism(6, 0.2f, 0.07f, 0.02f);
        it.Paint(Lantern, 0.3f).At(x, 1.02f, z).Prism(6, 0.14f, 0.26f);
        it.Paint(Gate * 0.5f).At(x, 1.28f, z).Roof(0.56f, 0.56f, 0.2f, 0.06f, 0.04f);
    }

    MeshBuilder Distance()
    {
        var it = new MeshBuilder(11).Vary(0.1f);
        foreach (var (x, y, z, size) in (ReadOnlySpan<(float, float, float, float)>)
            [(-17, -3, 34, 5), (15, 1, 42, 4), (-34, 4, 52, 6), (30, -5, 30, 6), (4, -8, 60, 9)])
        {
            it.Paint(Stone * 0.75f).At(x, y, z).Island(size, size * 1.1f, Stone * 0.95f);
            it.Paint(Gate * 0.8f).At(x, y, z).Prism(8, size * 0.22f, size * 0.42f);
            it.Paint(Color.Hex("#2B2833")).At(x, y + size * 0.42f, z).Roof(size, size, size * 0.36f, size * 0.1f, size * 0.04f);
        }
        return it;
    }
}
