namespace Game;

/// <summary>Does something with the player, if there is one.</summary>
public abstract class PlayerAction : InstantAction
{
    protected sealed override void Run()
    {
        if (Player.IsExists) Run(Player.Instance);
    }

    protected abstract void Run(Player player);
}

/// <summary>Says what the player's hands may do.</summary>
public sealed class SetPlayerFunctionMask : PlayerAction
{
    public HandDevice.Functions Mask = (HandDevice.Functions)(-1);

    protected override void Run(Player player) => player.SetPlayerFunctionMask(Mask, playSE: true);
}

/// <summary>Takes tools and movement from the player for a scene, or gives them back.</summary>
public sealed class SetPlayerEventMode : PlayerAction
{
    public bool EnableEventMode = true;

    protected override void Run(Player player) => player.SetEventMode(EnableEventMode);
}

public sealed class SetPlayerDefaultHandType : PlayerAction
{
    public Player.HandType HandType;

    protected override void Run(Player player) => player.SetDefaultHandType(HandType);
}

/// <summary>Keeps functions as they are in one hand or in both, whatever masks come.</summary>
public sealed class SetPlayerLockingFunctionMask : PlayerAction
{
    public HandDevice.Functions Mask = (HandDevice.Functions)(-1);
    public bool IsBothHands = true;
    public Const.LeftOrRight HandType;

    protected override void Run(Player player) => Lock(player, Mask, IsBothHands, HandType);

    internal static void Lock(Player player, HandDevice.Functions mask, bool isBothHands, Const.LeftOrRight hand)
    {
        if (isBothHands) player.SetLockingFunctionMask(mask);
        else player.Hands[(int)hand].LockingFunctionMask = mask;
    }
}

public sealed class ResetPlayerLockingFunctionMask : PlayerAction
{
    public bool IsBothHands = true;
    public Const.LeftOrRight HandType;

    protected override void Run(Player player) => SetPlayerLockingFunctionMask.Lock(player, 0, IsBothHands, HandType);
}

/// <summary>Lets the bond between player and partner hurt, or not.</summary>
public sealed class SetPlayerPartnerBondEnabled : PlayerAction
{
    public Var<bool> IsEnabled;

    protected override void Run(Player player) => player.PlayerPartnerBondEnabled = IsEnabled.Value;
}

/// <summary>Whether the player walks, or else warps.</summary>
public sealed class IsFreeMoveMode : TestAction
{
    protected override bool Test()
    {
        FsmActionUtils.Assert(Player.IsExists, this, "Playerがみつかりませんでした");
        return Player.IsExists && Player.Instance.MoveMode == PlayerOptions.MoveMode.FreeMove;
    }
}

/// <summary>Whether the game runs on that model of the headset.</summary>
public sealed class CheckDevice : InstantAction
{
    public enum Device { Quest1, Quest2 }

    public Var<Device> TargetDevice;
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    protected override void Run() => Send(TargetDevice.Value == (PlatformUtils.IsQuest2() ? Device.Quest2 : Device.Quest1) ? YesEvent : NoEvent);
}
