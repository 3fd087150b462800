/*
 * Builds four stations, each in its own method that places props through the Kit and then wires
 * them with state graphs. The graphs hold the changing state: entering a state runs its actions,
 * and named events pick the next state. Levers, buttons, spirit hits, collisions and checks raise
 * those events, so an event's name must match the one the state listens for. Props come first
 * because graphs and levers capture the objects they act on. Each station ends by raising its
 * flag, through a plate, a wall or an Activate event.
 */
namespace Content;

// Stations about moving gimmicks.
static partial class Course
{
    /// <summary>Three shutters before the plate open and close on two timetables. The button swaps the timetables.</summary>
    static void Shutters(Kit kit)
    {
        // The shutters stand one behind another at z = 2.8, 4.2 and 5.6, all before the plate at
        // 7.4. Their order here decides which timetable each one gets in Assign.
        SceneObject[] slabs = [.. Enumerable.Range(0, 3).Select(i => kit.Shutter(new(0, 0, 2.8f + 1.4f * i), 1.8f, 1.9f, isTimed: true))];
        Enclose(kit, new(0, 0, 5.3f), 2.3f, 6.6f);
        kit.Plate(new(0, 0, 7.4f), mass: 0, kit.Flag(new(2.2f, 0, 7)));
        var graph = kit.Graph(m =>
        {
            // The middle shutter always runs on the opposite timetable to the outer two, and each
            // SWAP exchanges the roles.
            m.State("One", Assign(["Calm", "Brisk", "Calm"])).On("SWAP", "Other");
            m.State("Other", Assign(["Brisk", "Calm", "Brisk"])).On("SWAP", "One");
        });
        // The graph has to be built before this, since its state machine is handed to the manager
        // here.
        var manager = kit.Put("Timetable", default, 0, o => o.Add(new ShutterBoxManager
        {
            _ShutterBoxSO = Tables.Get<ShutterBoxSO>("shutters"),
            _EventFSM = graph.Get<StateMachine>(),
            _ShutterBoxList = [.. slabs.Select(b => b.Get<ShutterBox>()!)],
        })).Get<ShutterBoxManager>()!;
        kit.Button(new(2.4f, 0, 3), () => manager.SendEvent("SWAP"));

        // Pairs by index, so the array needs an entry for each slab; a shorter one would throw
        // while the graph is being built.
        FsmAction[] Assign(string[] timetables) =>
            [.. slabs.Select((slab, i) => new ShutterBoxSetAutoControl { ShutterBoxObject = slab, Id = timetables[i] })];
    }

    /// <summary>
    /// A pointer circles a dial. A spirit that hits while it is in the golden sector turns the dial by a third; a full revolution raises
    /// the flag.
    /// </summary>
    static void Clock(Kit kit)
    {
        kit.Charger(new(-2, 0, 3.2f), Spirit.SpiritType.Wind);
        var flag = kit.Flag(new(3.2f, 0, 6.8f));
        var dial = kit.Dial(new(0.8f, 1.9f, 6.6f));
        kit.Graph(m =>
        {
            var angle = m.Var<float>("Angle");
            // At 1.2 per frame a full circle takes 300 frames. The wrap comes before the animator
            // is set, so 359.4 becomes 360.6 and is shown as 0.6. Only this state moves the
            // pointer or listens for hits, so it stands still while a hit is judged.
            m.State("Run",
                new Add<float> { Variable = angle, Amount = 1.2f, EveryFrame = true },
                new FloatRepeat { FloatVariable = angle, MaxValue = 360, EveryFrame = true },
                new SetAnimatorFloat { Object = dial, Parameter = "Angle", Value = angle, EveryFrame = true },
                Kit.OnSpiritHit(_ => "HIT", dial)).On("HIT", "After?");
            // Together with the next state this tests From <= angle <= To, both ends included.
            // That works only for a sector that doesn't span the wrap at 360. A miss returns to
            // Run with the angle unchanged.
            m.State("After?",
                new Compare<float> { Value = angle, To = Kit.DialField.From, GreaterEvent = "YES", EqualEvent = "YES", LessEvent = "NO" })
                .On("YES", "Before?").On("NO", "Run");
            m.State("Before?",
                new Compare<float> { Value = angle, To = Kit.DialField.To, LessEvent = "YES", EqualEvent = "YES", GreaterEvent = "NO" })
                .On("YES", "Turn").On("NO", "Run");
            var thirds = m.Var<int>("Thirds");
            m.State("Turn",
                new SetAnimatorTrigger { Object = dial, Parameter = "Turn" },
                Kit.PlaySound(dial, "SE_MAP_GONG"),
                new WaitTime { Seconds = 0.8f })
                .Then("Hand over");
            // The count runs 1, 2, then 3 mod 3 = 0, so each third successful hit raises ROUND.
            // Thirds belongs to the graph and thus survives the trips through Run.
            m.State("Hand over",
                new Call(dial.Get<ReflectChildrenRotationAndSetTrigger>()!.Execute),
                new Add<int> { Variable = thirds, Amount = 1 },
                new IntMod { IntVariable = thirds, Mod = 3 },
                new IsEqual<int> { Value = thirds, To = 0, YesEvent = "ROUND", NoEvent = "GO ON" }).On("ROUND", "Round").On("GO ON", "Run");
            m.State("Round", Kit.SendEventTo(Kit.Activate, flag)).Then("Run");
        });
    }

    /// <summary>
    /// One lever rolls a ball into a breakable wall, with damage by impact force. The other turns on bellows that speed the ball up.
    /// </summary>
    static void BallRun(Kit kit)
    {
        // Marks where the ball returns to. Its yaw of 90 turns its Z axis towards +X, where the
        // wall stands, and the bellows' force relies on that.
        var start = kit.Put("Start", new(-2.4f, 1.75f, 5.6f), 90);
        var ball = kit.RollingBall(new(-2.4f, 1.75f, 5.6f), radius: 0.35f, mass: 20);
        kit.BallTrack(new(-3, 0, 5.6f), 3.6f, 1.35f);
        var flag = kit.Flag(new(3.3f, 0, 7));
        var wall = kit.ShieldWall(new(2.6f, 0, 5.6f), strength: 9, yaw: 90, width: 1.9f, height: 1.7f, opens: flag).Object;

        var graph = kit.Graph(m =>
        {
            var bellows = m.Var<bool>("Bellows");
            var blow = m.Var<float>("Blow");
            var struck = m.Var<SceneObject?>("Struck");
            // The ball is kinematic while it is moved, and its position is frozen before physics
            // takes over again. Otherwise it would start rolling without the lever.
            m.State("Back",
                new AdvancedSetIsKinematic { GameObject = ball, IsKinematic = true },
                new SetPositionByLocator { GameObject = ball, Locator = start },
                Freeze(true),
                new AdvancedSetIsKinematic { GameObject = ball, IsKinematic = false, CollisionDetection = CollisionMode.Continuous })
                .Then("Held");
            // Either throw of the lever starts a run, so it needn't be set back first. During a
            // run its events go unheard.
            m.State("Held").On(Kit.Activate, "Let go").On(Kit.Deactivate, "Let go");
            // Bellows is read once per run, so switching it while the ball rolls affects only the
            // next run.
            m.State("Let go",
                Freeze(false),
                new WakeUpRigidbodyInRange { GameObject = ball },
                new AdvancedSetVelocity { GameObject = ball, VelocityVector = Vector3.Zero, AngularVelocityVector = Vector3.Zero },
                new IsEqual<bool> { Value = bellows, To = true, YesEvent = "BLOW", NoEvent = "ROLL" })
                .On("BLOW", "Blow").On("ROLL", "Roll");
            m.State("Blow", new AdvancedAddForce { RigidbodyObject = ball, ForceCoord = start, ForceVector = new Vector3(0, 0, 60) })
                .Then("Roll");
            // The collision stores force and collider for Strike to use. A ball that misses or
            // gets stuck is fetched back after 5 seconds.
            m.State("Roll",
                new AdvancedCollisionEvent
                {
                    TargetObject = ball,
                    CollideTag = Const.TagShieldWall,
                    StoreForce = blow,
                    StoreCollider = struck,
                    SendEvent = "STRIKE",
                },
                new WaitTime { Seconds = 5, FinishEvent = "OVER" }).On("STRIKE", "Strike").On("OVER", "Back");
            // Reached only through STRIKE, so the collider has been stored by then.
            m.State("Strike",
                new Call(() => GimmickUtils.DispatchDamageToFsmVariable(struck.Value!, ball, blow.Value)),
                new WaitTime { Seconds = 1 }).Then("Back");

            SetRigidbodyConstraints Freeze(bool on) => new() { GameObject = ball, FreezePosition = new() { X = on, Y = on, Z = on } };
        });
        kit.Lever(new(-3.2f, 0, 3), yaw: -10, graph);
        kit.Cable(new(-3.1f, 0, 3.3f), new(-3.4f, 0, 4.4f), new(-2.8f, 0, 5));

        var switches = kit.Graph(m =>
        {
            m.State("Off", Set(false)).On(Kit.Activate, "On");
            m.State("On", Set(true)).On(Kit.Deactivate, "Off");

            // The variable is found by name, so this string must match the one declared in the
            // ball's graph.
            AdvancedSetFsmBool Set(bool on) => new() { FsmTargets = new SceneObject?[] { graph }, VariableName = "Bellows", SetValue = on };
        }, "Switch");
        kit.Lever(new(-1.6f, 0, 3), yaw: 0, switches);
    }

    /// <summary>A statue that walks to its pedestal only while the player is near and not looking at it.</summary>
    static void Statue(Kit kit)
    {
        var statue = kit.Statue(new(-2.2f, 0, 5.6f), yaw: 90);
        var goal = kit.Pedestal(new(2, 0, 5.6f));
        var flag = kit.Flag(new(3.3f, 0, 7));
        kit.Graph(m =>
        {
            // Callers name just the outcome they act on and pass null for the other.
            CheckVisible Visibility(string? seen, string? unseen) => new()
            {
                Target = statue,
                TargetOffsetPos = Vector3.UnitY * 1.2f,
                LookAtOwners = [new() { LookAtOwner = ReferenceResolver.Type.Player, MaxDistance = 20 }],
                EveryFrame = true,
                VisibleEvent = seen,
                InvisibleEvent = unseen,
            };
            CheckDistance PlayerDistance(string? near, string? far) =>
                new()
                {
                    Target1 = statue,
                    Target2 = Variables.Global.Of<SceneObject?>("PLAYER_ROOT"),
                    Distance = 10,
                    EveryFrame = true,
                    LessThanEvent = near,
                    GreaterThanEvent = far
                };
            m.State("Sleep", PlayerDistance("COMPANY", null)).On("COMPANY", "Still");
            // Waking leads here and not straight to Walk, so the statue must first be found unseen
            // before it moves.
            m.State("Still", Visibility(null, "UNSEEN"), PlayerDistance(null, "ALONE")).On("UNSEEN", "Walk").On("ALONE", "Sleep");
            // The step follows the statue's own Z axis, which its yaw points at the pedestal. From
            // x = -2.2 to within 0.15 of x = 2 is 4.05, about 203 frames at 0.02.
            m.State("Walk",
                Visibility("SEEN", null),
                new PhysicsMovePosition { TargetObject = statue, Vector = Vector3.UnitZ * 0.02f, EveryFrame = true },
                new CheckDistance { Target1 = statue, Target2 = goal, Distance = 0.15f, EveryFrame = true, LessThanEvent = "THERE" },
                PlayerDistance(null, "ALONE")).On("SEEN", "Still").On("THERE", "Stand").On("ALONE", "Sleep");
            // No transition leads out, so the statue stays at its goal even when looked at or left
            // alone.
            m.State("Stand", Kit.SendEventTo(Kit.Activate, flag));
        });
    }
}
