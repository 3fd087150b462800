namespace Game;

/// <summary>What the partner says and does while nothing else is asked of her.</summary>
public sealed class PartnerTalkController : Component
{
    [Flags]
    public enum Functions { Motion = 1, LookAt = 2, Turn = 4 }

    public bool IsEnabled { get; private set; }
    public Functions CurrentFunctionMask { get; private set; } = (Functions)(-1);

    /// <summary>What no mask changes.</summary>
    public Functions LockedFunctions { get; set; }

    public void SetEnable(bool enable, bool forceEndTalk, string reason) => IsEnabled = enable;

    public void SetFunctionMask(Functions mask, bool invokeAction) =>
        CurrentFunctionMask = mask & ~LockedFunctions | CurrentFunctionMask & LockedFunctions;
}
