namespace Game;

/// <summary>
/// Decides which way the partner should face for the cure: towards the player, but with room in front of her to stand in.
/// </summary>
public sealed class CureTurnCheck
{
    /// <summary>The number of directions that are tried.</summary>
    public int _TurnCheckSimulateNum = 8;

    /// <summary>The box that must be free: its distance in front of her, its height above the floor and its half extents.</summary>
    public float _TurnCheckColliderDistance = 0.5f, _TurnCheckColliderHeight = 0.7f;
    public Vector3 _TurnCheckColliderSize;
    public int _TurnCheckLayerMask;

    /// <summary>She doesn't turn to a player inside this cone, nor by less than <see cref="_DontTurnAngle"/>.</summary>
    public float _TurnViewAngle = 120;
    public float _DontTurnAngle = 30;

    readonly Collider?[] _overlaps = new Collider?[1];

    public bool NeedsTurn(Pose partner, Vector3 player, out float angle)
    {
        var toPlayer = (player - partner.Position).Flat().Normalized();
        angle = MathUtils.SignedAngleY(partner.Forward, toPlayer);
        if (MathF.Abs(angle) <= _TurnViewAngle / 2 && HasRoom(partner.Position, partner.Forward)) return false;

        for (var i = 0; i < _TurnCheckSimulateNum; i++)
        {
            var offset = MathUtils.AlternatingOffset(i) * 360f / _TurnCheckSimulateNum;
            if (!HasRoom(partner.Position, Maths.Euler(0, offset, 0).Rotate(toPlayer))) continue;
            angle = MathUtils.NormalizeAngle(angle + offset);
            return MathF.Abs(angle) >= _DontTurnAngle;
        }
        return false;
    }

    public bool HasRoom(Vector3 position, Vector3 direction)
    {
        var spot = position + direction * _TurnCheckColliderDistance;
        var center = spot + Vector3.UnitY * _TurnCheckColliderHeight;
        return Physics.OverlapBox(center, _TurnCheckColliderSize, Maths.LookRotation(-direction), _overlaps, _TurnCheckLayerMask) == 0
            && NavMeshUtils.HasNavMesh(spot, out _, NavMesh.AllAreas);
    }
}
