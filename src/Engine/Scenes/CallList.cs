namespace Engine;

/// <summary>The components that one phase updates, sorted by order number, then parents before children.</summary>
sealed class CallList
{
    static readonly PerGame<CallList[]> All = new(() => [.. Enum.GetValues<Phase>().Select(p => new CallList(p))]);
    static readonly Comparison<(long Key, Component Component)> ByKey = (a, b) => a.Key.CompareTo(b.Key);

    readonly Phase _phase;
    readonly Action<Component> _call;
    readonly List<(long Key, Component Component)> _members = [];
    bool _unsorted, _hierarchyChanged;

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
            if ((it.Calls.Phases & bit) == 0 || (it.ListedPhases & bit) != 0) continue;
            it.ListedPhases |= bit;
            list._members.Add((list.Key(it), it));
            list._unsorted = true;
        }
    }

    /// <summary>Call after a reparent: hierarchy depth is part of the sort key.</summary>
    public static void Resort()
    {
        foreach (var list in All.Value) list._hierarchyChanged = true;
    }

    void Run()
    {
        if (_hierarchyChanged)
            for (var i = 0; i < _members.Count; i++) _members[i] = (Key(_members[i].Component), _members[i].Component);
        if (_hierarchyChanged || _unsorted) _members.Sort(ByKey);
        _hierarchyChanged = _unsorted = false;

        // Components added during the loop lie beyond count, so they first run in the next frame.
        int count = _members.Count, kept = 0;
        for (var i = 0; i < count; i++)
        {
            var member = _members[i];
            if (member.Component.CanRun) Log.Catch(_call, member.Component);
            if (member.Component.CanRun) _members[kept++] = member;
            else member.Component.ListedPhases &= ~(1 << (int)_phase);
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
