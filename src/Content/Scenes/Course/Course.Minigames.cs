namespace Content;

// Minigame stations.
static partial class Course
{
    const string Fish = "Fish";

    /// <summary>
    /// Three paper fish swim in the pond; each despawns after a while and is replaced at a random spot. Three in the basket raise the flag.
    /// </summary>
    static void Pond(Kit kit)
    {
        var pond = kit.Pond(new(-0.6f, 0, 5));
        var basket = kit.Basket(new(2.4f, 0, 3.4f));
        var inside = kit.Zone("Inside", new(2.4f, 0.5f, 3.4f), new Vector3(0.7f, 0.8f, 0.7f));
        var flag = kit.Flag(new(3.3f, 0, 6.4f));
        kit.Graph(m =>
        {
            var shoal = m.Var<SceneObject?[]>("Shoal", []);
            var one = m.Var<SceneObject?>("One");
            var caught = m.Var<SceneObject?>("Caught");
            var position = m.Var<Vector3>("Place");
            var count = m.Var<int>("Count");
            var index = m.Var<int>("Index");
            var kept = m.Var<int>("Kept");

            m.State("Look", new GameObjectArrayDefrag { Array = shoal }, new SetValue<int> { Variable = count, Value = 0 }).Then("Count");
            m.State("Count", new NextOfArray<SceneObject?> { Array = shoal, Item = one, NextEvent = "ONE", EndEvent = "ALL" })
                .On("ONE", "More").On("ALL", "Enough?");
            m.State("More", new Add<int> { Variable = count, Amount = 1 }).Then("Count");
            m.State("Enough?",
                new Compare<int> { Value = count, To = 3, LessEvent = "FEW", EqualEvent = "ENOUGH", GreaterEvent = "ENOUGH" })
                .On("FEW", "Choose").On("ENOUGH", "Wait");

            m.State("Choose", new AdvancedSendRandomEvent { Events = ["LEFT", "MIDDLE", "RIGHT"] })
                .On("LEFT", "Left").On("MIDDLE", "Middle").On("RIGHT", "Right");
            foreach (var (side, x) in (ReadOnlySpan<(string, float)>)[("Left", -0.9f), ("Middle", 0), ("Right", 0.9f)])
                m.State(side, new SetValue<Vector3> { Variable = position, Value = new Vector3(x, 0.8f, 0) }).Then("Rise");
            m.State("Rise", new AdvancedCreateObject
            {
                SourceObjectId = Fish,
                ParentObject = pond,
                SpawnLocalPosition = position,
                Lifespan = 40,
                StoreObject = one
            }).Then("Note");
            m.State("Note", new GameObjectArrayAdd { Array = shoal, TargetObject = one }, new WaitTime { Seconds = 1 }).Then("Look");

            m.State("Wait",
                new AdvancedTriggerEvent { ColliderOwnerObject = inside, RequireName = Fish, StoreCollider = caught, SendEvent = "CAUGHT" },
                new WaitTime { Seconds = 2, FinishEvent = "AGAIN" }).On("CAUGHT", "Whose?").On("AGAIN", "Look");
            m.State("Whose?", new GameObjectArrayContains
            {
                Array = shoal,
                Target = caught,
                Index = index,
                IsContainedEvent = "OURS",
                IsNotContainedEvent = "STRANGE",
            }).On("OURS", "Keep").On("STRANGE", "Look");
            m.State("Keep",
                new GameObjectArrayDeleteAt { Array = shoal, Index = index },
                new AdvancedDestroyObject { SourceObject = caught },
                new Add<int> { Variable = kept, Amount = 1 },
                new Compare<int> { Value = kept, To = 3, EqualEvent = "DONE", LessEvent = "AGAIN", GreaterEvent = "AGAIN" })
                .On("DONE", "Done").On("AGAIN", "Look");
            m.State("Done", Kit.SendEventTo(Kit.Activate, flag)).Then("Look");
        });
    }

    static void BuildFish(SceneObject o)
    {
        o.Add(new BoxCollider { Size = new Vector3(0.18f, 0.2f, 0.5f) });
        new Kit(o, Look).MakeGrabbable(o, 1.5f, Fish, m =>
        {
            m.Paper(Palette.Paper)
                .Loft([Ring(0.02f, 0.03f, 0.3f), Ring(0.09f, 0.1f, 0.14f), Ring(0.08f, 0.09f, -0.06f), Ring(0.02f, 0.03f, -0.22f)]);
            m.Paper(Color.Hex("#E0562F")).At(0, 0.06f, 0.06f).Box(new Vector3(0.12f, 0.09f, 0.14f), 0.03f)
                .At(0, 0, -0.28f).Box(new Vector3(0.015f, 0.2f, 0.14f));
        });
        o.Add(new SpawnObject { _Rigidbody = o.Get<Body>() });
        o.Add<StateMachine>(m =>
        {
            m.State("Lie", new WaitTime { Seconds = 1.7f }).Then("Held?");
            m.State("Held?", new IsGrabbing { TargetGrabbable = o, YesEvent = "YES", NoEvent = "NO" }).On("YES", "Lie").On("NO", "Leap");
            m.State("Leap",
                new AdvancedSetVelocity { VelocityVector = new Vector3(0, 1.8f, 0.7f), AngularVelocityVector = Vector3.UnitY * 3 })
                .Then("Lie");
        });

        static Vector3[] Ring(float x, float y, float z) => [new(-x, 0, z), new(0, -y, z), new(x, 0, z), new(0, y, z)];
    }

    /// <summary>A firefly lands briefly on one of three buttons. Catching three in a row raises the flag.</summary>
    static void Fireflies(Kit kit)
    {
        SceneObject?[] flies = [.. Enumerable.Range(0, 3).Select(i => kit.Firefly(new(-1.6f + 1.6f * i, 1.2f, 5.4f - 0.4f * (i % 2))))];
        SceneObject?[] jars = [.. Enumerable.Range(0, 3).Select(i => kit.Lamp(new(-0.8f + 0.8f * i, 0, 7.2f)))];
        var flash = kit.Firefly(default);
        var flag = kit.Flag(new(3.2f, 0, 6.4f));
        flash.SetActive(false);
        var graph = kit.Graph(m =>
        {
            var which = m.Var<int>("Which");
            var caught = m.Var<int>("Caught");
            var hand = m.Var<SceneObject?>("Hand");
            m.State("Begin", [new SetValue<int> { Variable = caught, Value = 0 }, .. jars.Select(j => Kit.SendEventTo(Kit.Deactivate, j!))])
                .Then("Dark");
            m.State("Dark",
                new ActivateGameObjectFromArray { Array = flies, IsAll = true, SetValue = false },
                new WaitTime { Seconds = 0.8f }).Then("Choose");
            m.State("Choose", new AdvancedSendRandomEvent { Events = ["0", "1", "2"], Weights = [1, 1, 1] })
                .On("0", "0").On("1", "1").On("2", "2");
            for (var i = 0; i < flies.Length; i++) m.State($"{i}", new SetValue<int> { Variable = which, Value = i }).Then("Sit");
            m.State("Sit",
                new ActivateGameObjectFromArray { Array = flies, Index = which, SetValue = true },
                new WaitTime { Seconds = 2.5f, FinishEvent = "LATE" })
                .On("LATE", "Begin").On("PICK", "Look");
            m.State("Look", new GameObjectIsActive { TargetObject = hand, IsActiveEvent = "CAUGHT", IsInactiveEvent = "MISSED" })
                .On("CAUGHT", "Catch").On("MISSED", "Begin");
            m.State("Catch",
                new AdvancedActivateGameObject { Objects = [flash], SyncObject = hand },
                new ActivateGameObjectFromArray { Array = flies, IsAll = true, SetValue = false },
                new Add<int> { Variable = caught, Amount = 1 },
                new WaitTime { Seconds = 0.4f }).Then("Keep");
            m.State("Keep", new AdvancedActivateGameObject { Objects = [flash], Activate = false },
                new Compare<int> { Value = caught, To = 2, LessEvent = "1", EqualEvent = "2", GreaterEvent = "3" })
                .On("1", "Jar 1").On("2", "Jar 2").On("3", "Jar 3");
            for (var i = 0; i < 3; i++) m.State($"Jar {i + 1}", Kit.SendEventTo(Kit.Activate, jars[i]!)).Then(i < 2 ? "Dark" : "Done");
            m.State("Done", Kit.SendEventTo(Kit.Activate, flag), new WaitTime { Seconds = 4 }).Then("Begin");
        });
        var stateMachine = graph.Get<StateMachine>()!;
        for (var i = 0; i < flies.Length; i++)
        {
            var fly = flies[i];
            kit.Button(new(-1.6f + 1.6f * i, 0, 5.4f - 0.4f * (i % 2)), () =>
            {
                stateMachine.Var<SceneObject?>("Hand").Value = fly;
                stateMachine.Send("PICK");
            });
        }
    }
}
