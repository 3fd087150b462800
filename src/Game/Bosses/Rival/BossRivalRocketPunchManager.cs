using static Game.BossGiantRocketPunch;

namespace Game;

/// <summary>Holds the Rival's punch, and times how long it may lie on the ground or on the launch pad.</summary>
public sealed class BossRivalRocketPunchManager : Component
{
    public BossGiantRocketPunch RocketPunch = null!;

    /// <summary>Seconds until a dropped punch that nobody holds vanishes.</summary>
    public float _OperatableTime = 10;

    /// <summary>Seconds until he may take back a punch that sits idle on the launch pad.</summary>
    public float _ShootableTime = 15;

    public float OperatableRestTime { get; private set; }
    public float ShootableRestTime { get; private set; }

    /// <summary>The player is working the launch pad.</summary>
    public bool IsRocketPunchControlling { get; private set; }

    public bool CanRemoveRocketPunch() => ShootableRestTime <= 0;
    public void SetRocketPunchControlling(bool controlling) => IsRocketPunchControlling = controlling;

    public void OnChangePhase()
    {
        if (RocketPunch.State != PunchState.Hiding) RocketPunch.HidePunch();
    }

    protected override void Wake()
    {
        OperatableRestTime = _OperatableTime;
        ShootableRestTime = _ShootableTime;
    }

    protected override void Step()
    {
        if (RocketPunch.State != PunchState.Dropping || RocketPunch.Grabbable.IsBeingGrabbed) OperatableRestTime = _OperatableTime;
        else if ((OperatableRestTime -= Clock.Delta) <= 0) RocketPunch.HidePunch();

        if (RocketPunch.State != PunchState.OnLaunchPad || IsRocketPunchControlling) ShootableRestTime = _ShootableTime;
        else if (ShootableRestTime > 0) ShootableRestTime -= Clock.Delta;
    }
}
