namespace Tests;

/// <summary>The player warps with the partner in his hand.</summary>
public sealed class CarriedByWarpTests
{
    static Fetters Fetters => Partner.Instance.Fetters;
    static float Distance => (Fetters.Transform.Position - Player.Instance.Transform.Position).Flat().Length();

    static void PickUp(GameDriver game)
    {
        game.ChangeOptions(options => options.PlayerMoveMode = PlayerOptions.MoveMode.WarpMove);
        var desk = game.UseDesktopControls();
        game.LookAt(Fetters.Transform.Position + Vector3.UnitY * 0.2f);
        desk.Set(KeyCode.MouseLeft, true);
        game.RunUntil(() => Fetters.IsMountedPartner, seconds: 4);
    }

    [Fact]
    public void A_refused_warp_leaves_her_where_she_is()
    {
        using var yard = new PartnerYard();
        PickUp(yard.Game);
        yard.Game.Press(KeyCode.E, frames: 120);
        MagnetYard.Box(new(0, 3, 7), new(12, 6, 0.4f));
        yard.Game.LookAt(Player.Instance.FaceTransform!.Position + Vector3.UnitZ).Run(seconds: 1);
        var distance = Distance;
        yard.Game.Press(KeyCode.W, frames: 30);
        for (var i = 0; i < 60; i++)
        {
            yard.Game.Step();
            Assert.Equal(distance, Distance, 0.1f);
        }
    }

    /// <summary>She is caught from far off and swung past the gate, over the drop. Beyond the bridge, the ground is higher.</summary>
    [Fact]
    public void Swung_against_a_hillside_she_comes_along_to_its_top()
    {
        using var game = GameDriver.Enter("Ch4_Map2");
        Map.Current!._Areas[0].ClearArea();
        var exit = game.Object("Area1/Exit").Transform;
        Player.Instance.WarpTo(exit.PointToWorld(new(0, 0, -2)), exit.Rotation);
        Partner.Instance.Teleport(exit.PointToWorld(new(1, 0, -20)), exit.Rotation);
        PickUp(game.Run(seconds: 1));
        for (var yaw = -180; yaw <= -20; yaw += 2)
            game.TurnTo(Player.Instance.FaceTransform!.Position + exit.DirectionToWorld(Maths.Euler(5, yaw, 0).Forward())).Step();
        game.Run(seconds: 1);
        foreach (var place in (Vector3[])[new(0, 0, 4), new(0, 1.6f, 8), new(0, 2.5f, 12), new(0, 2.5f, 16)])
            game.LookAt(exit.PointToWorld(place)).Press(KeyCode.W, frames: 30).Run(seconds: 0.5f);
        Assert.Equal(16, exit.PointToLocal(Player.Instance.Transform.Position).Z, 0.5f);
        Assert.InRange(exit.PointToLocal(Fetters.Transform.Position).Y, 2.3f, 4);
        Assert.InRange(Distance, 1, 8);
    }
}
