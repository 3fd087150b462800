namespace Game;

/// <summary>What all attack kinds share: their flags and the flinch. Their coroutines run on the mob.</summary>
public abstract class MobAttackBase(Mob mob, MobParamSO.Data paramData) : IMobAttack
{
    static readonly NameHash ReactionTrigger = "Reaction", ReactionState = "reaction";

    readonly AnimationStatePassedChecker _reactionChecker = new(mob._Animator, layer: 0);

    public bool IsAttacking { get; protected set; }
    public bool IsPlayingReactionAnimation { get; private set; }

    protected Mob Mob => mob;
    protected MobParamSO.Data Row => paramData;
    protected bool IsBerserker { get; private set; }

    /// <summary>Watches the animation that ends an attack.</summary>
    protected AnimationStatePassedChecker Checker { get; } = new(mob._Animator, layer: 0);

    public abstract void AttackTo(Transform target, bool isPlayerDetection);
    public virtual void ChangeBerserker() => IsBerserker = true;

    /// <summary>Ends the attack once the animation that <see cref="Checker"/> watches has played.</summary>
    public void Update()
    {
        if (IsPlayingReactionAnimation && _reactionChecker.UpdateCheck()) IsPlayingReactionAnimation = false;
        if (IsAttacking && Checker.IsActive && Checker.UpdateCheck()) EndAttack();
    }

    public void Reset()
    {
        IsBerserker = IsPlayingReactionAnimation = false;
        EndAttack();
    }

    public void ProcessMobDeath() => EndAttack();

    public void PlayReactionAnimation()
    {
        mob._Animator.SetTrigger(ReactionTrigger);
        _reactionChecker.Register(ReactionState, "reaction", Mob.AnimationTimeoutSeconds);
        IsPlayingReactionAnimation = true;
    }

    /// <summary>Called when the attack is over or cut short, to put away whatever could still hurt.</summary>
    protected virtual void EndAttack() => IsAttacking = Checker.IsActive = false;
}
