namespace Game;

/// <summary>Where a sword hovers, in its summoner's local space, and how many seconds after the first it rises.</summary>
public readonly record struct SwordSlot(Vector3 Offset, float Delay);

/// <summary>
/// Swords that perform manoeuvres together. It staggers their orders and counts their reports; a sword that is hidden on its way counts as
/// done, so that nobody waits for it.
/// </summary>
public sealed class SwordSquad
{
    const float MinAppearSeconds = 1;

    readonly HashSet<BossTigerSword> _reported = [];

    public IReadOnlyList<BossTigerSword> Swords { get; private set; } = [];
    public int Count => Swords.Count;

    /// <summary>How many swords have had their turn in this manoeuvre, and how many have reported.</summary>
    public int SentCount { get; private set; }
    public int FinishedCount => _reported.Count;

    /// <summary>Seconds until the next turn.</summary>
    public float IntervalTime { get; set; }

    /// <summary>The last sword to have joined the circle.</summary>
    public BossTigerSword? PrevSword { get; set; }

    public bool HaveAllFinished
    {
        get
        {
            for (var i = 0; i < Count; i++)
                if (!Swords[i].IsDismissed && !_reported.Contains(Swords[i])) return false;
            return true;
        }
    }

    /// <summary>Takes the swords, hiding them at once. The list is never changed.</summary>
    public void Enlist(IReadOnlyList<BossTigerSword> swords)
    {
        Swords = swords;
        foreach (var sword in swords) sword.Hide(immediately: true);
    }

    public void Disband(bool fadesOut, string? seid = null)
    {
        if (fadesOut)
            foreach (var sword in Swords) sword.Hide(immediately: false, seid);
        Swords = [];
    }

    public void BeginManoeuvre()
    {
        _reported.Clear();
        SentCount = 0;
        IntervalTime = 0;
        PrevSword = null;
    }

    /// <summary>Counts the interval down. Returns true when the next turn is due; the caller then sets the next interval.</summary>
    public bool TryTakeTurn(out int turn)
    {
        turn = SentCount;
        if (SentCount >= Count) return false;
        if (IntervalTime > 0) IntervalTime -= Clock.Delta;
        if (IntervalTime > 0) return false;
        SentCount++;
        return true;
    }

    /// <summary>The callback with which a sword reports the end of its order.</summary>
    public Action ReportOf(BossTigerSword sword) => () => _reported.Add(sword);

    /// <summary>Begins the manoeuvre in which sword i rises to slot i.</summary>
    public void Appear(Transform summoner, ReadOnlySpan<SwordSlot> slots, float topHeight, float moveTime, float floatingHeight = 0.5f)
    {
        BeginManoeuvre();
        for (var i = 0; i < Count; i++)
            Swords[i].RequestAppear(summoner, slots[i].Offset, topHeight, slots[i].Delay, moveTime, floatingHeight, ReportOf(Swords[i]));
    }

    public bool HasAppeared(float elapsed) => elapsed >= MinAppearSeconds && HaveAllFinished;

    /// <summary>
    /// One frame of the manoeuvre in which the swords dive, one by one, into a ring around the target with their tips down.
    /// </summary>
    public void StepIntoCage(Transform summoner, Transform target, float radius, float entryTime, float timePerLap)
    {
        if (!TryTakeTurn(out var turn)) return;
        // In this time the ring turns by one gap, so each sword arrives where its slot is.
        IntervalTime = timePerLap / Count;
        if (!Swords[turn].IsDismissed) Dive(Swords[turn], summoner, target, radius, entryTime, timePerLap);
    }

    void Dive(BossTigerSword sword, Transform summoner, Transform target, float radius, float entryTime, float timePerLap)
    {
        const int AudibleSwords = 2;
        var offset = sword.CalcRootPosByTipPos(new Vector3(0, 0, radius), -Vector3.UnitY);
        sword.RequestEntrySurround(summoner, target, offset, aimTime: -1, entryTime, isAttackable: false, _ =>
        {
            _reported.Add(sword);
            sword.RequestSurrounding(target, PrevSword, 360f / Count, aiming: false, aimHeight: 0, timePerLap, finishAngle: -1,
                playSE: FinishedCount <= AudibleSwords, callback: null);
            PrevSword = sword;
        });
    }
}
