namespace Game;

/// <summary>A chain that hangs from the Giant and rattles while its free end moves.</summary>
public sealed class BossGiantChain : Component
{
    /// <summary>One link.</summary>
    public sealed record ChainParts(Collider _Collider, BossRemoveEffectController _RemoveEffectController)
    {
        public void ShowRemoveEffect()
        {
            _RemoveEffectController.ShowRemoveEffect();
            _Collider.Enabled = false;
        }
    }

    /// <summary>In metres per second.</summary>
    const float SEVelocityThreshold = 1.6f;
    const float PlaySEIntervalTime = 0.333f;

    /// <summary>The chance that a rattle is followed by a second one, and the range of its delay in seconds.</summary>
    const int DelayPlaySEPercent = 33;
    const float DelayPlaySETimeMin = 0.3f, DelayPlaySETimeMax = 0.6f;

    /// <summary>The free end, and the end at the Giant.</summary>
    public Body _ChainHead = null!, _ChainTail = null!;
    public ChainParts[] _ChainPartsList = [];
    public GroupId _ChainSE = new();
    public SoundAgent? _SoundAgent;

    public bool IsChainSEEnabled { get; set; }

    /// <summary>Seconds until the chain may rattle again.</summary>
    public float DisableSERestTime { get; private set; }

    public void ConnectAnchor(Joint anchor) => anchor.ConnectedBody = _ChainTail;

    public void ShowRemoveEffect()
    {
        foreach (var parts in _ChainPartsList) parts.ShowRemoveEffect();
        IsChainSEEnabled = false;
    }

    protected override void Step()
    {
        if (!IsChainSEEnabled || _SoundAgent == null) return;
        if (DisableSERestTime > 0)
        {
            DisableSERestTime -= Clock.Delta;
            return;
        }
        if (_ChainHead.Velocity.LengthSquared() < SEVelocityThreshold * SEVelocityThreshold) return;

        Rattle();
        if (Rng.Range(0, 100) < DelayPlaySEPercent) Timers.After(this, Rng.Range(DelayPlaySETimeMin, DelayPlaySETimeMax), Rattle);
        DisableSERestTime = PlaySEIntervalTime;
    }

    void Rattle()
    {
        if (IsChainSEEnabled) _SoundAgent!.Play3D(_ChainSE.Get());
    }
}
