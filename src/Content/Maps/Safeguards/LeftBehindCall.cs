namespace Content;

/// <summary>The partner calls out when the player goes on into the next area without her, or is about to stretch the bond.</summary>
sealed class LeftBehindCall : Component
{
    const float BehindMetres = 12, FarMetres = 33;
    const float RepeatSeconds = 25;

    public AreaBuilder[] Areas = [];

    readonly ScreenText _text;
    float _nextCallTime;

    public LeftBehindCall() => _text = PartnerLines.Advice(() => IsLeftBehind(Partner.Instance));

    protected override void Step()
    {
        if (Clock.Now < _nextCallTime || !Partner.IsExists || GameManager.Instance.IsLoading || !IsLeftBehind(Partner.Instance)) return;
        if (PartnerLines.SayInBackground("VO_P0001_LeftBehind", _text)) _nextCallTime = Clock.Now + RepeatSeconds;
    }

    bool IsLeftBehind(Partner partner)
    {
        if (partner.Fetters.Grabbable.IsBeingGrabbed || partner.Fetters.IsBeingAbsorbed || partner.IsKidnapping) return false;
        var (player, position) = (Player.Instance.Transform.Position, partner.Transform.Position);
        var distance = Vector3.Distance(player, position);
        return distance > FarMetres || distance > BehindMetres
            && Array.FindLast(Areas, static area => area.Area.IsStarted) is { } current
            && current.Contains(player) && !current.Contains(position);
    }
}
