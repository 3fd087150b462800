namespace Tests;

public sealed class AnimatorHelperTests : EngineFixture
{
    readonly List<string> _messages = [];

    public AnimatorHelperTests() => Log.MessageLogged += (_, text) => _messages.Add(text);

    static Animator MakeDoor() => SceneObject.Create("Door", o => o.Add(new Animator { Controller = Doors() })).Get<Animator>()!;

    static AnimatorController Doors()
    {
        var controller = new AnimatorController("Doors").Triggers("Open").Bools("Locked").Floats("Width").Ints("Count");
        var body = controller.Layer("Base Layer");
        body.State("shut").To("open").When("Open").Over(0);
        body.State("open", new AnimationClip(0.5f)).To("shut").Over(0);
        return controller;
    }

    [Fact]
    public void Listeners_run_in_order_and_removal_applies_from_the_next_event()
    {
        var listener = SceneObject.Create("Ear").Add<AnimationEventListener>();
        listener.AddListener("Hit", First);
        listener.AddListener("Hit", Second);
        listener.AddListener("Hit", Second);
        listener.OnEvent("hit");
        listener.OnEvent("Hit");
        listener.OnEvent("Hit");
        listener.RemoveListener("Hit", Second);
        listener.OnEvent("Hit");
        Assert.Equal(["first", "second", "second", "second", "second", "second"], _messages);

        void First(string name)
        {
            _messages.Add("first");
            listener.RemoveListener(name, First);
        }

        void Second(string name) => _messages.Add("second");
    }

    [Fact]
    public void Waiting_for_a_state_ends_on_exit_or_timeout()
    {
        var animator = MakeDoor();
        var checker = new AnimationStatePassedChecker(animator, 0);
        Assert.True(checker.UpdateCheck());

        checker.Register(Animator.Hash("open"), "door", 2);
        animator.SetTrigger("Open");
        var frames = 0;
        for (; !checker.UpdateCheck(); frames++) Loop.Step();
        Assert.InRange(frames, 30, 33);
        Assert.Empty(_messages);

        checker.Register([Animator.Hash("never")], "door", 0);
        Assert.True(checker.UpdateCheck());
        Assert.Equal(["Door のステート[System.Int32[]]のチェックがタイムアウトしました (Hint=door)"], _messages);
    }

    [Fact]
    public void A_parameter_is_cleared_only_on_the_controller_it_was_applied_to()
    {
        var animator = MakeDoor();
        AnimatorParameter[] all =
        [
            AnimatorParameter.Bool("Locked", true), AnimatorParameter.Float("Width", 2, 1),
            AnimatorParameter.Int(Animator.Hash("Count"), 3, 4), AnimatorParameter.Trigger("Open"),
        ];
        foreach (var parameter in all) parameter.ClearValue(animator);
        Assert.Equal((0, 0), (animator.GetFloat("Width"), animator.GetInt("Count")));

        foreach (var parameter in all) parameter.ApplyTo(animator);
        Assert.Equal((true, 2, 3, true),
            (animator.GetBool("Locked"), animator.GetFloat("Width"), animator.GetInt("Count"), animator.GetBool("Open")));
        foreach (var parameter in all) parameter.ClearValue(animator);
        Assert.Equal((false, 1, 4, false),
            (animator.GetBool("Locked"), animator.GetFloat("Width"), animator.GetInt("Count"), animator.GetBool("Open")));

        all[1].ApplyTo(animator);
        animator.Controller = Doors();
        all[1].ClearValue(animator);
        Assert.Equal(0, animator.GetFloat("Width"));

        Assert.True(all[0].IsValid(animator));
        Assert.False(AnimatorParameter.Trigger("Locked").IsValid(animator) || AnimatorParameter.Trigger("Lost").IsValid(animator));
        Assert.Equal(["パラメータ Locked の型は (Bool) だが、設定は Trigger になっている", "パラメータ Lost が見つからなかった"], Errors);
        Errors.Clear();
    }

    [Fact]
    public void Pending_resets_conflict_only_with_their_expected_parameters()
    {
        var checker = SceneObject.Create("Partner").Add<AnimatorParameterDelayChecker>();
        var pending = new AnimatorParameterDelayChecker.DelayParameter { Parameter = AnimatorParameter.Bool("Bow", true) };
        checker.AddParameter(pending);
        Assert.True(checker.IsExistsDelayParameter(ParameterKind.Bool, "Talk"));
        pending.SetExpectedDelayParam(["Bow"]);
        pending.SetExpectedDelayParam([]);
        Assert.True(checker.IsExistsDelayParameter(ParameterKind.Bool, "Bow"));
        Assert.False(checker.IsExistsDelayParameter(ParameterKind.Bool, "Talk")
            || checker.IsExistsDelayParameter(ParameterKind.Float, "Bow"));
    }

    [Theory]
    [InlineData(4, 30)]
    [InlineData(5, 30)]
    [InlineData(12, 10)]
    [InlineData(40, 2)]
    public void An_animator_is_stepped_at_the_rate_of_its_distance_band(float metres, float fps) =>
        Assert.Equal(fps,
            new AnimatorFPSController { _FPSDistanceMap = [new(5, 30), new(15, 10), new(20, 2)] }.GetTargetFPS(metres * metres));

    [Fact]
    public void A_state_writes_its_parameter_only_from_a_listed_state_and_after_a_pending_reset()
    {
        var controller = new AnimatorController("Test").Ints("Go", "Value");
        var layer = controller.Layer("Base Layer");
        layer.State("listed").To("writer").When("Go", 2);
        layer.State("other").To("writer").When("Go", 2);
        layer.State("writer")
            .With(() => new SetAnimatorParameter { _ParameterName = "Value", _IntValue = 7, _ConditionalStateNameList = ["listed"] })
            .To("other").When("Go", 1);
        var animator = SceneObject.Create("Model").Add(new Animator { Controller = controller });
        var checker = animator.Object.Add<AnimatorParameterDelayChecker>();
        checker.AddParameter(new() { Parameter = AnimatorParameter.Int("Value", 1, 0) });
        Assert.Equal(0, ValueAfter(go: 2));
        checker.DelayParameters.Clear();
        Assert.Equal(7, ValueAfter(go: 2));

        animator.SetInt("Value", 0);
        ValueAfter(go: 1);
        Assert.Equal(0, ValueAfter(go: 2));

        int ValueAfter(int go)
        {
            animator.SetInt("Go", go);
            Run(seconds: 0.5f);
            return animator.GetInt("Value");
        }
    }
}
