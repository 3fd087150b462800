namespace Game;

/// <summary>Room-scale movement: keeps the player's root under the head as long as there is walkable ground.</summary>
public sealed class MoveByCamera : Component
{
    /// <summary>After leaving the walkable ground, the head must come back within this distance of the root.</summary>
    const float DiveOutToleranceMetres = 0.4f;

    /// <summary>How far the head may be from the root and still count as in the comfort zone.</summary>
    const float DefaultComfortRadiusMetres = 0.2f;

    /// <summary>The comfort radius while movement is disabled.</summary>
    const float NotMoveableComfortRadiusMetres = 1;

    /// <summary>Sits between the player's root and the tracking space, and cancels the head's offset from the tracking origin.</summary>
    public Transform _OffsetTransform = null!;

    readonly NavPath _path = new();
    float _comfortRadius = DefaultComfortRadiusMetres;

    /// <summary>Whether the root has followed the head onto walkable ground.</summary>
    public bool IsPositionValid { get; private set; } = true;

    public bool IsInComfortZone =>
        !Player.Instance.DiveInControl.IsInsideObject && OffsetFrom(Player.Instance.Transform).Length() < _comfortRadius;

    public void OverrideComfortRadius() => _comfortRadius = NotMoveableComfortRadiusMetres;
    public void RevertComfortRadius() => _comfortRadius = DefaultComfortRadiusMetres;

    public void SetEnabled(bool enabled)
    {
        Enabled = enabled;
        if (enabled) return;
        _OffsetTransform.LocalPosition = new Vector3(0, _OffsetTransform.LocalPosition.Y, 0);
        _OffsetTransform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Recenters the head over the root and aligns its yaw. If optional, only when the head has left the comfort zone.</summary>
    public void AdjustCameraOffset(bool optional)
    {
        if (optional && IsInComfortZone) return;
        var inverseYaw = Maths.Euler(0, -Transform.LocalRotation.Yaw(), 0);
        _OffsetTransform.LocalPosition = inverseYaw.Rotate(-Transform.LocalPosition.Flat()) with { Y = _OffsetTransform.LocalPosition.Y };
        _OffsetTransform.LocalRotation = inverseYaw;
        IsPositionValid = true;
    }

    /// <summary>Shifts the tracking space under the player, to cancel an equal and opposite head movement.</summary>
    public void ShiftTrackingSpace(Vector3 offset)
    {
        if (!Enabled || !IsPositionValid || !Player.Instance.AllowMove) return;
        _OffsetTransform.LocalPosition += _OffsetTransform.LocalRotation.Rotate(offset);
    }

    /// <summary>Turns the player to the direction of the active event spot, or else to the map's entry direction.</summary>
    public void RequestRecenter()
    {
        if (Enabled)
        {
            var spot = Map.Current?.EventSpotManager?.ActiveEventSpot.Alive();
            Player.Instance.Transform.Rotation = spot?.Transform.Rotation ?? Player.Instance.PlayerEntryRotation;
        }
        AdjustCameraOffset(false);
    }

    protected override void Step()
    {
        if (Framework.Instance.IsPause() || !Player.Instance.AllowMove) return;
        Follow(Player.Instance);
    }

    void Follow(Player player)
    {
        var root = player.Transform;
        if (!FindGround(player, root.Position + OffsetFrom(root), out var position))
        {
            IsPositionValid = false;
            return;
        }
        if (!IsPositionValid && (position - root.Position).Flat().Length() > DiveOutToleranceMetres) return;

        var filter = player.NavMeshQueryFilter;
        if (!NavMeshUtils.IsReachable(root.Position, position, filter, _path)) return;
        if (!NavMeshUtils.HasNavMesh(position, out var hit, filter) || hit.Mask != NavMesh.Walkable)
        {
            IsPositionValid = false;
            return;
        }
        root.SetPose(position, Maths.Euler(0, Transform.Rotation.Yaw() - root.Rotation.Yaw(), 0) * root.Rotation);
        AdjustCameraOffset(false);
    }

    /// <summary>Finds the ground below a position, unless it is more than a step away or behind a wall.</summary>
    internal static bool FindGround(Player player, Vector3 position, out Vector3 ground)
    {
        var step = player.NavMeshSettings.StepHeight;
        var above = position with { Y = player.Transform.Position.Y + step };
        var isFound = PhysicsUtils.RaycastNonAlloc(
            above, -Vector3.UnitY, out var hit, 2 * step, GroundMovement.GroundLayers.Value, fromCollider: player.FootCollider);
        ground = hit.Point;
        // Also test for walls: the navigation mesh extends slightly into them, and right through thin ones.
        return isFound && !GroundMovement.IsBlocked(player.Transform.Position, ground, player.NavMeshSettings, player.FootCollider);
    }

    Vector3 OffsetFrom(Transform root) => (Transform.Position - root.Position).Flat();
}
