namespace Game;

/// <summary>Drifts on a sine wave with a random period and amplitude; the amplitude may be zero.</summary>
public sealed class FloatingRock : Component
{
    float _cycleTime, _elapsedTime;
    Vector3 _originalPos, _range;
    bool _isInitialized;

    /// <summary>Makes the current position the centre of the drift.</summary>
    public void ResetFloating()
    {
        _originalPos = Transform.Position;
        _elapsedTime = 0;
        _isInitialized = true;
    }

    protected override void Wake()
    {
        _cycleTime = 6 * Rng.Range(15, 50);
        _range = 2 * new Vector3(Rng.Range(-1, 1), Rng.Range(-1, 1), Rng.Range(-1, 1));
        if (!_isInitialized) ResetFloating();
    }

    protected override void Step()
    {
        _elapsedTime += Clock.Delta;
        if (_elapsedTime >= _cycleTime) _elapsedTime -= _cycleTime;
        Transform.Position = _originalPos + MathF.Sin(2 * MathF.PI * _elapsedTime / _cycleTime) * _range;
    }
}
