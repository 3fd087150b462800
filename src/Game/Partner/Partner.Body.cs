namespace Game;

// Her body in the world: visibility, teleports, and the switch between standing and riding.
public sealed partial class Partner
{
    /// <summary>Default distance of the fetters in front of her, in metres.</summary>
    const float FettersDistance = 1.2f;

    /// <summary>Attaches her to the fetters while she rides.</summary>
    public ParentConstraint? _ParentConstraint;

    /// <summary>Makes others walk around her while she stands.</summary>
    public NavObstacle? _NavMeshObstacle;

    public bool HideMeshes { get; private set; }

    /// <summary>Hides or shows her model, the fetters and the chain.</summary>
    public void SetHide(bool hide)
    {
        if (hide == HideMeshes) return;
        HideMeshes = hide;
        MeshRoot.SetRenderersVisible(!hide);
        _Fetters.SetVisibleFettersAndChains(!hide);
    }

    public void SetFettersChainVisible(bool visible) => _Fetters.SetChainVisible(visible);

    public void SetEnableHitCollider(bool enable)
    {
        foreach (var collider in CurrentModelBinding.HitColliders) collider.Enabled = enable;
    }

    /// <summary>Teleports her, with the fetters in front of her.</summary>
    public void Teleport(Vector3 position, Quaternion rotation) =>
        Teleport(position, rotation, position + rotation.Forward() * FettersDistance, rotation);

    /// <summary>Teleports her and the fetters, whatever she was doing. If she is riding, she arrives standing.</summary>
    public void Teleport(Vector3 partnerPosition, Quaternion partnerRotation, Vector3 fettersPosition, Quaternion fettersRotation)
    {
        _KidnappingSystem.CancelKidnapping(resetPartner: false);
        ForceResetMountSettings();
        EndWalk();

        Rigidbody.Teleport(partnerPosition, partnerRotation);
        _Fetters.Rigidbody.Teleport(fettersPosition, fettersRotation);
        _Fetters.Reset();
        _Fetters.SetEnableKinematic(true);
        ResetDynamics();
    }

    /// <summary>Stops hair and clothes from swinging after a jump in position.</summary>
    public void ResetDynamics()
    {
        SpringManager?.Reset();
        DisableClothWeight(ClothController.CheckTiming.PreUpdate, revertTiming: true);
    }

    /// <summary>Suspends cloth simulation until it has caught up with a sudden move.</summary>
    public void DisableClothWeight(ClothController.CheckTiming timing, bool revertTiming)
    {
        foreach (var cloth in CurrentModelBinding.ClothControllers) cloth.RequestDisableWeights(timing, revertTiming);
    }

    /// <summary>Attaches her to a transform, optionally keeping the direction she faces.</summary>
    public void AddParentConstraint(Transform source, bool resetRotationOffsetY)
    {
        if (_ParentConstraint == null)
        {
            Log.Error("ParentConstraintを設定してください。");
            return;
        }
        var offset = resetRotationOffsetY ? Transform.Euler - Vector3.UnitY * source.Euler.Y : Vector3.Zero;
        _ParentConstraint.Sources.Add(new ConstraintSource(source) { RotationOffset = offset });
    }

    public void RemoveAllParentConstraints() => _ParentConstraint?.Sources.Clear();

    public void ApplyMountSettings() => SetPhysical(false);
    public void ApplyDismountSettings() => SetPhysical(true);

    /// <summary>Takes her off the fetters at once, also halfway through mounting.</summary>
    public void ForceResetMountSettings()
    {
        // The executor would otherwise carry on with fetters that have forgotten their rider.
        if (AI.CurrentCommand is PartnerCommandTransport or PartnerCommandMount or PartnerCommandAbsorption) AI.Reset();
        if (!_Fetters.IsMountedPartner && Rigidbody.DetectCollisions) return;
        _Fetters.Reset();
        ForceIdle(stopWithLocomotion: false);
        ApplyDismountSettings();
        RemoveAllParentConstraints();
        EnableFettersDeathMotion(false);
    }

    /// <summary>Whether others have to walk around her while she stands. She is never in the way while she walks or rides.</summary>
    public void SetEnableObstacle(bool enabled) => _NavMeshObstacle?.Enabled = enabled;

    public bool IsObstacleEnabled() => _NavMeshObstacle is { IsCarving: true };

    /// <summary>The goal of a walk lies where she was, so it would lead her back there.</summary>
    void EndWalk()
    {
        if (LocoAgent.CurrentNavigationState == LocomotionAgent.NavigationState.Stop) return;
        if (AI.CurrentCommand is PartnerCommandGeneric) AI.Reset();
        else LocoAgent.StopNavigation(stopImmediately: true);
    }

    void SetPhysical(bool isPhysical)
    {
        Rigidbody.DetectCollisions = isPhysical;
        Rigidbody.UseGravity = isPhysical;
        Rigidbody.IsKinematic = !isPhysical;
        Rigidbody.Reset();
    }
}
