namespace Game;

/// <summary>Places the subtitle panel: lazily following a point below the player's gaze, or pinned to a locator.</summary>
[Runs(Late = LateOrder.Texts + 3)]
public sealed class SubtitleController : Component
{
    /// <summary>cos 70°. With the head tilted further than this, the panel uses the head's up vector instead of the world's.</summary>
    const float AdjustUpVectorThresholdDot = 0.34202015f;

    /// <summary>The size of the panel on a screen, where it needs less than in a headset.</summary>
    const float ScreenScale = 0.68f;

    /// <summary>A child of this object.</summary>
    public SubtitleObject _SubtitleObject = null!;

    /// <summary>Distance from the eyes in metres, and angle below the gaze in degrees.</summary>
    public float _Distance = 1.8f, _OffsetRotX = 8;

    /// <summary>The panel starts following when the gaze is further off than the first angle, and stops within the second.</summary>
    public float _TolerateAngle = 20, _StopAngle = 3;

    /// <summary>Follow speed in degrees per second, plus a fraction of the remaining angle per frame.</summary>
    public float _FollowAngularVelocity = 60, _FollowAngularVelocityFactor = 0.04f;

    Transform? _locator;
    Vector3 _direction = Vector3.UnitZ;
    bool _isFollowing;

    /// <summary>The latest voice whose subtitle had to wait. It is dropped when the voice ends.</summary>
    (string Id, SoundManager.Handle Voice, ScreenText Terms)? _waiting;

    /// <summary>The terms of the subtitle that waits for its turn while its voice sounds, or null.</summary>
    public ScreenText? Waiting => _waiting?.Terms;

    /// <summary>Applies the player's subtitle option.</summary>
    public void SetEnabled(bool enabled) => _SubtitleObject.SetEnabled(enabled);

    /// <summary>Shows subtitles regardless of the option, for lines that the story depends on.</summary>
    public void SetForcedEnabled(bool enabled) => _SubtitleObject.SetForcedEnabled(enabled);

    public void OnChangeLanguage() => _SubtitleObject.OnChangeLanguage();
    public void Clear() => _SubtitleObject.Clear();

    /// <summary>Shows the subtitle of a voice, as soon as the text before it has been read.</summary>
    public void Show(string id, SoundManager.Handle voiceHandle, ScreenText terms)
    {
        if (!SubtitleManager.Instance.HasText(id)) return;
        _waiting = null;
        var wasShowing = _SubtitleObject.IsShowing();
        if (!_SubtitleObject.Show(id, voiceHandle, terms)) _waiting = (id, voiceHandle, terms);
        else if (!wasShowing) ResetPosition();
    }

    public void ChangeDisplayingText(string baseId, string subtitleId)
    {
        var wasShowing = _SubtitleObject.IsShowing();
        if (_SubtitleObject.ChangeDisplayingText(baseId, subtitleId) && wasShowing) ResetPosition();
    }

    /// <summary>The handle of that voice, if its subtitle is showing.</summary>
    public SoundManager.Handle? GetVoiceHandle(string baseId) =>
        _SubtitleObject.IsShowing() && _SubtitleObject.BaseSubtitleId == baseId ? _SubtitleObject.VoiceHandle : null;

    /// <summary>Pins the panel to a transform that faces the reader; null makes it follow the gaze again.</summary>
    public void SetLocator(Transform? locator)
    {
        _locator = locator;
        if (locator == null)
        {
            Transform.Rotation = Quaternion.Identity;
            return;
        }
        _SubtitleObject.Transform.LocalPose = Pose.Identity;
        _SubtitleObject.SetScale(1);
    }

    /// <summary>Snaps the panel in front of the eyes, as needed after a snap turn.</summary>
    public void ResetPosition()
    {
        if (_locator.Alive() != null || Devices.Source is DesktopPlayer) return;
        if (Camera.Main is { } camera) Place(camera.Transform, BestDirection(camera.Transform));
        else Log.Warning("カメラがありません");
    }

    protected override void Step()
    {
        if (_waiting is not var (id, voice, terms)) return;
        if (!SoundManager.Instance.IsPlaying(voice)) _waiting = null;
        else if (ScreenTexts.Instance.CanShow(terms)) Show(id, voice, terms);
    }

    protected override void LateStep()
    {
        if (Clock.Delta == 0 || !_SubtitleObject.IsShowing() || !_SubtitleObject.IsEnabled) return;
        if (_locator.Alive() is { } locator) Transform.Pose = locator.Pose;
        else if (Devices.Source is DesktopPlayer) PlaceOnScreen();
        else if (Camera.Main is { } camera) Place(camera.Transform, Follow(BestDirection(camera.Transform)));
    }

    /// <summary>Fixed to the view, unlike with a headset, where that would be unpleasant.</summary>
    void PlaceOnScreen()
    {
        if (Camera.Main is not { } camera) return;
        Transform.Pose = camera.Transform.Pose;
        var offset = ScreenPlace.Offset(_Distance, _SubtitleObject.PlateHeight * ScreenScale);
        _SubtitleObject.Transform.LocalPose = new Pose(offset, Maths.Euler(0, 180, 0));
        _SubtitleObject.SetScale(ScreenScale);
    }

    Vector3 BestDirection(Transform eyes) => (eyes.Rotation * Maths.Euler(_OffsetRotX, 0, 0)).Forward();

    /// <summary>Returns the panel's direction for this frame.</summary>
    Vector3 Follow(Vector3 best)
    {
        var remaining = Maths.Angle(_direction, best);
        if (!_isFollowing || remaining <= _StopAngle)
        {
            _isFollowing = !_isFollowing && remaining > _TolerateAngle;
            return _direction;
        }
        var step = _FollowAngularVelocity * Clock.Delta;
        step += (remaining - step) * _FollowAngularVelocityFactor;
        _isFollowing = remaining < 90 && step <= remaining;
        return _isFollowing ? Maths.Slerp(Quaternion.Identity, Maths.FromTo(_direction, best), step / remaining).Rotate(_direction) : best;
    }

    void Place(Transform eyes, Vector3 direction)
    {
        _direction = direction;
        Transform.SetPose(eyes.Position, Quaternion.Identity);
        var (distance, scale) = HeadUpPlacement.Fit(eyes, _Distance);
        var up = eyes.Up.Y <= AdjustUpVectorThresholdDot ? eyes.Up : Vector3.UnitY;
        _SubtitleObject.Transform.LocalPose = new Pose(direction * distance, Maths.LookRotation(-direction, up));
        _SubtitleObject.SetScale(scale);
    }
}
