namespace Tests;

public class PoolTests
{
    static readonly Template Crate = new("Crate", o =>
    {
        var body = o.Child("Body", b => b.Transform.LocalPosition = Vector3.UnitY).Add(new Body
        {
            Mass = 10,
            CollisionMode = CollisionMode.Continuous,
        });
        o.Add(new SpawnObject { _Rigidbody = body });
    });

    static AdvancedCreateObject Make(string id, float lifespan, Variable<SceneObject?> store) =>
        new() { SourceObjectId = id, Lifespan = lifespan, SpawnWorldPosition = new Vector3(3, 1, 0), StoreObject = store };

    [Fact]
    public void A_reused_pool_object_is_reset_and_gets_a_fresh_lifespan()
    {
        Variable<SceneObject?> made = null!;
        using var game = Gym.Play(scene => scene.Create("Machine", o => o.Add<StateMachine>(m =>
        {
            made = m.Var<SceneObject?>("Made");
            m.State("Idle");
            m.State("Make", Make("Crate", 3, made));
            m.State("Remove", new AdvancedDestroyObject { SourceObject = made });
            m.On("MAKE", "Make").On("REMOVE", "Remove");
        })), new SpawnObjectManager.PoolOrder("Crate", Crate));
        var machine = game.Machine("Machine");

        machine.Send("MAKE");
        var crate = made.Value!;
        var body = crate.GetInChildren<Body>()!;
        body.Mass = 1;
        body.IsKinematic = true;
        body.Freeze = Freeze.All;
        body.Transform.LocalPosition = default;
        body.Velocity = Vector3.One;
        game.Run(seconds: 2);
        machine.Send("REMOVE");
        machine.Send("REMOVE");
        Assert.True(crate is { IsAlive: true, Active: false });

        machine.Send("MAKE");
        Assert.Same(crate, made.Value);
        Assert.Equal((10, false, Freeze.None, CollisionMode.Continuous), (body.Mass, body.IsKinematic, body.Freeze, body.CollisionMode));
        Assert.Equal((new Vector3(3, 2, 0), Vector3.Zero), (body.Transform.Position, body.Velocity));

        game.Run(seconds: 2);
        Assert.True(crate.Active);
        game.Run(seconds: 1.1f);
        Assert.False(crate.Active);
    }

    [Fact]
    public void A_created_object_is_placed_relative_to_its_parent_and_a_parentless_one_dies_with_the_map()
    {
        Variable<SceneObject?> lamp = null!, stone = null!;
        using var game = Gym.Play(scene =>
        {
            var shelf = scene.Create("Shelf", o => o.Transform.SetPose(new Vector3(0, 1, 5), Maths.Euler(0, 90, 0)));
            scene.Create("Machine", o => o.Add<StateMachine>(m =>
            {
                lamp = m.Var<SceneObject?>("Lamp");
                stone = m.Var<SceneObject?>("Stone");
                var bare = new Template("Bare", _ => { });
                m.State("Make",
                    new AdvancedCreateObject
                    {
                        SourceObject = bare,
                        ParentObject = shelf,
                        SpawnLocalPosition = Vector3.UnitX,
                        StoreObject = lamp,
                    },
                    new AdvancedCreateObject { SourceObject = bare, StoreObject = stone });
            }));
        });
        Assert.True(Vector3.Distance(new Vector3(0, 1, 4), lamp.Value!.Transform.Position) < 1e-4f);
        GameManager.Instance.ChangeMap("Main", option: GameManager.DefaultMapChangeOption);
        game.Arrive();
        Assert.False(stone.Value!.IsAlive);
    }

    [Fact]
    public void Pools_are_available_once_filled_and_the_first_order_for_a_key_wins()
    {
        using var game = GameDriver.Scene(_ => { }).Expect("プール既に存在します");
        var manager = SceneObject.Create("Pools", o => o.Add(new BarrierPoolManager
        {
            _PoolOrders =
            [
                new(BarrierPool.Type.Partner, new Template("Blue", _ => { }), 2),
                new(BarrierPool.Type.Partner, new Template("Red", _ => { })),
            ],
        })).Get<BarrierPoolManager>()!;
        Assert.Null(manager.GetBarrierPool(BarrierPool.Type.Partner));
        game.Step();

        var pool = manager.GetBarrierPool(BarrierPool.Type.Partner)!;
        Transform first = pool.Rent(), second = pool.Rent(), third = pool.Rent();
        Assert.Equal(["Blue", "Blue", "Blue"], [first.Object.Name, second.Object.Name, third.Object.Name]);
        pool.Return(second);
        pool.Return(second);
        Assert.Same(second, pool.Rent());
        Assert.NotSame(second, pool.Rent());

        third.SetParent(null);
        third.Object.Destroy();
        game.Step();
        pool.Return(third);
        Assert.DoesNotContain(third, manager.Transform.Children);

        manager.Object.Destroy();
        game.Step();
        Assert.True(pool.IsDisposed);
        Assert.Single(game.Errors);
    }
}
