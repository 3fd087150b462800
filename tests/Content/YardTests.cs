namespace Tests;

/// <summary>The yard of the test course.</summary>
public class YardTests
{
    [Fact]
    public void Stepping_on_the_plate_opens_the_door_for_player_and_keeper()
    {
        using var game = GameDriver.Boot();
        var scriptedHands = Devices.Source;
        new MenuPlayer(game).ReachTitle().Click("Buttons/Course", "TestMaps/Course");
        Devices.Source = scriptedHands;
        game.RunUntil(() => GameManager.Instance.IsLoading).Arrive();
        Assert.Contains("Step on the stone,\nand a crate opens the way.", game.Texts);

        var keeper = game.Object("Keeper").Transform;
        var farthest = 0f;
        for (var second = 0; second < 70; second++)
            farthest = MathF.Max(farthest, game.Run(seconds: 1).Object("Keeper").Transform.Position.Z);
        Assert.InRange(farthest, 10, 14);
        Assert.Contains("SE_MAP_BOWL", game.Sounds);

        Walk(game, new Vector3(-4.4f, 0, 6));
        game.RunUntil(() => game.Machine("Yard/Door").ActiveState == "On", seconds: 8);
        game.RunUntil(() => keeper.Position.Z > 35, seconds: 90);
        Walk(game, new Vector3(0, 0, 11));
        Walk(game, new Vector3(0, 1.45f, 35));
    }

    [Fact]
    public void Grabbables_that_fall_into_the_mist_respawn()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        // Skip the pond's fish, which despawn by themselves.
        var grabbables = game.All<Grabbable>()
            .FindAll(g => g.Object.Active && g._Rigidbody is { IsKinematic: false } && g.Get<SpawnObject>() == null);
        foreach (var grabbable in grabbables) grabbable.Transform.Position -= Vector3.UnitY * 40;
        game.Run(seconds: 3);
        Assert.Empty(grabbables.Where(t => t.Transform.Position.Y < -5).Select(t => t.Object.Path));
    }

    [Fact]
    public void The_keeper_looks_at_a_nearby_player()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        var head = game.Object("Keeper").Transform.Find(FigureBones.Head)!;
        game.RunUntil(() => !game.The<Animator>("Keeper/Model").GetBool("Common_IsLocomotion"));
        foreach (var side in new[] { -1, 1 })
        {
            Player.Instance.Transform.Position = game.Object("Keeper").Transform.PointToWorld(new Vector3(side * 1.5f, 0, 1.5f));
            game.Run(seconds: 1);
            var offset = Camera.Main!.Transform.Position - head.Position;
            Assert.InRange(Maths.Angle(head.Forward.Flat(), offset.Flat()), 0, 15);
        }
    }

    [Fact]
    public void The_busiest_views_stay_within_the_draw_budget()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        foreach (var (x, y, z, yaw) in new[] { (0f, 0f, -9f, 0f), (-15, 0, -2, 60), (0, 1.45f, 45, 180) })
        {
            Player.Instance.Transform.SetPose(new Vector3(x, y, z), Maths.Euler(0, yaw, 0));
            game.Step().Look();
            Assert.InRange(game.Cost.DrawCalls, 20, 150);
            Assert.InRange(game.Cost.Triangles, 20_000, 300_000);
        }
    }

    [Fact]
    public void The_partner_is_hidden_while_the_camera_is_inside_her()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        var body = Partner.Instance.Object.GetInChildren<ModelRenderer>()!;
        foreach (var (distance, isShown) in new[] { (0.7f, true), (0.27f, false), (0.7f, true) })
        {
            Player.Instance.Transform.Position = Partner.Instance.Transform.Position + Vector3.UnitX * distance;
            game.Step(2);
            Assert.Equal(isShown, body.IsShown);
        }
    }

    /// <summary>Walks to the goal in a straight line using the stick.</summary>
    static void Walk(GameDriver game, Vector3 goal)
    {
        var player = Player.Instance.Transform;
        game.RunUntil(() =>
        {
            var offset = player.DirectionToLocal(goal - player.Position);
            var push = Vector2.Normalize(new Vector2(offset.X, offset.Z));
            game.LeftHand.Push(push.X, push.Y);
            return offset.Length() < 0.4f;
        }, seconds: 15);
        game.LeftHand.Push(0, 0);
    }
}
