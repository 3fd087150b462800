namespace Tests;

/// <summary>The first room, played from the title on.</summary>
public class YardTests
{
    [Fact]
    public void Whoever_steps_on_the_stone_opens_the_gate_and_a_way_for_others()
    {
        using var game = GameDriver.Boot();
        game.RightHand.AimAt("Gimmicks/Sign/Open");
        game.Run(seconds: 0.3f);
        game.RightHand.Press(Button.Trigger);
        game.RunUntil(() => GameManager.Instance.IsLoading).Arrive();
        Assert.Contains("Step on the stone,\nand a crate opens the way.", game.Texts);

        var keeper = game.Object("Keeper").Transform;
        var farthest = 0f;
        for (var second = 0; second < 70; second++) farthest = MathF.Max(farthest, game.Run(seconds: 1).Object("Keeper").Transform.Position.Z);
        Assert.InRange(farthest, 10, 14);
        Assert.Contains("SE_MAP_BOWL", game.Sounds);

        Walk(game, new Vector3(-4.4f, 0, 6));
        game.RunUntil(() => game.Machine("Yard/Door").ActiveState == "On", seconds: 8);
        game.RunUntil(() => keeper.Position.Z > 35, seconds: 90);
        Walk(game, new Vector3(0, 0, 11));
        Walk(game, new Vector3(0, 1.45f, 35));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Whatever_falls_into_the_mist_comes_back()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        // The fish of the pond last only for a while.
        var things = game.All<Grabbable>().FindAll(g => g.Object.Active && g._Rigidbody is { IsKinematic: false } && g.Get<SpawnObject>() == null);
        foreach (var thing in things) thing.Transform.Position -= Vector3.UnitY * 40;
        game.Run(seconds: 3);
        Assert.Empty(things.Where(t => t.Transform.Position.Y < -5).Select(t => t.Object.Path));
    }

    [Fact]
    public void The_keeper_looks_at_whoever_stands_near()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        var head = game.Object("Keeper").Transform.Find(FigureBones.Head)!;
        game.RunUntil(() => !game.The<Animator>("Keeper").GetBool("Common_IsLocomotion"));
        foreach (var side in new[] { -1, 1 })
        {
            Player.Instance.Transform.Position = game.Object("Keeper").Transform.PointToWorld(new Vector3(side * 1.5f, 0, 1.5f));
            game.Run(seconds: 1);
            var way = Camera.Main!.Transform.Position - head.Position;
            Assert.InRange(Maths.Angle(head.Forward.Flat(), way.Flat()), 0, 15);
        }
    }

    [Fact]
    public void The_fullest_views_are_cheap_enough_for_slow_machines()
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
    public void Nobody_sees_the_partner_from_within()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        var body = Partner.Instance.Object.GetBelow<ModelRenderer>()!;
        foreach (var (away, isShown) in new[] { (0.7f, true), (0.27f, false), (0.7f, true) })
        {
            Player.Instance.Transform.Position = Partner.Instance.Transform.Position + Vector3.UnitX * away;
            game.Step(2);
            Assert.Equal(isShown, body.IsShown);
        }
    }

    /// <summary>Straight ahead with the stick, all the way.</summary>
    static void Walk(GameDriver game, Vector3 goal)
    {
        var player = Player.Instance.Transform;
        game.RunUntil(() =>
        {
            var way = player.DirectionToLocal(goal - player.Position);
            var push = Vector2.Normalize(new Vector2(way.X, way.Z));
            game.LeftHand.Push(push.X, push.Y);
            return way.Length() < 0.4f;
        }, seconds: 15);
        game.LeftHand.Push(0, 0);
    }
}
