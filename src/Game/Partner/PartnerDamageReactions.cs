/*
 * Subscribes to the shared health and answers its events with AI commands, voices and animator
 * values. Both kinds of hit end in React, which picks an effect by damage and then either pushes a
 * damage command or plays a requested voice without motion. Changes of health are only noted when
 * they arrive; Step, called repeatedly, writes them to the animator once no damage animation is
 * waiting to begin. Start must run before hits can be handled, and Destroy removes the same
 * handlers.
 */
using static Game.GradualHitEffectData;
using static Game.Partner;

namespace Game;

/// <summary>Turns the events of the shared health into the partner's animations and voices.</summary>
sealed class PartnerDamageReactions(Partner partner)
{
    const string DeathChainName = "DeathMotion";

    /// <summary>The low-health effect fades in below this share of the maximum.</summary>
    const float LowHealthEffectStartRate = 0.5f;

    static readonly NameHash LowHealthEffect = "Effect_LowHealth", DamageEffect = "Effect_Damage";
    static readonly int[] DeathStates = [Animator.Hash("death")];

    GameHealth? _health;
    /// <summary>
    /// The effect wanted and the one last written to the animator; while they differ, Step still
    /// has work to do.
    /// </summary>
    GradualHPEffectData? _hpEffect, _appliedHpEffect;
    PartnerCommandGeneric? _damageCommand, _deathCommand;
    VoicePlayListSO? _damageVoice, _defaultDeathVoice, _deathVoice;

    public RequestOverrideDamageVoice? RequestedVoice { get; set; }
    public DeathState CurrentDeath { get; set; }
    public bool UsesFettersDeath { get; set; }
    /// <summary>
    /// Compares the play list object itself, so a cry played without a damage motion does not
    /// count: that one is never stored in _damageVoice.
    /// </summary>
    public bool IsPlayingVoice => _damageVoice != null && partner.VoicePlayListPlayer.CurrentPlayListSO == _damageVoice;

    public void Start()
    {
        _health = partner.GameHealth;
        _health.OnHPChanged += OnHPChanged;
        _health.OnHitPartner += OnPartnerHit;
        _health.OnHitPlayer += OnPlayerHit;
        _health.OnDeath += OnDeath;
        if (partner._DeathVoicePlayList.Length == 0) Log.Warning("パートナーの死亡ボイスが設定されていません。");
        Reset();
    }

    public void Destroy()
    {
        // Without a Start there is nothing to unsubscribe from.
        if (_health == null) return;
        _health.OnHPChanged -= OnHPChanged;
        _health.OnHitPartner -= OnPartnerHit;
        _health.OnHitPlayer -= OnPlayerHit;
        _health.OnDeath -= OnDeath;
    }

    public void Reset()
    {
        UsesFettersDeath = false;
        RequestedVoice = null;
        // One voice is drawn per id here, so the default death voice stays the same until the next
        // Reset.
        _deathVoice = _defaultDeathVoice = VoicePlayListSO.CreatePlayListSO(
            Array.ConvertAll(partner._DeathVoicePlayList, id => id.GetRandom()), 0, partner._DeathVoiceStartTime);
        ShowHealth();
    }

    /// <summary>Writes the wounds to the animator again; it forgets them with every change of costume or controller.</summary>
    public void ShowHealth()
    {
        // Forgetting what was applied makes Step see a difference and write the effect again, even
        // if her health has not changed.
        _appliedHpEffect = null;
        if (_health != null) OnHPChanged((int)_health.CurrentHitPoint, _health.CurrentHitPoint / _health.MaxHitPoint, null);
        Step();
    }

    /// <summary>
    /// Applies a change of her wounds, but not before a damage animation has begun: the blend between two idle poses can't be
    /// interrupted, and would delay it.
    /// </summary>
    public void Step()
    {
        if (_hpEffect == _appliedHpEffect) return;
        // The command is queued but she still stands idle, so its animation has not begun; the
        // effect is kept and tried again at the next Step.
        if (partner.AI.IsPending(_damageCommand) && partner.IsIdleMotion(acceptInTransition: true)) return;
        _appliedHpEffect = _hpEffect;
        _hpEffect?.ApplyTo(partner.Animator);
    }

    public void OverrideDeathVoice(bool isOverride, string?[]? voiceList, float startTime)
    {
        _deathVoice = isOverride ? VoicePlayListSO.CreatePlayListSO(voiceList ?? [], 0, startTime) : _defaultDeathVoice;
        // A death command already pushed took its voice when it was created, so the override has
        // to be written into it as well.
        if (isOverride) _deathCommand?.VoicePlayListSO = _deathVoice;
    }

    void OnHPChanged(int hp, float hpRate, GradualHPEffectData? data)
    {
        // Zero at half health or more, rising to 1 at none: a rate of 0.75 gives -0.5, clamped to
        // 0, and a rate of 0.25 gives 0.5.
        partner.Animator.SetFloat(LowHealthEffect, Maths.Clamp01(1 - hpRate / LowHealthEffectStartRate));
        // Where no effect is returned for these hit points, the former one stays.
        _hpEffect = partner._RemainHPEffects.ShowHPEffect(hp) ?? _hpEffect;
    }

    /// <summary>
    /// -1 sets every bit of the mask, so a hit on the partner herself gets all the reactions.
    /// </summary>
    void OnPartnerHit(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit) =>
        React(damage, hit, CommandPriority.DamageAction, (DamageReactionMask)(-1));

    void OnPlayerHit(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit)
    {
        if (!partner.EnablePlayerDamageSyncReaction) return;
        var voices = hit.Source == HealthSystem.DamageSource.Bond
            ? partner._BondDamageReactionVoiceList
            : partner._ToPlayerDamageReactionVoiceList;
        // With no voices listed this is null, and React falls back on the voices of the effect.
        RequestedVoice = voices.Length > 0 ? new RequestOverrideDamageVoice { VoiceList = voices } : null;
        React(damage, hit, partner._ToPlayerDamageReactionPriority, partner._ToPlayerDamageReactionMask);
    }

    void React(int damage, HealthSystem.HitInfo hit, int priority, DamageReactionMask mask)
    {
        // An override belongs to this hit, even if no reaction follows.
        var voice = RequestedVoice;
        RequestedVoice = null;
        // One damage reaction at a time: a hit during a pending one brings no motion, voice or
        // sound, though its voice request is already used up.
        if (partner.AI.IsPending(_damageCommand)) return;

        var effects = partner._PartnerHitEffects;
        // The damage selects the effect; if there is none, the sound and the animator trigger
        // below are skipped too.
        if ((mask.HasFlag(DamageReactionMask.HitEffect) ? effects.ShowHitEffect(damage) : effects.GetEffect(damage)) is not { } effect)
            return;

        // The && binds before the ||, so an active event mode is enough by itself, whatever her
        // health or current command. Otherwise she must be alive and either idle or busy with
        // something that damage may cancel.
        if (_health!.IsAlive() && (partner.AI.CanCommandCancelAtDamage() || partner.IsIdle()) || partner.IsActiveEventMode)
        {
            // The request comes first, then the effect's separate list for hits by a boss, then
            // its ordinary list.
            var voices = voice?.VoiceList ?? (hit.Source == HealthSystem.DamageSource.Boss ? effect.OtherVoiceList : effect.VoiceList);
            PlayDamageMotion(effect, priority, mask.HasFlag(DamageReactionMask.Voice) ? ChooseLines(voices) : null);
        }
        else if (voice != null)
        {
            PlayWithoutMotion(voice);
        }

        if (mask.HasFlag(DamageReactionMask.HPEffect)) partner.Animator.SetTrigger(DamageEffect);
        if (mask.HasFlag(DamageReactionMask.SE) && effect.SEId?.IsEmpty() == false)
            SoundManager.Instance.Play3D(effect.SEId.GetRandom(), new Pose(hit.Position, hit.Rotation));
    }

    void PlayDamageMotion(GradualHitEffectData effect, int priority, string?[]? lines)
    {
        // Without lines the former list stays in the field, which is why the command below tests
        // lines again before using it.
        if (lines != null) _damageVoice = CryOut(lines);
        _damageCommand = new PartnerCommandGeneric
        {
            Name = DamageCommandChainName,
            Priority = priority,
            ActionType = PartnerCommandGeneric.ArrivedActionType.Animation,
            AnimatorParam = effect.AnimParam,
            AnimationStateShortNameHashes = StateDamageHashes,
            CanCancel = true,
            ContinueVoicePlayList = true,
            VoicePlayListSO = lines != null ? _damageVoice : null,
            OnEnd = _ => effect.AnimParam?.ClearValue(partner.Animator),
        };
        partner.AI.PushChain(DamageCommandChainName, _damageCommand);
    }

    void PlayWithoutMotion(RequestOverrideDamageVoice voice)
    {
        // No voice fits the current hit points, so she stays silent.
        if (ChooseLines(voice.VoiceList) is not { } lines) return;
        if (_health!.IsAlive() && voice.AcceptOtherActionDoing)
            partner.PlayVoices(CryOut(lines));
        else if (!_health.IsAlive() && voice.AcceptAlreadyDead)
            OverrideDeathVoice(true, lines, partner._DeathVoiceStartTime);
    }

    /// <summary>She may have to finish something first, but then says nothing of a hit that is long over.</summary>
    static VoicePlayListSO? CryOut(string?[] lines)
    {
        const float TimelySeconds = 2.5f;
        // Captured now, because the condition is evaluated later: for a hit at 10 s it holds until
        // 12.5 s, however long the command waited.
        var hitAt = Clock.Now;
        var cries = VoicePlayListSO.CreatePlayListSO(lines, 0, 0);
        cries?.Text = new ScreenText { When = () => Clock.Now < hitAt + TimelySeconds };
        return cries;
    }

    string?[]? ChooseLines(HitVoiceInfo[] voices) => GetHitVoice(voices, _health!.CurrentHitPoint)?.GetRandomChoiceList();

    void OnDeath()
    {
        // An instant death skips the animation and voice. The state is set back first, so it
        // applies to one death and the next runs normally.
        var isInstant = CurrentDeath == DeathState.Instant;
        CurrentDeath = DeathState.Default;
        if (isInstant) return;

        // The field lets OverrideDeathVoice reach the command until it ends; the local variable
        // gives OnStart a reference that does not change.
        var command = _deathCommand = new PartnerCommandGeneric
        {
            Name = "Death",
            Priority = CommandPriority.DeathAction,
            ActionType = PartnerCommandGeneric.ArrivedActionType.Animation,
            VoicePlayListSO = _deathVoice,
            AnimationStateShortNameHashes = DeathStates,
            OnEnd = _ => _deathCommand = null,
        };
        // Chosen at the start: she may finish mounting or dismounting while this command waits.
        command.OnStart = () => command.AnimatorParam = ChooseDeathTrigger();
        partner.AI.PushChain(DeathChainName, command);
    }

    /// <summary>Returns null if she dies while being shaken off the fetters: that fall has a death animation of its own.</summary>
    AnimatorParameter? ChooseDeathTrigger() => partner.Animator.GetBool(PartnerActionMount.ParamShakeDownDeath)
        ? null
        : AnimatorParameter.Trigger(UsesFettersDeath ? "Common_FettersDeath" : "Common_Death");
}
