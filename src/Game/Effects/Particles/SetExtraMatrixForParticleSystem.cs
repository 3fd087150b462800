namespace Game.Effect;

/// <summary>Passes this object's matrices to a particle shader, so that it can work in the emitter's space.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class SetExtraMatrixForParticleSystem : Component
{
    public ParticleSystem? _ParticleSystemRenderer;

    /// <summary>The "rotation matrix" is the whole world-to-local matrix; use it on directions.</summary>
    public bool _SetRotationMatrix = true;
    public bool _SetWorldToObjectMatrix, _SetObjectToWorldMatrix;

    protected override void LateStep()
    {
        if (_ParticleSystemRenderer.Alive() is not { Values: var values }) return;
        var worldToLocal = Transform.InverseMatrix;
        if (_SetRotationMatrix) values.Set("_ExtraRotationMatrix", worldToLocal);
        if (_SetWorldToObjectMatrix) values.Set("_ExtraWorldToObjectMatrix", worldToLocal);
        if (_SetObjectToWorldMatrix) values.Set("_ExtraObjectToWorldMatrix", Transform.Matrix);
    }
}
