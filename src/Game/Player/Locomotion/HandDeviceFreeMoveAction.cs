namespace Game;

/// <summary>Walks with one hand's stick and turns with the other's.</summary>
public sealed class HandDeviceFreeMoveAction : HandDeviceAction
{
    public enum ControlTypes { Strafe, Turn }

    public ControlTypes _ControlType;

    public ControlTypes ControlType => _ControlType;
    public PlayerOptions.ForwardDirection ForwardDirection { get; set; }
    public PlayerOptions.MoveSpeed MoveSpeed { get; set; }
    public PlayerOptions.TurnMode TurnMode { get; set; }
    public float SmoothTurnSpeed { get; set; } = PlayerOptions.SmoothTurnSpeedDefault;
    public bool SnapEffect { get; set; } = true;
    public bool IsMoving { get; private set; }
    public bool IsTurning { get; private set; }
    public Vector3 DeltaMovement { get; private set; }

    public void SetControlType(ControlTypes type) => _ControlType = type;
}
