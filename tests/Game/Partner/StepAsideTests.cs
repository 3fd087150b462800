namespace Tests;

public sealed class StepAsideTests
{
    static Partner Partner => Partner.Instance;

    [Theory]
    [InlineData("her own ball", true)]
    [InlineData("her face, before the ball", true)]
    [InlineData("a charger", true)]
    [InlineData("nothing", false)]
    public void She_makes_way_for_what_a_mouse_player_looks_for(string target, bool makesWay)
    {
        SceneObject charger = null!;
        using var yard = new PartnerYard(kit =>
        {
            charger = kit.Charger(new(0, 0, 12), Spirit.SpiritType.Fire).Object;
            charger.SetActive(target == "a charger");
        });
        var game = yard.Game;
        game.UseDesktopControls();
        var human = new HumanPlayer(game);
        // She stands between the player and the target.
        var ball = new Vector3(0, 0, target.Contains("ball") ? 5.2f : 2.8f);
        Partner.Teleport(new Vector3(0, 0, 4), Maths.Euler(0, 180, 0), ball, Quaternion.Identity);
        var aim = target switch
        {
            "her own ball" => new Vector3(0, 0.3f, 5.2f),
            "her face, before the ball" => new Vector3(0, 1.4f, 4),
            _ => new Vector3(0, 1, 12),
        };
        human.LookAt(() => aim);
        human.Wait(6);

        Assert.Equal(makesWay, MathF.Abs(Partner.Transform.Position.X) > 0.4f);
        Assert.True(PartnerYard.IsAtEase);
        Assert.Equal(1.2f, Vector3.Distance(Partner.Transform.Position, Partner.Fetters.Transform.Position), 0.4f);
    }

    [Fact]
    public void She_lets_the_player_through_a_narrow_way()
    {
        using var yard = new PartnerYard(kit =>
        {
            foreach (var side in Kit.Sides) kit.Wall(new(side * 0.85f, 0, 5), width: 8, yaw: 90);
        });
        var desk = yard.Game.UseDesktopControls();
        Partner.Teleport(new Vector3(0, 0, 4), Maths.Euler(0, 180, 0), new Vector3(0, 0, 5.2f), Quaternion.Identity);
        desk.Set(KeyCode.W, true);
        yard.Game.RunUntil(() => Player.Instance.Transform.Position.Z > 8, seconds: 8);
    }

    [Fact]
    public void She_gets_off_beside_the_players_way_to_the_fetters()
    {
        using var yard = new PartnerYard();
        yard.Game.UseDesktopControls();
        var fetters = Partner.Fetters;
        // She rides facing the player.
        Partner.Teleport(new Vector3(0, 0, 6), Maths.Euler(0, 180, 0), new Vector3(0, 0, 4.8f), Quaternion.Identity);
        fetters.RequestTransport(null);
        yard.Game.RunUntil(() => fetters.IsMountedPartner).RunUntil(() => PartnerYard.IsAtEase);
        Assert.True(MathF.Abs(Partner.Transform.Position.X) > 0.7f);
    }

    [Fact]
    public void She_steps_back_from_a_player_who_stands_inside_her_hat()
    {
        using var yard = new PartnerYard();
        yard.Game.UseDesktopControls();
        var human = new HumanPlayer(yard.Game);
        Player.Instance.Transform.Position = Partner.Transform.Position + new Vector3(0.1f, 0, -0.3f);
        human.Wait(5);
        Assert.True((Player.Instance.Transform.Position - Partner.Transform.Position).Flat().Length() > 0.6f);
    }
}
