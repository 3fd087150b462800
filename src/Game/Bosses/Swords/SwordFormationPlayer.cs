namespace Game;

/// <summary>Plays a boss's sword formations, one at a time.</summary>
public sealed class SwordFormationPlayer
{
    BossTigerSwordFormation? _current;

    public bool IsPlaying => _current is { IsPlaying: true };

    public void Play(BossTigerSwordFormation formation, Transform boss, BossTigerSwordFormation.Param param)
    {
        _current?.Stop(abort: false);
        _current = formation;
        formation.Play(boss, param);
    }

    public void Abort()
    {
        _current?.Stop(abort: true);
        _current = null;
    }

    /// <summary>To be called in the boss's late step, also after the formation has ended.</summary>
    public void Update() => _current?.UpdateFormation();
}
