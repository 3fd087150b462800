/*
 * Lets callers choose and read how the player walks, warps and turns with this hand. Assigning
 * MoveMode switches the free-move and warp actions on or off, while the other settings live in the
 * free-move action itself. Without that action their setters do nothing and their getters give 0
 * or false. The state queries combine _MoveMode with the control type that SetControlType hands
 * over: in Normal input mode a left hand gets Strafe and a right hand Turn.
 */
namespace Game;

// Locomotion settings and state, forwarded to the free-move and warp actions.
public sealed partial class HandDevice
{
    public PlayerOptions.MoveMode _MoveMode;

    public PlayerOptions.MoveMode MoveMode
    {
        get => _MoveMode;
        set
        {
            // There is no early exit for an equal value, so assigning the same mode again calls
            // EnableAction once more. A mode other than FreeMove and WarpMove turns both actions
            // off.
            _MoveMode = value;
            SetActionActive(_FreeMoveAction, value == PlayerOptions.MoveMode.FreeMove);
            SetActionActive(_WarpAction, value == PlayerOptions.MoveMode.WarpMove);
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
            // Activates the free-move action whatever _MoveMode holds, so the order of assignments
            // matters: setting MoveMode to WarpMove afterwards switches it off again.
            SetActionActive(_FreeMoveAction, true);
        }
    }

    public bool AllowMove => Has(Functions.Move);
    public bool AllowTurn => Has(Functions.Turn);

    public bool IsMoveStrafeController => _MoveMode switch
    {
        PlayerOptions.MoveMode.FreeMove => _FreeMoveAction?.ControlType == HandDeviceFreeMoveAction.ControlTypes.Strafe,
        PlayerOptions.MoveMode.WarpMove => _WarpAction != null,
        _ => false,
    };

    public bool IsMoveTurnController => _FreeMoveAction?.ControlType == HandDeviceFreeMoveAction.ControlTypes.Turn;
    public bool IsMoving => _MoveMode == PlayerOptions.MoveMode.WarpMove ? _WarpAction?.IsMoving == true : IsFreeMoving;
    /// <summary>
    /// The ! holds because a null action makes IsMoveTurnController false, which ends the test
    /// first.
    /// </summary>
    public bool IsTurning => IsMoveTurnController && _FreeMoveAction!.IsTurning;
    public Vector3 DeltaMovement => IsFreeMoving ? _FreeMoveAction!.DeltaMovement : Vector3.Zero;

    bool IsFreeMoving => _MoveMode == PlayerOptions.MoveMode.FreeMove && IsMoveStrafeController && _FreeMoveAction!.IsMoving;

    /// <summary>In normal input mode the left hand walks and the right hand turns; otherwise they are swapped.</summary>
    public void SetControlType(PlayerOptions.InputMode mode) => _FreeMoveAction?.SetControlType(
        _AttachHand == Const.LeftOrRight.Left == (mode == PlayerOptions.InputMode.Normal)
            ? HandDeviceFreeMoveAction.ControlTypes.Strafe
            : HandDeviceFreeMoveAction.ControlTypes.Turn);

    public void SetDisableWarpMode() => MoveMode = PlayerOptions.MoveMode.FreeMove;
}
