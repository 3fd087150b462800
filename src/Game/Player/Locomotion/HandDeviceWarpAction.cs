namespace Game;

/// <summary>Aims at a place with the stick and takes the player there when it snaps back.</summary>
public sealed partial class HandDeviceWarpAction : HandDeviceAction
{
    const string WarpSound = "SE_PLY_ACTION_TURN";

    /// <summary>How far the stick must be pushed to aim, and how near to its centre it is let go.</summary>
    const float FullPush = 0.8f, Neutral = 0.05f;

    /// <summary>A stick that takes longer to come back, in seconds, calls the warp off.</summary>
    public float _EffectiveNeutralConfirmTimeSpan = 0.1f;

    /// <summary>Seconds from one warp to the next.</summary>
    public float _MoveCooldownTime = 0.3f;

    Vector2 _stick;
    float _pushTime = float.NegativeInfinity, _warpTime = float.NegativeInfinity;
    int _warpFrame = -1;

    public bool IsInputting { get; private set; }

    /// <summary>From a warp until the end of the next frame, so that everybody notices it.</summary>
    public bool IsMoving => _warpFrame >= 0 && Clock.Frame <= _warpFrame + 1;

    public override void DisableAction() => ResetAction();
    public override void Reset() => ResetAction();
    public override bool IsLock() => IsInputting;

    public void ResetAction()
    {
        IsInputting = IsWarpable = false;
        _pushTime = float.NegativeInfinity;
        _warpFrame = -1;
    }

    public override void OnDownStick()
    {
        if (IsInputting) Confirm();
    }

    public override void InputStickVector(Vector2 stick)
    {
        if (!Device.AllowMove)
        {
            IsInputting = false;
        }
        else if (stick.Length() <= Neutral)
        {
            if (IsInputting && Clock.Now - _pushTime <= _EffectiveNeutralConfirmTimeSpan) Confirm();
            IsInputting = false;
        }
        else if (stick.Length() >= FullPush && Clock.Now - _warpTime > _MoveCooldownTime)
        {
            IsInputting = true;
            _stick = stick;
            _pushTime = Clock.Now;
        }
    }

    protected override void Step()
    {
        if (HandDevice.IsPaused) IsInputting = false;
        if (IsInputting) Aim();
        else Hide();
    }

    void Confirm()
    {
        IsInputting = false;
        if (HandDevice.IsPaused || Clock.Now - _warpTime <= _MoveCooldownTime) return;

        _warpTime = Clock.Now;
        _warpFrame = Clock.Frame;
        if (_snapArea.Alive() is { } area) area.Activate();
        else if (IsWarpable && !Player.Instance.DiveInControl.IsInsideStaticObject) Warp(Player.Instance);
    }

    void Warp(Player player)
    {
        var room = Devices.Space!.Transform;
        var before = room.Pose;
        player.Transform.SetPose(PointPosition, Maths.Euler(0, PointAngleY, 0));
        player.MoveByCamera?.AdjustCameraOffset(optional: false);
        player.Waist?.Sync();
        if (player.IsHoldingHand()) BringPartner(player, before, room.Pose);
        SoundManager.Instance.Play3D(WarpSound, player.Transform.Pose);
    }

    /// <summary>She keeps her place at the player's hand, as far as the ground reaches there.</summary>
    static void BringPartner(Player player, Pose from, Pose to)
    {
        var her = Partner.Instance.Transform;
        var turn = to.Rotation * Quaternion.Inverse(from.Rotation);
        NavMesh.Ray(player.Transform.Position, to.Position + turn.Rotate(her.Position - from.Position), player.NavMeshQueryFilter, out var ground);
        her.SetPose(ground.Position, turn * her.Rotation);
    }
}
