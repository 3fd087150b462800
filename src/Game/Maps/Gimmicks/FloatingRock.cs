namespace Game;

/// <summary>Drifts to and fro, each rock at its own pace and some not at all.</summary>
public sealed class FloatingRock : Component
{
    float _cycleTime, _elapsedTime;
    Vector3 _originalPos, _range;
    bool _isInitialized;

    /// <summary>From now on it drifts around the place where it is.</summary>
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
