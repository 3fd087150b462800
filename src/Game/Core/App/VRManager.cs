namespace Game;

/// <summary>Initialises the headset and handles its focus, mount and recenter events.</summary>
public sealed partial class VRManager : SingletonMonoBehaviour<VRManager>
{
    public enum HMDType
    {
        Unknown = -1, Cosmos, Holographic, Index, Standalone, Vive, PSVR, PSVR2, Pico, Viveport,
    }

    public enum ControllerType
    {
        Unknown = -1, Rift, Quest, Quest2, Cosmos, Knuckles, Vive, Holographic, HPMotion, Move, DualShock4, Neo3, FocusPlus, Focus3,
    }

    /// <summary>Putting the headset back on after a longer break than this recenters the view.</summary>
    const float RecenterAfterUnmountedSeconds = 5;

    /// <summary>Quality presets, one for each headset model.</summary>
    static readonly (string Name, float LodBias, float ShadowDistance)[] QualityLevels =
    [
        ("Medium_OQ1", 2, 25),
        ("Medium_OQ2", 2.9f, 45),
    ];

    float _unmountedTime;
    bool _isInputFocusLost;

    public bool IsInitialized { get; private set; }

    /// <summary>Makes the current head pose the centre of the tracking space.</summary>
    public static void Recenter() => Devices.Recenter();

    public void RequestRecenter()
    {
        if (Player.IsExists) Player.Instance.RequestRecenter();
    }

    public static void GetHMDControllerType(out HMDType headset, out ControllerType controller)
    {
        headset = HMDType.Standalone;
        controller = PlatformUtils.IsQuest2() ? ControllerType.Quest2 : ControllerType.Quest;
    }

    /// <summary>Applies a request; wait for it with <see cref="Wait.Done"/>.</summary>
    public Routine? ApplySettingAsync(SettingRequest request) => Run(request.Apply());

    protected override void Start() => Run(StartupVRAsync("Awake(auto boot)"));

    protected override void OnDestroy()
    {
        Devices.FocusGained -= OnInputFocusAcquired;
        Devices.FocusLost -= OnInputFocusLost;
        Devices.Mounted -= OnMounted;
        Devices.Unmounted -= OnUnmounted;
        Devices.Recentered -= RequestRecenter;
    }

    IEnumerator<Wait> StartupVRAsync(string reason)
    {
        Log.Info($"## StartupVRAsync start ({reason}) ----------");
        Devices.FocusGained += OnInputFocusAcquired;
        Devices.FocusLost += OnInputFocusLost;
        Devices.Mounted += OnMounted;
        Devices.Unmounted += OnUnmounted;
        Devices.Recentered += RequestRecenter;

        Log.Info($"## DeviceLoad Passed (Current = {Devices.Model})");
        GetHMDControllerType(out var headset, out var controller);
        VRInput.HMDType = headset;
        VRInput.ControllerType = controller;
        SetQualityLevel(PlatformUtils.IsQuest2() ? "Medium_OQ2" : "Medium_OQ1");

        yield return Wait.Done(ApplySettingAsync(SettingRequest.Default()));
        IsInitialized = true;
    }

    static void SetQualityLevel(string name)
    {
        var level = Array.Find(QualityLevels, l => l.Name == name);
        if (level.Name == null)
        {
            Log.Error($"Not Found Quality : {name}");
            return;
        }
        RenderSettings.Current.LodBias = level.LodBias;
        RenderSettings.Current.ShadowDistance = level.ShadowDistance;
        Log.Info($"Changed Quality : {name}");
    }

    void OnInputFocusLost()
    {
        if (Framework.IsExists && !_isInputFocusLost)
        {
            _isInputFocusLost = true;
            Framework.Instance.SetPause(true, Framework.PauseType.VRInputFocus);
        }
        if (Player.IsExists) Player.Instance.SetVRControlsVisible(false);
    }

    void OnInputFocusAcquired()
    {
        if (Framework.IsExists && _isInputFocusLost)
        {
            _isInputFocusLost = false;
            Framework.Instance.SetPause(false, Framework.PauseType.VRInputFocus);
        }
        if (Player.IsExists) Player.Instance.SetVRControlsVisible(true);
    }

    void OnUnmounted() => _unmountedTime = Clock.RealNow;

    void OnMounted()
    {
        if (Clock.RealNow - _unmountedTime > RecenterAfterUnmountedSeconds) Recenter();
    }
}
