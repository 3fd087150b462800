namespace Tests;

/// <summary>The player warps with the partner in his hand.</summary>
public sealed class CarriedByWarpTests
{
    static Fetters Fetters => Partner.Instance.Fetters;
    static float Distance => (Fetters.Transform.Position - Player.Instance.Transform.Position).Flat().Length();

    static void PickUp(GameDriver game)
    {
        Player.Instance.SetMoveAndTurnMode(PlayerOptions.MoveMode.WarpMove, PlayerOptions.TurnMode.Snap, PlayerOptions.InputMode.Normal);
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
}
