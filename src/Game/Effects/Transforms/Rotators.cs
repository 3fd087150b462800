namespace Game.Effect;

/// <summary>Points its object's forward axis at the camera.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class LookAtMainCameraScript : Component
{
    public bool _ExecuteOnStart = true, _ExecuteOnEnable = true, _ExecutePerFrame;

    public void LookAtMainCamera()
    {
        if (Camera.Main is { } camera) Transform.LookAt(camera.Transform.Position);
    }

    protected override void OnEnable()
    {
        if (_ExecuteOnEnable) LookAtMainCamera();
    }

    protected override void Start()
    {
        if (_ExecuteOnStart) LookAtMainCamera();
    }

    protected override void LateStep()
    {
        if (_ExecutePerFrame) LookAtMainCamera();
    }
}

/// <summary>Gives its object a random rotation, so that copies of an effect differ.</summary>
public sealed class RandomRotationScript : Component
{
    public enum Axis { X, Y, Z }

    /// <summary>Rotates about the world axis <see cref="_Axis"/> only.</summary>
    public bool _SingleAxis;
    public Axis _Axis = Axis.Y;

    /// <summary>Picks one of the 24 rotations that map a cube onto itself.</summary>
    public bool _CubicRandom;
    public bool _ExecuteOnStart = true, _ExecuteOnEnable = true;

    public void SetRandomRotation()
    {
        if (_SingleAxis) Transform.Rotation = Maths.AngleAxis(Rng.Range(0f, 360), Vector3.Zero.WithElement((int)_Axis, 1));
        else if (_CubicRandom)
        {
            var forward = Rng.Range(0, 3);
            var up = (forward + Rng.Range(1, 3)) % 3;
            Transform.Rotation *= Maths.LookRotation(EitherWay(forward), EitherWay(up));
        }
        else Transform.Rotation = Maths.LookRotation(Rng.OnSphere()) * Maths.Euler(0, 0, Rng.Range(0f, 360));

        static Vector3 EitherWay(int axis) => Vector3.Zero.WithElement(axis, Rng.Range(0, 2) * 2 - 1);
    }

    protected override void OnEnable()
    {
        if (_ExecuteOnEnable) SetRandomRotation();
    }

    protected override void Start()
    {
        if (_ExecuteOnStart) SetRandomRotation();
    }
}

/// <summary>Spins its object about one of its own axes.</summary>
public sealed class ObjectAutoRotator : Component
{
    public enum RotateAxis { X, Y, Z }

    /// <summary>Degrees per second.</summary>
    public float _Speed = 10;
    public RotateAxis _RotateAxis = RotateAxis.Y;

    protected override void LateStep() =>
        Transform.LocalRotation *= Maths.AngleAxis(_Speed * Clock.Delta, Vector3.Zero.WithElement((int)_RotateAxis, 1));
}

/// <summary>Keeps its object aligned with the world's axes, whatever its parent does.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class SetIdentityWorldSpaceRotation : Component
{
    protected override void LateStep() => Transform.Rotation = Quaternion.Identity;
}
