namespace Tests;

/// <summary>Gimmicks that move by themselves, carry the player or deal damage.</summary>
public class StageTests
{
    [Theory]
    [InlineData(2)]
    [InlineData(2.5f)]
    [InlineData(3.5f)]
    public void An_island_sways_on_its_way_and_settles_on_its_goal_without_a_jump(float time)
    {
        using var game = GameDriver.Scene(scene =>
        {
            var goal = scene.Create("Goal", o => o.Transform.Position = new Vector3(10, 2, 0));
            scene.Create("Island", o =>
            {
                o.Transform.Position = Vector3.UnitY * 2;
                o.Add(new FloatingIsland { _EffectRoots = [o.Child("Dust", d => d.SetActive(false))] });
                o.Add<StateMachine>(m =>
                {
                    m.State("Move", new MoveFloatingIsland { FloatingIsland = o, Destination = goal, MoveTime = time }).Then("There");
                    m.State("There");
                });
            });
        });
        var island = game.Object("Island").Transform;
        var highest = 0f;
        while (game.Machine("Island").ActiveState == "Move")
        {
            var before = island.Position;
            game.Step();
            Assert.True(Vector3.Distance(before, island.Position) < 0.1f);
            highest = MathF.Max(highest, island.Position.Y);
        }
        Assert.Equal(new Vector3(10, 2, 0), island.Position);
        Assert.True(highest > 2.15f);
        Assert.True(game.Object("Dust").Active);
        game.Run(seconds: 1.1f);
        Assert.False(game.Object("Dust").Active);
    }

    [Fact]
    public void An_elevator_moves_its_riders_by_its_own_displacement_however_often_it_is_called()
    {
        using var game = Gym.Play(scene => scene.Create("Elevator", o => o.Add(new Elevator
        {
            _CageObject = o.Child("Cage", c => c.Add(new BoxCollider { Center = -Vector3.UnitY * 0.5f, Size = new Vector3(6, 1, 6) })),
            _UpLocator = o.Child("Up", u => u.Transform.SetPose(new Vector3(5, 4, 0), Maths.Euler(0, 90, 0))),
        })));
        var elevator = game.The<Elevator>();
        Transform[] riders = [Player.Instance.Transform, Partner.Instance.Transform, Partner.Instance.Fetters!.Transform];
        for (var i = 0; i < riders.Length; i++) riders[i].SetPose(new Vector3(1, 0, i), Quaternion.Identity);

        Ride(elevator.MoveUp, new Vector3(5, 4, 0));
        Assert.Equal([90, 0, 0], riders.Select(r => MathF.Round(r.Euler.Y)));
        Ride(elevator.MoveUp, new Vector3(5, 4, 0));
        Ride(elevator.MoveDown, default);

        void Ride(Action start, Vector3 offset)
        {
            start();
            game.RunUntil(() => !elevator.IsMoving).RunUntil(() => !ScreenFade.IsPlaying());
            for (var i = 0; i < riders.Length; i++)
                Assert.Equal(0, Vector3.Distance(offset + new Vector3(1, 0, i), riders[i].Position), 0.02f);
        }
    }

    [Fact]
    public void Thorns_hurt_on_entry_and_every_two_seconds_and_OnDamage_filters_by_source()
    {
        StateMachine watcher = null!;
        using var game = Gym.Play(scene =>
        {
            var isHurt = new OnDamage { DamageSource = HealthSystem.DamageSource.Gimmick, OnPlayerDamaged = "OUCH" };
            watcher = scene.Create("Watcher", o => Gym.AddListener(o, isHurt, "OUCH")).Get<StateMachine>()!;
            var others = Gym.Box(scene, "Others", default, Vector3.One * 2, isTrigger: true);
            others.Add(new DamageArea { _DamageTarget = DamageArea.Targets.Partner });
            Gym.Box(scene, "Thorns", new Vector3(9, 0, 0), Vector3.One * 2, isTrigger: true, build: o => o.Add<DamageArea>());
        });
        game.Health._HealthSystem._HasRegeneration = false;
        var full = game.Health.CurrentHitPoint;
        Player.Instance.DamagePlayer(1, HealthSystem.DamageSource.Mob);
        game.Run(seconds: 1);
        Assert.Equal((full - 1, "Wait"), (game.Health.CurrentHitPoint, watcher.ActiveState));

        Player.Instance.Transform.Position = new Vector3(9, 0, 0);
        game.Step(2);
        Assert.Equal((full - 2, "OUCH"), (game.Health.CurrentHitPoint, watcher.ActiveState));
        game.Run(seconds: 5);
        Assert.Equal(full - 4, game.Health.CurrentHitPoint);
    }

    [Fact]
    public void Thorns_that_target_the_partner_do_not_hurt_the_player()
    {
        var hits = new List<string>();
        using var game = Gym.Play(scene => Gym.Box(scene, "Thorns", new Vector3(9, 0, 0), Vector3.One * 2, isTrigger: true,
            build: o => o.Add(new DamageArea { Damage = 3, _DamageTarget = DamageArea.Targets.Partner })));
        game.Health.OnHitPartner += (damage, _, hit) => hits.Add($"{damage} {hit.Source}");
        game.Health.OnHitPlayer += (_, _, _) => hits.Add("player");
        Player.Instance.Transform.Position = new Vector3(9, 0, 0.5f);
        Partner.Instance.Transform.Position = new Vector3(9, 0, 0);
        game.Run(seconds: 1);
        Assert.Equal(["3 Gimmick"], hits);
    }

    [Fact]
    public void A_gap_can_be_crossed_when_its_bridge_is_down_and_the_navigation_mesh_is_rebaked()
    {
        using var game = GameDriver.Scene(scene =>
        {
            foreach (var side in new[] { -1, 1 }) Gym.Box(scene, "Bank", new Vector3(side * 6, -0.5f, 0), new Vector3(8, 1, 8));
            var bridge = Gym.Box(scene, "Bridge", new Vector3(0, 5, 0), new Vector3(5, 0.2f, 3));
            var ground = scene.Create("Ground", o => o.Add<NavSurface>());
            scene.Create("Machine", o => o.Add<StateMachine>(m =>
            {
                m.State("Up").On("LOWER", "Lower");
                m.State("Lower", new MoveTo { Object = bridge, Position = new Vector3(0, -0.1f, 0), Seconds = 0 }).Then("Bake");
                m.State("Bake", new NavMeshBake { Target = ground }).Then("Down");
                m.State("Down");
            }));
        });
        Assert.False(IsOpen());
        game.Machine("Machine").Send("LOWER");
        game.RunUntil(() => game.Machine("Machine").ActiveState == "Down");
        Assert.True(IsOpen());

        static bool IsOpen() => !NavMesh.Ray(new Vector3(-5, 0, 0), new Vector3(5, 0, 0), NavMesh.AllAreas, out _);
    }

    [Fact]
    public void A_wheel_passes_its_rotation_to_its_parent_and_resets()
    {
        using var game = GameDriver.Scene(scene => scene.Create("Drum", o =>
        {
            var wheel = o.Child("Wheel", w => w.Transform.LocalEuler = new Vector3(0, 0, 20)).Transform;
            var add = o.Add(new AddChildRotationToParent
            {
                _Parent = o.Transform,
                _Child = wheel,
                _ParentAxis = AddChildRotationToParent.RotationAxis.Y,
                _Negate = true,
            });
            o.Add(new ReflectChildrenRotationAndSetTrigger { _RotationReflectList = [add] });
        }));
        var wheel = game.Object("Wheel").Transform;
        for (var i = 1; i <= 2; i++)
        {
            wheel.LocalEuler = new Vector3(0, 0, 50);
            game.The<ReflectChildrenRotationAndSetTrigger>().Execute();
            Assert.Equal((360 - i * 30, 20), (MathF.Round(game.Object("Drum").Transform.Euler.Y), MathF.Round(wheel.LocalEuler.Z)));
        }
    }

    [Fact]
    public void A_warp_stone_teleports_the_player_who_triggers_it()
    {
        using var game = Gym.Play(scene => Gym.Box(scene, "Stone", new Vector3(0, 1.5f, 6), Vector3.One, build: o =>
        {
            o.Layer = Const.LayerPointable;
            var destination = o.Child("Destination", p => p.Transform.LocalPosition = new Vector3(3, -1.5f, 0));
            o.Add(new WarpStone { _PlayerLocator = destination.Transform });
        }));
        Player.Instance.SetPlayerFunctionMask(HandDevice.Functions.WarpStone | HandDevice.Functions.HoldDevice);
        game.RightHand.Hold(Button.Grip).AimAt("Stone");
        game.Run(seconds: 0.5f);
        game.RightHand.Press(Button.Trigger);
        Assert.Equal(new Vector3(3, 0, 6), Player.Instance.Transform.Position);
    }

    [Fact]
    public void Shutters_keep_their_timetable()
    {
        var heard = new List<(string, int)>();
        using var game = GameDriver.Scene(scene => scene.Create("Shutters", o =>
        {
            var box = o.Child("Box").Add<ShutterBox>(b => b._MoveLogicFSM = b.Object.Add<StateMachine>(m =>
            {
                m.State("Idle");
                foreach (var name in new[] { "ON", "OFF" })
                {
                    m.State(name, new Call(() => heard.Add((name, (int)MathF.Round(Clock.Now * 10)))));
                    m.On(name, name);
                }
            }));
            var table = new ShutterBoxSO { _List = [new() { Id = "Slow", StartOpenState = true, OpenTime = 3, CloseTime = 2 }] };
            o.Add(new ShutterBoxManager { _ShutterBoxSO = table, _ShutterBoxList = [box] });
            o.Add<StateMachine>(m => m.State("Begin", new ShutterBoxSetAutoControl { ShutterBoxObject = box.Object, Id = "Slow" }));
        }));
        game.Run(seconds: 9);
        Assert.Equal([("ON", 0), ("OFF", 30), ("ON", 50), ("OFF", 80)], heard);
    }

    [Fact]
    public void A_cable_is_made_of_evenly_spaced_segments()
    {
        using var game = GameDriver.Scene(scene => scene.Create("Cable", o => o.Add<CurveCableGenerator>(c =>
        {
            Transform Locator(float x, float y, float z) => o.Child("Locator", p => p.Transform.Position = new Vector3(x, y, z)).Transform;
            c.StartLocator = Locator(0, 0, 0);
            c.EndLocator = Locator(10, 2, 0);
            c.ControlLocators = [Locator(1, 0, 8), Locator(9, -3, 1)];
            c.TargetRoot = o.Child("Pieces").Transform;
            c.HeadPrefab = new Template("Head", _ => { });
            c.SegmentPrefab = new Template("Segment", _ => { });
            c.Generate();
        })));
        var pieces = game.Object("Pieces").Transform.Children;
        Assert.True(pieces.Count > 20);
        for (var i = 1; i < pieces.Count - 2; i++)
        {
            var offset = pieces[i + 1].Position - pieces[i].Position;
            Assert.Equal(0.5f, offset.Length(), 0.02f);
            Assert.True(Maths.Angle(offset, pieces[i].Forward) < 0.1f);
        }
        Assert.Null(game.Object("Cable").Get<CurveCableGenerator>());
    }
}
