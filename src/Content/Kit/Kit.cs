namespace Content;

/// <summary>
/// Builds levels from pieces, in the colours of one palette. The pieces are extension methods in the folders next to this file:
/// <code>
/// var kit = new Kit(o, Palette.MorningRuins);
/// kit.Isle(new(0, 0, 6), width: 20, depth: 26);
/// var door = kit.Door(new(0, 0, 12));
/// kit.Plate(new(3, 0, 4), mass: 10, door);
/// </code>
/// Positions are local to the root and lie on the ground unless a piece says otherwise. Yaws are in degrees; a viewer who looks in the
/// direction of a piece's yaw sees its front. Static meshes are batched at the root, so a group of pieces that moves or disappears as
/// a whole needs a kit of its own.
/// </summary>
public sealed class Kit(SceneObject root, Palette palette, uint seed = 1)
{
    public const string Activate = GimmickActivator.ActivateEventName;
    public const string Deactivate = GimmickActivator.DeactivateEventName;

    /// <summary>Signs for looping over the two halves of a symmetric shape.</summary>
    public static readonly int[] Sides = [-1, 1];

    /// <summary>Euler angles that tip an upright shape towards the front of its piece (-z).</summary>
    internal static readonly Vector3 FaceFront = new(-90, 0, 0);

    /// <summary>Like <see cref="FaceFront"/>, but a three-sided prism points up.</summary>
    internal static readonly Vector3 FaceFrontPointUp = new(0, 90, -90);

    const float HeadHeightMetres = 1.45f;

    static readonly Dictionary<(Palette, string Name), Mesh> SharedMeshes = [];

    StaticBatch? _batch;

    public SceneObject Root => root;
    public Palette Palette => palette;

    /// <summary>Seeds the random variation of the meshes.</summary>
    public uint Seed => seed;

    /// <summary>Mirrors positions and yaws along x, so that a layout can be reused without being recognised.</summary>
    public bool IsMirrored { get; init; }

    StaticBatch Batch => _batch ??= root.Get<StaticBatch>() ?? root.Add<StaticBatch>();

    /// <summary>Whether the player is this near to the root, for the conditions of texts.</summary>
    public bool IsPlayerWithin(float metres) => Vector3.Distance(Player.Instance.Transform.Position, root.Transform.Position) < metres;

    /// <summary>Creates a child of the root.</summary>
    public SceneObject Put(string name, Vector3 at, float yaw = 0, Action<SceneObject>? build = null) => root.Child(name, o =>
    {
        o.Transform.LocalPosition = IsMirrored ? at with { X = -at.X } : at;
        o.Transform.LocalRotation = Maths.Euler(0, IsMirrored ? -yaw : yaw, 0);
        build?.Invoke(o);
    });

    /// <summary>Creates a child of the root that is tagged as ground.</summary>
    public SceneObject PutGround(string name, Vector3 at, float yaw, Action<SceneObject> build) => Put(name, at, yaw, o =>
    {
        o.Tag = Const.TagGround;
        build(o);
    });

    /// <summary>Ground on which footsteps sound like stone.</summary>
    public SceneObject PutStoneGround(string name, Vector3 at, float yaw, Action<SceneObject> build) => PutGround(name, at, yaw, o =>
    {
        build(o);
        o.Add<FloorProperty>();
    });

    /// <summary>Creates a child and returns a kit that builds relative to it.</summary>
    public Kit Within(string name, Vector3 at, float yaw = 0) => ForChild(Put(name, at, yaw));

    /// <summary>A kit that builds relative to a child and shares this kit's static batch.</summary>
    public Kit ForChild(SceneObject child) => new(child, palette, seed) { _batch = Batch, IsMirrored = IsMirrored };

    /// <summary>A trigger volume, centred on the position.</summary>
    public SceneObject Zone(string name, Vector3 at, Vector3 size) => Put(name, at, 0, o => AddTriggerBox(o, default, size));

    /// <summary>A state machine on an object of its own, so that events can be sent to it alone.</summary>
    public SceneObject Graph(Action<StateMachine> build, string name = "Graph") => Put(name, default, 0, o => o.Add(build));

    /// <summary>Adds a mesh that never moves or disappears to the static batch.</summary>
    public void AddStaticMesh(SceneObject o, Action<MeshBuilder> shape) => Batch.Add(BuildMesh(o, shape), o.Transform);

    /// <summary>Adds a mesh with a renderer of its own, for an object that moves or disappears.</summary>
    public MeshRenderer AddDynamicMesh(SceneObject o, Action<MeshBuilder> shape) => AddRenderer(o, BuildMesh(o, shape));

    /// <summary>Like <see cref="AddDynamicMesh"/>, but objects with the same mesh name share one mesh and are drawn instanced.</summary>
    public MeshRenderer AddSharedMesh(SceneObject o, string name, Action<MeshBuilder> shape) => AddRenderer(o, SharedMesh(name, shape));

    /// <summary>Builds a mesh once for each palette and name. The name must include everything that the shape depends on.</summary>
    public Mesh SharedMesh(string name, Action<MeshBuilder> shape)
    {
        if (SharedMeshes.TryGetValue((palette, name), out var mesh)) return mesh;
        return SharedMeshes[(palette, name)] = new MeshBuilder().Vary(0.05f).With(shape).Build(name);
    }

    /// <summary>Adds a point light in the palette's light colour, at a height above the object.</summary>
    public PointLight AddLight(SceneObject o, float height, float range = 7) =>
        o.Child("PointLight", l => l.Transform.LocalPosition = Vector3.UnitY * height)
            .Add(new PointLight { Color = palette.Light, Range = range });

    public static BoxCollider AddTriggerBox(SceneObject o, Vector3 center, Vector3 size) =>
        o.Add(new BoxCollider { Center = center, Size = size, IsTrigger = true });

    /// <summary>Adds a box collider. One that reaches head height also blacks out the view of a player who leans into it.</summary>
    public static void AddSolidBox(SceneObject o, Vector3 center, Vector3 size)
    {
        o.Add(new BoxCollider { Center = center, Size = size });
        if (center.Y + size.Y / 2 > HeadHeightMetres && o.Get<DiveInObject>() == null) o.Add<DiveInObject>();
    }

    /// <summary>Binds a text mesh to a localised caption.</summary>
    public static TextController AddCaption(SceneObject o, string captionId, TextMesh text) =>
        o.Add(new TextController { TextMappings = [new() { _CaptionId = captionId, _TextMesh = text }] });

    // Shorthands for the state machine actions that wire pieces together.

    public static AdvancedSendEvent SendEventTo(string name, params SceneObject[] targets) =>
        new() { EventTargets = targets, SendEvent = name };

    public static MoveTo MoveLocal(SceneObject part, Vector3 to, float seconds) =>
        new() { Object = part, Position = to, Space = Axes.Self, Seconds = seconds };

    public static Call PlaySound(SceneObject at, string id) => new(() => SoundManager.Instance.Play3D(id, at.Transform.Pose));

    /// <summary>Sends the event chosen for a spirit's element when that spirit, weak or strong, hits the target.</summary>
    public static TriggerSpiritEvent OnSpiritHit(Func<Spirit.SpiritType, string> eventFor, OwnerOr target = default) => new()
    {
        Target = target,
        FireEvent = eventFor(Spirit.SpiritType.Fire),
        EarthEvent = eventFor(Spirit.SpiritType.Earth),
        WindEvent = eventFor(Spirit.SpiritType.Wind),
        Lv2FireEvent = eventFor(Spirit.SpiritType.Fire),
        Lv2EarthEvent = eventFor(Spirit.SpiritType.Earth),
        Lv2WindEvent = eventFor(Spirit.SpiritType.Wind),
    };

    static MeshRenderer AddRenderer(SceneObject o, Mesh mesh)
    {
        mesh = Surfaces.MergeLacquer(mesh);
        return o.Add(new MeshRenderer { Mesh = mesh, Materials = Surfaces.Gimmicks[..mesh.Parts.Length] });
    }

    /// <summary>Seeds each mesh by its world position, so that adding a piece does not change the look of the others.</summary>
    Mesh BuildMesh(SceneObject o, Action<MeshBuilder> shape)
    {
        var at = o.Transform.Position;
        return new MeshBuilder(seed + (uint)HashCode(at)).Vary(0.06f).With(shape).Build(o.Name);

        static int HashCode(Vector3 p) => (int)(p.X * 73) * 7919 ^ (int)(p.Y * 73) * 104729 ^ (int)(p.Z * 73) * 1299709;
    }
}
