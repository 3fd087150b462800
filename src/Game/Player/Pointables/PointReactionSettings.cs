namespace Game;

/// <summary>A pointable's reaction to being aimed at: emission on the object, vibration and sound at the hand.</summary>
public sealed class PointReactionSettings
{
    public enum EmissionLevel { Off, Weak, Strong }

    public enum VibrationType
    {
        None, Off, WeakOnce, StrongOnce, WeakContinuous, StrongContinuous, WeakToVeryWeakContinuous, StrongToWeakContinuous,
    }

    static readonly NameHash HashPointEmissionState = "PointEmissionState";

    /// <summary>Indexed by <see cref="VibrationType"/>; None and Off have no vibration.</summary>
    static readonly VibrationSetting[] Vibrations =
    [
        default,
        default,
        new(0.1f, 0.5f, 0.2f),
        new(0.1f, 1, 0.2f),
        new(0.1f, 0.25f),
        new(0.1f, 0.75f),
        new(0.1f, 0.125f, ImpulseTime: 0.2f, ImpulseAmplitude: 0.25f),
        new(0.1f, 0.25f, ImpulseTime: 0.2f, ImpulseAmplitude: 0.75f),
    ];

    public EmissionLevel _Emission;
    public VibrationType _Vibration;
    [Names(Named.Sound)] public string _SEId = "";

    public EmissionLevel Emission => _Emission;

    public void ApplyEmission(Animator? animator) => animator?.SetInt(HashPointEmissionState, (int)_Emission);
    public static void StopEmission(Animator? animator) => animator?.SetInt(HashPointEmissionState, 0);

    public void ApplyDeviceReactions(HandDevice? device)
    {
        ApplyDeviceVibration(device);
        if (_SEId != "") device?.Play3D(_SEId, HandDevice.SELifeCycleType.Discrete);
    }

    public void ApplyDeviceVibration(HandDevice? device)
    {
        if (_Vibration != VibrationType.None) device?.Vibrate(Vibrations[(int)_Vibration], HandDevice.VibrateType.Ingame);
    }

    /// <summary>Stops this reaction's vibration, unless another one has replaced it. The sound plays to its end.</summary>
    public void StopDeviceReactions(HandDevice? device) => device?.StopVibrate(Vibrations[(int)_Vibration]);
}
