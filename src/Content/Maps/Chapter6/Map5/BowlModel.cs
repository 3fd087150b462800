using static Content.KilnShapes;
using static Content.Kit;
using static Engine.Maths;

namespace Content;

/// <summary>
/// The master's model of the great bowl. It lacks five shards, one for each chapter behind, and has a crack at its front that no shard
/// fits. Each shard and its gap bear the chapter's colours and its number in dots, and a beacon of that colour stands over both.
/// </summary>
sealed class BowlModel : Component
{
    public const int ShardCount = 5;

    const float ShardDegrees = 40, CrackDegrees = 20, WallRadius = 3.05f, CenterHeight = 1.4f, BottomRadius = 2, BottomHeight = 0.3f;
    const float RimRadius = 3.4f;

    static readonly Vector2[] Profile =
        [new(1.9f, 0.3f), new(2.7f, 0.95f), new(3.15f, 2.5f), new(RimRadius, 2.5f), new(2.95f, 0.85f), new(2.1f, 0.15f)];

    /// <summary>Called with the chapter of each shard that is put in place.</summary>
    public Action<int>? Mended;

    readonly List<Action> _mends = [];
    SceneObject _gold = null!;
    SceneObject? _crackBeacon;
    readonly bool[] _isFitted = new bool[ShardCount];

    public bool IsWhole => _gold.Active;
    public bool HasAllShards => Array.IndexOf(_isFitted, false) < 0;

    /// <summary>Where the fetters belong, in the model's space.</summary>
    public static Vector3 CrackFoot => Polar(180, RimRadius);

    /// <summary>The shards stand at the given poses, in the kit's space and in order of chapter.</summary>
    public static BowlModel Build(Kit kit, Vector3 at, params (Vector3 At, float Yaw)[] shards)
    {
        var bowl = kit.Within("BowlModel", at);
        var model = bowl.Root.Add<BowlModel>();
        // Its wall leans out over the floor, and has no collider.
        bowl.Root.Add(new NavObstacle { Radius = RimRadius });
        bowl.Root.Add(new HullCollider { Mesh = new MeshBuilder().Prism(18, BottomRadius, BottomHeight).Build("BowlBottom") });
        bowl.AddStaticMesh(bowl.Root, AddRemains);
        model._gold = bowl.Put("Gold", default, 180, o =>
        {
            o.SetActive(false);
            bowl.AddDynamicMesh(o, m => AddWall(m.Lacquer(Palette.Gold, 0.7f), -CrackDegrees / 2, CrackDegrees / 2));
            bowl.AddLight(o, height: 3.5f, range: 12);
        });
        for (var chapter = 1; chapter <= ShardCount; chapter++)
            model.AddGap(bowl, chapter, BuildShard(kit, chapter, shards[chapter - 1].At, shards[chapter - 1].Yaw));
        return model;
    }

    public bool Has(int chapter) => _isFitted[chapter - 1];

    /// <summary>Puts all shards in place and fills the crack with gold.</summary>
    public void MakeWhole()
    {
        foreach (var mend in _mends) mend();
        _gold.SetActive(true);
        _crackBeacon?.SetActive(false);
    }

    /// <summary>Puts a beacon on the sign of the crack's seal until the bowl is whole.</summary>
    public void MarkCrack(Kit kit, SceneObject sign) => _crackBeacon = AddBeacon(kit, sign, Palette.PaleGold, height: 4.6f);

    static float YawOf(int chapter) => 180 + 60 * chapter;

    void AddGap(Kit bowl, int chapter, SceneObject shard)
    {
        var gap = bowl.Put($"Gap{chapter}", Polar(YawOf(chapter), WallRadius, CenterHeight), YawOf(chapter));
        var outline = gap.Child("Outline", o => bowl.AddDynamicMesh(o, m => AddOutline(Centered(m), chapter)).CastsShadow = false);
        AddBeacon(bowl, outline, ColorOf(chapter), height: 2.4f);
        var mended = gap.Child("Mended", o =>
        {
            o.SetActive(false);
            bowl.AddDynamicMesh(o, m =>
            {
                AddShard(Centered(m), chapter);
                foreach (var side in Sides) m.Lacquer(Palette.Gold, 0.6f).At(0, 0, 0).Tube(Edge(side * ShardDegrees / 2), 0.16f, 4);
            });
        });
        _mends.Add(Mend);
        var fit = gap.Add(new FitGrabbable
        {
            _MyTriggerCollider = AddTriggerBox(gap, Vector3.UnitY, new Vector3(3, 5, 3.4f)),
            _FitTargetName = shard.Name,
            _FitPosition = (true, true, true),
            _FitRotation = true,
            _OnPostFitEvent = () =>
            {
                Mend();
                SoundManager.Instance.Play3D($"SE_MAP_SHARD_{chapter}", gap.Transform.Pose);
            },
        });
        // The outline already shows the place.
        gap.Add(new DropTarget { _Accepts = fit.CanFit, _RadiusMetres = 1.2f });

        void Mend()
        {
            shard.SetActive(false);
            outline.SetActive(false);
            mended.SetActive(true);
            _isFitted[chapter - 1] = true;
            Mended?.Invoke(chapter);
        }
    }

    static SceneObject BuildShard(Kit kit, int chapter, Vector3 at, float yaw)
    {
        const float PlinthHeight = 0.5f;
        var size = new Vector3(1.9f, 2.3f, 1.1f);
        kit.Ledge(at, width: 2.6f, depth: 2, PlinthHeight, yaw);
        return kit.Put($"Shard{chapter}", at + Vector3.UnitY * (PlinthHeight + size.Y / 2), yaw, o =>
        {
            o.Add(new BoxCollider { Size = size });
            kit.MakeGrabbable(o, mass: 60, o.Name, m => AddShard(Centered(m), chapter)).IsLv2Grabbable = true;
            o.Get<Body>()!.Freeze = Freeze.RotationX | Freeze.RotationZ;
            o.Add(new Respawner { AlwaysReturns = true });
            AddBeacon(kit, o, ColorOf(chapter), height: 3.6f);
        });
    }

    /// <summary>A jewel on a thread of light, which shows over the bowl's rim and over the shelves.</summary>
    static SceneObject AddBeacon(Kit kit, SceneObject o, Color color, float height) => o.Child("Beacon", beacon => kit
        .AddDynamicMesh(beacon, m => m
            .Paper(color * 0.85f, 0.7f).At(0, 0.6f, 0).Prism(4, 0.03f, height - 0.6f)
            .At(0, height, 0).Lathe(4, new(0, -0.45f), new(0.3f, 0), new(0, 0.3f))).CastsShadow = false);

    /// <summary>Moves the origin to the bowl's axis, for a mesh whose object stands in the middle of a shard.</summary>
    static MeshBuilder Centered(MeshBuilder m) => m.From(new Vector3(0, -CenterHeight, -WallRadius));

    static void AddWall(MeshBuilder m, float fromYaw, float toYaw)
    {
        // In two convex courses.
        var segments = (int)MathF.Ceiling((toYaw - fromYaw) / 10);
        AddRevolved(m, [Profile[0], Profile[1], Profile[4], Profile[5]], segments, fromYaw, toYaw);
        AddRevolved(m, Profile[1..5], segments, fromYaw, toYaw);
    }

    static void AddRemains(MeshBuilder m)
    {
        m.Lacquer(Palette.Ink).Prism(18, 2.2f, 0.16f).Lacquer(Porcelain * 0.6f).Prism(18, BottomRadius, BottomHeight);
        for (var i = 0; i <= ShardCount; i++)
        {
            var from = YawOf(i) + (i == 0 ? CrackDegrees : ShardDegrees) / 2;
            var to = YawOf(i + 1) - (i == ShardCount ? CrackDegrees : ShardDegrees) / 2;
            AddWall(m.Lacquer(Porcelain * 0.72f), from, to);
            AddBand(m.Lacquer(Palette.Gold), from, to);
        }
    }

    static void AddBand(MeshBuilder m, float fromYaw, float toYaw) =>
        AddRevolved(m, [new(3.04f, 2.25f), new(3.12f, 2.53f), new(3.44f, 2.53f), new(3.37f, 2.25f)], 4, fromYaw, toYaw);

    static void AddShard(MeshBuilder m, int chapter)
    {
        AddWall(m.Lacquer(ColorOf(chapter), 0.2f), -ShardDegrees / 2, ShardDegrees / 2);
        AddBand(m.Lacquer(Palette.Of(chapter).Accent), -ShardDegrees / 2, ShardDegrees / 2);
        AddDots(m.Lacquer(Palette.Ink), chapter);
    }

    static void AddOutline(MeshBuilder m, int chapter)
    {
        m.Paper(ColorOf(chapter) * 0.8f, 0.5f);
        foreach (var side in Sides) m.Tube(Edge(side * ShardDegrees / 2), 0.15f, 4);
        AddDots(m, chapter);
    }

    static void AddDots(MeshBuilder m, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var yaw = (i - (count - 1) / 2f) * 7.4f;
            var dot = Polar(yaw, WallRadius, 1.7f);
            m.At(dot, new Vector3(0, yaw, 45)).Box(new Vector3(0.2f, 0.2f, 0.44f), 0.04f);
        }
    }

    static Vector3[] Edge(float yaw) => [Polar(yaw, 2, 0.22f), Polar(yaw, 2.82f, 0.9f), Polar(yaw, 3.28f, 2.52f)];

    public static Color ColorOf(int chapter) => Color.Hex(chapter switch
    {
        1 => "#E0B45A",
        2 => "#5F9BD6",
        3 => "#F08A6C",
        4 => "#7DB36A",
        _ => "#B6527A",
    });
}
