namespace Game;

/// <summary>Base for actions on the player.</summary>
public abstract class PlayerAction : InstantAction
{
    protected sealed override void Run() => Run(Player.Instance);

    protected abstract void Run(Player player);
}

/// <summary>Sets which hand functions are enabled.</summary>
public sealed class SetPlayerFunctionMask : PlayerAction
{
    public HandDevice.Functions Mask = (HandDevice.Functions)(-1);

    protected override void Run(Player player) => player.SetPlayerFunctionMask(Mask);
}

/// <summary>Enters or leaves event mode, which disables tools and movement.</summary>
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

/// <summary>Locks functions of one or both hands against later mask changes.</summary>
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

/// <summary>Enables or disables the bond between player and partner, and so its damage.</summary>
public sealed class SetPlayerPartnerBondEnabled : PlayerAction
{
    public Var<bool> IsEnabled;

    protected override void Run(Player player) => player.PlayerPartnerBondEnabled = IsEnabled.Value;
}

/// <summary>Tests whether the player uses smooth locomotion rather than warping.</summary>
public sealed class IsFreeMoveMode : TestAction
{
    protected override bool Test()
    {
        FsmActionUtils.Assert(Player.IsExists, this, "Playerがみつかりませんでした");
        return Player.Instance.MoveMode == PlayerOptions.MoveMode.FreeMove;
    }
}

/// <summary>Tests which headset model the game runs on.</summary>
public sealed class CheckDevice : InstantAction
{
    public enum Device { Quest1, Quest2 }

    public Var<Device> TargetDevice;
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    protected override void Run()
    {
        var device = PlatformUtils.IsQuest2() ? Device.Quest2 : Device.Quest1;
        Send(TargetDevice.Value == device ? YesEvent : NoEvent);
    }
}
