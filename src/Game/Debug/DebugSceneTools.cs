namespace Game;

/// <summary>Marks an object that only developers want to see. It is destroyed when it wakes.</summary>
public class DebugRoot : Component
{
    protected override void Wake() => Object.Destroy();
}

/// <summary>Turns a camera by the device's gyroscope, which on a desktop always reports the identity.</summary>
public sealed class FlyCam : Component
{
    public const string CalibrateLabel = "Calibrate Camera";

    float _initialYAngle, _appliedGyroYAngle, _calibrationYAngle;

    public Quaternion GyroAttitude { get; set; } = Quaternion.Identity;

    public void CalibrateYAngle() => _calibrationYAngle = _appliedGyroYAngle - _initialYAngle;

    protected override void Start() => _initialYAngle = Transform.Euler.Y;

    protected override void Step()
    {
        // From the gyroscope's right-handed axes to the world's.
        var rotation = Maths.Euler(90, 180, 0) * GyroAttitude * Maths.Euler(0, 0, 180);
        _appliedGyroYAngle = rotation.ToEuler().Y;
        Transform.Rotation = Maths.Euler(0, -_calibrationYAngle, 0) * rotation;
    }
}

/// <summary>Saves screenshots of the main view while the O key is held.</summary>
public sealed class Capture : Component
{
    /// <summary>The number of held frames between two screenshots.</summary>
    public int CapFrame = 1;
    public int Width = 1920, Height = 1080;
    public bool CaptureAlpha = true;
    public string Folder = Path.Combine(AppContext.BaseDirectory, "..", "SS");

    int _heldFrames;
    bool _captureNextFrame;

    protected override void Step()
    {
        if (_captureNextFrame)
        {
            _captureNextFrame = false;
            Save();
        }
        else if (DebugKeys.Held(KeyCode.O) && ++_heldFrames > CapFrame)
        {
            _captureNextFrame = true;
            _heldFrames = 0;
        }
    }

    void Save()
    {
        using var screen = Screen.OffScreen(Width, Height);
        screen.Draw();
        var image = screen.Read();
        if (!CaptureAlpha)
            for (var alpha = 3; alpha < image.Pixels.Length; alpha += 4) image.Pixels[alpha] = byte.MaxValue;
        Directory.CreateDirectory(Folder);
        image.SavePng(Path.Combine(Folder, $"{Guid.NewGuid().ToString("N")[..10]}.png"));
    }
}

/// <summary>Rotates its object about the world axes.</summary>
public sealed class Rotator : Component
{
    /// <summary>Degrees per second.</summary>
    public float Speed;
    public Vector3 Direction;

    protected override void Step()
    {
        var angles = Direction * Speed * Clock.Delta;
        Transform.Rotation = Maths.Euler(angles.X, angles.Y, angles.Z) * Transform.Rotation;
    }
}

/// <summary>Overrides the resolution and bias of the sun's shadows while it is enabled.</summary>
public sealed class LightResolution : Component
{
    public int Resolution = 1536;
    public float ShadowBiasVal = 0.03f;

    protected override void Step() => Set(Resolution, ShadowBiasVal);

    protected override void OnDisable()
    {
        var defaults = new RenderSettings();
        Set(defaults.ShadowMapSize, defaults.ShadowBias);
    }

    static void Set(int size, float bias)
    {
        RenderSettings.Current.ShadowMapSize = size;
        RenderSettings.Current.ShadowBias = bias;
    }
}

/// <summary>Makes a character look at a target with body, head and eyes.</summary>
public sealed class AdvancedLookAtIKTester : Component
{
    public Transform? _LookTarget;
    public AdvancedLookAtIK _IK = null!;

    protected override void Step()
    {
        _IK.Enabled = _LookTarget.Alive() != null;
        if (_LookTarget.Alive() is { } target)
            _IK.solver.bodyIKPosition = _IK.solver.headIKPosition = _IK.solver.eyesIKPosition = target.Position;
    }
}

/// <summary>A label in the world that names a sound.</summary>
public sealed class DebugSoundViewLabel : Component
{
    const float MinScale = 0.1f;

    public float _SelfDestroySecond = 1;
    public float _DistanceMin, _DistanceMax;

    /// <summary>The canvas width for each character of the name.</summary>
    public float _TextWidthInterval;
    public Transform _Canvas = null!;
    public TextMesh _SoundName = null!;

    public bool IsAlwaysLookAt { get; set; }

    public void Initialize(string name, bool alwaysLookAt, bool selfDestroy)
    {
        SetSoundName(name);
        IsAlwaysLookAt = alwaysLookAt;
        if (selfDestroy) StartDestroy();
    }

    public void SetSoundName(string name)
    {
        _SoundName.Text = name;
        _Canvas.LocalScale = _Canvas.LocalScale with { X = _TextWidthInterval * name.Length };
    }

    public void SetCanvasVisible(bool visible)
    {
        _Canvas.Object.SetActive(visible);
        _SoundName.Enabled = visible;
    }

    public void StartDestroy() => Timers.After(this, _SelfDestroySecond, Object.Destroy);

    protected override void Start()
    {
        if (Camera.Main is not { } camera) return;
        Face(camera);
        var range = _DistanceMax - _DistanceMin;
        var distance = Vector3.Distance(camera.Transform.Position, Transform.Position);
        if (range > 0) Transform.LocalScale *= MathF.Max(Math.Clamp(distance, _DistanceMin, _DistanceMax) / range, MinScale);
    }

    protected override void Step()
    {
        if (IsAlwaysLookAt && Camera.Main is { } camera) Face(camera);
    }

    void Face(Camera camera) => Transform.Rotation = Maths.LookRotation(Transform.Position - camera.Transform.Position);
}

/// <summary>Logs the Japanese and English subtitles of some voices. It leaves the subtitle language on English.</summary>
public sealed class SubtitleTest : Component
{
    static readonly string[] VoiceIds =
    [
        "VO_TEST_01",
        "VO_P0001_BadOperationMovre01_01", "VO_P0001_BadOperationMovre01_02", "VO_P0001_BadOperationMovre01_03",
        "VO_P0001_BadOperationMovre01_04", "VO_P0001_BadOperationMovre01_10", "VO_P0001_BadOperationMovre01_99",
        "VO_P0001_BadOperationMovre02_01", "VO_P0001_BadOperationMovre02_02", "VO_P0001_BadOperationMovre02_03",
        "VO_P0001_BadOperationMovre02_04", "VO_P0001_damage01_01", "VO_P0001_damage01_02",
    ];

    protected override void Start()
    {
        foreach (var id in VoiceIds)
        {
            LogSubtitle(id, Const.Language.ja, "J");
            LogSubtitle(id, Const.Language.en, "E");
        }
    }

    static void LogSubtitle(string id, Const.Language language, string label)
    {
        SubtitleManager.Instance.SetLanguage(language);
        Log.Info($"{id}({label}) = {(SubtitleManager.Instance.TryGet(id, out var text) ? text : "<Not Found>")}");
    }
}
