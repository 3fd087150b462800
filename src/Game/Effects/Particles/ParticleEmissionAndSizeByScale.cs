namespace Game.Effect;

/// <summary>Scales a particle system's rate and particle size with a transform's length, area or volume.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class ParticleEmissionAndSizeByScale : Component
{
    public enum ScaleMode { X, XY, XYZ }

    public Transform? _Reference;
    public ParticleSystem? _ParticleSystem;
    public ScaleMode _ScaleMode;

    /// <summary>Maps scales from 0 to 1 onto <see cref="_MinScale"/> to 1.</summary>
    public bool _ClampTo01 = true;
    public float _MinScale = 0.2f;
    public float _EmissionMultiplier = 50, _SizeMultiplier = 1;
    public float _StopParticleBelowSize;

    protected override void LateStep()
    {
        if (_Reference.Alive() is not { LocalScale: var s } || _ParticleSystem.Alive() is not { } system) return;
        var scale = MathF.Abs(_ScaleMode switch { ScaleMode.X => s.X, ScaleMode.XY => s.X * s.Y, _ => s.X * s.Y * s.Z });
        if (scale <= _StopParticleBelowSize) system.StopEmitting();
        else if (!system.IsEmitting) system.Play();

        if (_ClampTo01) scale = Maths.Lerp(_MinScale, 1, scale);
        system.Rate = scale * _EmissionMultiplier;
        system.SizeFactor = scale * _SizeMultiplier;
    }
}
