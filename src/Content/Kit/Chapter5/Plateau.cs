namespace Content;

/// <summary>An isle of the storm heights. Places on its rim are given by their yaw from its centre.</summary>
sealed class Plateau
{
    const float RidgeWidth = 2.6f;

    readonly AreaBuilder _area;
    readonly Vector3 _center;
    readonly Vector2 _halfSize;

    /// <summary>Builds the isle, and extends the area's bounds round it.</summary>
    public Plateau(AreaBuilder area, Vector3 center, float width, float depth)
    {
        _area = area;
        _center = center;
        _halfSize = new Vector2(width, depth) / 2;
        area.Kit.Isle(center - Vector3.UnitY * 0.08f, width, depth);
        area.Bounds = Bounds.FromCenterSize(new Vector3(0, 7, center.Z / 2 + depth / 4), new Vector3(44, 24, center.Z + depth / 2 + 12));
    }

    /// <summary>A point on the isle's outline, a superellipse, or some metres inside it.</summary>
    public Vector3 Rim(float yaw, float inset = 0)
    {
        const float Exponent = 2.8f;
        var direction = Maths.Euler(0, yaw, 0).Forward();
        var sum = MathF.Pow(MathF.Abs(direction.X) / _halfSize.X, Exponent) + MathF.Pow(MathF.Abs(direction.Z) / _halfSize.Y, Exponent);
        return _center + direction * (MathF.Pow(sum, -1 / Exponent) - inset);
    }

    /// <summary>Stacks of basalt on the rim, of varying height up to the given one.</summary>
    public Plateau WithCrags(float height, params float[] yaws)
    {
        foreach (var (i, yaw) in yaws.Index()) _area.Kit.Basalt(Rim(yaw), height * (1 - i % 3 * 0.22f), radius: 0.7f + height * 0.08f);
        return this;
    }

    /// <summary>Ends the area with a gate on the rim and a ridge up to the next area. Returns the shutter that bars the ridge.</summary>
    public SceneObject EndAtRidge(float yaw, float rise = 2)
    {
        var gate = Rim(yaw, inset: 1.7f);
        var exit = _area.Kit.Within("Exit", gate, yaw);
        var foot = Vector3.UnitZ * 4.4f;
        var top = new Vector3(0, rise, 12);
        exit.Gate(default, width: 3.4f, height: 3.4f);
        exit.Ridge(-Vector3.UnitZ, foot, RidgeWidth);
        exit.Ridge(foot, top, RidgeWidth);
        exit.Ridge(top, top + Vector3.UnitZ * 3, RidgeWidth);
        _area.EndAt(gate + Maths.Euler(0, yaw, 0).Rotate(top + Vector3.UnitZ * 5), yaw);
        return _area.KeepOpen(exit.Shutter(Vector3.UnitZ * 3, width: 3, height: 2));
    }
}
