namespace Game;

/// <summary>Passes a named command to the boss that is bound to the track.</summary>
public sealed class BossCommand : Clip<BossCommandBehaviour>
{
    public string _Command = "";
}

public sealed class BossCommandBehaviour : ClipBehaviour<BossCommand>
{
    public override void OnStart(ClipFrame frame)
    {
        if (frame.Target is BossBase boss) boss.Command(Clip._Command);
        else Log.Error("[BossCommand] BossBaseをバインドしてください");
    }
}

/// <summary>Breaks the boss's cores after a build-up.</summary>
public sealed class ShowBossCoreBreakEffect : Clip<ShowBossCoreBreakEffectBehaviour>
{
    public Exposed<BossBase> _Boss;

    /// <summary>Seconds from the clip's start to the break.</summary>
    public float _BreakCoreTime = 4;
}

public sealed class ShowBossCoreBreakEffectBehaviour : ClipBehaviour<ShowBossCoreBreakEffect>
{
    BossBase? _boss;

    public override void OnBuild(Director director) => _boss = Clip._Boss.Resolve(director);
    public override void OnStart(ClipFrame frame) => _boss?.ShowCoreBreakEffect(Clip._BreakCoreTime);
}

/// <summary>Dissolves the boss.</summary>
public sealed class ShowBossRemoveEffect : Clip<ShowBossRemoveEffectBehaviour>
{
    public Exposed<BossBase> _Boss;
}

public sealed class ShowBossRemoveEffectBehaviour : ClipBehaviour<ShowBossRemoveEffect>
{
    BossBase? _boss;

    public override void OnBuild(Director director) => _boss = Clip._Boss.Resolve(director);
    public override void OnStart(ClipFrame frame) => _boss?.ShowRemoveEffect();
}
