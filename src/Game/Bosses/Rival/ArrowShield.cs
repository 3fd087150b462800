using Game.Effect;

namespace Game;

/// <summary>The Rival's sphere. The partner's arrows stick in it: each one stuns him, and the last one breaks it.</summary>
public sealed class ArrowShield : EventObject
{
    public const string BreakCommand = "Break";

    const float HideArrowsSeconds = 3.1f, HideBarrierSeconds = 4;

    /// <summary>The arrow is already inside when it is reported, so the ray to the surface starts this far behind it.</summary>
    const float RayBackMetres = 10;

    public int _InitialHitPoint = 3;
    public Action? _BreakEvent;
    public SphereCollider _BarrierCollider = null!;
    public BossRivalMirrorEffectController _BarrierEffect = null!;
    public Animator _BarrierEffectAnimator = null!;
    [Names(Named.Sound)] public string _HitArrowSE = "SE_HIT_ARROW";

    readonly List<PartnerArrow> _hitArrows = [];

    /// <summary>Raised by every arrow but the last.</summary>
    public event Action? DamageEvent;

    public int CurrentHitPoint { get; private set; }
    public int TotalDamageAmount => _InitialHitPoint - CurrentHitPoint;

    public override void Command(string command)
    {
        if (command != BreakCommand)
        {
            Log.Error($"不明なコマンドです : {command}");
            return;
        }
        _BarrierEffectAnimator.SetTrigger("Break");
        Timers.After(this, HideBarrierSeconds, () => _BarrierEffect.Object.SetActive(false));
        Timers.After(this, HideArrowsSeconds, HideArrows);
    }

    protected override void Wake() => CurrentHitPoint = _InitialHitPoint;

    protected override void OnTriggerEnter(Collider other)
    {
        if (CurrentHitPoint < 1 || other.Get<PartnerArrow>() is not { } arrow) return;

        var mark = MoveToSurface(arrow);
        arrow.Stop();
        _hitArrows.Add(arrow);
        BossSound.Play(_HitArrowSE, arrow.Transform);
        if (!_BarrierEffect.Object.ActiveSelf)
        {
            Log.Warning("バリアが非アクティブです、必ず矢が当たる前にアクティブにしてください！");
            _BarrierEffect.Object.SetActive(true);
        }
        _BarrierEffect.SetArrow(mark, -arrow.Transform.Forward);

        CurrentHitPoint--;
        if (CurrentHitPoint > 0) DamageEvent?.Invoke();
        else _BreakEvent?.Invoke();
    }

    /// <summary>Puts the arrow's tip where its path enters the sphere, and returns that point.</summary>
    Vector3 MoveToSurface(PartnerArrow arrow)
    {
        var flight = arrow.Transform;
        var center = _BarrierCollider.Transform.Position + _BarrierCollider.Transform.DirectionToWorld(_BarrierCollider.Center);
        var start = flight.Position - flight.Forward * RayBackMetres;
        if (MathUtils.IntersectRaySphere(start, flight.Forward, center, _BarrierCollider.Radius, out var entry))
        {
            flight.Position += entry - arrow.Tip.Position;
            return entry;
        }
        Log.Warning($"{arrow.Name}が盾にヒットしましたが、盾の表面に留めることが出来ません");
        return flight.Position;
    }

    void HideArrows()
    {
        foreach (var arrow in _hitArrows) arrow.ShowArrow(isShow: false);
        _hitArrows.Clear();
    }
}
