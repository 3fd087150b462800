namespace Tests;

/// <summary>Holds a boss's state machine in an empty state, and runs single actions from there.</summary>
static class HeldBoss
{
    public const string State = "Held";

    public static bool IsHeld(this BossBase boss) => boss.BossFsm.ActiveState == State;

    /// <summary>Also cuts a running action short.</summary>
    public static void Hold(this BossBase boss)
    {
        if (!boss.BossFsm.States.Any(state => state.Name == State)) boss.BossFsm.State(State);
        boss.BossFsm.SetState(State);
    }

    /// <summary>Starts the action. The boss is held again when it has finished.</summary>
    public static void Begin(this BossBase boss, FsmAction action) =>
        boss.BossFsm.SetState(boss.BossFsm.State($"Test {boss.BossFsm.States.Count}", action).Then(State).Name);
}
