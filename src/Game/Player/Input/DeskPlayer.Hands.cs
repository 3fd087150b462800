namespace Game;

// Where the hands are and what they point at.
public sealed partial class DeskPlayer
{
    /// <summary>How near and how far something is pointed at, and how quickly the hands find a new distance.</summary>
    const float Nearest = 1.2f, Farthest = 30, DistanceFollow = 18;

    /// <summary>Metres by which the idle hand sinks out of the view while the other one is in a menu.</summary>
    const float HangsLower = 0.35f;

    readonly int _menuLayers = Layers.Mask("UI");
    readonly int _seenLayers = Layers.Mask(
        "Default", "Pointable", "PointableBullet", "Partner", "Fetters", "SpiritObject", "Boss", "BossBullet", "BossGimmick", "ShieldGimmick", "Mob");
    readonly RayHit[] _hits = new RayHit[64];

    /// <summary>One over the distance at which each hand points.</summary>
    readonly float[] _nearness = [1 / Farthest, 1 / Farthest];

    bool AreGiven => _hands[0].IsGiven || _hands[1].IsGiven;

    /// <summary>The right one unless the partner has it.</summary>
    DeskHand MenuHand => IsAlone(_hands[0]) ? _hands[0] : _hands[1];

    /// <summary>The partner has the player's other hand.</summary>
    bool IsAlone(DeskHand hand) => !hand.IsGiven && _hands[1 - (int)hand.Hand].IsGiven;

    /// <summary>What this hand aims a warp with, while the stick is pushed; none when it doesn't.</summary>
    HandDeviceWarpAction? WarpOf(DeskHand hand)
    {
        if (!Player.IsExists || MoveStick == Vector2.Zero) return null;
        var device = Player.Instance.Hands[(int)hand.Hand];
        return device is { MoveMode: PlayerOptions.MoveMode.WarpMove, IsMoveStrafeController: true } ? device._WarpAction : null;
    }

    /// <summary>Both hands point at what lies in the middle of the view.</summary>
    void PointAhead(Vector3 head)
    {
        var way = Maths.Euler(_pitch, _yaw, 0).Forward();
        foreach (var hand in _hands)
        {
            if (hand.Reach(head)) continue;
            // One warps past whoever stands in the view, to the ground behind.
            var warp = WarpOf(hand);
            var distance = DistanceAlong(head, way, warp?.HitLayers ?? _seenLayers);
            // Among near things the hands take their time, so that a gap between two doesn't swing them apart.
            ref var nearness = ref _nearness[(int)hand.Hand];
            nearness += (1 / distance - nearness) * Share(DistanceFollow);
            if (warp != null) hand.Throw(warp, head, _pitch, _yaw, 1 / nearness);
            else hand.Aim(head, _pitch, _yaw, 1 / nearness);
        }
    }

    /// <summary>Only one hand may point at a menu: two would bar each other's buttons.</summary>
    void PointAtMenu(Vector3 head)
    {
        float pitch = Math.Clamp(_pitch + _pointer.Y, -SteepestView, SteepestView), yaw = _yaw + _pointer.X;
        foreach (var hand in _hands)
        {
            if (hand == MenuHand) hand.Aim(head, pitch, yaw, DistanceAlong(head, Maths.Euler(pitch, yaw, 0).Forward(), _menuLayers));
            else if (!hand.Reach(head)) hand.Idle(head - Vector3.UnitY * HangsLower, _yaw);
        }
    }

    /// <summary>How far the nearest thing lies; what a hand holds doesn't count.</summary>
    float DistanceAlong(Vector3 head, Vector3 way, int mask)
    {
        if (Devices.Space is not { } space) return Farthest;
        var count = Physics.RayAll(Devices.ToWorld(head), space.Transform.DirectionToWorld(way), Farthest, _hits, mask);
        var distance = Farthest;
        for (var i = 0; i < count; i++)
            if (_hits[i].Distance < distance && !IsHeld(_hits[i].Collider!)) distance = _hits[i].Distance;
        return MathF.Max(distance, Nearest);
    }

    bool IsHeld(Collider it)
    {
        foreach (var hand in _hands)
            if (hand.Held is { } held && it.Transform.IsBelow(held.Transform)) return true;
        return false;
    }
}
