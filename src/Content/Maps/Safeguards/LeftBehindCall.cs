namespace Content;

/// <summary>
/// The partner calls out when the player goes on into the next area without her, and when he stretches the bond. The effect on the screen
/// alone doesn't say what hurts.
/// </summary>
sealed class LeftBehindCall : Component
{
    const float BehindMetres = 12, FarMetres = 33;
    const float RepeatSeconds = 25;

    /// <summary>Somebody who sets her down may well mean to go on a little without her, and all the more if it is on a seal.</summary>
    const float PatienceSeconds = 10, SealPatienceSeconds = 40;

    public AreaBuilder[] Areas = [];

    readonly ScreenText _text, _bondText = PartnerLines.Answer(IsBondStretched);
    FettersPlaceWatcher[] _seals = [];
    float _nextCallTime, _nextBondCallTime, _setDownAt = -SealPatienceSeconds;

    public LeftBehindCall() => _text = PartnerLines.Advice(() => IsLeftBehind(Partner.Instance));

    static bool IsBondStretched() =>
        Player.Instance.PlayerPartnerBond is { IsActiveAndEnabled: true, CurrentState: not PlayerPartnerBond.State.Normal };

    protected override void Start() =>
        _seals = [.. Areas.SelectMany(static area => area.Object.GetAll<FettersPlaceWatcher>(inactive: true))];

    protected override void Step()
    {
        if (Partner.Instance.Fetters.Grabbable.IsBeingGrabbed) _setDownAt = Clock.Now;
        if (GameManager.Instance.IsLoading) return;
        if (IsBondStretched()) Call("VO_P0001_BondHurt", _bondText, ref _nextBondCallTime);
        else if (IsLeftBehind(Partner.Instance)) Call("VO_P0001_LeftBehind", _text, ref _nextCallTime);
    }

    static void Call(string talkId, ScreenText text, ref float nextTime)
    {
        if (Clock.Now >= nextTime && PartnerLines.SayInBackground(talkId, text)) nextTime = Clock.Now + RepeatSeconds;
    }

    bool IsLeftBehind(Partner partner)
    {
        if (partner.Fetters.Grabbable.IsBeingGrabbed || partner.Fetters.IsBeingAbsorbed || partner.IsKidnapping) return false;
        var (player, position) = (Player.Instance.Transform.Position, partner.Transform.Position);
        var current = Array.FindLastIndex(Areas, static area => area.Area.IsStarted);
        // The player may have sent her ahead.
        if (current < 0 || AreaAt(position) > current) return false;
        var distance = Vector3.Distance(player, position);
        var patience = Array.Exists(_seals, static seal => seal.IsLaid) ? SealPatienceSeconds : PatienceSeconds;
        return distance > FarMetres || distance > BehindMetres && Clock.Now > _setDownAt + patience
            && Areas[current].Contains(player) && !Areas[current].Contains(position);
    }

    /// <summary>The first area that contains the position, since the bounds of areas may overlap; or -1.</summary>
    int AreaAt(Vector3 position)
    {
        for (var i = 0; i < Areas.Length; i++)
            if (Areas[i].Contains(position)) return i;
        return -1;
    }
}
