namespace Game;

/// <summary>Sets the speeds of a body, whole or by axis. What is not given stays as it is.</summary>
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

        Vector3 Change(Vector3 now, Var<Vector3> whole, Var<float> x, Var<float> y, Var<float> z) =>
            axes.Rotate(whole.Or(axes.Inverse().Rotate(now)).With(x, y, z));
    }
}

/// <summary>Pushes a body, in the direction that another object gives and, if asked, at a point.</summary>
public sealed class AdvancedAddForce : RepeatingPhysicsAction
{
    public OwnerOr RigidbodyObject;
    public Var<SceneObject?> ForceCoord;
    public ForceMode ForceMode = ForceMode.Impulse;
    public Var<Vector3> ForceVector = Vector3.UnitZ;
    public bool UsePosition;

    /// <summary>Whose place the point is seen from.</summary>
    public Var<SceneObject?> ForcePositionCoord;
    public Var<Vector3> ForcePosition;

    protected override void Run()
    {
        if (RigidbodyObject.Of(this)?.Get<Body>() is not { } body) return;
        var force = ForceCoord.Value.Alive()?.Transform.DirectionToWorld(ForceVector.Value) ?? ForceVector.Value;
        // Force and acceleration know the length of a step themselves.
        if (ForceMode is ForceMode.Impulse or ForceMode.VelocityChange) force *= Share;
        if (UsePosition) body.AddForceAt(force, ForcePositionCoord.Value.Alive()?.Transform.PointToWorld(ForcePosition.Value) ?? ForcePosition.Value, ForceMode);
        else body.AddForce(force, ForceMode);
    }
}

/// <summary>Moves a kinematic body on by some way, so that it carries and pushes what it touches.</summary>
public sealed class PhysicsMovePosition : RepeatingPhysicsAction
{
    public OwnerOr TargetObject;
    public Var<Vector3> Vector;
    public Var<float> DistanceX, DistanceY, DistanceZ;
    public Axes Space = Axes.Self;

    protected override void Run()
    {
        if (TargetObject.Of(this)?.Get<Body>() is not { } body) return;
        var way = Vector.Value.With(DistanceX, DistanceY, DistanceZ) * Share;
        body.MovePosition(body.Transform.Position + (Space == Axes.Self ? body.Transform.DirectionToWorld(way) : way));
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

/// <summary>Holds a body by single axes or lets it go; axes that are not given stay as they are.</summary>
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

/// <summary>Wakes sleeping bodies around an object, so that they notice when what they lay on is gone.</summary>
public sealed class WakeUpRigidbodyInRange : FsmAction
{
    static readonly Collider?[] Found = new Collider?[100];

    public OwnerOr GameObject;
    public Var<Vector3> CenterOffset;
    public Var<float> Radius = 1;

    /// <summary>Seconds before the first time and between the others. Without an interval there is one time only.</summary>
    public Var<float> Delay, TimeInterval;
    public bool EveryFrame;

    SceneObject? _target;
    int _mask;
    float _timer;

    public override void Enter()
    {
        _target = GameObject.Of(this);
        _mask = _target == null ? 0 : PhysicsUtils.GetCollisionLayerMask(_target.Layer);
        _timer = Delay.Value;
        if (_timer <= 0) Awaken();
    }

    public override void Step()
    {
        _timer -= Clock.Delta;
        if (_timer <= 0) Awaken();
    }

    void Awaken()
    {
        if (_target.Alive() is { } it)
        {
            var count = Physics.OverlapSphere(it.Transform.PointToWorld(CenterOffset.Value), Radius.Value, Found, _mask, QueryTriggers.Ignore);
            for (var i = 0; i < count; i++)
                if (Found[i]!.Body is { IsSleeping: true } body) body.Awaken();
            Array.Clear(Found);
        }
        if (EveryFrame) return;
        if (TimeInterval.Value > 0) _timer = TimeInterval.Value;
        else Finish();
    }
}

static class VectorSettings
{
    /// <summary>The vector with those of its parts replaced that are given.</summary>
    public static Vector3 With(this Vector3 v, Var<float> x, Var<float> y, Var<float> z) => new(x.Or(v.X), y.Or(v.Y), z.Or(v.Z));
}
