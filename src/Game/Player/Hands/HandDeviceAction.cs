namespace Game;

/// <summary>One of the things that a hand can be busy with. Its device says when, and passes the buttons on.</summary>
public abstract class HandDeviceAction : Component
{
    /// <summary>What a hand's business asks of its device.</summary>
    [Flags]
    public enum CanHoldDeviceState { NoPutDown = 1, NoHold = 2 }

    public HandDevice Device { get; private set; } = null!;
    public bool IsTouchStick { get; private set; }

    public void SetDevice(HandDevice device) => Device = device;
    public void SetTouchStick(bool isTouch) => IsTouchStick = isTouch;

    public virtual void DisableAction() { }
    public virtual void EnableAction() { }

    /// <summary>The hand can't turn to anything else now.</summary>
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
