using static Game.GradualHitEffectData;

namespace Game;

public sealed partial class Partner
{
    public enum DeathState { Default, Instant }

    [Flags]
    public enum DamageReactionMask { HitEffect = 2, HPEffect = 4, Voice = 8, SE = 16 }

    /// <summary>Replaces the voice of the next damage reaction.</summary>
    public sealed class RequestOverrideDamageVoice
    {
        public HitVoiceInfo[] VoiceList = [];

        /// <summary>Becomes her death voice if the hit kills her.</summary>
        public bool AcceptAlreadyDead;

        /// <summary>Plays even if she is too busy for a damage animation.</summary>
        public bool AcceptOtherActionDoing;
    }

    public const string DamageCommandChainName = "DamageMotion";

    public HealthSystem.HPEffectMapping _RemainHPEffects = [];
    public HealthSystem.HitEffectMapping _PartnerHitEffects = [];
    public GroupId[] _DeathVoicePlayList = [];
    public float _DeathVoiceStartTime;

    // How she reacts when the player is hit.
    public int _ToPlayerDamageReactionPriority = CommandPriority.DamageAction;
    public DamageReactionMask _ToPlayerDamageReactionMask = (DamageReactionMask)(-1);
    public HitVoiceInfo[] _ToPlayerDamageReactionVoiceList = [], _BondDamageReactionVoiceList = [];

    readonly PartnerDamageReactions _damage;
    readonly Holds _syncReactionHolds = new();

    public bool EnablePlayerDamageSyncReaction { get => field && !_syncReactionHolds.Any; set; } = true;
    public bool IsPlayingDamageVoice => _damage.IsPlayingVoice;

    public void SetEnablePlayerDamageSyncReaction(bool enable) => EnablePlayerDamageSyncReaction = enable;

    /// <summary>Keeps her from reacting to the player's damage until the hold is disposed.</summary>
    public IDisposable HoldDamageSyncReaction(object owner) => _syncReactionHolds.Add(owner);

    public void EnableFettersDeathMotion(bool useFettersDeath) => _damage.UsesFettersDeath = useFettersDeath;

    /// <summary>Replaces her death voice until the next reset, or restores the default.</summary>
    public void OverrideDeathVoice(bool isOverride, string?[]? voiceList, float startTime) =>
        _damage.OverrideDeathVoice(isOverride, voiceList, startTime);

    /// <summary>Damages the shared health through the partner. By default the hit comes from in front of her.</summary>
    public void DamagePartner(int damageAmount, HealthSystem.DamageSource source, Vector3? hitPos = null, Quaternion? hitDir = null,
        bool ignoreShieldMode = false, RequestOverrideDamageVoice? overrideVoice = null)
    {
        if (overrideVoice != null) _damage.RequestedVoice = overrideVoice;
        GameHealth.DamagePartner(
            damageAmount, source, hitPos ?? Transform.Position, hitDir ?? Maths.LookRotation(-Transform.Forward), ignoreShieldMode);
    }

    /// <summary>Kills the partner at once, without a death animation.</summary>
    public void InstantKill()
    {
        if (!GameHealth.IsAlive()) return;
        _damage.CurrentDeath = DeathState.Instant;
        GameHealth.Kill();
        // A refused kill must not cost a later death its animation.
        if (GameHealth.IsAlive()) _damage.CurrentDeath = DeathState.Default;
    }
}
