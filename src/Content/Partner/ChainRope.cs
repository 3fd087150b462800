namespace Content;

/// <summary>
/// The visible chain from a shackle on the partner's left ankle to the fetters: a Verlet rope with links laid along it. It pays out of
/// the ball as she moves away, so it always has a little slack. It has no effect on play.
/// </summary>
[Runs(Late = LateOrder.Cloth)]
sealed class ChainRope : Component
{
    /// <summary>An animator curve: the share of the links that have vanished.</summary>
    public const string Faded = "Faded";

    const int Points = 12, MaxLinks = 34, Iterations = 6;
    const float LinkPitchMetres = 0.068f;
    const float SlackMetres = 0.22f, SlackRatio = 1.12f;
    const float Gravity = 9.8f;
    const float LinkRadius = 0.02f;
    const float ShackleHeight = 0.065f;

    /// <summary>The share of its speed that a point keeps in each step, in the air and on the ground.</summary>
    const float AirRetention = 0.96f, GroundRetention = 0.5f;

    /// <summary>An end that moves farther in one step has been teleported.</summary>
    const float TeleportMetres = 1;

    static readonly Mesh Link = new MeshBuilder().Paint(FettersLook.Steel * 0.72f).Tube(
        [new(0, 0, 0.044f), new(0.022f, 0, 0.022f), new(0.022f, 0, -0.022f), new(0, 0, -0.044f), new(-0.022f, 0, -0.022f),
            new(-0.022f, 0, 0.022f)],
        radius: 0.011f, sides: 3, closed: true).Build("Link");
    static readonly Mesh Shackle = new MeshBuilder()
        .Paint(FettersLook.Iron).At(0, -0.026f, 0).Prism(10, 0.046f, 0.052f, 0.008f)
        .Paint(Palette.Gold).At(0, -0.007f, 0).Prism(10, 0.049f, 0.014f).Build("Shackle");

    public required Partner _Partner;
    public required Animator _Animator;

    readonly Vector3[] _points = new Vector3[Points], _previous = new Vector3[Points];
    readonly Transform[] _links;
    readonly Transform _shackle;
    Transform? _foot;

    /// <summary>Creates the links and their renderer on the given object.</summary>
    public ChainRope(SceneObject o)
    {
        _shackle = o.Child("Shackle").Transform;
        _links = [.. Enumerable.Range(0, MaxLinks).Select(_ => o.Child("Link").Transform)];
        // It lies on the ground and would cover its own shadow.
        o.Add(new ModelRenderer { Materials = [Surfaces.Glossy], CastsShadow = false }).Parts
            .AddRange([new ModelPart(Shackle, _shackle), .. _links.Select(link => new ModelPart(Link, link))]);
    }

    protected override void LateStep()
    {
        var model = _Partner.CurrentModelBinding.Transform;
        if (_foot.Alive()?.Object.Active != true) _foot = model.Find(FigureSide.Left.Foot)!;
        var shin = _foot!.Parent!.Rotation;
        _shackle.SetPose(_foot.Position + shin.Rotate(Vector3.UnitY * ShackleHeight), shin);

        var ground = _Partner._Fetters.Transform.Position;
        var centre = ground + Vector3.UnitY * FettersLook.CentreHeight;
        var outlet = centre + (_shackle.Position - centre).Flat().Normalized() * (FettersLook.Radius - LinkRadius);
        if (Vector3.Distance(_points[0], _shackle.Position) > TeleportMetres || Vector3.Distance(_points[^1], outlet) > TeleportMetres)
            LayInCurve(_shackle.Position, outlet);

        if (Clock.Delta > 0) Simulate(outlet, model.Position.Y, ground.Y);
        LayLinks(_Animator.Enabled ? _Animator.GetFloat(Faded) : 0);
    }

    void LayInCurve(Vector3 from, Vector3 to)
    {
        var aside = Vector3.Cross(to - from, Vector3.UnitY).Normalized() * SlackMetres;
        for (var i = 0; i < Points; i++)
        {
            var t = i / (Points - 1f);
            _points[i] = _previous[i] = Vector3.Lerp(from, to, t) + aside * MathF.Sin(t * MathF.PI);
        }
    }

    /// <summary>The ground is taken to slope evenly from her feet to the fetters.</summary>
    void Simulate(Vector3 outlet, float groundAtFeet, float groundAtBall)
    {
        _points[0] = _shackle.Position;
        _points[^1] = outlet;
        for (var i = 1; i < Points - 1; i++)
        {
            var velocity = (_points[i] - _previous[i]) * (_points[i].Y < Floor(i) + 0.002f ? GroundRetention : AirRetention);
            _previous[i] = _points[i];
            _points[i] += velocity - Vector3.UnitY * (Gravity * Clock.Delta * Clock.Delta);
        }

        var segment = (Vector3.Distance(_points[0], outlet) * SlackRatio + SlackMetres) / (Points - 1);
        for (var pass = 0; pass < Iterations; pass++)
            for (var i = 1; i < Points - 1; i++)
            {
                _points[i] =
                    (Maths.MoveTowards(_points[i - 1], _points[i], segment) + Maths.MoveTowards(_points[i + 1], _points[i], segment)) / 2;
                _points[i].Y = MathF.Max(_points[i].Y, Floor(i));
            }

        float Floor(int point) => Maths.Lerp(groundAtFeet, groundAtBall, point / (Points - 1f)) + LinkRadius;
    }

    /// <summary>Lays the links from the ankle on; those left over are scaled to nothing at the ball.</summary>
    void LayLinks(float faded)
    {
        var pitch = MathF.Max(LinkPitchMetres, Vector3.Distance(_points[0], _points[^1]) * SlackRatio / (MaxLinks - 4));
        var from = _points[0];
        var next = 1;
        for (var i = 0; i < MaxLinks; i++)
        {
            while (next < Points - 1 && Vector3.Distance(from, _points[next]) < pitch) next++;
            var to = Maths.MoveTowards(from, _points[next], pitch);
            var size = Vector3.Distance(from, to) / LinkPitchMetres * Maths.Clamp01(1 + i * 0.2f - faded * MaxLinks * 0.23f);
            _links[i].SetPose((from + to) / 2, Maths.LookRotation(to - from) * Maths.Euler(0, 0, i % 2 == 0 ? 45 : -45));
            _links[i].LocalScale = new Vector3(MathF.Min(size, 1), MathF.Min(size, 1), MathF.Min(size, pitch / LinkPitchMetres));
            from = to;
        }
        _shackle.LocalScale = new Vector3(Maths.Clamp01(1 - faded * 8));
    }
}
