namespace Game;

/// <summary>Something that stories hang on a hand or a belt and take down again.</summary>
public sealed class PortableObject : Component
{
    public enum RigidbodyOperation { None, KinematicOn, KinematicOff }

    /// <summary>It does not move by itself while it hangs.</summary>
    public Body? _Rigidbody;

    ParentInfo? _original;
    bool _wasKinematic;
    (Transform? Parent, RigidbodyOperation Operation)? _detaching;

    public event Action? OnDetached;

    public bool IsAttached { get; private set; }

    public void Attach(Transform parent, Vector3 offsetPos, Quaternion offsetRot, bool isOverride = false)
    {
        // One that is about to be taken down may be hung up elsewhere instead.
        if (IsAttached && !isOverride && _detaching == null) return;
        var cancelsDetach = _detaching != null;
        _detaching = null;
        _original ??= ParentInfo.Create(Transform);
        Transform.SetParent(parent);
        Transform.LocalPose = new Pose(offsetPos, offsetRot);
        if (_Rigidbody != null)
        {
            // The cancelled detach never restored the flag, so the saved one still holds.
            if (!cancelsDetach) _wasKinematic = _Rigidbody.IsKinematic;
            _Rigidbody.IsKinematic = true;
        }
        IsAttached = true;
    }

    /// <summary>One that keeps its place in the world comes off in the next frame. Without a new parent it returns to its first one.</summary>
    public void Detach(bool worldPositionStays, Transform? newTransform = null, RigidbodyOperation rigidBodyOperation = RigidbodyOperation.None)
    {
        if (!IsAttached) return;
        if (worldPositionStays) _detaching = (newTransform, rigidBodyOperation);
        else TakeDown(newTransform, rigidBodyOperation, keepWorldPose: false);
    }

    protected override void Step()
    {
        if (_detaching is { } to) TakeDown(to.Parent, to.Operation, keepWorldPose: true);
    }

    void TakeDown(Transform? parent, RigidbodyOperation operation, bool keepWorldPose)
    {
        var original = _original!;
        _original = null;
        _detaching = null;
        Transform.SetParent(parent.Alive() ?? original.Parent.Alive());
        if (!keepWorldPose)
        {
            Transform.LocalPosition = original.Position;
            Transform.LocalEuler = original.EulerAngles;
        }
        if (_Rigidbody != null) _Rigidbody.IsKinematic = operation == RigidbodyOperation.None ? _wasKinematic : operation == RigidbodyOperation.KinematicOn;
        OnDetached?.Invoke();
        IsAttached = false;
    }
}
