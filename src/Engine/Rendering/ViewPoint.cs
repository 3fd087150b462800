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

    public ViewPoint(Camera? camera, float aspect, float blend, Vector2 pendingLook)
    {
        Aspect = aspect;
        Blend = blend;
        var near = 0.05f;
        var far = 1500f;
        var now = Pose.Identity;
        var position = Vector3.Zero;
        if (camera != null)
        {
            FieldOfView = camera.FieldOfView;
            near = camera.Near;
            far = camera.Far;
            now = camera.Transform.Pose;
            position = camera.InterpolatedPosition(blend);
        }
        var look = now.Rotation * Maths.Euler(pendingLook.Y, 0, 0);
        Eye = new Pose(position, pendingLook == Vector2.Zero ? now.Rotation : Maths.Euler(0, pendingLook.X, 0) * look);

        HeadShift = WorldToLocal(now) * LocalToWorld(Eye);
        Frustum = new Frustum(Eye, FieldOfView, aspect, near, far);
        var y = 1 / MathF.Tan(FieldOfView / 2 * Maths.DegToRad);
        Projection = WorldToLocal(Eye) * new Matrix4x4(
            y / aspect, 0, 0, 0,
            0, y, 0, 0,
            0, 0, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
    }

    /// <summary>Screen-size culling: whether an object of this size in metres would be only a speck at that position.</summary>
    public bool IsTooSmallToDraw(Vector3 position, float size)
    {
        const float MinScreenFraction = 0.004f;
        return size < MinScreenFraction * 2 * MathF.Tan(FieldOfView / 2 * Maths.DegToRad) * Vector3.Distance(position, Eye.Position);
    }

    public static Matrix4x4 LocalToWorld(Pose pose)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(pose.Rotation);
        matrix.Translation = pose.Position;
        return matrix;
    }

    public static Matrix4x4 WorldToLocal(Pose pose)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(pose.Rotation.Inverse());
        matrix.Translation = -pose.Rotation.Inverse().Rotate(pose.Position);
        return matrix;
    }
}
