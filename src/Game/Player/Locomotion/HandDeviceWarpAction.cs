namespace Game;

/// <summary>Teleport locomotion: pushing the stick aims, and letting it snap back warps the player.</summary>
public sealed partial class HandDeviceWarpAction : HandDeviceAction
{
    const string WarpSound = "SE_PLY_ACTION_TURN";

    // The stick deflection that starts aiming, and the dead zone in which the stick counts as released.
    const float AimThreshold = 0.8f;
    const float DeadZone = 0.05f;

    /// <summary>The warp is cancelled if the stick takes longer than this many seconds to return to centre.</summary>
    public float _EffectiveNeutralConfirmTimeSpan = 0.1f;

    /// <summary>The minimum time between warps, in seconds.</summary>
    public float _MoveCooldownTime = 0.3f;

    Vector2 _stick;
    float _pushTime = float.NegativeInfinity, _warpTime = float.NegativeInfinity;
    int _warpFrame = -1;

    public bool IsInputting { get; private set; }

    /// <summary>True until the end of the frame after a warp, so that every component sees it regardless of update order.</summary>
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
        else if (stick.Length() <= DeadZone)
        {
            if (IsInputting && Clock.Now - _pushTime <= _EffectiveNeutralConfirmTimeSpan) Confirm();
            IsInputting = false;
        }
        else if (stick.Length() >= AimThreshold && Clock.Now - _warpTime > _MoveCooldownTime)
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
        if (_snapArea.Alive() is { } area) area.Activate();
        else if (IsWarpable && !Player.Instance.DiveInControl.IsInsideStaticObject) Warp(Player.Instance);
    }

    void Warp(Player player)
    {
        _warpFrame = Clock.Frame;
        player.Transform.SetPose(PointPosition, Maths.Euler(0, PointAngleY, 0));
        player.MoveByCamera?.AdjustCameraOffset(optional: false);
        player.Waist?.Sync();
        SoundManager.Instance.Play3D(WarpSound, player.Transform.Pose);
    }
}
