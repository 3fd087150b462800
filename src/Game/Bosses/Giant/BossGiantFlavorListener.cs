namespace Game;

/// <summary>The hint events that only the Giant has.</summary>
public sealed class BossGiantFlavorListener : BossFlavorListener
{
    public const string NoOperationPunchReturnedEventName = "NO_OPERATION_PUNCH_RETURNED";
    public const string ShootRocketPunchEventName = "SHOOT_ROCKET_PUNCH";

    public bool _EnableShootRocketPunchEvent;

    public void OnReturnNoOperationPunch() => SendEventToFSM(NoOperationPunchReturnedEventName);

    public void OnShootRocketPunch()
    {
        if (_EnableShootRocketPunchEvent) SendEventToFSM(ShootRocketPunchEventName);
    }
}
