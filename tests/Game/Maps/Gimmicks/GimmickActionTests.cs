using Game.Effect;

namespace Tests;

/// <summary>Small gimmicks as maps build them: state machines that combine several actions.</summary>
public class GimmickActionTests
{
    [Fact]
    public void A_lever_opens_its_door_using_the_variables_set_by_the_gimmick_root()
    {
        using var game = GameDriver.Scene(scene =>
        {
            var leaf = scene.Create("Leaf");
            var door = scene.Create("Door", o => o.Add<StateMachine>(m =>
            {
                var height = m.Var<Vector3>("Open", exposed: true);
                var time = m.Var("Time", 9f, exposed: true);
                m.Var("Forgotten", 1, exposed: true);
                m.State("Off", new MoveTo { Object = leaf, Seconds = 0 }).On("ACTIVATE", "On");
                m.State("On", new MoveTo { Object = leaf, Position = height, Seconds = time }).On("DEACTIVATE", "Off").Then("Open");
                m.State("Open").On("DEACTIVATE", "Off");
            }));
            scene.Create("Root", o => o.Add(new GimmickRoot
            {
                EventList =
                [
                    new() { FSM = null },
                    new()
                    {
                        FSM = door.Get<StateMachine>(),
                        UseEventVariables = [new Variable<Vector3>("Open", Vector3.UnitY * 3), new Variable<float>("Time", 1)],
                    },
                ],
            }));
            scene.Create("Lever", o =>
            {
                var activator = o.Add(new GimmickActivator { TargetFSM = door.Get<StateMachine>() });
                o.Add(new Triggerable { _OnActivate = activator.Activate });
            });
        });
        Assert.Equal(2, game.Log.Count(m => m.Level == LogLevel.Warning));
        game.The<Triggerable>("Lever").Activate();
        game.Run(seconds: 0.5f);
        Assert.InRange(game.Object("Leaf").Transform.Position.Y, 1.3f, 1.7f);
        game.Run(seconds: 0.6f);
        Assert.Equal(("Open", 3), (game.Machine("Door").ActiveState, game.Object("Leaf").Transform.Position.Y));

        game.The<GimmickActivator>().SetActivateFSM(false);
        game.Step(2);
        Assert.Equal(0, game.Object("Leaf").Transform.Position.Y);
    }

    [Fact]
    public void A_wall_accumulates_damage_and_signals_all_lamps_when_it_breaks()
    {
        using var game = GameDriver.Scene(scene =>
        {
            var lamps = new SceneObject?[3];
            for (var i = 0; i < 3; i++)
                lamps[i] = scene.Create($"Lamp{i}", o => Gym.AddListener(o.Child("Flame"), new WaitTime { Seconds = 99 }, "LIGHT"));
            scene.Create("Wall", o =>
            {
                o.Tag = Const.TagShieldWall;
                var machine = o.Add<StateMachine>(m =>
                {
                    var strength = m.Var("Strength", 5f);
                    var damage = m.Var<float>("Damage");
                    m.Var<SceneObject?>("CollideObject");
                    m.State("Whole", new Compare<float> { Value = damage, GreaterEvent = "HIT", EveryFrame = true }).On("HIT", "Count");
                    m.State("Count",
                        new Add<float> { Variable = strength, Amount = damage, Subtract = true },
                        new SetValue<float> { Variable = damage, Value = 0 },
                        new Compare<float> { Value = strength, To = 0, LessEvent = "BROKEN", EqualEvent = "BROKEN" })
                        .On("BROKEN", "Gone").Then("Whole");
                    m.State("Gone", new AdvancedSendEvent { EventTargets = lamps, SendEvent = "LIGHT", Delay = 1 }).Then("End");
                    m.State("End", new ActivateObject { Active = false });
                });
                o.Add(new FsmVariableDispatcher { _Fsm = machine });
            });
        });
        var wall = game.Object("Wall");
        foreach (var expected in new[] { "Whole", "Gone" })
        {
            GimmickUtils.DispatchDamageToFsmVariable(wall, wall, 2.5f);
            game.Step();
            Assert.Equal(expected, game.Machine("Wall").ActiveState);
        }
        game.Run(seconds: 0.9f);
        Assert.Equal("Wait", game.Machine("Lamp2").ActiveState);
        game.Run(seconds: 0.2f);
        Assert.Equal(("LIGHT", "LIGHT", false), (game.Machine("Lamp0").ActiveState, game.Machine("Lamp2").ActiveState, wall.Active));
    }

    [Fact]
    public void An_object_array_can_be_edited_and_its_iteration_restarts_after_reactivation()
    {
        var visited = "";
        Variable<SceneObject?[]> list = null!;
        Variable<int> free = null!;
        using var game = GameDriver.Scene(scene =>
        {
            SceneObject a = scene.Create("a"), b = scene.Create("b"), c = scene.Create("c"), gone = scene.Create("gone");
            var off = scene.Create("off", o => o.SetActive(false));
            scene.Create("Machine", o => o.Add<StateMachine>(m =>
            {
                list = m.Var<SceneObject?[]>("List", [a, gone, off, b]);
                free = m.Var<int>("Free");
                var item = m.Var<SceneObject?>("Item");
                m.State("Tidy",
                    new AdvancedDestroyObject { SourceObject = gone },
                    new GameObjectArrayContains { Array = list, Index = free },
                    new GameObjectArrayDefrag { Array = list },
                    new GameObjectArrayAdd { Array = list, TargetObject = c },
                    new GameObjectArrayDeleteAt { Array = list, Index = 0 }).Then("Next");
                m.State("Next", new NextOfArray<SceneObject?> { Array = list, Item = item, NextEvent = "NEXT", EndEvent = "END" })
                    .On("NEXT", "Visit").On("END", "Rest");
                m.State("Visit", new Call(() => visited += item.Value!.Name), new WaitTime { Seconds = 0 }).Then("Next");
                m.State("Rest");
            }));
        });
        Assert.Equal((1, "b"), (free.Value, visited));
        var machine = game.Machine("Machine");
        machine.Object.SetActive(false);
        machine.Object.SetActive(true);
        machine.SetState("Next");
        game.Step(9);
        Assert.Equal("bbc", visited);
        Assert.Equal("Rest", machine.ActiveState);
    }

    [Fact]
    public void A_restarted_timer_drops_its_old_countdown_and_a_cleared_one_sends_no_event()
    {
        Variable<bool> isPlaying = null!;
        using var game = GameDriver.Scene(scene => scene.Create("Trap", o => o.Add<StateMachine>(m =>
        {
            isPlaying = m.Var<bool>("Playing");
            m.State("Idle");
            m.State("Count", new SimpleTimer { Second = 1, IsPlaying = isPlaying, EndEvent = "SNAP" });
            m.State("Snapped");
            m.On("STEP", "Count").On("SNAP", "Snapped").On("IDLE", "Idle");
        })));
        var trap = game.Machine("Trap");
        trap.Send("STEP");
        game.Run(seconds: 0.8f);
        trap.Send("STEP");
        game.Run(seconds: 0.8f);
        Assert.Equal("Count", trap.ActiveState);
        trap.Send("IDLE");
        game.Run(seconds: 0.3f);
        Assert.Equal("Snapped", trap.ActiveState);

        trap.Send("STEP");
        isPlaying.Value = false;
        game.Run(seconds: 2);
        Assert.Equal("Count", trap.ActiveState);
    }

    [Fact]
    public void Random_events_follow_their_weights()
    {
        var sprung = new int[3];
        using var game = GameDriver.Scene(scene => scene.Create("Trap", o => o.Add<StateMachine>(m =>
        {
            m.State("Choose", new AdvancedSendRandomEvent { Events = ["A", "B", "C"], Weights = [1, 0, 3] });
            foreach (var (name, i) in new[] { ("A", 0), ("B", 1), ("C", 2) })
            {
                m.State(name, new Call(() => sprung[i]++), new WaitTime { Seconds = 0 }).Then("Choose");
                m.On(name, name);
            }
        })));
        game.Step(400);
        Assert.Equal(0, sprung[1]);
        Assert.InRange(sprung[2] / (float)sprung[0], 2.2f, 4);
    }

    [Fact]
    public void Setting_one_material_slot_leaves_the_others_unchanged()
    {
        using var game = GameDriver.Scene(scene => scene.Create("Lamp", o =>
        {
            o.Add<MeshRenderer>();
            o.Add<StateMachine>(m => m.State("Shine",
                new AdvancedSetMaterialColor { MaterialIndex = 1, ColorValue = Color.White },
                new AdvancedSetMaterialFloat { PropertyName = "_Phase", FloatValue = 0.5f, PerRenderer = true },
                new AdvancedSetMaterialFloat { PropertyName = "_Phase" }));
        }));
        var lamp = game.The<MeshRenderer>("Lamp");
        Assert.True(lamp.SlotValues(1).TryGet(ShaderValue.Id("_Color"), out Vector4 color));
        Assert.Equal((Vector4.One, 0.5f, 0), (color, lamp.Values.Float("_Phase"), lamp.SlotValues(0).Count));
    }

    [Fact]
    public void Timed_lightning_switches_off_together_with_its_damage_area()
    {
        using var game = GameDriver.Scene(scene =>
        {
            scene.Create("Lightning", o => Lightning.Build(o));
            var start = scene.Create("Start", o => o.Add<LightningEffectAnchor>());
            var end = scene.Create("End", o => o.Transform.Position = Vector3.UnitX * 3);
            end.Add<LightningEffectAnchor>();
            var thorns = scene.Create("Thorns", o => o.SetActive(false));
            scene.Create("Fence", o => o.Add<StateMachine>(m =>
            {
                m.State("On", new SetLightningEnabled
                {
                    StartAnchor = start,
                    EndAnchor = end,
                    Enable = true,
                    AutoDisableTimer = 2,
                    DamageArea = thorns,
                }).Then("Off");
                m.State("Off");
            }));
        });
        game.Run(seconds: 1.9f);
        Assert.Equal((true, true), (IsLit(), game.Object("Thorns").Active));
        game.Run(seconds: 0.6f);
        Assert.Equal((false, false, "Off"), (IsLit(), game.Object("Thorns").Active, game.Machine("Fence").ActiveState));

        bool IsLit() => game.All<LineRenderer>().Exists(l => l.IsShown && l.WorldBounds.Size.X > 2.9f);
    }
}
