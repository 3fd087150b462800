namespace Game;

// Settings and switches of what she does unasked; see PartnerIdleBehaviour, PartnerClothesSound and PartnerRideReactions.
public sealed partial class Partner
{
    [Flags]
    public enum SoundFunctions { Fetters = 1, Footstep = 2, Clothes = 4 }

    /// <summary>What she may say of her own accord.</summary>
    [Flags]
    public enum FlavorMask { FettersReaction = 1, NoOperation = 2 }

    public const SoundFunctions DefaultSoundMask = (SoundFunctions)(-1);
    public const FlavorMask DefaultFlavorMask = (FlavorMask)(-1);

    /// <summary>She looks at a player within this many metres, and turns to one this many degrees off her forward direction.</summary>
    public float _LookAtPlayerRange = 8, _TurnToPlayerAngleDiff = 90;

    /// <summary>At these distances from the fetters she turns on the spot; at others she first steps to the marker.</summary>
    public (float Min, float Max) _IdleTurnRange = (0.6f, ChainLimitDistance);
    public Transform? _AdjustTurnTarget;

    /// <summary>The talk she starts at this interval, in seconds, while the player does nothing.</summary>
    public string? _NoOperationVoice;
    public int _NoOperationVoiceIntervalTime = 30;

    /// <summary>Her clothes rustle for a player within this many metres when a bone moves this far in a frame.</summary>
    public GroupId? _ClothesSoundId;
    public float _ClothesSoundDistance = 2, _ClothesSoundSpeedThreashold = 0.1f;

    // Her voices while riding. Speeds are in m/s.
    public GroupId? _FettersHitVoice, _FettersThrowVoice, _FettersStaggerScreamVoice;
    public float _FettersHitVoiceSpeedThreshold = 5, _ScreamOnThrowSpeedThreshold = 8;

    /// <summary>What she says after being carried high for a while: within the speed range, and outside it.</summary>
    public GroupId? _FettersMoveFlavorVoice, _FettersHighSpeedFlavorVoice;
    public (float Min, float Max) _FettersFlavorMoveSpeedThreshold = (0, 5);
    public float _FettersFlavorMoveTimeThreshold = 5, _FettersFlavorHeightThreshold = 3;

    /// <summary>She staggers above the first speed, with a strength of 1 at the second, and screams from the given strength on.</summary>
    public float _FettersStaggerSpeedThreshold = 3.5f, _StaggerSpeedMax = 10, _StaggerScreamThreshold = 0.8f;

    readonly PartnerIdleBehaviour _idle;
    readonly PartnerClothesSound _clothesSound;
    readonly PartnerRideReactions _riding;

    public SoundFunctions CurrentSoundMask { get; private set; }
    public FlavorMask CurrentFlavorMask { get; private set; } = DefaultFlavorMask;
    public bool CanLookAtPlayer { get; private set; }
    public bool CanTurnToPlayer => _idle.CanTurn;

    /// <summary>Whether she is well enough, and the player near enough, for her to pay attention to him.</summary>
    public bool IsWatchingPlayer => CanLookAtPlayer && GameHealth.IsHealthy && IsPlayerWithin(_LookAtPlayerRange);

    /// <summary>Seconds she has been idle; -1 while she is busy.</summary>
    public float IdleTimer => _idle.IdleSeconds;

    public void SetLookAtPlayerEnabled(bool enabled) => CanLookAtPlayer = enabled;

    /// <summary>Keeps her from turning to the player until the hold is disposed.</summary>
    public IDisposable HoldTurning(object owner) => _idle.HoldTurning(owner);

    /// <summary>Reference-counted: every disable needs a matching enable. She starts with one disable outstanding.</summary>
    public void SetTurnToPlayerEnabled(bool enabled) => _idle.SetTurnEnabled(enabled);
    public void ForceResetTurnToPlayer(bool enabled) => _idle.ResetTurnEnabled(enabled);

    public bool IsPlayerWithin(float metres) =>
        Vector3.Distance(Player.Instance.Transform.Position, Transform.Position) < metres;

    public bool InCanTurnRange()
    {
        var distance = Vector3.Distance(Transform.Position, _Fetters.Transform.Position);
        return distance > _IdleTurnRange.Min && distance < _IdleTurnRange.Max;
    }

    public void AddSoundMask(SoundFunctions mask) => SetSoundMask(CurrentSoundMask | mask);
    public void RemoveSoundMask(SoundFunctions mask) => SetSoundMask(CurrentSoundMask & ~mask);
    public void AddFlavorMask(FlavorMask mask) => SetFlavorMask(CurrentFlavorMask | mask);
    public void RemoveFlavorMask(FlavorMask mask) => SetFlavorMask(CurrentFlavorMask & ~mask);

    public void SetSoundMask(SoundFunctions mask)
    {
        CurrentSoundMask = mask;
        _Fetters.SetEnableSound(mask.HasFlag(SoundFunctions.Fetters));
        Footstep?.Enabled = mask.HasFlag(SoundFunctions.Footstep);
    }

    public void SetFlavorMask(FlavorMask mask)
    {
        CurrentFlavorMask = mask;
        if (!mask.HasFlag(FlavorMask.NoOperation)) _idle.ResetNoOperationTime();
    }

    /// <summary>Switches what happens while the player does nothing: her talk and the kidnapping countdown.</summary>
    public void SetEnableNoOperationEvents(bool enable)
    {
        if (enable) AddFlavorMask(FlavorMask.NoOperation);
        else RemoveFlavorMask(FlavorMask.NoOperation);
        _KidnappingSystem.SetEnableKidnappingEvent(enable, resetTimer: true);
    }

    /// <summary>Plays a voice unless she is dead or speaking. The callback runs only if it returns true.</summary>
    public bool PlayFettersVoice(string? voiceId, float volume = -1, Action? onFinished = null) =>
        !string.IsNullOrEmpty(voiceId) && GameHealth.IsAlive() && !_VocalizationController.IsPlaying()
        && _VocalizationController.PlayVoice(voiceId, ScreenText.Line, volume, onFinished);
}
