namespace Game;

/// <summary>
/// Shows what a voice says for as long as it sounds: below the player's gaze, which the text follows softly,
/// or at a place on the stage.
/// </summary>
public sealed class SubtitleController : Component
{
    public TextMesh _Text = null!;

    /// <summary>Keeps the text readable before anything. It is cut anew for each text.</summary>
    public MeshRenderer _Plate = null!;

    /// <summary>How far from the eyes, in metres, and how far below the gaze, in degrees.</summary>
    public float _Distance = 1.8f, _OffsetRotX = 8;

    /// <summary>It sets off when the gaze is farther away than the first angle, and rests again within the second one.</summary>
    public float _TolerateAngle = 20, _StopAngle = 3;

    /// <summary>In degrees a second, and the share of the rest that comes on top in each frame.</summary>
    public float _FollowAngularVelocity = 60, _FollowAngularVelocityFactor = 0.04f;

    /// <summary>In seconds. The delay counts from the end of the voice.</summary>
    public float _FadeInTime = 0.25f, _FadeOutDelayTime = 1, _FadeOutTime = 0.5f;

    SoundManager.Handle? _voice;
    Transform? _locator;
    Vector3 _direction;
    bool _isWanted, _isForced, _isFollowing;
    float _alpha, _delay;

    /// <summary>What the player has chosen.</summary>
    public void SetEnabled(bool enabled) => Switch(_isWanted = enabled, _isForced);

    /// <summary>Shows them whatever the player has chosen, since the story can't do without.</summary>
    public void SetForcedEnabled(bool enabled) => Switch(_isWanted, _isForced = enabled);

    /// <summary>Pins the text to a place; with none it follows the gaze again.</summary>
    public void SetLocator(Transform? locator) => _locator = locator;

    /// <summary>A voice without a text leaves the last one standing.</summary>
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

    /// <summary>Brings the text before the eyes at once, as a quick turn asks for.</summary>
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

    void Switch(bool wanted, bool forced) => _Text.Enabled = _Plate.Enabled = wanted || forced;

    void Fade()
    {
        if (SoundManager.Instance.IsPlaying(_voice)) _alpha = MathF.Min(1, _alpha + Clock.Delta / _FadeInTime);
        // Cut short while it still came into view, it goes at once.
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
        var rest = Maths.Angle(_direction, aim);
        if (rest > 90) _direction = aim;
        else if (_isFollowing)
        {
            var step = _FollowAngularVelocity * Clock.Delta;
            step += MathF.Max(0, rest - step) * _FollowAngularVelocityFactor;
            if (rest > 0) _direction = Maths.Slerp(Quaternion.Identity, Maths.FromTo(_direction, aim), step / rest).Rotate(_direction);
        }
        _isFollowing = rest <= 90 && rest > (_isFollowing ? _StopAngle : _TolerateAngle);
        Place(eyes, _direction);
    }

    Vector3 Aim(Transform eyes) => (eyes.Rotation * Maths.Euler(_OffsetRotX, 0, 0)).Forward();

    void Place(Transform eyes, Vector3 direction)
    {
        _direction = direction;
        var (distance, scale) = BeforeTheEyes.Fit(eyes, _Distance);
        _Text.Transform.SetPose(eyes.Position + direction * distance, Maths.LookRotation(direction));
        _Text.Transform.LocalScale = new Vector3(scale, scale, 1);
    }
}
