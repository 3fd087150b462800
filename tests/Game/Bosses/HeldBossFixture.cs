namespace Tests;

/// <summary>A boss's arena at the start of the battle, with the boss held and a player who doesn't dodge.</summary>
public abstract class HeldBossFixture<TBoss> : IDisposable where TBoss : BossBase
{
    /// <param name="holdDuring">The boss's action at whose start it is held; by default it is held at once.</param>
    protected HeldBossFixture(MapRecipe map, string? holdDuring = null)
    {
        Game = GameDriver.Enter(map.Id).FailOnWarnings();
        Game.UseDesktopControls();
        var tactic = BossTactic.For(map).Join(Game);
        Boss = (TBoss)tactic.Boss;
        Human = tactic.Human;
        Human.IsDodging = false;
        if (holdDuring != null) Game.RunUntil(() => Boss.CurrentActionName == holdDuring);
        Game.Health.OnHitPlayer += (damage, _, _) => PlayerHits.Add(damage);
        Game.Health.OnHitPartner += (damage, _, _) => PartnerHits.Add(damage);
        Boss.Hold();
    }

    protected GameDriver Game { get; }
    protected TBoss Boss { get; }
    protected HumanPlayer Human { get; }

    /// <summary>The damage of each hit so far.</summary>
    protected List<int> PlayerHits { get; } = [];
    protected List<int> PartnerHits { get; } = [];

    public void Dispose()
    {
        Game.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Waits until the running action is over.</summary>
    protected void Finish(float seconds = 30) => Assert.True(Human.WaitUntil(Boss.IsHeld, seconds), Boss.BossFsm.ActiveState);
}
