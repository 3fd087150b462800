using static Game.SpiritReleaseController;

namespace Game;

/// <summary>One of the stones over the Giant's core. A constraint holds it in place until it is blown off, and pulls it back.</summary>
public sealed class BossGiantCoreBlocker : Component
{
    const float BlastRadiusMetres = 3;

    public Body _Rigidbody = null!;
    public Collider _Collider = null!;
    public SpiritCollisionController _SpiritCollisionController = null!;

    /// <summary>Its source is the stone's home.</summary>
    public ParentConstraint _Constraint = null!;
    public float _ReturnTime = 1;

    public event Action<SpiritEvent>? OnHitSpiritEvent;

    public Collider BlockerCollider => _Collider;

    public void Break(float power, Vector3 center)
    {
        _Rigidbody.IsKinematic = false;
        _Rigidbody.AddExplosionForce(power, center, BlastRadiusMetres, ForceMode.Impulse);
        _Constraint.Enabled = false;
    }

    /// <summary>The flight home ends early if the owner is destroyed.</summary>
    public void Return(SceneObject owner)
    {
        _Rigidbody.IsKinematic = true;
        _Constraint.RestPose = Transform.LocalPose;
        _Constraint.Weight = 0;
        _Constraint.Enabled = true;
        SubscribeReturnBlocker(owner);
    }

    public void SubscribeReturnBlocker(SceneObject owner) => Timers.Run(owner, RaiseWeight());

    public void OnRemove()
    {
        _Rigidbody.IsKinematic = true;
        _Collider.Enabled = false;
    }

    protected override void Wake() => _SpiritCollisionController.OnInvokeSpirit += OnHitSpirit;
    protected override void OnDestroy() => _SpiritCollisionController.OnInvokeSpirit -= OnHitSpirit;

    void OnHitSpirit(SpiritEvent evt) => OnHitSpiritEvent?.Invoke(evt);

    IEnumerator<Wait> RaiseWeight()
    {
        for (var time = 0f; time < _ReturnTime; time += Clock.Delta)
        {
            _Constraint.Weight = time / _ReturnTime;
            yield return Wait.Frame;
        }
        _Constraint.Weight = 1;
    }
}
