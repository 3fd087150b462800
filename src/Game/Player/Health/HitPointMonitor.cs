namespace Game;

/// <summary>
/// Waits until the shared health meets a threshold, or for death. A killing blow raises the health event first, so watch for death in a
/// separate state machine if both matter.
/// </summary>
public sealed class HitPointMonitor : FsmAction
{
    public enum Operator { Equal, LessThan, LessThanOrEqual, GreaterThan, GreaterThanOrEqual }

    public bool IsCheckHP;
    public Operator HPOperator;
    public Var<int> HPThreshold = 0;
    public bool IsCheckDeath;
    [Names(Named.Event)] public string? HPEvent, DeathEvent;

    GameHealth? _health;

    public override void Enter()
    {
        if (!IsCheckHP && !IsCheckDeath)
        {
            Finish();
            return;
        }
        _health = GameManager.Instance.GameHealth;
        if (IsCheckHP)
        {
            if (Check((int)_health.CurrentHitPoint)) return;
            _health.OnHPChanged += OnHPChanged;
        }
        if (!IsCheckDeath) return;
        if (_health.IsAlive()) _health.OnDeath += OnDeath;
        else OnDeath();
    }

    public override void Exit()
    {
        if (_health == null) return;
        _health.OnHPChanged -= OnHPChanged;
        _health.OnDeath -= OnDeath;
        _health = null;
    }

    void OnHPChanged(int hp, float hpRate, GradualHPEffectData? data) => Check(hp);
    void OnDeath() => Finish(DeathEvent);

    bool Check(int hp)
    {
        var threshold = HPThreshold.Value;
        var isMet = HPOperator switch
        {
            Operator.Equal => hp == threshold,
            Operator.LessThan => hp < threshold,
            Operator.LessThanOrEqual => hp <= threshold,
            Operator.GreaterThan => hp > threshold,
            _ => hp >= threshold,
        };
        if (isMet) Finish(HPEvent);
        return isMet;
    }
}
