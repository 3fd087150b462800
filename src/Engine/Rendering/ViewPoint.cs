namespace Engine;

/// <summary>How much of an object is drawn at its size on screen.</summary>
enum Detail { Hidden, WithoutShadow, Full }

/// <summary>The camera's pose, matrices and frustum for one rendered frame.</summary>
readonly struct ViewPoint
{
    // Fractions of the view's height.
    const float SpeckSize = 0.004f, MinShadowCasterSize = 0.07f;

    /// <summary>The greatest deviation of a simplified mesh: a pixel at a height of 720.</summary>
    const float MaxMeshError = 1 / 720f;

    /// <summary>Details are chosen as if everything were this many times nearer.</summary>
    readonly float _detailBias = MathF.Max(RenderSettings.Current.LodBias / RenderSettings.StandardLodBias, 0.01f);

    public readonly Pose Eye;

    /// <summary>Interpolation factor from the previous step (0) to the latest (1).</summary>
    public readonly float Blend;

    /// <summary>Moves objects attached to the camera from its pose in the latest step to its rendered pose.</summary>
    public readonly Matrix4x4 HeadShift;
    public readonly Matrix4x4 Projection;
    public readonly Frustum Frustum;

    /// <summary>The view's height at a distance of one metre.</summary>
    public readonly float HeightPerMetre;
    public readonly float FieldOfView = Camera.DefaultFieldOfView, Aspect;

    /// <summary>See <see cref="Camera.FadeDistance"/>.</summary>
    public readonly float FadeDistance;

    /// <param name="minAspect">See <see cref="Screen.MinAspect"/>.</param>
    public ViewPoint(Camera? camera, float aspect, float minAspect, float blend, Vector2 pendingLook)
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
            FadeDistance = camera.FadeDistance;
            now = camera.Transform.Pose;
            position = camera.InterpolatedPosition(blend);
        }
        if (aspect < minAspect)
            FieldOfView = 2 * Maths.RadToDeg * MathF.Atan(MathF.Tan(FieldOfView / 2 * Maths.DegToRad) * minAspect / aspect);
        var look = now.Rotation * Maths.Euler(pendingLook.Y, 0, 0);
        Eye = new Pose(position, pendingLook == Vector2.Zero ? now.Rotation : Maths.Euler(0, pendingLook.X, 0) * look);

        HeadShift = WorldToLocal(now) * LocalToWorld(Eye);
        Frustum = new Frustum(Eye, FieldOfView, aspect, near, far);
        var y = 1 / MathF.Tan(FieldOfView / 2 * Maths.DegToRad);
        HeightPerMetre = 2 / y;
        Projection = WorldToLocal(Eye) * new Matrix4x4(
            y / aspect, 0, 0, 0,
            0, y, 0, 0,
            0, 0, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
    }

    /// <summary>Whether a detail of this size in metres, such as a letter or a particle, would be only a speck at that position.</summary>
    public bool IsTooSmallToDraw(Vector3 position, float size) => size * _detailBias < SpeckSize * HeightAt(position);

    /// <summary>
    /// Scenery is merged into large meshes, so what is drawn by itself may be a target, a weak spot or cover. It is only left out as a
    /// speck, whatever the level-of-detail bias.
    /// </summary>
    public Detail DetailOf(in Bounds bounds)
    {
        var size = bounds.Size.Length();
        var height = HeightAt(bounds.ClosestPoint(Eye.Position));
        if (size < SpeckSize * height) return Detail.Hidden;
        return size * _detailBias < MinShadowCasterSize * height ? Detail.WithoutShadow : Detail.Full;
    }

    public bool IsInFadeDistance(in Bounds bounds) =>
        FadeDistance > 0 && Vector3.Distance(bounds.ClosestPoint(Eye.Position), Eye.Position) < FadeDistance;

    /// <summary>The level of detail at which the difference to the full mesh can't be seen.</summary>
    public int LevelOf(in Bounds bounds)
    {
        var allowed = MaxMeshError * HeightAt(bounds.ClosestPoint(Eye.Position)) / _detailBias;
        var level = MeshDetail.ToleranceMetres.Length - 1;
        while (MeshDetail.ToleranceMetres[level] > allowed) level--;
        return level;
    }

    float HeightAt(Vector3 position) => HeightPerMetre * Vector3.Distance(position, Eye.Position);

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
