using static Game.PartnerCommandGeneric;
using static Game.RequestPartnerChainAction;

namespace Content;

/// <summary>Shorthands for the state machine actions that direct the partner.</summary>
public static class PartnerSteps
{
    public const string Done = "DONE";

    /// <summary>A command that walks to a spot and faces along its forward axis.</summary>
    public static ChainAction WalkTo(Var<SceneObject?> spot) => new() { MoveTarget = spot, TurnTarget = spot, AllowShortLocomotion = true };

    /// <summary>A command that turns to the player on the spot.</summary>
    public static ChainAction FacePlayer() =>
        new() { TurnType = ActionTurnType.Target, ExtraTurnTarget = ReferenceResolver.Type.Player, OmitTurnActionViewAngle = 60 };

    /// <summary>
    /// Runs the commands and sends <see cref="Done"/>. If she is interrupted, the state machine returns to its <see cref="CheckPoint"/>.
    /// </summary>
    public static RequestPartnerChainAction Perform(string chainName, params ChainAction[] actions) => new()
    {
        ChainName = chainName,
        Priority = Partner.CommandPriority.TalkAction,
        CancellableAtDamage = true,
        ContinueTalk = true,
        WaitChain = true,
        SucceededEvent = Done,
        PostActionOnFailure = PostAction.JumpCheckPoint,
        Actions = actions,
    };

    /// <summary>
    /// Adds a state that waits until she stands beside the fetters with nothing to do, and is returned to after a failure.
    /// </summary>
    public static FsmState CheckPoint(this StateMachine m, string name)
    {
        m.Var(RPACheckPoint.VariableName, "");
        return m.State(name, new RPACheckPoint(), new WaitForPartnerFree());
    }
}

/// <summary>Finishes when the partner has been alive, on her feet, idle and silent for a moment.</summary>
sealed class WaitForPartnerFree : FsmAction
{
    const float SettleSeconds = 0.4f;

    float _time;

    static bool IsFree => GameManager.Instance.GameHealth.IsAlive() && Partner.Instance.IsIdle()
        && Partner.Instance is { Fetters.IsMountedPartner: false, VocalizationController.IsVoicePlaying: false };

    public override void Enter() => _time = 0;

    public override void Step()
    {
        _time = IsFree ? _time + Clock.Delta : 0;
        if (_time >= SettleSeconds) Finish();
    }
}
