namespace Game;

public sealed partial class HandDevice
{
    /// <summary>What belongs to the game is silent while the game is paused.</summary>
    public enum VibrateType { Ingame, Outgame }

    Routine? _vibration;
    VibrationSetting _felt;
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
        _felt = setting;
        _vibration = Run(Vibrating(setting, type));
    }

    /// <summary>Ends that pulse and leaves alone what has taken its place.</summary>
    public void StopVibrate(VibrationSetting setting)
    {
        if (setting == _felt) StopVibrate();
    }

    public void StopVibrate()
    {
        _vibration?.Stop();
        _vibration = null;
        Shake(0, 0, 0);
    }

    void Shake(float seconds, float frequency, float amplitude) => VRInput.Vibrate(_AttachHand, seconds, frequency, amplitude);

    /// <summary>First the impulse, if there is one, then the pulse itself, each cut into pieces that a controller can take.</summary>
    IEnumerator<Wait> Vibrating(VibrationSetting it, VibrateType type)
    {
        if (it.Delay > 0) yield return Wait.Seconds(it.Delay);

        var longest = VRInput.GetMaxVibrationDuration();
        var isImpulse = it.ImpulseTime > 0;
        float time = 0, left = 0;
        while (isImpulse || it.Duration <= 0 || time < it.Duration)
        {
            if (type == VibrateType.Ingame && IsPaused)
            {
                Shake(0, 0, 0);
                left = 0;
                yield return Wait.Frame;
                continue;
            }
            if (left <= 0)
            {
                var whole = it.Duration > 0 ? it.Duration : isImpulse ? it.ImpulseTime : float.PositiveInfinity;
                left = Math.Clamp(whole - time, 0, longest);
                Shake(left, it.Frequency, (isImpulse ? it.ImpulseAmplitude : it.Amplitude) * _vibrationStrength);
            }
            var passed = Clock.Scale < 1 ? Clock.RealDelta : Clock.Delta;
            time += passed;
            left -= passed;
            if (isImpulse && time > it.ImpulseTime)
            {
                isImpulse = false;
                time = left = 0;
            }
            yield return Wait.Frame;
        }
        Shake(0, 0, 0);
    }
}
