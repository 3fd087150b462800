namespace Game;

/// <summary>The device in one of the player's hands.</summary>
public sealed class HandDevice : Component
{
    /// <summary>What a hand may do.</summary>
    [Flags]
    public enum Functions
    {
        Spirit = 1, Magnet = 2, Move = 4, HoldHand = 8, WarpStone = 16, HoldDevice = 32, HandMesh = 64, ClosedHand = 128, Turn = 256, JoinHand = 512,
    }

    public PlayerHand? _PlayerHand;

    /// <summary>What its magnet holds.</summary>
    public Grabbable? HoldGrabbable { get; set; }

    public Functions EffectiveFunctionMask { get; private set; }

    public void SetFunctionMask(Functions mask, bool playSE) => EffectiveFunctionMask = mask;
}
