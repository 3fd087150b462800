namespace Engine;

/// <summary>Random numbers (xorshift) for visuals only; never affects the simulation.</summary>
public sealed class VisualRng(uint seed)
{
    uint _state = seed * 2654435761 | 1;

    /// <summary>Both ends included.</summary>
    public float Range(float from, float to)
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return from + (to - from) * (_state >> 8) / 0xFFFFFF;
    }

    public Vector3 OnSphere()
    {
        var y = Range(-1, 1);
        var (sin, cos) = MathF.SinCos(Range(0, MathF.Tau));
        var flat = MathF.Sqrt(1 - y * y);
        return new Vector3(cos * flat, y, sin * flat);
    }
}
