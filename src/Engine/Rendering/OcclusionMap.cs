namespace Engine;

/// <summary>
/// Occlusion culling: a coarse depth buffer of the large static faces in view, rasterised on the processor. What lies wholly behind them
/// needs no draw call.
/// </summary>
sealed class OcclusionMap
{
    const int Width = 320, Height = 180;

    /// <summary>Nothing nearer than this counts as hidden, because the player's hands are drawn in front of walls.</summary>
    const float NearestHiddenMetres = 2;

    const float NearPlane = 0.05f;

    /// <summary>Smaller faces hide too little to be worth the time. A fraction of the area at a distance of one metre.</summary>
    const float SmallestFace = 0.001f;

    /// <summary>1 / depth at the centre of each cell; 0 where the view is open.</summary>
    readonly float[] _nearness = new float[Width * Height];
    Matrix4x4 _worldToView;
    Vector2 _cellsPerSlope;

    public void Begin(in ViewPoint view)
    {
        Array.Clear(_nearness);
        _worldToView = ViewPoint.WorldToLocal(view.Eye);
        _cellsPerSlope = new Vector2(Width / view.Aspect, Height) / view.HeightPerMetre;
    }

    /// <summary>Adds triangles, given by their corners.</summary>
    public void Add(ReadOnlySpan<Vector3> corners, in Matrix4x4 matrix)
    {
        var toView = matrix * _worldToView;
        Span<Vector3> polygon = stackalloc Vector3[4];
        for (var i = 0; i < corners.Length; i += 3)
        {
            var a = Vector3.Transform(corners[i], toView);
            var b = Vector3.Transform(corners[i + 1], toView);
            var c = Vector3.Transform(corners[i + 2], toView);
            var normal = Vector3.Cross(b - a, c - a);
            var offset = Vector3.Dot(normal, a);
            var distance = MathF.Sqrt(MathF.Min(a.LengthSquared(), MathF.Min(b.LengthSquared(), c.LengthSquared())));
            var isBackFace = offset >= 0;
            if (isBackFace || -offset < SmallestFace * distance * distance * distance) continue;
            var count = Clip([a, b, c], polygon);
            if (count > 2) Fill(polygon[..count], normal / offset);
        }
    }

    /// <summary>Whether a box in the view lies wholly behind what was added.</summary>
    public bool Hides(in Bounds bounds)
    {
        var nearest = float.PositiveInfinity;
        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        for (var corner = 0; corner < 8; corner++)
        {
            var point = Vector3.Transform(new Vector3(
                (corner & 1) == 0 ? bounds.Min.X : bounds.Max.X,
                (corner & 2) == 0 ? bounds.Min.Y : bounds.Max.Y,
                (corner & 4) == 0 ? bounds.Min.Z : bounds.Max.Z), _worldToView);
            if (point.Z < NearestHiddenMetres) return false;
            nearest = MathF.Min(nearest, point.Z);
            var cell = ToCell(point);
            min = Vector2.Min(min, cell);
            max = Vector2.Max(max, cell);
        }
        // One more cell on each side makes up for cells that are covered only in part.
        int left = Math.Max((int)min.X - 1, 0), right = Math.Min((int)max.X + 1, Width - 1);
        int bottom = Math.Max((int)min.Y - 1, 0), top = Math.Min((int)max.Y + 1, Height - 1);
        if (left > right) return false;
        for (var y = bottom; y <= top; y++)
            foreach (var nearness in _nearness.AsSpan(y * Width + left, right - left + 1))
                if (nearness * nearest <= 1) return false;
        return bottom <= top;
    }

    Vector2 ToCell(Vector3 point) => new Vector2(point.X, point.Y) / point.Z * _cellsPerSlope + new Vector2(Width, Height) / 2;

    /// <summary>Clips a triangle at the near plane and returns the number of corners that are left.</summary>
    static int Clip(ReadOnlySpan<Vector3> triangle, Span<Vector3> polygon)
    {
        var count = 0;
        for (var i = 0; i < 3; i++)
        {
            Vector3 from = triangle[i], to = triangle[(i + 1) % 3];
            if (from.Z >= NearPlane) polygon[count++] = from;
            if (from.Z >= NearPlane != to.Z >= NearPlane) polygon[count++] = Vector3.Lerp(from, to, (NearPlane - from.Z) / (to.Z - from.Z));
        }
        return count;
    }

    /// <summary>Fills a convex polygon. Its plane is given as the vector whose dot product with each of its points is 1.</summary>
    void Fill(ReadOnlySpan<Vector3> polygon, Vector3 plane)
    {
        Span<Vector2> corners = stackalloc Vector2[polygon.Length];
        float lowest = Height, highest = 0;
        for (var i = 0; i < corners.Length; i++)
        {
            corners[i] = ToCell(polygon[i]);
            lowest = MathF.Min(lowest, corners[i].Y);
            highest = MathF.Max(highest, corners[i].Y);
        }
        // 1 / depth is linear on the screen.
        Vector2 slope = plane.AsVector2() / _cellsPerSlope, center = new Vector2(Width, Height) / 2;
        for (var y = FirstCenter(lowest); y < Math.Min(FirstCenter(highest), Height); y++)
        {
            float left = Width, right = 0;
            for (var i = 0; i < corners.Length; i++)
            {
                Vector2 from = corners[i], to = corners[(i + 1) % corners.Length];
                if (from.Y > y + 0.5f == to.Y > y + 0.5f) continue;
                var x = from.X + (to.X - from.X) * (y + 0.5f - from.Y) / (to.Y - from.Y);
                left = MathF.Min(left, x);
                right = MathF.Max(right, x);
            }
            var first = FirstCenter(left);
            var nearness = plane.Z + slope.Y * (y + 0.5f - center.Y) + slope.X * (first + 0.5f - center.X);
            for (var x = first; x < Math.Min(FirstCenter(right), Width); x++, nearness += slope.X)
            {
                ref var cell = ref _nearness[y * Width + x];
                if (nearness > cell) cell = nearness;
            }
        }

        static int FirstCenter(float edge) => (int)MathF.Ceiling(Math.Clamp(edge, 0, Width) - 0.5f);
    }
}
