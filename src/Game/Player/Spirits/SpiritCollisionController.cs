using static Game.SpiritReleaseController;

namespace Game;

/// <summary>Makes a rigid body a target for spirits: raises an event for each hit, then pushes or lifts the body.</summary>
public sealed partial class SpiritCollisionController : Component
{
    /// <summary>Push forces are tuned as one impulse per physics step at this rate.</summary>
    const float PushesPerSecond = 50;

    public float _ForceScale = 1, _DurationScale = 1;

    /// <summary>Level-2 Wind lifts the body instead of pushing it.</summary>
    public bool _EnableWindLv2Settings;
    public WindLv2Settings _WindLv2Settings = new();
    public Body _Rigidbody = null!;

    Routine? _moving;

    public event Action<SpiritEvent>? OnInvokeSpirit;

    public bool IsWindLv2Effecting { get; private set; }

    /// <summary>Whether a spirit that hits the collider has an effect.</summary>
    public static bool IsTarget(Collider? collider) => collider?.Body?.Get<SpiritCollisionController>() != null;

    public void InvokeSpiritEvent(SpiritEvent evt)
    {
        if (!IsActiveAndEnabled) return;
        OnInvokeSpirit?.Invoke(evt);
        StopCurrentCoroutine();
        // A listener may have deactivated or destroyed the object.
        if (!IsActiveAndEnabled || _Rigidbody.Alive() == null) return;

        if (_EnableWindLv2Settings && evt is { SpiritType: Spirit.SpiritType.Wind, IsLevelUp: true })
        {
            IsWindLv2Effecting = true;
            _moving = Run(Lift(_WindLv2Settings));
            return;
        }
        var force = evt.PushForce * _ForceScale;
        var duration = evt.Duration * _DurationScale;
        if (duration > 0 && force != Vector3.Zero && evt.Collision.Points.Count > 0)
            _moving = Run(Push(force, evt.Collision.Points[0].Position, duration));
    }

    /// <summary>Ends the running push or lift.</summary>
    public void StopCurrentCoroutine()
    {
        if (IsWindLv2Effecting) EndLift();
        _moving?.Stop();
        _moving = null;
    }

    protected override void Wake() => _Rigidbody.Teleporting += StopCurrentCoroutine;

    protected override void OnDisable()
    {
        StopCurrentCoroutine();
        HideStartEffect();
    }

    /// <summary>A collision with anything but a spirit ends the lift.</summary>
    protected override void OnCollisionEnter(Collision collision)
    {
        if (IsActiveAndEnabled && IsWindLv2Effecting && collision.Other.Object.Layer != Const.LayerSpirit) StopCurrentCoroutine();
    }

    IEnumerator<Wait> Push(Vector3 force, Vector3 position, float duration)
    {
        for (var left = duration; left > 0; left -= Clock.Step)
        {
            _Rigidbody.AddForceAt(force * (PushesPerSecond * MathF.Min(left, Clock.Step)), position, ForceMode.Impulse);
            yield return Wait.Physics;
        }
    }
}
