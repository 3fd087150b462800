namespace Game;

/// <summary>Sets a rigid body's linear and angular velocity, as a whole or per axis. Unset values are kept.</summary>
public sealed class AdvancedSetVelocity : RepeatingPhysicsAction
{
    public OwnerOr GameObject;
    public Var<Vector3> VelocityVector;
    public Var<float> VelocityX, VelocityY, VelocityZ;
    public Var<Vector3> AngularVelocityVector;
    public Var<float> AngularVelocityX, AngularVelocityY, AngularVelocityZ;
    public Axes Space = Axes.Self;

    protected override void Run()
    {
        if (GameObject.Of(this)?.Get<Body>() is not { } body) return;
        var axes = Space == Axes.Self ? body.Transform.Rotation : Quaternion.Identity;
        body.Velocity = Change(body.Velocity, VelocityVector, VelocityX, VelocityY, VelocityZ);
        body.AngularVelocity = Change(body.AngularVelocity, AngularVelocityVector, AngularVelocityX, AngularVelocityY, AngularVelocityZ);

        Vector3 Change(Vector3 current, Var<Vector3> vector, Var<float> x, Var<float> y, Var<float> z) =>
            axes.Rotate(vector.Or(axes.Inverse().Rotate(current)).With(x, y, z));
    }
}

/// <summary>Applies a force to a rigid body, optionally in another object's space and at a given point.</summary>
public sealed class AdvancedAddForce : RepeatingPhysicsAction
{
    public OwnerOr RigidbodyObject;
    public Var<SceneObject?> ForceCoord;
    public ForceMode ForceMode = ForceMode.Impulse;
    public Var<Vector3> ForceVector = Vector3.UnitZ;
    public bool UsePosition;

    /// <summary>The object in whose local space <see cref="ForcePosition"/> is given.</summary>
    public Var<SceneObject?> ForcePositionCoord;
    public Var<Vector3> ForcePosition;

    protected override void Run()
    {
        if (RigidbodyObject.Of(this)?.Get<Body>() is not { } body) return;
        var force = ForceCoord.Value.Alive()?.Transform.DirectionToWorld(ForceVector.Value) ?? ForceVector.Value;
        // Force and acceleration modes are already scaled by the timestep.
        if (ForceMode is ForceMode.Impulse or ForceMode.VelocityChange) force *= StepScale;
        if (!UsePosition)
        {
            body.AddForce(force, ForceMode);
            return;
        }
        var point = ForcePositionCoord.Value.Alive()?.Transform.PointToWorld(ForcePosition.Value) ?? ForcePosition.Value;
        body.AddForceAt(force, point, ForceMode);
    }
}

/// <summary>Moves a kinematic body by an offset, so that it carries and pushes the bodies it touches.</summary>
public sealed class PhysicsMovePosition : RepeatingPhysicsAction
{
    public OwnerOr TargetObject;
    public Var<Vector3> Vector;
    public Var<float> DistanceX, DistanceY, DistanceZ;
    public Axes Space = Axes.Self;

    protected override void Run()
    {
        if (TargetObject.Of(this)?.Get<Body>() is not { } body) return;
        var offset = Vector.Value.With(DistanceX, DistanceY, DistanceZ) * StepScale;
        body.MovePosition(body.Transform.Position + (Space == Axes.Self ? body.Transform.DirectionToWorld(offset) : offset));
    }
}

public sealed class AdvancedSetIsKinematic : InstantAction
{
    public OwnerOr GameObject;
    public Var<bool> IsKinematic = false;
    public Var<CollisionMode> CollisionDetection;

    protected override void Run()
    {
        if (GameObject.Of(this)?.Get<Body>() is not { } body) return;
        body.IsKinematic = IsKinematic.Value;
        body.CollisionMode = CollisionDetection.Or(body.CollisionMode);
    }
}

public sealed class AdvancedSetMass : RepeatingAction
{
    public OwnerOr GameObject;
    public Var<float> Mass = 1;

    protected override void Run()
    {
        if (GameObject.Of(this)?.Get<Body>() is { } body) body.Mass = Mass.Value;
    }
}

/// <summary>Freezes or unfreezes single axes of a rigid body. Unset axes are kept.</summary>
public sealed class SetRigidbodyConstraints : RepeatingAction
{
    public struct Bool3
    {
        public Var<bool> X, Y, Z;
    }

    public OwnerOr GameObject;
    public Bool3 FreezePosition, FreezeRotation;

    protected override void Run()
    {
        if (GameObject.Of(this)?.Get<Body>() is not { } body) return;
        var freeze = body.Freeze;
        Set(FreezePosition, Freeze.PositionX, Freeze.PositionY, Freeze.PositionZ);
        Set(FreezeRotation, Freeze.RotationX, Freeze.RotationY, Freeze.RotationZ);
        body.Freeze = freeze;

        void Set(in Bool3 axes, Freeze x, Freeze y, Freeze z)
        {
            SetAxis(axes.X, x);
            SetAxis(axes.Y, y);
            SetAxis(axes.Z, z);
        }

        void SetAxis(Var<bool> on, Freeze bit)
        {
            if (!on.IsNone) freeze = on.Value ? freeze | bit : freeze & ~bit;
        }
    }
}

/// <summary>Wakes sleeping rigid bodies around an object, so that they fall when their support is removed.</summary>
public sealed class WakeUpRigidbodyInRange : FsmAction
{
    static readonly Collider?[] Overlaps = new Collider?[100];

    public OwnerOr GameObject;
    public Var<Vector3> CenterOffset;
    public Var<float> Radius = 1;

    /// <summary>Seconds before the first wake-up and between repeats. Without an interval it runs once.</summary>
    public Var<float> Delay, TimeInterval;
    public bool EveryFrame;

    SceneObject? _target;
    int _mask;
    float _timer;

    public override bool NeverFinishes => EveryFrame || TimeInterval.Value > 0;

    public override void Enter()
    {
        _target = GameObject.Of(this);
        _mask = _target == null ? 0 : PhysicsUtils.GetCollisionLayerMask(_target.Layer);
        _timer = Delay.Value;
        if (_timer <= 0) WakeBodies();
    }

    public override void Step()
    {
        _timer -= Clock.Delta;
        if (_timer <= 0) WakeBodies();
    }

    void WakeBodies()
    {
        if (_target.Alive() is { } it)
        {
            var center = it.Transform.PointToWorld(CenterOffset.Value);
            var count = Physics.OverlapSphere(center, Radius.Value, Overlaps, _mask, QueryTriggers.Ignore);
            for (var i = 0; i < count; i++)
                if (Overlaps[i]!.Body is { IsSleeping: true } body) body.WakeFromSleep();
            Array.Clear(Overlaps);
        }
        if (EveryFrame) return;
        if (TimeInterval.Value > 0) _timer = TimeInterval.Value;
        else Finish();
    }
}

static class VectorSettings
{
    /// <summary>Returns the vector with the components that are set replaced.</summary>
    public static Vector3 With(this Vector3 v, Var<float> x, Var<float> y, Var<float> z) => new(x.Or(v.X), y.Or(v.Y), z.Or(v.Z));
}
