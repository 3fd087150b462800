namespace Content;

/// <summary>
/// A terrace in the sky with a gate and a dark board in it: where a map's result is read and where a life is begun anew.
/// It lies around its object; who stands there looks along the z axis at the board.
/// </summary>
sealed record QuietRoom(Palette Look)
{
    static readonly Vector3 BoardPlace = new(0, 1.76f, 3.35f);
    static readonly Vector2 BoardSize = new(3.7f, 2);

    /// <summary>Builds it as a map in which the partner waits to the left (-1) or right (1) of the board.</summary>
    public MenuPanel Build(Map map, int partnerSide)
    {
        map._HandType = Player.HandType.MenuHand;
        map._UseHandDeviceFunctionMask = true;
        map._MapSettings = map.Object.Add(new MapSettings
        {
            PlayerEntryPoint = map.Transform,
            PartnerEntryPoint = map.Object.Child("PartnerEntryPoint", p =>
                p.Transform.SetPose(new Vector3(partnerSide * 2.1f, 0, 2.3f), Maths.Euler(0, 180 + partnerSide * 25, 0))).Transform,
        });
        return Build(map.Object);
    }

    /// <summary>Builds it and gives the panel on its board.</summary>
    public MenuPanel Build(SceneObject o)
    {
        o.Add(new Surroundings { Weather = Look.Weather with { MistHeight = o.Transform.Position.Y + Look.Weather.MistHeight } });
        var kit = new Kit(o, Look);
        kit.Isle(new(0, -0.08f, 1), 11.5f, 10.5f);
        kit.Terrace(new(0, 0, 0.6f), 4.4f);
        kit.Gate(new(0, 0, 3.5f), 4.5f, 3.6f);
        foreach (var side in Kit.Sides)
        {
            kit.Lantern(new(side * 3.1f, 0, 2.9f), 1.5f);
            kit.Grass(new(side * 4.6f, -0.08f, 2.2f), 0.6f, 5);
        }
        kit.Vista(default, 34, 8);
        kit.Show(o.Child("Frame", f => f.Transform.LocalPosition = BoardPlace), m => m
            .Lacquer(Palette.Gold).At(0, 0, 0.03f).Box(new Vector3(BoardSize + new Vector2(0.06f), 0.06f), 0.02f)
            .Slate().At(0, 0, 0).Box(new Vector3(BoardSize, 0.08f), 0.02f));
        return new MenuPanel(o.Child("Board", b =>
        {
            b.Layer = Const.LayerUI;
            b.Transform.LocalPosition = BoardPlace - new Vector3(0, 0, 0.05f);
            b.Add(new PlateCollider { Size = new Vector3(BoardSize, 0.01f) });
        }));
    }
}
