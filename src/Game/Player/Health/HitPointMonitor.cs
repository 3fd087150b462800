namespace Game;

/// <summary>
/// Waits until the shared health reaches a threshold, or its end. A killing blow is told as a change first,
/// so whoever minds both watches the end in a machine of its own.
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
        var holds = HPOperator switch
        {
            Operator.Equal => hp == threshold,
            Operator.LessThan => hp < threshold,
            Operator.LessThanOrEqual => hp <= threshold,
            Operator.GreaterThan => hp > threshold,
            _ => hp >= threshold,
        };
        if (holds) Finish(HPEvent);
        return holds;
    }
}
