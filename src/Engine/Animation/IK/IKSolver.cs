namespace Engine;

/// <summary>
/// Base of components that modify bones after animation. Their changes are undone just before the next animation phase, so that they
/// do not accumulate on bones that no animator writes. Subclasses therefore step in the reverse of their late order.
/// </summary>
public abstract class IKSolver : Component
{
    readonly List<(Transform Bone, Pose Before, Pose After)> _changes = [];

    /// <summary>Raised after every update, whatever the weights.</summary>
    public event Action? PostUpdate;

    protected abstract void Solve();

    /// <summary>Call once per update before changing a bone.</summary>
    protected internal void StoreLocalState(Transform bone) => _changes.Add((bone, bone.LocalPose, default));

    protected sealed override void Step() => FixTransforms();
    protected override void OnDisable() => FixTransforms();

    protected sealed override void LateStep()
    {
        Solve();
        for (var i = 0; i < _changes.Count; i++) _changes[i] = _changes[i] with { After = _changes[i].Bone.LocalPose };
        PostUpdate?.Invoke();
    }

    /// <summary>A bone that other code has posed since the solve keeps that pose.</summary>
    void FixTransforms()
    {
        foreach (var (bone, before, after) in _changes)
            if (bone.IsAlive && Maths.Angle(bone.LocalRotation, after.Rotation) == 0) bone.LocalPose = before;
        _changes.Clear();
    }
}
