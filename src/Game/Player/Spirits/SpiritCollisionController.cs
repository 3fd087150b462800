using static Game.SpiritReleaseController;

namespace Game;

/// <summary>Sits beside the body of whatever a spirit can strike: it passes the hit on to all who listen, then pushes or lifts the body.</summary>
public sealed partial class SpiritCollisionController : Component
{
    /// <summary>Pushes are given for this many physics steps a second.</summary>
    const float PushesASecond = 50;

    public float _ForceScale = 1, _DurationScale = 1;

    /// <summary>Strong wind lifts it instead of pushing it.</summary>
    public bool _EnableWindLv2Settings;
    public WindLv2Settings _WindLv2Settings = new();
    public Body _Rigidbody = null!;

    Routine? _moving;

    public event Action<SpiritEvent>? OnInvokeSpirit;

    public bool IsWindLv2Effecting { get; private set; }

    public void InvokeSpiritEvent(SpiritEvent evt)
    {
        if (!IsActiveAndEnabled) return;
        OnInvokeSpirit?.Invoke(evt);
        StopCurrentCoroutine();
        // Who heard of the hit may have died of it.
        if (!IsActiveAndEnabled || _Rigidbody.Alive() == null) return;

        if (_EnableWindLv2Settings && evt is { SpiritType: Spirit.SpiritType.Wind, IsLevelUp: true })
        {
            IsWindLv2Effecting = true;
            _moving = Run(Lift(_WindLv2Settings));
            return;
        }
        var (force, duration) = (evt.PushForce * _ForceScale, evt.Duration * _DurationScale);
        if (duration > 0 && force != Vector3.Zero && evt.Collision.Points.Count > 0) _moving = Run(Push(force, evt.Collision.Points[0].Position, duration));
    }

    /// <summary>Ends the push or lift that is still going on.</summary>
    public void StopCurrentCoroutine()
    {
        if (IsWindLv2Effecting) EndLift();
        _moving?.Stop();
        _moving = null;
    }

    protected override void OnDisable()
    {
        StopCurrentCoroutine();
        TakeBackStartEffect();
    }

    /// <summary>Whatever a lifted thing bumps into lets it fall; spirits don't.</summary>
    protected override void OnCollisionEnter(Collision collision)
    {
        if (IsActiveAndEnabled && IsWindLv2Effecting && collision.Other.Object.Layer != Const.LayerSpirit) StopCurrentCoroutine();
    }

    IEnumerator<Wait> Push(Vector3 force, Vector3 position, float duration)
    {
        for (var left = duration; left > 0; left -= Clock.Step)
        {
            _Rigidbody.AddForceAt(force * (PushesASecond * MathF.Min(left, Clock.Step)), position, ForceMode.Impulse);
            yield return Wait.Physics;
        }
    }
}
