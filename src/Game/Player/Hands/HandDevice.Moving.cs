/*
 * Applies the player's locomotion options to _FreeMoveAction and _WarpAction and reports their
 * movement back. MoveMode keeps the choice and activates the matching action through SetOn;
 * direction, speed, snap and turn options go straight to the free-move action and are dropped when
 * it is null. Free movement depends on both the mode and the control type, so a hand set to Turn
 * reports none.
 */
namespace Game;

// How the player walks, warps and turns with this hand's stick.
public sealed partial class HandDevice
{
    public PlayerOptions.MoveMode _MoveMode;

    public PlayerOptions.MoveMode MoveMode
    {
        get => _MoveMode;
        set
        {
            _MoveMode = value;
            // Free move is handled first: it stops before warp starts, but on the way back it
            // starts before warp stops.
            SetOn(_FreeMoveAction, value == PlayerOptions.MoveMode.FreeMove);
            SetOn(_WarpAction, value == PlayerOptions.MoveMode.WarpMove);
        }
    }

    public PlayerOptions.ForwardDirection MoveForwardDirection
    {
        get => _FreeMoveAction?.ForwardDirection ?? 0;
        set { if (_FreeMoveAction != null) _FreeMoveAction.ForwardDirection = value; }
    }

    public PlayerOptions.MoveSpeed MoveSpeed
    {
        get => _FreeMoveAction?.MoveSpeed ?? 0;
        set { if (_FreeMoveAction != null) _FreeMoveAction.MoveSpeed = value; }
    }

    public float MoveTurnSpeed
    {
        get => _FreeMoveAction?.SmoothTurnSpeed ?? 0;
        set { if (_FreeMoveAction != null) _FreeMoveAction.SmoothTurnSpeed = value; }
    }

    public bool EnableSnapEffect
    {
        get => _FreeMoveAction?.SnapEffect ?? false;
        set { if (_FreeMoveAction != null) _FreeMoveAction.SnapEffect = value; }
    }

    public PlayerOptions.TurnMode MoveTurnMode
    {
        get => _FreeMoveAction?.TurnMode ?? 0;
        set
        {
            if (_FreeMoveAction == null) return;
            _FreeMoveAction.TurnMode = value;
            // Runs after TurnMode is stored, so EnableAction can already see the new value, even
            // if the action was active before.
            SetOn(_FreeMoveAction, true);
        }
    }

    public bool AllowMove => Has(Functions.Move);
    public bool AllowTurn => Has(Functions.Turn);

    /// <summary>
    /// In free move only a hand of type Strafe counts, while in warp mode having a warp action is
    /// enough, whatever its control type.
    /// </summary>
    public bool IsMoveStrafeController => _MoveMode switch
    {
        PlayerOptions.MoveMode.FreeMove => _FreeMoveAction?.ControlType == HandDeviceFreeMoveAction.ControlTypes.Strafe,
        PlayerOptions.MoveMode.WarpMove => _WarpAction != null,
        _ => false,
    };

    public bool IsMoveTurnController => _FreeMoveAction?.ControlType == HandDeviceFreeMoveAction.ControlTypes.Turn;
    public bool IsMoving => _MoveMode == PlayerOptions.MoveMode.WarpMove ? _WarpAction?.IsMoving == true : IsFreeMoving;
    public bool IsTurning => IsMoveTurnController && _FreeMoveAction!.IsTurning;
    /// <summary>
    /// Stays zero during a warp, since IsFreeMoving requires the FreeMove mode.
    /// </summary>
    public Vector3 DeltaMovement => IsFreeMoving ? _FreeMoveAction!.DeltaMovement : Vector3.Zero;

    bool IsFreeMoving => _MoveMode == PlayerOptions.MoveMode.FreeMove && IsMoveStrafeController && _FreeMoveAction!.IsMoving;

    /// <summary>The left hand walks and the right one turns, or the other way round.</summary>
    public void SetControlType(PlayerOptions.InputMode mode) => _FreeMoveAction?.SetControlType(
        _AttachHand == Const.LeftOrRight.Left == (mode == PlayerOptions.InputMode.Normal)
            ? HandDeviceFreeMoveAction.ControlTypes.Strafe
            : HandDeviceFreeMoveAction.ControlTypes.Turn);

    /// <summary>
    /// Goes through the setter, so the warp action is shut down and the free-move action started as
    /// well.
    /// </summary>
    public void SetDisableWarpMode() => MoveMode = PlayerOptions.MoveMode.FreeMove;
}
