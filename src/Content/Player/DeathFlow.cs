namespace Content;

/// <summary>The death state machine: when the shared health runs out, plays the death sequence and changes to the "GameOver" map.</summary>
static class DeathFlow
{
    public static void Build(SceneObject o) => o.Add<StateMachine>(m =>
    {
        m.Title = "DeathFlow";
        m.State("Watch", new HitPointMonitor { IsCheckDeath = true, DeathEvent = "DEAD" }).On("DEAD", "Die");
        m.State("Die", new PlayerDeath { FinishEvent = "DONE" }).On("DONE", "Over");
        m.State("Over", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.GameOver }).Then("Pause");

        // Another map change may have been running, so ask again until the player is alive, but never once he is.
        m.State("Pause", new WaitTime { Seconds = 0.5f }).Then("Revived?");
        m.State("Revived?", new IsAlive { YesEvent = "YES", NoEvent = "NO" }).On("YES", "Watch").On("NO", "Over");
    });
}
