namespace Tests;

/// <summary>The trigger and collision actions that pressure plates are made of.</summary>
public class PlateTests
{
    static StateMachine Plate(Scene scene, AdvancedTriggerEvent waitsFor)
    {
        waitsFor.SendEvent = "PRESSED";
        waitsFor.PlayerEvent = "PLAYER";
        var plate = Gym.Box(scene, "Plate", default, new Vector3(2, 1, 2), isTrigger: true,
            build: o => Gym.AddListener(o, waitsFor, "PRESSED", "PLAYER"));
        return plate.Get<StateMachine>()!;
    }

    [Fact]
    public void Each_plate_reacts_only_to_what_its_filter_accepts()
    {
        StateMachine player = null!, weight = null!, tag = null!, name = null!, solid = null!, elsewhere = null!;
        SceneObject crate = null!;
        using var game = Gym.Play(scene =>
        {
            player = Plate(scene, new() { OnlyPlayer = true });
            weight = Plate(scene, new() { RequireMass = 10, IgnoreNonTargetColliders = true });
            tag = Plate(scene, new() { CollideTag = Const.TagGround });
            name = Plate(scene, new() { RequireName = "rate" });
            solid = Plate(scene, new() { RequireName = "rate", AcceptColliders = false });
            var atAnotherPlate = new AdvancedTriggerEvent { ColliderOwnerObject = name.Object, OnlyPlayer = true, SendEvent = "FAR" };
            elsewhere = scene.Create("Elsewhere", o => Gym.AddListener(o, atAnotherPlate, "FAR")).Get<StateMachine>()!;
            crate = Gym.Box(scene, "Crate", new Vector3(0.6f, 0.5f, 0.6f), Vector3.One * 0.5f, mass: 4);
        });
        Player.Instance.Rigidbody!.Mass = 70;
        game.Run(seconds: 1);
        Assert.Equal(("PLAYER", "Wait", "Wait", "PRESSED", "Wait", "FAR"),
            (player.ActiveState, weight.ActiveState, tag.ActiveState, name.ActiveState, solid.ActiveState, elsewhere.ActiveState));

        crate.Get<Body>()!.Mass = 10;
        game.Step(2);
        Assert.Equal("PRESSED", weight.ActiveState);
    }

    [Fact]
    public void The_stay_time_must_be_uninterrupted_and_exit_fires_on_leaving()
    {
        StateMachine stay = null!, leave = null!;
        SceneObject crate = null!;
        using var game = GameDriver.Scene(scene =>
        {
            stay = Plate(scene, new() { Trigger = ContactKind.Stay, RequireTime = 1, RequireMass = 1 });
            leave = Plate(scene, new() { Trigger = ContactKind.Exit, RequireMass = 1 });
            crate = Gym.Box(scene, "Crate", default, Vector3.One * 0.5f, mass: 4, build: o => o.Get<Body>()!.UseGravity = false);
        });
        game.Run(seconds: 0.7f);
        Assert.Equal("Wait", leave.ActiveState);
        MoveCrate(3);
        Assert.Equal("PRESSED", leave.ActiveState);
        MoveCrate(0);
        game.Run(seconds: 0.7f);
        Assert.Equal("Wait", stay.ActiveState);
        game.Run(seconds: 0.4f);
        Assert.Equal("PRESSED", stay.ActiveState);

        void MoveCrate(float x)
        {
            crate.Transform.Position = new Vector3(x, 0, 0);
            game.Step(2);
        }
    }

    [Fact]
    public void The_fetters_are_told_apart_from_other_weights()
    {
        StateMachine chained = null!, weight = null!;
        using var game = Gym.Play(scene =>
        {
            chained = Plate(scene, new() { OnlyFetters = true });
            weight = Plate(scene, new() { RequireMass = 10 });
            Gym.Box(scene, "Crate", default, Vector3.One * 0.5f, mass: 4, build: o => o.Get<Body>()!.UseGravity = false);
        });
        Partner.Instance.Teleport(new Vector3(5, 0, 0), Quaternion.Identity);
        game.Step(3);
        Assert.Equal(("Wait", "Wait"), (chained.ActiveState, weight.ActiveState));
        game.Object("Fetters").Transform.Position = default;
        game.Step(3);
        Assert.Equal(("PRESSED", "PRESSED"), (chained.ActiveState, weight.ActiveState));
    }

    [Fact]
    public void A_collision_reports_its_force_and_normal()
    {
        Variable<float> force = null!;
        Variable<Vector3> normal = null!;
        using var game = GameDriver.Scene(scene =>
        {
            var gong = Gym.Box(scene, "Gong", default, Vector3.One, build: o => o.Tag = "Gong");
            scene.Create("Machine", o => o.Add<StateMachine>(m =>
            {
                force = m.Var<float>("Force");
                normal = m.Var<Vector3>("Normal");
                m.State("Wait", new AdvancedCollisionEvent
                {
                    TargetObject = gong,
                    CollideTag = "Hammer",
                    StoreForce = force,
                    StoreCollisionNormal = normal,
                    SendEvent = "GONG",
                }).On("GONG", "Rung");
                m.State("Rung");
            }));
            Gym.Box(scene, "Feather", new Vector3(0.3f, 0.8f, 0), Vector3.One * 0.2f, mass: 1);
            Gym.Box(scene, "Hammer", new Vector3(-0.3f, 2, 0), Vector3.One * 0.2f, mass: 1, build: o => o.Tag = "Hammer");
        });
        game.Run(seconds: 0.2f);
        Assert.Equal("Wait", game.Machine("Machine").ActiveState);
        game.Run(seconds: 1);
        Assert.Equal("Rung", game.Machine("Machine").ActiveState);
        Assert.InRange(force.Value, 4.5f, 5.5f);
        Assert.True(normal.Value.Y < -0.9f);
    }
}
