namespace Game;

/// <summary>
/// Keeps the player's place under the head: who walks through the real room walks through the world,
/// as far as there is ground to walk on.
/// </summary>
public sealed class MoveByCamera : Component
{
    /// <summary>The farthest step, in metres, that brings a head back which had left the walkable ground.</summary>
    const float DiveOutTolerance = 0.4f;

    /// <summary>How far the head may lean away from the player's place before that follows; farther while the player may not move.</summary>
    const float DefaultComfortRadius = 0.2f, NotMoveableComfortRadius = 1;

    /// <summary>Lies between the player and the tracked space, and cancels how far the head is off its middle.</summary>
    public Transform _OffsetTransform = null!;

    readonly NavPath _path = new();
    float _comfortRadius = DefaultComfortRadius;

    /// <summary>Whether the player's place has followed the head onto ground.</summary>
    public bool IsPositionValid { get; private set; } = true;

    public bool IsInComfortZone =>
        Player.IsExists && !Player.Instance.DiveInControl.IsInsideObject && OffsetFrom(Player.Instance.Transform).Length() < _comfortRadius;

    public void OverrideComfortRadius() => _comfortRadius = NotMoveableComfortRadius;
    public void RevertComfortRadius() => _comfortRadius = DefaultComfortRadius;

    public void SetEnabled(bool enabled)
    {
        Enabled = enabled;
        if (enabled) return;
        _OffsetTransform.LocalPosition = new Vector3(0, _OffsetTransform.LocalPosition.Y, 0);
        _OffsetTransform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Brings the head straight above the player's place, facing as that does. Optionally only once it has left the comfort zone.</summary>
    public void AdjustCameraOffset(bool optional)
    {
        if (optional && IsInComfortZone) return;
        var back = Maths.Euler(0, -Transform.LocalRotation.Yaw(), 0);
        _OffsetTransform.LocalPosition = back.Rotate(-Transform.LocalPosition.Flat()) with { Y = _OffsetTransform.LocalPosition.Y };
        _OffsetTransform.LocalRotation = back;
        IsPositionValid = true;
    }

    /// <summary>The real room moves under the player, who keeps place and view as long as the place is under the head.</summary>
    public void MoveRoom(Vector3 way)
    {
        if (Enabled && IsPositionValid && Player.Instance.AllowMove) _OffsetTransform.LocalPosition += _OffsetTransform.LocalRotation.Rotate(way);
    }

    /// <summary>Turns the player to where the running event, or else the map, wants the eyes to look.</summary>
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
        if (Framework.IsExists && Framework.Instance.IsPause() || !Player.Instance.AllowMove) return;
        Follow(Player.Instance);
    }

    void Follow(Player player)
    {
        var root = player.Transform;
        var step = player.NavMeshSettings.StepHeight;
        var above = root.Position + OffsetFrom(root) + Vector3.UnitY * step;
        // The mesh reaches a little into walls, and from both sides through thin ones.
        if (!PhysicsUtils.RaycastNonAlloc(above, -Vector3.UnitY, out var ground, 2 * step, GroundStep.GroundLayers.Value, fromCollider: player.FootCollider)
            || GroundStep.IsBarred(root.Position, ground.Point, player.NavMeshSettings, player.FootCollider))
        {
            IsPositionValid = false;
            return;
        }
        var place = ground.Point;
        if (!IsPositionValid && (place - root.Position).Flat().Length() > DiveOutTolerance) return;

        var filter = player.NavMeshQueryFilter;
        if (!NavMeshUtils.IsReachable(root.Position, place, filter, _path)) return;
        if (!NavMeshUtils.HasNavMesh(place, out var hit, filter) || hit.Mask != NavMesh.Walkable)
        {
            IsPositionValid = false;
            return;
        }
        root.SetPose(place, Maths.Euler(0, Transform.Rotation.Yaw() - root.Rotation.Yaw(), 0) * root.Rotation);
        AdjustCameraOffset(false);
    }

    Vector3 OffsetFrom(Transform root) => (Transform.Position - root.Position).Flat();
}
