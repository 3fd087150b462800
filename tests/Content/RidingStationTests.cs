namespace Tests;

/// <summary>The test course's stations for the panel and the dark ball, played from their levers on.</summary>
public sealed class RidingStationTests
{
    static PartnerYard Visit(string station)
    {
        var yard = new PartnerYard("Test_Gimmicks");
        var entrance = yard.Game.Object(station).Transform;
        Player.Instance.WarpTo(entrance.PointToWorld(new(0, 0, 1)), entrance.Rotation);
        yard.Game.Run(seconds: 0.5f).Machine($"{station}/Lever").Send("PULL");
        yard.Game.Run(seconds: 0.5f);
        return yard;
    }

    [Fact]
    public void Set_down_at_the_panel_she_raises_the_flag()
    {
        using var yard = Visit("PanelStation");
        yard.SetDownAt(yard.Game.Object("PanelStation/Panel").Transform.Position);
        yard.Game.RunUntil(() => yard.Game.Machine("PanelStation/Flag").ActiveState == "Up");
    }

    [Fact]
    public void Pulled_free_with_a_tracked_hand_she_raises_the_flag()
    {
        using var yard = Visit("KidnappingStation");
        yard.Game.RunUntil(() => PartnerYard.Fetters.IsBeingAbsorbed).Run(seconds: 1);
        yard.Grab();
        yard.AimAt(Player.Instance.Transform.PointToWorld(new(5, 2, 1)));
        yard.Game.RunUntil(() => yard.Game.Machine("KidnappingStation/Flag").ActiveState == "Up", seconds: 8);
    }
}
