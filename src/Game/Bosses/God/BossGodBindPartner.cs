namespace Game;

/// <summary>Moves the partner into the God's hold: over the length of the clip if she is in motion nearby, otherwise at once.</summary>
public sealed class BossGodBindPartner : Clip<BossGodBindPartnerBehaviour>
{
    public Exposed<BossGod> _God;
}

public sealed class BossGodBindPartnerBehaviour : ClipBehaviour<BossGodBindPartner>
{
    BossGod? _god;
    bool _isPartnerBound;

    public override void OnBuild(Director director) => _god = Clip._God.Resolve(director);

    public override void OnStart(ClipFrame frame)
    {
        if (_god == null) return;
        _isPartnerBound = !_god.NeedsBindInterpolation();
        _god.BindPartnerOnCapture(_isPartnerBound ? 1 : 0);
    }

    public override void OnFrame(ClipFrame frame)
    {
        if (!_isPartnerBound) _god?.BindPartnerOnCapture(Maths.Clamp01(frame.Time / frame.Duration));
    }

    public override void OnStop(ClipFrame frame, StopReason why)
    {
        if (why is StopReason.Exit or StopReason.End && !_isPartnerBound && frame.Time > 0) _god?.BindPartnerOnCapture(1);
    }
}
