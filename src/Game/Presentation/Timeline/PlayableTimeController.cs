namespace Game;

/// <summary>Plays this object's director once along a time curve, and pauses it at the end.</summary>
public sealed class PlayableTimeController : Component
{
    /// <summary>Maps normalised elapsed time to normalised sequence time.</summary>
    public Curve _TimeControlCurve = Curve.Ease(0, 0, 1, 1);

    Director? _director;
    float _duration, _currentTime;

    protected override void Start()
    {
        _director = Get<Director>();
        if (_director == null)
        {
            Log.Error($"{this} cannot find a Director component.");
            return;
        }
        _duration = _director.Duration;
        _director.IsManual = true;
        _director.Play();
    }

    protected override void Step()
    {
        if (_director is not { IsPlaying: true }) return;
        _currentTime += Clock.Delta;
        var time = _TimeControlCurve.At(_currentTime / _duration) * _duration;
        if (time < 0) return;
        if (time < _duration)
        {
            _director.Time = time;
            _director.Evaluate();
            return;
        }
        _director.Pause();
        _director.IsManual = false;
    }
}
