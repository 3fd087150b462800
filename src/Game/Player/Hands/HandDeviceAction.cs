namespace Game;

/// <summary>One activity of a hand, such as aiming, warping or holding hands. The device activates it and routes input to it.</summary>
public abstract class HandDeviceAction : Component
{
    /// <summary>Restrictions that an action puts on picking up or putting down the device.</summary>
    [Flags]
    public enum CanHoldDeviceState { NoPutDown = 1, NoHold = 2 }

    public HandDevice Device { get; private set; } = null!;
    public bool IsTouchStick { get; private set; }

    public void SetDevice(HandDevice device) => Device = device;
    public void SetTouchStick(bool isTouch) => IsTouchStick = isTouch;

    public virtual void DisableAction() { }
    public virtual void EnableAction() { }

    /// <summary>While true, the device can't switch to another action.</summary>
    public virtual bool IsLock() => false;
    public virtual void Reset() { }

    public virtual void OnDownIndexTrigger() { }
    public virtual void OnUpIndexTrigger() { }
    public virtual void OnDownHandTrigger() { }
    public virtual void OnUpHandTrigger() { }
    public virtual void OnUpButton1() { }
    public virtual void OnPressingButton1() { }
    public virtual void OnPressingButton2() { }
    public virtual void OnDownStick() { }
    public virtual void OnUpStick() { }
    public virtual void InputStickVector(Vector2 stick) { }
    public virtual CanHoldDeviceState GetCanHoldDeviceState() => 0;
}
