namespace Game.Effect;

/// <summary>One end of a line of lightning. The end at which the bolts begin also says how many there are, and how they look.</summary>
public sealed class LightningEffectAnchor : Component
{
    public enum AnchorShape { Line, Cube, Sphere }

    /// <summary>Where on it bolts begin and end: half the length of an upright line, or half the size of a body.</summary>
    public AnchorShape _Shape;
    public float _EmitterSize1D = 0.5f;
    public Vector3 _EmitterSize3D = new(0.5f);

    /// <summary>From the least to the most: the width of a bolt in metres and its life in seconds.</summary>
    public Vector2 _SizeMinMax = Vector2.One, _LifeMinMax = new(0.2f, 0.4f);

    /// <summary>Bolts in a second, and how many there may be at one time.</summary>
    public float _Emission = 10;
    public int _MaxCount = 10;

    public float EmissionInterval => 1 / _Emission;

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
