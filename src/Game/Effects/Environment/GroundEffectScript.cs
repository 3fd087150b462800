namespace Game.Effect;

/// <summary>Particles that drift over a patch of ground, such as mist. The object's scale is the size of the patch.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class GroundEffectScript : Component
{
    public ParticleSystem? _GroundParticles;
    public Vector3 _WindDirection = Vector3.UnitZ;

    /// <summary>Plays only while the camera is above a rectangle. It is given in world x and z, relative to the object.</summary>
    public bool _UseTriggerArea;
    public Vector2 _TriggerAreaCenter, _TriggerAreaExtents = Vector2.One;

    protected override void Start()
    {
        if (_GroundParticles == null) return;
        _GroundParticles.Force = _WindDirection;
        _GroundParticles.Rate *= Transform.LocalScale.X * Transform.LocalScale.Z;
    }

    protected override void LateStep()
    {
        if (_GroundParticles.Alive() is not { } particles) return;
        particles.Values.Set("Center", new Vector4(Transform.Position, 0));
        particles.Values.Set("UpVector", new Vector4(Transform.Up, 0));
        if (!_UseTriggerArea || Camera.Main is not { } camera) return;

        var offset = Vector2.Abs((camera.Transform.Position - Transform.Position).ToVector2XZ() - _TriggerAreaCenter);
        var isInside = offset.X <= _TriggerAreaExtents.X && offset.Y <= _TriggerAreaExtents.Y;
        if (isInside == particles.IsEmitting) return;
        if (isInside) particles.Play();
        else particles.StopEmitting();
    }
}
