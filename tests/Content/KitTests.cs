/*
 * Builds small rooms out of level pieces and plays them, to see that activation passes from
 * levers, plates, locks and targets to the doors, lifts and isles behind them. The usual path is
 * that a callback creates the pieces while the scene is built, then the driver moves hands, crates
 * or the player, lets time run, and the test reads a machine's active state or a position. Pieces
 * are mostly found again by name; crates and stones are handed out of the callback through outer
 * variables, which are empty until the game has been opened.
 */
namespace Tests;

/// <summary>Level pieces that activate each other.</summary>
public class KitTests
{
    [Fact]
    public void A_lever_opens_a_door_and_shuts_it_again()
    {
        using var game = Gym.Play(scene => scene.Create("Room", o =>
        {
            var kit = new Kit(o, Palette.Of(1));
            // The door is built first, as an argument, because the lever is given what it
            // activates.
            kit.Lever(new Vector3(0, 0, 5), 0, kit.Door(new Vector3(4, 0, 8)));
        }));
        var door = game.Machine("Door");
        game.RightHand.Hold(Button.Grip).AimAt("Lever");
        // Of its two leaves, each 1.3 m wide, an open one clears the doorway.
        foreach (var (state, min, max) in new[] { ("On", 1.95f, 2.2f), ("Off", 0.649f, 0.651f) })
        {
            game.Run(seconds: 0.3f);
            game.RightHand.Press(Button.Trigger);
            game.RunUntil(() => door.ActiveState == state);
            // A closed leaf has its middle half its width from the door's, at 0.65 m. To clear the
            // doorway it must move by at least its whole width, so 0.65 + 1.3 = 1.95 is the least
            // for an open one. The absolute value makes the side on which the leaf stands
            // irrelevant.
            Assert.InRange(MathF.Abs(game.Object("Door/Leaf").Transform.LocalPosition.X), min, max);
        }
        // The thinnest walls that an open leaf goes into measure 0.3 m.
        Assert.InRange(game.Object("Door/Leaf").Get<MeshRenderer>()!.WorldBounds.Size.Z, 0.1f, 0.29f);
    }

    [Fact]
    public void The_lattice_round_a_locked_goal_breaks_up_when_the_goal_opens()
    {
        using var game = Gym.Play(scene => scene.Create("Room", o => new Kit(o, Palette.Of(1)).Goal(new(0, 0, 6), isLocked: true)));
        var lattice = game.Object("Goal/Lattice");
        // The lattice must not break up by itself while the goal is still locked.
        game.Run(seconds: 4);
        Assert.True(lattice.Active);
        game.Machine("Goal").Send(Kit.Activate);
        game.Run(seconds: 2);
        // A third left after 2 seconds fits an even fade from 1 to 0 in 3 seconds: 1 - 2/3 = 0.33.
        // The further 1.2 seconds then lead past its end, where the lattice is switched off.
        Assert.InRange(lattice.Get<Renderer>()!.Values.Float("_Fade"), 0.3f, 0.36f);
        game.Run(seconds: 1.2f);
        Assert.False(lattice.Active);
    }

    [Theory]
    [InlineData(0.8f)]
    [InlineData(1.3f)]
    [InlineData(2.2f)]
    public void A_player_who_walks_into_a_rock_stays_on_the_ground_and_gets_away_again(float size)
    {
        using var yard = new PartnerYard(kit => kit.Rock(new(-4, 0, 6), size));
        var player = Player.Instance;
        // Nine bearings, from 0 to 320 degrees, try different sides of the rock. The player starts
        // 2.4 m from its middle and is turned by 180 degrees to face it.
        for (var yaw = 0; yaw < 360; yaw += 40)
        {
            var start = new Vector3(-4, 0, 6) + Maths.Polar(yaw, 2.4f);
            player.WarpTo(start, Maths.Euler(0, yaw + 180, 0));
            yard.Game.LeftHand.Push(0, 1);
            yard.Game.Run(seconds: 1.2f);
            var stop = player.Transform.Position;
            // A player who climbed the rock or was pressed into the ground would leave this range.
            Assert.InRange(stop.Y, -0.15f, 0.15f);
            yard.Game.LeftHand.Push(0, -1);
            yard.Game.Run(seconds: 0.8f);
            // He has to get away by walking backwards, without turning, which a player wedged into
            // the rock could not do.
            Assert.True(Vector3.Distance(stop, player.Transform.Position) > 0.5f, $"Stuck at {yaw}°");
        }
    }

    [Fact]
    public void A_plate_holds_a_door_open_until_the_last_crate_is_taken_away()
    {
        SceneObject[] crates = [];
        using var game = Gym.Play(scene => scene.Create("Room", o =>
        {
            var kit = new Kit(o, Palette.Of(1));
            kit.Plate(new Vector3(0, 0, 5), mass: 8, kit.Door(new Vector3(4, 0, 8)));
            crates =
            [
                kit.Crate(new Vector3(0, 0.15f, 5), size: 0.4f),
                kit.Crate(new Vector3(0.5f, 0.15f, 5), size: 0.4f),
                kit.Crate(new Vector3(9, 0, 5), mass: 5),
            ];
        }));
        game.RunUntil(() => game.Machine("Door").ActiveState == "On");
        crates[0].Transform.Position = new Vector3(-5, 0, 0);
        // Three seconds give the door time to react, so its staying open shows that the second
        // crate alone is enough.
        game.Run(seconds: 3);
        Assert.Equal("On", game.Machine("Door").ActiveState);

        game.RightHand.Hold(Button.Grip).AimAt(crates[1]);
        game.Run(seconds: 0.5f);
        game.RightHand.Hold(Button.Trigger);
        game.Run(seconds: 0.5f);
        Assert.True(crates[1].Get<Grabbable>()!.IsBeingGrabbed);
        // The held crate follows the hand, so pointing at the door draws it off the plate. This
        // checks that a grabbed crate stops counting, not only one that is set elsewhere.
        game.RightHand.AimAt("Door");
        game.RunUntil(() => game.Machine("Door").ActiveState == "Off");
        // The plate was built with mass 8 and this crate with mass 5. Even with the player
        // standing there as well, the door must stay shut.
        crates[2].Transform.Position = new Vector3(0, 0.2f, 5);
        Player.Instance.Transform.Position = new Vector3(0, 0, 5);
        game.Run(seconds: 1);
        Assert.Equal("Off", game.Machine("Door").ActiveState);
    }

    [Fact]
    public void The_stones_of_a_dispenser_land_apart()
    {
        List<SceneObject> stones = [];
        using var game = Gym.Play(scene => scene.Create("Room", o =>
        {
            var kit = new Kit(o, Palette.Of(2));
            foreach (var shape in Enum.GetValues<StoneShape>()) stones.Add(kit.ShapedStone($"{shape}", default, shape).Object);
            kit.Dispenser(new(0, 0, 8), yaw: 0, [.. stones]);
        }));
        // There is one activation for each stone, with 2 seconds between them for a stone to land
        // before the next one comes.
        foreach (var _ in stones)
        {
            game.Machine("Dispenser").Send(Kit.Activate);
            game.Run(seconds: 2);
        }
        // A stone that came to rest on another would lie higher than 5 cm or be tilted. An upward
        // part of 0.99 allows a tilt of about 8 degrees.
        Assert.All(stones, stone =>
            Assert.True(stone.Transform.Position.Y < 0.05f && stone.Transform.Rotation.Rotate(Vector3.UnitY).Y > 0.99f));
    }

    [Fact]
    public void Two_locks_need_two_crates_at_the_same_time()
    {
        SceneObject[] crates = [];
        using var game = Gym.Play(scene => scene.Create("Room", o =>
        {
            var kit = new Kit(o, Palette.Of(1));
            var locks = kit.Locks(new Vector3(4, 0, 8), 2.6f, kit.Door(new Vector3(4, 0, 8)));
            for (var i = 0; i < 2; i++) kit.Plate(new Vector3(3 * i, 0, 5), mass: 8, locks[i]);
            crates = [kit.Crate(new Vector3(0, 0.15f, 5), 0.4f), kit.Crate(new Vector3(9, 0, 5), 0.4f)];
        }));
        // The plates are at x = 0 and x = 3. Crate 0 presses the first, leaves it, then presses
        // the second, which must not add up to an open door. Only when crate 1 joins it on the
        // first plate are both pressed at once. Taking crate 1 away again leaves the door open, so
        // the locks, unlike a bare plate, do not shut it.
        foreach (var (crate, x, state) in new[] { (0, 0, "Off"), (0, 7, "Off"), (0, 3, "Off"), (1, 0, "On"), (1, 9, "On") })
        {
            crates[crate].Transform.Position = new Vector3(x, 0.2f, 5);
            game.Run(seconds: 3);
            Assert.Equal(state, game.Machine("Door").ActiveState);
        }
    }

    [Fact]
    public void Warping_through_an_exit_gate_triggers_it()
    {
        using var game = Gym.Play(scene => scene.Create("Room", o =>
        {
            var gate = new Kit(o, Palette.Of(1)).ExitGate(new Vector3(0, 0, 5));
            Gym.AddListener(gate, new AdvancedTriggerEvent { OnlyPlayer = true, SendEvent = "HERE" }, "HERE");
        }));
        // The player is set down 2 m behind the gate without passing through it, so a trigger that
        // waits for an overlap alone would miss him.
        Player.Instance.Transform.Position = new Vector3(0, 0, 7);
        game.Step(3);
        Assert.Equal("HERE", game.Machine("ExitGate").ActiveState);
    }

    [Fact]
    public void A_moving_isle_becomes_walkable_once_it_has_docked()
    {
        using var game = Gym.Play(scene => scene.Create("Room", o =>
        {
            o.Add<NavSurface>();
            new Kit(o, Palette.Of(3)).MovingIsle(new Vector3(0, -3, 60), new Vector3(0, 0, 27), 15, 15, surface: o, seconds: 2);
        }));
        var path = new NavPath();
        Assert.False(IsReached());
        game.The<GimmickActivator>("MovingIsle").Activate();
        game.RunUntil(() => game.Machine("MovingIsle").ActiveState == "Near");
        // The goal of the path is 1 m from the middle of the docked isle, so a complete path needs
        // ground on the isle that joins that of the room.
        Assert.True(IsReached());

        bool IsReached() =>
            NavMesh.Path(Vector3.Zero, new Vector3(0, 0, 28), NavMesh.Walkable, path) && path.Status == NavPathStatus.Complete;
    }

    [Fact]
    public void Whoever_steps_out_of_the_elevator_still_rides_it_both_ways()
    {
        using var game = Gym.Play(scene => scene.Create("Room", o => new Kit(o, Palette.Of(2)).Elevator(new Vector3(0, 0, 4), 6)));
        var player = Player.Instance.Transform;
        player.Position = new Vector3(0.5f, 0.12f, 4.5f);
        foreach (var (active, height) in new[] { (true, 6.12f), (false, 0.12f) })
        {
            game.The<GimmickActivator>("Elevator").SetActivateFSM(active);
            // The player is moved out after the elevator has been activated, and the partner is
            // put 1.7 m beside the cage, so neither stands inside as it sets off. On the second
            // round the same is done from the top.
            player.Position -= Vector3.UnitZ * 5;
            var cage = game.Object("Cage").Transform.Position + Vector3.UnitY * 0.12f;
            Partner.Instance.Teleport(cage + Vector3.UnitX * 1.7f, Quaternion.Identity, cage, Quaternion.Identity);
            game.RunUntil(() => game.Machine("Elevator").ActiveState == (active ? "On" : "Off"));
            game.Run(seconds: 1);
            // The expected heights are the rise of 6 m, or the ground, plus the 0.12 m at which
            // the player stood in the cage at first.
            Assert.Equal(height, player.Position.Y, 0.05f);
            var arrival = game.Object("Cage").Transform.Position;
            Assert.InRange(Vector3.Distance(arrival, player.Position), 0, 1);
            Assert.InRange(Vector3.Distance(arrival, Partner.Instance.Transform.Position), 0, 1.1f);
        }
    }

    [Theory]
    [InlineData(Spirit.SpiritType.Fire, false)]
    [InlineData(Spirit.SpiritType.Wind, true)]
    public void A_spirit_destroys_a_secret_target(Spirit.SpiritType element, bool isStrong)
    {
        using var game = ShootingRange.Open(scene => scene.Create("Room", o =>
            new Kit(o, Palette.Of(1)).SecretTarget(new Vector3(0, 1, 6), id: 7)));
        ShootingRange.Shoot(element, isStrong);
        game.RunUntil(() => Map.Current!.GetObtainedSecretPoints().Length > 0, seconds: 2);
        // Exactly the id given to the target must be recorded, and only once.
        Assert.Equal([7], Map.Current!.GetObtainedSecretPoints());
        Assert.False(game.Object("SecretTarget/Target").Active);
    }

    [Fact]
    public void A_lift_takes_a_player_back_who_returns_and_stays_and_turns_him_to_the_way_out()
    {
        const float Rise = 5;
        using var yard = new GoalYard(build: kit =>
        {
            kit.Lift(new(-5, 0, 6), Rise, ahead: 3);
            kit.Floor(new(-5, Rise, 13), width: 6, depth: 5);
        });
        var cage = yard.Game.Object("Elevator/Cage").Transform;
        // The offset is taken from where the cage is at the time of the call, so the same step
        // works at the bottom and at the top.
        void StepTo(float z) => Player.Instance.WarpTo(cage.Position + new Vector3(0, 0.12f, z), Quaternion.Identity);
        Partner.Instance.Teleport(
            cage.Position + new Vector3(0.8f, 0.12f, 0), Quaternion.Identity, cage.Position + Vector3.UnitY * 0.12f, Quaternion.Identity);
        StepTo(-0.7f);
        yard.Game.RunUntil(() => cage.Position.Y > Rise - 1).Run(seconds: 2);
        Assert.True(Player.Instance.Transform.Forward.Z > 0.9f);

        // He has to leave the cage for a while before he comes back; his return is what calls for
        // the ride down.
        StepTo(4);
        yard.Game.Run(seconds: 1);
        StepTo(0.7f);
        yard.Game.Run(seconds: 3);
        // After 3 seconds back in the cage he must still be up: the lift leaves time to step out
        // again before it descends.
        Assert.True(cage.Position.Y > Rise - 1);
        yard.Game.RunUntil(() => cage.Position.Y < 1).Run(seconds: 2);
        Assert.True(Player.Instance.Transform.Forward.Z < -0.9f);
    }
}
