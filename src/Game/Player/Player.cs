namespace Game;

/// <summary>The player: a place on the floor, a way to face, and two hands.</summary>
public sealed class Player : SingletonMonoBehaviour<Player>
{
    public enum HandType { HandDevice, MenuHand, None }
    public enum LinkEffectType { Default, Special }

    const float LinkFadeTime = 2;

    public HandDevice? _LeftHandDevice, _RightHandDevice;
    public Animator? _PlayerRootAnimator;

    /// <summary>Where the eyes are.</summary>
    public Transform? LookTransform;

    /// <summary>Seconds in which the echo of a room comes and goes.</summary>
    public float _SoundSnapshotFadeTime = 0.5f;

    Const.SoundEnvironment _soundEnvironment;

    public HandType DefaultHandType { get; private set; }
    public bool AreVRControlsVisible { get; private set; } = true;

    /// <summary>What the hands are at the moment; menus in the game change it for a while.</summary>
    public HandType CurrentHandType { get; private set; }

    public void SetPlayerFunctionMask(HandDevice.Functions mask, bool playSE)
    {
        _LeftHandDevice?.SetFunctionMask(mask, playSE);
        _RightHandDevice?.SetFunctionMask(mask, playSE);
    }

    public void SetHandType(HandType type) => CurrentHandType = type;

    public void SetDefaultHandType(HandType type)
    {
        DefaultHandType = type;
        SetHandType(type);
    }

    public void SetSoundEnvironment(Const.SoundEnvironment environment)
    {
        if (environment == _soundEnvironment) return;
        _soundEnvironment = environment;
        SoundManager.Instance.ChangeAudioMixerSnapshot(environment.ToString(), _SoundSnapshotFadeTime);
    }

    /// <summary>Fades through the link with the partner; the answer comes when the view is covered.</summary>
    public void LinkFade(bool fadeIn, LinkEffectType type, bool autoOff, Action? onFinish)
    {
        if (onFinish != null) Timers.After(this, LinkFadeTime, onFinish);
    }

    public bool IsPositionValid(bool allowComfortZone) => true;

    public void RequestRecenter() { }

    public void SetOptionParams(SystemData systemData, UserData? userData) { }

    public void SetVRControlsVisible(bool visible) => AreVRControlsVisible = visible;
}
