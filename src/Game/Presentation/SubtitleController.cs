namespace Game;

/// <summary>
/// Shows the subtitle of the playing voice, either lazily following a point below the player's gaze or pinned to a locator.
/// </summary>
public sealed class SubtitleController : Component
{
    public TextMesh _Text = null!;

    /// <summary>The backing plate that keeps the text readable. Its mesh is rebuilt to fit each text.</summary>
    public MeshRenderer _Plate = null!;

    /// <summary>Distance from the eyes in metres, and angle below the gaze in degrees.</summary>
    public float _Distance = 1.8f, _OffsetRotX = 8;

    /// <summary>The text starts following when the gaze is further off than the first angle, and stops within the second.</summary>
    public float _TolerateAngle = 20, _StopAngle = 3;

    /// <summary>Follow speed in degrees per second, plus a fraction of the remaining angle per frame.</summary>
    public float _FollowAngularVelocity = 60, _FollowAngularVelocityFactor = 0.04f;

    /// <summary>In seconds. The delay counts from the end of the voice.</summary>
    public float _FadeInTime = 0.25f, _FadeOutDelayTime = 1, _FadeOutTime = 0.5f;

    SoundManager.Handle? _voice;
    Transform? _locator;
    Vector3 _direction;
    bool _isOptionOn, _isForced, _isFollowing;
    float _alpha, _delay;

    /// <summary>Applies the player's subtitle option.</summary>
    public void SetEnabled(bool enabled) => UpdateVisibility(_isOptionOn = enabled, _isForced);

    /// <summary>Shows subtitles regardless of the option, for lines that the story depends on.</summary>
    public void SetForcedEnabled(bool enabled) => UpdateVisibility(_isOptionOn, _isForced = enabled);

    /// <summary>Pins the text to a transform; null makes it follow the gaze again.</summary>
    public void SetLocator(Transform? locator) => _locator = locator;

    /// <summary>A voice without a subtitle leaves the previous one on screen.</summary>
    public void Show(string voiceId, SoundManager.Handle voice)
    {
        if (!SubtitleManager.Instance.TryGet(voiceId, out var text) || text == "") return;
        LanguageManager.Instance.SetFontByLanguage(_Text, SubtitleManager.Instance.CurrentLanguage, LanguageSO.FontMaterialType.Subtitle);
        _Text.Text = text;
        _voice = voice;
        _delay = _FadeOutDelayTime;
        var size = _Text.Measure(text) + new Vector2(0.1f, 0.05f);
        _Plate.Mesh = new MeshBuilder().Plate(size.X, size.Y, 0.04f).Build("Subtitle");
        if (_Text.Object.ActiveSelf) return;
        _Text.Object.SetActive(true);
        ResetPosition();
    }

    public void Clear()
    {
        _alpha = 0;
        _Text.Object.SetActive(false);
    }

    /// <summary>Snaps the text in front of the eyes, as needed after a snap turn.</summary>
    public void ResetPosition()
    {
        if (_locator.Alive() == null && Camera.Main is { } camera) Place(camera.Transform, Aim(camera.Transform));
    }

    protected override void Wake() => Clear();

    protected override void LateStep()
    {
        if (!_Text.Object.ActiveSelf || Clock.Delta == 0) return;
        Fade();
        if (_locator.Alive() is { } locator)
        {
            _Text.Transform.Pose = locator.Pose;
            _Text.Transform.LocalScale = Vector3.One;
        }
        else if (Camera.Main is { } camera) Follow(camera.Transform);
    }

    void UpdateVisibility(bool wanted, bool forced) => _Text.Enabled = _Plate.Enabled = wanted || forced;

    void Fade()
    {
        if (SoundManager.Instance.IsPlaying(_voice)) _alpha = MathF.Min(1, _alpha + Clock.Delta / _FadeInTime);
        // A voice cut off during the fade-in skips the delay.
        else if (_delay > 0 && _alpha >= 0.8f) _delay -= Clock.Delta;
        else _alpha -= Clock.Delta / _FadeOutTime;
        _Text.Color = Color.White.WithAlpha(_alpha);
        var plate = _Plate.Materials[0].Color;
        _Plate.Values.Set("_Color", plate.WithAlpha(plate.A * _alpha));
        if (_alpha <= 0) Clear();
    }

    void Follow(Transform eyes)
    {
        var aim = Aim(eyes);
        var remaining = Maths.Angle(_direction, aim);
        if (remaining > 90) _direction = aim;
        else if (_isFollowing)
        {
            var step = _FollowAngularVelocity * Clock.Delta;
            step += MathF.Max(0, remaining - step) * _FollowAngularVelocityFactor;
            if (remaining > 0)
                _direction = Maths.Slerp(Quaternion.Identity, Maths.FromTo(_direction, aim), step / remaining).Rotate(_direction);
        }
        _isFollowing = remaining <= 90 && remaining > (_isFollowing ? _StopAngle : _TolerateAngle);
        Place(eyes, _direction);
    }

    Vector3 Aim(Transform eyes) => (eyes.Rotation * Maths.Euler(_OffsetRotX, 0, 0)).Forward();

    void Place(Transform eyes, Vector3 direction)
    {
        _direction = direction;
        var (distance, scale) = HeadUpPlacement.Fit(eyes, _Distance);
        _Text.Transform.SetPose(eyes.Position + direction * distance, Maths.LookRotation(direction));
        _Text.Transform.LocalScale = new Vector3(scale, scale, 1);
    }
}
