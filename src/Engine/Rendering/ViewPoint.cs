namespace Engine;

/// <summary>The camera's pose, matrices and frustum for one rendered frame.</summary>
readonly struct ViewPoint
{
    public readonly Pose Eye;

    /// <summary>Interpolation factor from the previous step (0) to the latest (1).</summary>
    public readonly float Blend;

    /// <summary>Moves objects attached to the camera from its pose in the latest step to its rendered pose.</summary>
    public readonly Matrix4x4 HeadShift;
    public readonly Matrix4x4 Projection;
    public readonly Frustum Frustum;
    public readonly float FieldOfView = 75, Aspect;

    public ViewPoint(Camera? camera, float aspect, float blend, Vector2 turn)
    {
        Aspect = aspect;
        Blend = blend;
        var (near, far) = (0.05f, 1500f);
        var now = Pose.Identity;
        var place = Vector3.Zero;
        if (camera != null)
        {
            FieldOfView = camera.FieldOfView;
            near = camera.Near;
            far = camera.Far;
            now = camera.Transform.Pose;
            place = camera.PlaceAt(blend);
        }
        var look = now.Rotation * Maths.Euler(turn.Y, 0, 0);
        Eye = new Pose(place, turn == Vector2.Zero ? now.Rotation : Maths.Euler(0, turn.X, 0) * look);

        HeadShift = Back(now) * There(Eye);
        Frustum = new Frustum(Eye, FieldOfView, aspect, near, far);
        var y = 1 / MathF.Tan(FieldOfView / 2 * Maths.Rad);
        Projection = Back(Eye) * new Matrix4x4(
            y / aspect, 0, 0, 0,
            0, y, 0, 0,
            0, 0, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
    }

    /// <summary>Screen-size culling: whether an object of this size in metres would be only a speck at that position.</summary>
    public bool IsTooSmallToDraw(Vector3 place, float size)
    {
        const float Least = 0.004f;
        return size < Least * 2 * MathF.Tan(FieldOfView / 2 * Maths.Rad) * Vector3.Distance(place, Eye.Position);
    }

    public static Matrix4x4 There(Pose pose)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(pose.Rotation);
        matrix.Translation = pose.Position;
        return matrix;
    }

    public static Matrix4x4 Back(Pose pose)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(pose.Rotation.Inverse());
        matrix.Translation = -pose.Rotation.Inverse().Rotate(pose.Position);
        return matrix;
    }
}
