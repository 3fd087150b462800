namespace Game;

public sealed partial class Player
{
    public enum HandType { HandDevice, MenuHand, None }

    public event Action<HandType>? OnHandTypeSet;

    /// <summary>The current hand type, and the one restored when the option menu closes.</summary>
    public HandType CurrentHandType { get; private set; }
    public HandType DefaultHandType { get; private set; }

    public void SetHandType(HandType type)
    {
        foreach (var hand in MenuHands)
        {
            hand.Object.SetActive(type == HandType.MenuHand);
            hand.Pointer.Object.SetActive(type == HandType.MenuHand);
        }
        foreach (var hand in Hands) hand.SetHandType(type == HandType.HandDevice);
        CurrentHandType = type;
        OnHandTypeSet?.Invoke(type);
    }

    public void SetDefaultHandType(HandType type)
    {
        DefaultHandType = type;
        SetHandType(type);
    }

    public void CalibrateHandType() => SetHandType(CurrentHandType);

    /// <summary>Hides the hands and their tools while another program has the input focus.</summary>
    public void SetVRControlsVisible(bool visible)
    {
        foreach (var hand in MenuHands) hand.SetVRControlsVisible(visible);
        foreach (var hand in Hands) hand.SetVRControlsVisible(visible);
    }

    /// <summary>Whether the other hand's menu pointer points at something.</summary>
    public bool GetAnotherMenuHandPointing(Const.LeftOrRight hand) =>
        OtherMenuPointer(hand) is { IsActivePointing: true } or { IsInactivePointing: true };

    public void AnotherMenuHandPointerIn(Const.LeftOrRight hand) => OtherMenuPointer(hand).SetPointerIn();

    VRUIPointer OtherMenuPointer(Const.LeftOrRight hand) => MenuHands[1 - (int)hand].Pointer;
}
