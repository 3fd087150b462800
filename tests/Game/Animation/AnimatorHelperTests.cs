namespace Tests;

public sealed class AnimatorHelperTests : IDisposable
{
    readonly List<string> _messages = [];

    public AnimatorHelperTests()
    {
        Loop.Begin();
        Log.Enabled = false;
        Log.MessageLogged += (_, text) => _messages.Add(text);
    }

    public void Dispose() => Loop.End();

    static Animator Make() => SceneObject.Create("Door", o => o.Add(new Animator { Controller = Doors() })).Get<Animator>()!;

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
        var animator = Make();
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
        var animator = Make();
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
        Assert.Equal(["パラメータ Locked の型は (Bool) だが、設定は Trigger になっている", "パラメータ Lost が見つからなかった"], _messages);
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

    [Fact]
    public void Bone_lookups_are_cached_including_misses()
    {
        var root = SceneObject.Create("Model").Add<SkeletonRoot>();
        var hand = root.Object.Child("Arm").Child("Hand");
        Assert.Equal(hand.Transform, root.FindBone("Hand"));
        Assert.Null(root.FindBone("Tail"));
        root.Object.Child("Tail");
        Assert.Null(root.FindBone("Tail"));
    }
}
