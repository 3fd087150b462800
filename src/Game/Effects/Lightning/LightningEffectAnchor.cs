namespace Game.Effect;

/// <summary>One end of a lightning line. The start anchor also sets the number, size and lifetime of the bolts.</summary>
public sealed class LightningEffectAnchor : Component
{
    public enum AnchorShape { Line, Cube, Sphere }

    /// <summary>The volume in which bolts start or end. Sizes are half extents: 1D for a vertical line, 3D for a cube or sphere.</summary>
    public AnchorShape _Shape;
    public float _EmitterSize1D = 0.5f;
    public Vector3 _EmitterSize3D = new(0.5f);

    /// <summary>Random ranges for a bolt's width in metres and its lifetime in seconds.</summary>
    public Vector2 _SizeMinMax = Vector2.One, _LifeMinMax = new(0.2f, 0.4f);

    /// <summary>Bolts per second, up to <see cref="_MaxCount"/> at a time.</summary>
    public float _Emission = 10;
    public int _MaxCount = 10;

    public int MaxCount => _MaxCount;

    /// <summary>Seconds between two bolts.</summary>
    public float GetEmissionFrequency() => 1 / _Emission;

    public Vector3 GetAnchorPosition() => Transform.PointToWorld(_Shape switch
    {
        AnchorShape.Line => Vector3.UnitY * Rng.Range(-_EmitterSize1D, _EmitterSize1D),
        AnchorShape.Cube => _EmitterSize3D * new Vector3(Rng.Range(-1f, 1f), Rng.Range(-1f, 1f), Rng.Range(-1f, 1f)),
        _ => _EmitterSize3D * Rng.InSphere(),
    });

    public void GetNewLightningData(out float size, out float life)
    {
        size = Rng.Range(_SizeMinMax.X, _SizeMinMax.Y);
        life = Rng.Range(_LifeMinMax.X, _LifeMinMax.Y);
    }
}
