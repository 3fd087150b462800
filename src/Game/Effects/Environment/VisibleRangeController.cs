namespace Game.Effect;

/// <summary>Switches objects off when the camera goes beyond a horizontal distance, and on again when it returns.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class VisibleRangeController : Component
{
    public float _VisibleInDistance = 5;
    public List<SceneObject> _Targets = [];

    /// <summary>True at first, so that objects within range start as they were built.</summary>
    bool _inDistance = true;

    protected override void Start() => LateStep();

    protected override void LateStep()
    {
        if (Camera.Main is not { } camera) return;
        var isNear = (camera.Transform.Position - Transform.Position).SqrMagnitudeXZ() < _VisibleInDistance * _VisibleInDistance;
        if (isNear == _inDistance) return;
        _inDistance = isNear;
        foreach (var target in _Targets) target.Alive()?.SetActive(isNear);
    }
}

/// <summary>Marks an object for a level builder to add to a <see cref="VisibleRangeController"/>. It removes itself on waking.</summary>
public sealed class VisibleRangeControllerTarget : Component
{
    protected override void Wake() => Destroy();
}
