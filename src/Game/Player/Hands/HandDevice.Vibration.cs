namespace Game;

public sealed partial class HandDevice
{
    /// <summary>In-game vibrations are suspended while the game is paused.</summary>
    public enum VibrateType { Ingame, Outgame }

    Routine? _vibration;
    VibrationSetting _currentVibration;
    float _vibrationStrength = 1;

    public void SetVibrationStrengthMultiplier(float multiplier) => _vibrationStrength = Maths.Clamp01(multiplier);

    public void Vibrate(VibrationSetting setting, VibrateType type)
    {
        if (setting.Frequency <= 0 || setting.Amplitude <= 0)
        {
            StopVibrate();
            return;
        }
        _vibration?.Stop();
        _currentVibration = setting;
        _vibration = Run(VibrationRoutine(setting, type));
    }

    /// <summary>Stops the given vibration, unless another one has replaced it.</summary>
    public void StopVibrate(VibrationSetting setting)
    {
        if (setting == _currentVibration) StopVibrate();
    }

    public void StopVibrate()
    {
        _vibration?.Stop();
        _vibration = null;
        SetHaptics(0, 0, 0);
    }

    void SetHaptics(float seconds, float frequency, float amplitude) => VRInput.Vibrate(_AttachHand, seconds, frequency, amplitude);

    /// <summary>Plays the optional impulse, then the main vibration, in chunks no longer than the controller supports.</summary>
    IEnumerator<Wait> VibrationRoutine(VibrationSetting setting, VibrateType type)
    {
        if (setting.Delay > 0) yield return Wait.Seconds(setting.Delay);

        var maxChunkSeconds = VRInput.GetMaxVibrationDuration();
        var isImpulse = setting.ImpulseTime > 0;
        float time = 0, chunkLeft = 0;
        while (isImpulse || setting.Duration <= 0 || time < setting.Duration)
        {
            if (type == VibrateType.Ingame && IsPaused)
            {
                SetHaptics(0, 0, 0);
                chunkLeft = 0;
                yield return Wait.Frame;
                continue;
            }
            if (chunkLeft <= 0)
            {
                var totalSeconds = setting.Duration > 0 ? setting.Duration : isImpulse ? setting.ImpulseTime : float.PositiveInfinity;
                chunkLeft = Math.Clamp(totalSeconds - time, 0, maxChunkSeconds);
                SetHaptics(chunkLeft, setting.Frequency, (isImpulse ? setting.ImpulseAmplitude : setting.Amplitude) * _vibrationStrength);
            }
            var passed = Clock.Scale < 1 ? Clock.RealDelta : Clock.Delta;
            time += passed;
            chunkLeft -= passed;
            if (isImpulse && time > setting.ImpulseTime)
            {
                isImpulse = false;
                time = chunkLeft = 0;
            }
            yield return Wait.Frame;
        }
        SetHaptics(0, 0, 0);
    }
}
