namespace Content;

/// <summary>Two strands that twist from this object to a target, and travel along it towards this object.</summary>
sealed class DarkBeam : Component
{
    const int PointCount = 40;
    const float Twists = 4;
    const float MaxRadiusMetres = 0.35f;
    const float TurnsPerSecond = 1.5f;

    /// <summary>The strands end this far above the target's pivot.</summary>
    const float EndHeightMetres = 0.25f;

    Transform _end = null!;
    LineRenderer[] _strands = [];

    public static void Build(SceneObject o, Transform end) => o.Add(new DarkBeam
    {
        _end = end,
        _strands = [AddStrand(o, DarkBall.Violet), AddStrand(o, Palette.Ink)],
    });

    protected override void OnEnable() => LateStep();

    protected override void LateStep()
    {
        var span = _end.Position + Vector3.UnitY * EndHeightMetres - Transform.Position;
        var along = Maths.LookRotation(span);
        for (var strand = 0; strand < _strands.Length; strand++)
        {
            _strands[strand].SetCount(PointCount);
            var points = _strands[strand].Points;
            for (var i = 0; i < PointCount; i++)
            {
                var t = i / (PointCount - 1f);
                var (sin, cos) = MathF.SinCos((t * Twists + Clock.Now * TurnsPerSecond + strand * 0.5f) * MathF.Tau);
                var radius = MaxRadiusMetres * MathF.Sin(t * MathF.PI);
                points[i] = Transform.Position + span * t + along.Rotate(new Vector3(cos, sin, 0)) * radius;
            }
        }
    }

    static LineRenderer AddStrand(SceneObject o, Color color) =>
        o.Add(new LineRenderer { Materials = [Surfaces.UnlitTransparent(color)], Width = 0.09f, MinWidthPerMetre = 0.004f });
}
