namespace Tests;

/// <summary>With the partner in his hand, the player walks straight up to walls, closed doors and whatever else stands there.</summary>
public sealed class CarriedToWallsTests
{
    const int TriesPerArea = 7;

    static int Walls => 1 << Const.LayerDefault;
    static Fetters Fetters => Partner.Instance.Fetters;

    public static TheoryData<string> Maps => RunLength.IsLong ? [.. MapRecipes.All.Select(r => r.Id)] : ["Ch2_Map4", "Ch6_Map1"];

    [Theory]
    [MemberData(nameof(Maps))]
    public void She_does_not_end_up_in_his_head(string mapId)
    {
        using var game = GameDriver.Enter(mapId);
        game.Health.SetInvincibleMode(true);
        foreach (var spawner in game.All<MobSpawner>()) spawner.Object.SetActive(false);
        foreach (var scene in game.All<EventSpot>()) scene.Object.SetActive(false);
        var desk = game.UseDesktopControls();
        var random = new Random(11);
        foreach (var area in Map.Current!._Areas.Where(a => a.MapID == ""))
            for (int tries = 0, spots = 0; tries < TriesPerArea && spots < 300; spots++)
            {
                var spot = area.Transform.PointToWorld(new(random.Next(-10, 11), 0, random.Next(28)));
                var yaw = random.Next(360);
                if (GroundAt(spot) is not { } feet || !LeadsToWall(feet, yaw) || !PickUp(game, desk, feet, yaw)) continue;
                tries++;
                game.LookAt(Player.Instance.FaceTransform!.Position + Maths.Euler(10, yaw, 0).Forward());
                desk.Set(KeyCode.W, true);
                var framesInside = 0;
                for (var i = 0; i < 300; i++)
                {
                    if (i == 180) desk.Set(KeyCode.W, false);
                    game.Step();
                    if (Player.Instance.DiveInControl.IsInsideObject) framesInside++;
                }
                Assert.True(framesInside < 30, $"{framesInside} frames, from {feet} at a yaw of {yaw}");
                desk.Set(KeyCode.MouseLeft, false);
                game.Run(seconds: 0.5f);
            }
    }

    /// <summary>The player steps back from the closed gate, and looks down at its foot.</summary>
    [Theory]
    [InlineData(1.2f, 0, 2.5f)]
    [InlineData(0.6f, -29, -1.1f)]
    public void She_does_not_end_up_on_the_first_gate(float x, float yaw, float lookX)
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        var desk = game.UseDesktopControls();
        Assert.True(PickUp(game, desk, new(x, 0, -1.9f), yaw: 0));
        game.LookAt(Player.Instance.FaceTransform!.Position + Maths.Euler(14, yaw, 0).Forward()).Run(seconds: 1);
        foreach (var (key, seconds) in new[] { (KeyCode.W, 2.2f), (KeyCode.S, 1) })
        {
            desk.Set(key, true);
            game.Run(seconds);
            desk.Set(key, false);
            game.Run(seconds: 0.5f);
        }
        game.LookAt(new(lookX, 0.5f, 2.8f)).Run(seconds: 3);
        Assert.InRange(Fetters.Transform.Position.Y, -0.1f, 1);
    }

    [Fact]
    public void She_is_lifted_onto_a_platform_that_is_higher_than_a_railing()
    {
        const float Height = 1.4f;
        using var yard = new PartnerYard(kit => kit.Ledge(new(0, 0, 11), width: 12, depth: 4, Height));
        var desk = yard.Game.UseDesktopControls();
        Assert.True(PickUp(yard.Game, desk, new(0, 0, 1), yaw: 0));
        yard.Game.LookAt(Player.Instance.FaceTransform!.Position + Maths.Euler(10, 0, 0).Forward()).Run(seconds: 1);
        desk.Set(KeyCode.W, true);
        yard.Game.Run(seconds: 1.2f);
        desk.Set(KeyCode.W, false);
        yard.Game.Run(seconds: 3);
        Assert.Equal(Height, Fetters.Transform.Position.Y, 0.1f);
    }

    /// <summary>He looks past the left post, so close that she wouldn't fit through there.</summary>
    [Fact]
    public void She_comes_along_through_a_door()
    {
        using var game = GameDriver.Enter("Ch6_Map1");
        foreach (var spawner in game.All<MobSpawner>()) spawner.Object.SetActive(false);
        var desk = game.UseDesktopControls();
        Assert.True(PickUp(game, desk, new(2.7f, 0, 74.5f), yaw: -30));
        game.LookAt(new(1.7f, 0.8f, 78)).Run(seconds: 1);
        desk.Set(KeyCode.W, true);
        game.Run(seconds: 2);
        Assert.InRange(Player.Instance.Transform.Position.Z, 79, 83);
    }

    static Vector3? GroundAt(Vector3 position) =>
        NavMesh.Sample(position, 1, Player.Instance.NavMeshQueryFilter, out var hit) ? hit.Position : null;

    /// <summary>Whether something upright and at least as high as the eyes stands 4 to 7 m ahead, with level ground before it.</summary>
    static bool LeadsToWall(Vector3 feet, float yaw)
    {
        var ahead = Maths.Polar(yaw, 1);
        return Physics.Ray(feet + Vector3.UnitY * 1.5f, ahead, out var wall, 7, Walls, QueryTriggers.Ignore) && wall.Distance > 4
            && Physics.Ray(feet + Vector3.UnitY * 0.6f, ahead, out var foot, 7, Walls, QueryTriggers.Ignore)
            && MathF.Abs(wall.Distance - foot.Distance) < 0.3f
            && !NavMesh.Ray(feet, feet + ahead * (wall.Distance - 0.7f), Player.Instance.NavMeshQueryFilter, out _);
    }

    /// <summary>Puts the player there, with the partner and the fetters ahead to his right, and takes them with the mouse.</summary>
    static bool PickUp(GameDriver game, Controls desk, Vector3 feet, float yaw)
    {
        Player.Instance.WarpTo(feet, Maths.Euler(0, yaw, 0));
        Partner.Instance.Teleport(feet + Maths.Polar(yaw + 30, 3.3f), Maths.Euler(0, yaw + 210, 0));
        game.Run(seconds: 1).LookAt(Fetters.Transform.Position + Vector3.UnitY * 0.2f);
        desk.Set(KeyCode.MouseLeft, true);
        for (var i = 0; i < 240 && !Fetters.IsMountedPartner; i++) game.Step();
        return Fetters.Grabbable.IsBeingGrabbed && Fetters.IsMountedPartner;
    }
}
