namespace Game.Effect;

/// <summary>Keeps a box of dust around the camera. The dust never dies; what drifts out of one face returns at the opposite one.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class EnvironmentEffectScript : Component
{
    public Vector3 _DirectionVector = Vector3.UnitZ;

    /// <summary>Must simulate in world space.</summary>
    public ParticleSystem? _DustParticles;

    /// <summary>Half extents of the box.</summary>
    public float _XZRadius = 6, _Height = 4;

    protected override void Start()
    {
        Transform.Forward = _DirectionVector;
        _DustParticles?.Values.Set("InvXZRadiusSqr", 1 / (_XZRadius * _XZRadius));
        _DustParticles?.Values.Set("InvHeightSqr", 1 / (_Height * _Height));
    }

    protected override void LateStep()
    {
        if (Camera.Main is not { Transform.Position: var center }) return;
        Transform.Position = center;
        if (_DustParticles.Alive() is not { } dust) return;

        var half = new Vector3(_XZRadius, _Height, _XZRadius);
        foreach (ref var particle in dust.LiveParticles)
        {
            var cells = (particle.Position - center + half) / (2 * half);
            particle.Position -= Vector3.Round(cells, MidpointRounding.ToNegativeInfinity) * (2 * half);
            particle.RemainingLife = 1;
        }
        dust.Values.Set("Center", new Vector4(center, 0));
    }
}
