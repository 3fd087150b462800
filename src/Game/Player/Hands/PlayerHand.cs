namespace Game;

/// <summary>The hand that is seen when no device is held.</summary>
public sealed class PlayerHand : Component
{
    public Animator? _MeshAnimator;

    public void SetVisible(bool visible) { }
    public void OpenHand(bool open) { }
    public void OnPushIndexTrigger(bool down) { }
    public void OnTouchIndexTrigger(bool touch) { }
    public void OnPushHandTrigger(bool down) { }
    public void OnTouchStick(bool touch) { }
    public void OnMoveStick(Vector2 stick) { }
    public void OnPushButton1(bool down) { }
    public void OnPushButton2(bool down) { }
    public void OnTouchButton1(bool touch) { }
    public void OnTouchButton2(bool touch) { }
}
