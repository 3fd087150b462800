namespace Content;

/// <summary>
/// The floating terrace with a menu board that the result, game-over and clear rooms share. It is centred on its object, and the player
/// faces the board along +z.
/// </summary>
sealed record MenuRoom(Palette Look)
{
    public static readonly Vector3 BoardPosition = new(0, 1.65f, MenuPanel.ViewDistance);

    /// <summary>Builds the room as a map of its own, with the partner to the left (-1) or right (1) of the board.</summary>
    public MenuPanel Build(Map map, int partnerSide)
    {
        map._HandType = Player.HandType.MenuHand;
        map._UseHandDeviceFunctionMask = true;
        map._MapSettings = map.Object.Add(new MapSettings
        {
            PlayerEntryPoint = map.Transform,
            PartnerEntryPoint = map.Object.Child("PartnerEntryPoint", p =>
                p.Transform.SetPose(new Vector3(partnerSide * 2.9f, 0, 3), Maths.Euler(0, 180 + partnerSide * 25, 0))).Transform,
        });
        return Build(map.Object);
    }

    /// <summary>Builds the room and returns the panel on its board.</summary>
    public MenuPanel Build(SceneObject o)
    {
        o.Add(new Surroundings { Weather = Look.Weather with { MistHeight = o.Transform.Position.Y + Look.Weather.MistHeight } });
        var kit = new Kit(o, Look with { Style = new() });
        kit.Isle(new(0, -0.08f, 1), 11.5f, 10.5f);
        kit.Terrace(new(0, 0, 0.6f), 4.4f);
        kit.Gate(new(0, 0, 3.6f), 5.4f, 4);
        foreach (var side in Kit.Sides)
        {
            kit.Lantern(new(side * 3.7f, 0, 2.2f), 1.5f);
            kit.Grass(new(side * 4.6f, -0.08f, 2.2f), radius: 0.6f, tufts: 5);
        }
        kit.Vista(default, 34, 8);
        return new MenuPanel(o.Child("Board", b => b.Transform.LocalPosition = BoardPosition)).WithBoard();
    }
}
