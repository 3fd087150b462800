namespace Engine;

/// <summary>The components that one phase calls: lower order numbers first, then parents before their children.</summary>
sealed class CallList
{
    static readonly PerGame<CallList[]> All = new(() => [.. Enum.GetValues<Phase>().Select(p => new CallList(p))]);
    static readonly Comparison<(long Key, Component It)> ByKey = (a, b) => a.Key.CompareTo(b.Key);

    readonly Phase _phase;
    readonly Action<Component> _call;
    readonly List<(long Key, Component It)> _members = [];
    bool _unsorted, _moved;

    CallList(Phase phase)
    {
        _phase = phase;
        _call = phase switch
        {
            Phase.Physics => c => c.CallPhysicsStep(),
            Phase.Late => c => c.CallLateStep(),
            _ => c => c.CallStep(),
        };
    }

    public static void Run(Phase phase) => All.Value[(int)phase].Run();

    public static void Join(Component it)
    {
        foreach (var list in All.Value)
        {
            var bit = 1 << (int)list._phase;
            if ((it.Calls.Phases & bit) == 0 || (it.Listed & bit) != 0) continue;
            it.Listed |= bit;
            list._members.Add((list.Key(it), it));
            list._unsorted = true;
        }
    }

    /// <summary>An object has moved to another depth.</summary>
    public static void Resort()
    {
        foreach (var list in All.Value) list._moved = true;
    }

    void Run()
    {
        if (_moved)
            for (var i = 0; i < _members.Count; i++) _members[i] = (Key(_members[i].It), _members[i].It);
        if (_moved || _unsorted) _members.Sort(ByKey);
        _moved = _unsorted = false;

        // Who joins meanwhile stands behind the count and is called from the next frame on.
        int count = _members.Count, kept = 0;
        for (var i = 0; i < count; i++)
        {
            var member = _members[i];
            if (member.It.CanRun) Log.Catch(_call, member.It);
            if (member.It.CanRun) _members[kept++] = member;
            else member.It.Listed &= ~(1 << (int)_phase);
        }
        if (kept < count) _members.RemoveRange(kept, count - kept);
    }

    long Key(Component it)
    {
        long depth = 0;
        for (var t = it.Transform.Parent; t != null; t = t.Parent) depth++;
        return (long)(it.Calls.Order(_phase) + 1000) << 48 | depth << 40 | (uint)it.Serial;
    }
}
