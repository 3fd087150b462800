/*
 * Connects state machines to the particle occluder and the object ring. The occluder action does
 * its work in Run, choosing the box or sphere setter by Type. The ring actions share a sealed
 * Enter, which looks up the controller and passes it to Apply, where each subclass checks its own
 * setting before it touches the ring.
 */
using static Game.Effect.RayParticleOccluder;

namespace Game.Effect;

public sealed class SetupRayParticleOccluder : InstantAction
{
    public OwnerOr TargetObject;
    public OccluderType Type;
    public Var<SceneObject?> OccluderObject;
    public Var<Vector3> OccluderCenterOffset;
    public Var<float> OccluderExtent;

    protected override void Run()
    {
        FsmActionUtils.Assert(OccluderExtent.Value > 0, this, "OccluderExtentの値が不正です");
        // The checks run in order and only the first failure is logged; the occluder is set only
        // when the component, the object and the type are all valid.
        if (TargetObject.Of(this)?.Get<RayParticleOccluder>() is not { } target)
            FsmActionUtils.LogError(this, "TargetObjectがアクションに対応した値ではありません");
        else if (OccluderObject.Value.Alive() is not { Transform: var occluder }) FsmActionUtils.LogError(this, "OccluderObjectの値が不正です");
        else if (Type == OccluderType.Cube) target.SetCubeOccluder(occluder, OccluderExtent.Value, OccluderCenterOffset.Value);
        else if (Type == OccluderType.Sphere) target.SetSphereOccluder(occluder, OccluderExtent.Value, OccluderCenterOffset.Value);
        else FsmActionUtils.LogError(this, "Typeの値が不正です");
    }
}

/// <summary>Base of the actions on an <see cref="ObjectRingController"/>. They do not finish if a setting is wrong.</summary>
public abstract class ObjectRingAction : FsmAction
{
    public OwnerOr TargetObject;

    public sealed override void Enter()
    {
        if (TargetObject.Of(this)?.Get<ObjectRingController>() is { } ring) Apply(ring);
        else FsmActionUtils.LogError(this, "TargetObjectがアクションに対応した値ではありません");
    }

    /// <summary>
    /// Called only with a ring that was found. An override must call Finish itself on success,
    /// because Enter does not.
    /// </summary>
    protected abstract void Apply(ObjectRingController ring);
}

public sealed class SetupObjectRingItemClippingData : ObjectRingAction
{
    public Var<SceneObject?> ClippingSrcObject;
    public bool EveryFrame = true;

    protected override void Apply(ObjectRingController ring)
    {
        if (ClippingSrcObject.Value.Alive() is not { } plane)
        {
            FsmActionUtils.LogError(this, "クリッピング情報用のオブジェクトが不正です");
            return;
        }
        // With EveryFrame the ring follows the plane in its LateStep; otherwise it keeps the pose
        // read here.
        ring.SetupClippingData(plane.Transform, EveryFrame);
        Finish();
    }
}

public sealed class SetObjectRingItemClippingEnable : ObjectRingAction
{
    public Var<bool> Enable = true;

    protected override void Apply(ObjectRingController ring)
    {
        if (Enable.IsNone)
        {
            FsmActionUtils.LogError(this, "Enableの値が不正です");
            return;
        }
        // Switching off lasts only on a ring that follows no plane, since a followed one enables
        // clipping again in each LateStep.
        ring.SetClippingActive(Enable.Value);
        Finish();
    }
}
