namespace Game;

/// <summary>How a mob attacks: in melee, or with single, rapid or lobbed shots.</summary>
public interface IMobAttack
{
    bool IsAttacking { get; }
    bool IsPlayingReactionAnimation { get; }

    void Update();

    /// <summary>Prepares a new life of the mob.</summary>
    void Reset();
    void ProcessMobDeath();

    /// <summary>Starts one attack. If it can't, <see cref="IsAttacking"/> stays false.</summary>
    void AttackTo(Transform target, bool isPlayerDetection);

    /// <summary>Plays the flinch.</summary>
    void PlayReactionAnimation();
    void ChangeBerserker();
}
