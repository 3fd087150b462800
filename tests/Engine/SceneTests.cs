namespace Tests;

public sealed class SceneTests : Yard
{
    sealed class Witness : Component
    {
        public string Title = "";
        public List<string> Heard = [];
        public Action? InWake, InStep;

        protected override void Wake() { Say("wake"); InWake?.Invoke(); }
        protected override void OnEnable() => Say("enable");
        protected override void Start() => Say("start");
        protected override void Step() { Say("step"); InStep?.Invoke(); }
        protected override void OnDisable() => Say("disable");
        protected override void OnDestroy() => Say("destroy");
        void Say(string what) => Heard.Add($"{Title}{what}");
    }

    [Fact]
    public void A_built_object_wakes_parents_first_after_its_builder_and_starts_with_the_next_frame()
    {
        var heard = new List<string>();
        SceneObject.Create("Gate", gate =>
        {
            gate.Child("Lamp", o => o.Add(new Witness { Heard = heard, Title = "lamp " }));
            gate.Add(new Witness { Heard = heard, Title = "gate " });
            Assert.Empty(heard);
        });
        Assert.Equal(["gate wake", "gate enable", "lamp wake", "lamp enable"], heard);

        heard.Clear();
        Loop.Step();
        Assert.Equal(["gate start", "lamp start", "gate step", "lamp step"], heard);
    }

    [Fact]
    public void An_object_may_switch_itself_off_or_destroy_itself_in_any_of_its_calls()
    {
        var sleeper = SceneObject.Create("Sleeper", o => o.Add(new Witness { InWake = () => o.SetActive(false) })).Get<Witness>()!;
        Assert.Equal(["wake"], sleeper.Heard);
        Loop.Step();
        sleeper.Object.SetActive(true);
        Assert.Equal(["wake", "enable"], sleeper.Heard);

        var goner = SceneObject.Create("Goner", o => o.Add(new Witness { InStep = o.Destroy })).Get<Witness>()!;
        Loop.Step();
        Assert.Null(goner.Alive());
        Assert.Equal(["wake", "enable", "start", "step", "disable", "destroy"], goner.Heard);
    }

    [Fact]
    public void What_a_scene_leaves_behind_goes_with_it()
    {
        SceneObject? dust = null;
        Catalogue.AddScene("Mine", s => s.Create("Bomb").Add(new Bomb { AtEnd = () => dust = SceneObject.Create("Dust") }));
        Scenes.Load("Mine");
        Steps(1);
        Scenes.Unload(Scenes.Active);
        Steps(1);
        Assert.False(dust!.IsAlive);
    }

    [Fact]
    public void What_two_want_to_destroy_ends_once()
    {
        var victim = SceneObject.Create("Victim").Add<Witness>();
        SceneObject.Create("Bomb").Add(new Bomb { AtEnd = victim.Destroy }).Object.Destroy();
        victim.Object.Destroy();
        Steps(2);
        Assert.Equal(["wake", "enable", "disable", "destroy"], victim.Heard);
    }

    sealed class Bomb : Component
    {
        public Action? AtEnd;
        protected override void OnDestroy() => AtEnd?.Invoke();
    }

    [Fact]
    public void What_is_taken_from_a_dying_parent_lives_on()
    {
        var parent = SceneObject.Create("Spawner");
        var child = parent.Child("Mob", o => o.Add<Witness>());
        parent.Destroy();
        Assert.False(child.IsAlive);

        child.Transform.SetParent(null);
        Loop.Step();
        Assert.True(child.IsAlive);
        Assert.Contains("step", child.Get<Witness>()!.Heard);
    }

    [Fact]
    public void What_cannot_be_built_to_its_end_is_not_in_the_way()
    {
        Assert.Throws<InvalidDataException>(() => SceneObject.Create("House", house =>
        {
            house.Child("Wall").Add<BoxCollider>();
            throw new InvalidDataException("The roof is missing.");
        }));
        Loop.Step();
        Assert.Empty(Scenes.Active.RootObjects);
        Assert.False(Physics.Ray(-Vector3.UnitZ, Vector3.UnitZ, out _));
    }

    [Fact]
    public void A_moved_child_keeps_its_place_in_the_world()
    {
        var cart = SceneObject.Create("Cart").Transform;
        cart.SetPose(new Vector3(3, 0, 1), Maths.Euler(0, 90, 0));
        var crate = SceneObject.Create("Crate").Transform;
        crate.SetPose(new Vector3(5, 1, 1), Maths.Euler(10, 20, 30));
        crate.SetParent(cart);
        Assert.Equal(0, Vector3.Distance(new Vector3(0, 1, 2), crate.LocalPosition), 5);

        cart.Position += Vector3.UnitX;
        Assert.Equal(0, Vector3.Distance(new Vector3(6, 1, 1), crate.Position), 5);
        Assert.Equal(0, Vector3.Distance(new Vector3(10, 20, 30), crate.Euler), 3);
    }

    [Fact]
    public void A_routine_runs_at_once_to_its_first_wait_and_dies_with_its_host()
    {
        var host = SceneObject.Create("Host").Add<Witness>();
        var said = new List<string>();
        host.Run(Steps());
        Assert.Equal(["begin"], said);
        Loop.Step();
        Assert.Equal(["begin", "waited"], said);

        host.Object.SetActive(false);
        Assert.Equal(["begin", "waited", "cleaned up"], said);
        Assert.Null(host.Run(Steps()));

        IEnumerator<Wait> Steps()
        {
            try
            {
                said.Add("begin");
                yield return Wait.Seconds(0);
                said.Add("waited");
                yield return Wait.Seconds(1);
                said.Add("never");
            }
            finally
            {
                said.Add("cleaned up");
            }
        }
    }

    [Fact]
    public void A_wait_begun_at_the_end_of_a_frame_lasts_to_the_end_of_the_next()
    {
        var host = SceneObject.Create("Host").Add<Witness>();
        var frames = new List<int>();
        host.Run(Again());
        Steps(3);
        Assert.Equal([1, 2, 3], frames);

        IEnumerator<Wait> Again()
        {
            yield return Wait.FrameEnd;
            frames.Add(Clock.Frame);
            if (frames.Count < 10) host.Run(Again());
        }
    }

    [Fact]
    public void An_error_in_a_routine_ends_those_that_wait_for_it()
    {
        var host = SceneObject.Create("Host").Add<Witness>();
        var cleaned = false;
        var outer = host.Run(Outer())!;
        for (var i = 0; i < 3; i++) Loop.Step();
        Assert.True(outer.IsDone && cleaned);
        Assert.IsType<InvalidDataException>(outer.Error);
        Assert.Single(Errors);
        Errors.Clear();

        IEnumerator<Wait> Outer()
        {
            try
            {
                yield return Wait.Done(host.Run(Inner()));
                Assert.Fail("The error was lost.");
            }
            finally
            {
                cleaned = true;
            }
        }

        static IEnumerator<Wait> Inner()
        {
            yield return Wait.Frame;
            throw new InvalidDataException();
        }
    }

    [Fact]
    public void Waits_count_game_time_and_stand_still_in_a_pause()
    {
        var host = SceneObject.Create("Host").Add<Witness>();
        var routine = host.Run(Steps())!;
        for (var i = 0; i < 30; i++) Loop.Step();
        Clock.Scale = 0;
        for (var i = 0; i < 60; i++) Loop.Step();
        Clock.Scale = 1;
        for (var i = 0; i < 29; i++) Loop.Step();
        Assert.False(routine.IsDone);
        Loop.Step();
        Assert.True(routine.IsDone);

        static IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(1);
        }
    }
}
