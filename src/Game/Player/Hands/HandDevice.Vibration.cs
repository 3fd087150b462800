/*
 * Runs one controller vibration at a time for this hand. Vibrate stores the setting in shared
 * fields and starts VibrationRoutine or lets the running one pick up the change. The routine sends
 * the controller one timed chunk after another, counting down _chunkSecondsLeft, until the
 * duration is over or StopVibrate ends it.
 */
namespace Game;

public sealed partial class HandDevice
{
    /// <summary>In-game vibrations are suspended while the game is paused.</summary>
    public enum VibrateType { Ingame, Outgame }

    Routine? _vibration;
    VibrationSetting _currentVibration;
    VibrateType _vibrationType;
    float _vibrationStrength = 1, _vibrationSeconds, _chunkSecondsLeft;

    /// <summary>
    /// Can only weaken a vibration, as 1.5 is clamped to 1. It is applied when a chunk is sent, so
    /// a running chunk keeps its old strength.
    /// </summary>
    public void SetVibrationStrengthMultiplier(float multiplier) => _vibrationStrength = Maths.Clamp01(multiplier);

    public void Vibrate(VibrationSetting setting, VibrateType type)
    {
        if (setting.Frequency <= 0 || setting.Amplitude <= 0)
        {
            StopVibrate();
            return;
        }
        // A vibration that is renewed every frame keeps its coroutine, so that it allocates nothing.
        var isRenewed = _vibration is { IsDone: false } && type == _vibrationType && IsPlain(setting) && IsPlain(_currentVibration)
            && setting.Duration == _currentVibration.Duration;
        _currentVibration = setting;
        _vibrationType = type;
        // Restarts the duration, and the empty chunk makes a running routine send the new setting
        // on its next pass.
        _vibrationSeconds = _chunkSecondsLeft = 0;
        if (isRenewed) return;
        _vibration?.Stop();
        _vibration = Run(VibrationRoutine(type));

        // Delay and the impulse phase are set up only when the routine starts, so a setting with
        // either needs a new routine.
        static bool IsPlain(in VibrationSetting vibration) => vibration is { Delay: 0, ImpulseTime: 0 };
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
        // Ending the coroutine doesn't silence the controller, which would otherwise play out its
        // last chunk.
        SetHaptics(0, 0, 0);
    }

    void SetHaptics(float seconds, float frequency, float amplitude) => VRInput.Vibrate(_AttachHand, seconds, frequency, amplitude);

    /// <summary>Plays the optional impulse, then the main vibration, in chunks no longer than the controller supports.</summary>
    IEnumerator<Wait> VibrationRoutine(VibrateType type)
    {
        if (_currentVibration.Delay > 0) yield return Wait.Seconds(_currentVibration.Delay);

        var maxChunkSeconds = VRInput.GetMaxVibrationDuration();
        var isImpulse = _currentVibration.ImpulseTime > 0;
        // A Duration of 0 or less runs until it is stopped.
        while (isImpulse || _currentVibration.Duration <= 0 || _vibrationSeconds < _currentVibration.Duration)
        {
            var setting = _currentVibration;
            if (type == VibrateType.Ingame && IsPaused)
            {
                SetHaptics(0, 0, 0);
                // Elapsed time stands still during the pause, and the empty chunk restarts the
                // haptics for the remaining time afterwards.
                _chunkSecondsLeft = 0;
                yield return Wait.Frame;
                continue;
            }
            if (_chunkSecondsLeft <= 0)
            {
                var totalSeconds = setting.Duration > 0 ? setting.Duration : isImpulse ? setting.ImpulseTime : float.PositiveInfinity;
                var amplitude = isImpulse ? setting.ImpulseAmplitude : setting.Amplitude;
                // With a Duration of 5 and a maximum of 2, the chunks last 2, 2 and about 1
                // seconds.
                _chunkSecondsLeft = Math.Clamp(totalSeconds - _vibrationSeconds, 0, maxChunkSeconds);
                SetHaptics(_chunkSecondsLeft, setting.Frequency, amplitude * _vibrationStrength);
            }
            // Real time is used below normal speed, so slow motion doesn't stretch the vibration.
            var passed = Clock.Scale < 1 ? Clock.RealDelta : Clock.Delta;
            _vibrationSeconds += passed;
            _chunkSecondsLeft -= passed;
            if (isImpulse && _vibrationSeconds > setting.ImpulseTime)
            {
                isImpulse = false;
                // The main phase counts from zero: an ImpulseTime of 0.1 and a Duration of 0.5
                // last about 0.6 seconds together. The empty chunk brings in the main amplitude on
                // the next pass.
                _vibrationSeconds = _chunkSecondsLeft = 0;
            }
            yield return Wait.Frame;
        }
        SetHaptics(0, 0, 0);
    }
}
