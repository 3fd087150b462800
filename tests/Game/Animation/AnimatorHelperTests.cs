namespace Tests;

public sealed class AnimatorHelperTests : IDisposable
{
    readonly List<string> _heard = [];

    public AnimatorHelperTests()
    {
        Loop.Begin();
        Log.Enabled = false;
        Log.Heard += (_, text) => _heard.Add(text);
    }

    public void Dispose() => Loop.End();

    static Animator Make() => SceneObject.Create("Door", o => o.Add(new Animator { Controller = Doors() })).Get<Animator>()!;

    static AnimatorController Doors()
    {
        var it = new AnimatorController("Doors").Triggers("Open").Bools("Locked").Floats("Width").Ints("Count");
        var body = it.Layer("Base Layer");
        body.State("shut").To("open").When("Open").Over(0);
        body.State("open", new AnimationClip(0.5f)).To("shut").Over(0);
        return it;
    }

    [Fact]
    public void A_listener_hears_its_event_in_order_and_changes_count_from_the_next_one()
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
        Assert.Equal(["first", "second", "second", "second", "second", "second"], _heard);

        void First(string name)
        {
            _heard.Add("first");
            listener.RemoveListener(name, First);
        }

        void Second(string name) => _heard.Add("second");
    }

    [Fact]
    public void A_wait_for_a_state_ends_when_it_was_left_or_took_too_long()
    {
        var animator = Make();
        var checker = new AnimationStatePassedChecker(animator, 0);
        Assert.True(checker.UpdateCheck());

        checker.Register(Animator.Hash("open"), "door", 2);
        animator.SetTrigger("Open");
        var frames = 0;
        for (; !checker.UpdateCheck(); frames++) Loop.Step();
        Assert.InRange(frames, 30, 33);
        Assert.Empty(_heard);

        checker.Register([Animator.Hash("never")], "door", 0);
        Assert.True(checker.UpdateCheck());
        Assert.Equal(["Door のステート[System.Int32[]]のチェックがタイムアウトしました (Hint=door)"], _heard);
    }

    [Fact]
    public void A_parameter_is_put_back_only_into_the_controller_that_got_it()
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
        Assert.Equal((true, 2, 3, true), (animator.GetBool("Locked"), animator.GetFloat("Width"), animator.GetInt("Count"), animator.GetBool("Open")));
        foreach (var parameter in all) parameter.ClearValue(animator);
        Assert.Equal((false, 1, 4, false), (animator.GetBool("Locked"), animator.GetFloat("Width"), animator.GetInt("Count"), animator.GetBool("Open")));

        all[1].ApplyTo(animator);
        animator.Controller = Doors();
        all[1].ClearValue(animator);
        Assert.Equal(0, animator.GetFloat("Width"));

        Assert.True(all[0].IsValid(animator));
        Assert.False(AnimatorParameter.Trigger("Locked").IsValid(animator) || AnimatorParameter.Trigger("Lost").IsValid(animator));
        Assert.Equal(["パラメータ Locked の型は (Bool) だが、設定は Trigger になっている", "パラメータ Lost が見つからなかった"], _heard);
    }

    [Fact]
    public void Pending_values_stand_against_those_they_expect()
    {
        var checker = SceneObject.Create("Partner").Add<AnimatorParameterDelayChecker>();
        var pending = new AnimatorParameterDelayChecker.DelayParameter { Parameter = AnimatorParameter.Bool("Bow", true) };
        checker.AddParameter(pending);
        Assert.True(checker.IsExistsDelayParameter(ParameterKind.Bool, "Talk"));
        pending.SetExpectedDelayParam(["Bow"]);
        pending.SetExpectedDelayParam([]);
        Assert.True(checker.IsExistsDelayParameter(ParameterKind.Bool, "Bow"));
        Assert.False(checker.IsExistsDelayParameter(ParameterKind.Bool, "Talk") || checker.IsExistsDelayParameter(ParameterKind.Float, "Bow"));
    }

    [Fact]
    public void Bones_are_found_once_and_remembered_even_when_missing()
    {
        var root = SceneObject.Create("Model").Add<SkeletonRoot>();
        var hand = root.Object.Child("Arm").Child("Hand");
        Assert.Equal(hand.Transform, root.FindBone("Hand"));
        Assert.Null(root.FindBone("Tail"));
        root.Object.Child("Tail");
        Assert.Null(root.FindBone("Tail"));
    }
}
