namespace Game;

/// <summary>The partner's background talk and gestures while she is idle.</summary>
public sealed class PartnerTalkController : Component
{
    [Flags]
    public enum Functions { Motion = 1, LookAt = 2, Turn = 4 }

    public bool IsEnabled { get; private set; }
    public Functions CurrentFunctionMask { get; private set; } = (Functions)(-1);

    /// <summary>Functions that <see cref="SetFunctionMask"/> leaves unchanged.</summary>
    public Functions LockedFunctions { get; set; }

    public void SetEnable(bool enable, bool forceEndTalk, string reason) => IsEnabled = enable;

    public void SetFunctionMask(Functions mask, bool invokeAction) =>
        CurrentFunctionMask = mask & ~LockedFunctions | CurrentFunctionMask & LockedFunctions;
}
