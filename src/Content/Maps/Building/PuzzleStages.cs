namespace Content;

/// <summary>Hints and actions that depend on how far an area's puzzle is solved.</summary>
static class PuzzleStages
{
    /// <summary>A hint for anywhere in the area, given each time the condition has held for some seconds.</summary>
    public static void Hint(this AreaBuilder area, string talkId, float afterSeconds, Func<bool> when, string? about = null) =>
        area.Kit.Hint(default, size: new(100), talkId, afterSeconds,
            when: () => area.Area is { IsStarted: true, IsCleared: false } && when(), about);

    /// <summary>Runs the actions once: when the condition holds, or as soon as a saved game resumes after this area.</summary>
    public static void WhenSolved(this AreaBuilder area, Func<bool> isSolved, params FsmAction[] actions) => area.Kit.Graph(m =>
    {
        m.State("Unsolved", new Check(() => area.Area.IsCleared || isSolved()) { YesEvent = "SOLVED", EveryFrame = true })
            .On("SOLVED", "Solved");
        m.State("Solved", actions);
    }, "WhenSolved");

    public static bool IsIn(this SceneObject gimmick, string state) => gimmick.Get<StateMachine>()!.ActiveState == state;
}
