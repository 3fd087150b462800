using Game.Effect;

namespace Content;

/// <summary>Leaves after-images of a character while it moves faster than a given speed.</summary>
[Runs(Late = LateOrder.ReadBones)]
sealed class AfterImages : Component
{
    /// <summary>In metres per second.</summary>
    public float _MinSpeed = 7;

    MeshGhosting _ghosts = null!;
    Vector3 _lastPosition;

    public static void Add(SceneObject o, Color color, params ModelRenderer[] models) => o.Add(new AfterImages
    {
        _ghosts = o.Add(new MeshGhosting
        {
            _Material = EffectMaterials.Ghost(color),
            _TargetSkinnedMeshRenderers = [.. models],
            _AutoGhostingLifetime = 0.5f,
            _AutoGhostingInterval = 0.11f,
        }),
    });

    protected override void LateStep()
    {
        if (Clock.Delta <= 0) return;
        var speed = Vector3.Distance(Transform.Position, _lastPosition) / Clock.Delta;
        _lastPosition = Transform.Position;
        _ghosts._EnableAutoGhosting = speed > _MinSpeed;
    }
}
