using Game.Effect;

namespace Game;

/// <summary>
/// A pooled object, such as a rock or crate, that state machines spawn repeatedly. It is reset when rented, and returned to its pool
/// instead of being destroyed.
/// </summary>
public sealed class SpawnObject : Component
{
    /// <summary>May be on a child object.</summary>
    public Body? _Rigidbody;
    public GimmickRoot? _GimmickRoot;
    public ObjectRemoveController? _ObjectRemoveController;
    public ObjectRingController? _ObjectRingController;
    public StateMachine? _ObjectRingItemFSM;
    public Action? _OnReset;

    BodyState? _template;

    /// <summary>The pool that it is currently rented from.</summary>
    public SpawnObjectPool? Pool { get; private set; }
    public bool IsPooledObject { get; private set; }

    public void SaveAffiliationPool(SpawnObjectPool? pool)
    {
        Pool = pool;
        IsPooledObject = pool != null;
    }

    /// <summary>Captures the rigid body's current state for later resets.</summary>
    public void SaveTemplate() => _template = _Rigidbody == null ? null : new BodyState(_Rigidbody);

    public void ResetObject()
    {
        _GimmickRoot?.InitFSMs();
        _ObjectRemoveController?.RevertObjectRemoveEffect();
        if (_ObjectRingController != null) _ObjectRingController.Enabled = true;
        _ObjectRingItemFSM?.Object.SetActive(true);
        if (_Rigidbody != null && _template is { } template)
        {
            template.WriteTo(_Rigidbody, withTransform: _Rigidbody.Object != Object);
            _Rigidbody.Reset();
            if (_Rigidbody.Get<Grabbable>() is { } grabbable) grabbable.Enabled = true;
        }
        _OnReset?.Invoke();
    }

    /// <summary>Returns the object to its pool, or destroys it if it was never pooled.</summary>
    public void DeleteObject()
    {
        if (GameManager.IsQuitting) return;
        if (Pool is { } pool)
        {
            Pool = null;
            pool.Return(this);
        }
        else if (!IsPooledObject) Object.Destroy();
    }

    /// <summary>Returns any object to its pool if it has one, and otherwise destroys it.</summary>
    public static void Delete(SceneObject? it)
    {
        if (it.Alive()?.Get<SpawnObject>() is { } pooled) pooled.DeleteObject();
        else it.Alive()?.Destroy();
    }

    readonly struct BodyState(Body body)
    {
        readonly Pose _localPose = new(body.Transform.LocalPosition, body.Transform.LocalRotation);
        readonly Vector3 _scale = body.Transform.LocalScale;
        readonly float _mass = body.Mass;
        readonly bool _useGravity = body.UseGravity, _isKinematic = body.IsKinematic;
        readonly CollisionMode _mode = body.CollisionMode;
        readonly Freeze _freeze = body.Freeze;

        public void WriteTo(Body body, bool withTransform)
        {
            if (withTransform)
            {
                var transform = body.Transform;
                transform.LocalPosition = _localPose.Position;
                transform.LocalRotation = _localPose.Rotation;
                transform.LocalScale = _scale;
            }
            body.Mass = _mass;
            body.UseGravity = _useGravity;
            body.IsKinematic = _isKinematic;
            body.CollisionMode = _mode;
            body.Freeze = _freeze;
        }
    }
}

public sealed class SpawnObjectPool(Template prefab, Transform parent) : ObjectPool<SpawnObject>(prefab, parent)
{
    protected override void OnCreate(SpawnObject item)
    {
        item.SaveTemplate();
        item.ResetObject();
    }

    protected override void OnRent(SpawnObject item) => item.SaveAffiliationPool(this);
}
