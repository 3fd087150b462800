namespace Game;

/// <summary>A prop that can be attached to a bone, such as a hand or a belt, and detached again.</summary>
public sealed class PortableObject : Component
{
    public enum RigidbodyOperation { None, KinematicOn, KinematicOff }

    /// <summary>Kinematic while attached.</summary>
    public Body? _Rigidbody;

    ParentInfo? _original;
    bool _wasKinematic;
    (Transform? Parent, RigidbodyOperation Operation)? _pendingDetach;

    public event Action? OnDetached;

    public bool IsAttached { get; private set; }

    public void Attach(Transform parent, Vector3 offsetPos, Quaternion offsetRot, bool isOverride = false)
    {
        // Attaching cancels a pending detach.
        if (IsAttached && !isOverride && _pendingDetach == null) return;
        var cancelsDetach = _pendingDetach != null;
        _pendingDetach = null;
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

    /// <summary>
    /// Detaches to the given parent, or to the original one. With worldPositionStays, this is deferred to the next frame.
    /// </summary>
    public void Detach(bool worldPositionStays, Transform? newTransform = null,
        RigidbodyOperation rigidBodyOperation = RigidbodyOperation.None)
    {
        if (!IsAttached) return;
        if (worldPositionStays) _pendingDetach = (newTransform, rigidBodyOperation);
        else DetachNow(newTransform, rigidBodyOperation, keepWorldPose: false);
    }

    protected override void Step()
    {
        if (_pendingDetach is { } to) DetachNow(to.Parent, to.Operation, keepWorldPose: true);
    }

    void DetachNow(Transform? parent, RigidbodyOperation operation, bool keepWorldPose)
    {
        var original = _original!;
        _original = null;
        _pendingDetach = null;
        Transform.SetParent(parent.Alive() ?? original.Parent.Alive());
        if (!keepWorldPose)
        {
            Transform.LocalPosition = original.Position;
            Transform.LocalEuler = original.EulerAngles;
        }
        if (_Rigidbody != null)
            _Rigidbody.IsKinematic = operation == RigidbodyOperation.None ? _wasKinematic : operation == RigidbodyOperation.KinematicOn;
        OnDetached?.Invoke();
        IsAttached = false;
    }
}
