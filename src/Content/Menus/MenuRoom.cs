namespace Content;

/// <summary>
/// The floating terrace with a menu board that the result, game-over and clear rooms share. It is centred on its object, and the player
/// faces the board along +z.
/// </summary>
sealed record MenuRoom(Palette Look)
{
    static readonly Vector3 BoardPosition = new(0, 1.76f, 3.35f);
    static readonly Vector2 BoardSize = new(3.7f, 2);

    /// <summary>Builds the room as a map of its own, with the partner to the left (-1) or right (1) of the board.</summary>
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

    /// <summary>Builds the room and returns the panel on its board.</summary>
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
            kit.Grass(new(side * 4.6f, -0.08f, 2.2f), radius: 0.6f, tufts: 5);
        }
        kit.Vista(default, 34, 8);
        kit.AddStaticMesh(o.Child("Frame", f => f.Transform.LocalPosition = BoardPosition), m => m
            .Lacquer(Palette.Gold).At(0, 0, 0.03f).Box(new Vector3(BoardSize + new Vector2(0.06f), 0.06f), 0.02f)
            .Slate().At(0, 0, 0).Box(new Vector3(BoardSize, 0.08f), 0.02f));
        return new MenuPanel(o.Child("Board", b =>
        {
            b.Layer = Const.LayerUI;
            b.Transform.LocalPosition = BoardPosition - new Vector3(0, 0, 0.05f);
            b.Add(new PlateCollider { Size = new Vector3(BoardSize, 0.01f) });
        }));
    }
}
