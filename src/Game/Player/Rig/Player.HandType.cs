namespace Game;

public sealed partial class Player
{
    public enum HandType { HandDevice, MenuHand, None }

    public event Action<HandType>? OnHandTypeSet;

    /// <summary>What the hands are at the moment, and what they are again once the option menu has closed.</summary>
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

    /// <summary>Hides all that is in the player's hands while another program has the controllers.</summary>
    public void SetVRControlsVisible(bool visible)
    {
        foreach (var hand in MenuHands) hand.SetVRControlsVisible(visible);
        foreach (var hand in Hands) hand.SetVRControlsVisible(visible);
    }

    /// <summary>Whether the other hand's menu pointer points at something.</summary>
    public bool GetAnotherMenuHandPointing(Const.LeftOrRight hand) => Another(hand) is { IsActivePointing: true } or { IsInactivePointing: true };

    public void AnotherMenuHandPointerIn(Const.LeftOrRight hand) => Another(hand).SetPointerIn();

    VRUIPointer Another(Const.LeftOrRight hand) => MenuHands[1 - (int)hand].Pointer;
}
