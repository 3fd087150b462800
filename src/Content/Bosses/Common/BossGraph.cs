using CommonTracks;

namespace Content;

/// <summary>Shorthands for the state machines and sequences of bosses.</summary>
public static class BossGraph
{
    /// <summary>The events with which queries answer.</summary>
    public const string Yes = "YES", No = "NO";

    /// <summary>Adds a state that branches on a query.</summary>
    public static void Ask<TBoss>(this StateMachine m, string name, BossQuery<TBoss> query, string yes, string no)
        where TBoss : BossBase, IBossType
    {
        query.YesEvent = Yes;
        query.NoEvent = No;
        m.State(name, query).On(Yes, yes).On(No, no);
    }

    public static void Ask<TBoss>(this StateMachine m, string name, BossCanQuery<TBoss> query, string yes, string no)
        where TBoss : BossBase, IBossType
    {
        query.CanEvent = Yes;
        query.CantEvent = No;
        m.State(name, query).On(Yes, yes).On(No, no);
    }

    /// <summary>
    /// Adds states that run the actions one after another and go on to <paramref name="then"/>. The first is called
    /// <paramref name="name"/>, the others "name 2", "name 3" and so on.
    /// </summary>
    public static void Chain(this StateMachine m, string name, string then, params FsmAction[] actions)
    {
        for (var i = 0; i < actions.Length; i++) m.State(NameOf(i), actions[i]).Then(i + 1 < actions.Length ? NameOf(i + 1) : then);

        string NameOf(int index) => index == 0 ? name : $"{name} {index + 1}";
    }

    /// <summary>
    /// Adds a state that branches by the hit points left: to the first target at full health, then to the second, and so on.
    /// </summary>
    public static void BranchByHitPoints(this StateMachine m, string name, BossBase boss, params string[] targets)
    {
        var hitPoints = m.Var<int>("HitPoints");
        var tests = targets.Select((_, lost) =>
            new IsEqual<int> { Value = hitPoints, To = boss._InitialHitPoint - lost, YesEvent = $"LOST_{lost}" });
        var state = m.State(name, [new BossGetRemainHP { Boss = boss, StoreBossRemainHP = hitPoints }, .. tests]).Then(targets[^1]);
        for (var lost = 0; lost < targets.Length; lost++) state.On($"LOST_{lost}", targets[lost]);
    }

    /// <summary>Adds a clip that passes a command to the boss.</summary>
    public static Sequence Command(this Sequence sequence, BossBase boss, float at, string command)
    {
        sequence.Track<BossCommandTrack>().On(boss).At(at, 0.1f, new BossCommand { _Command = command });
        return sequence;
    }
}
