namespace Content;

/// <summary>
/// Builds what levels are made of, in the look of a chapter:
/// <code>
/// var kit = new Kit(o, Palette.Of(1));
/// kit.Isle(new(0, 0, 6), 20, 26);
/// var door = kit.Door(new(0, 0, 12));
/// kit.Plate(new(3, 0, 4), mass: 10, door);
/// </code>
/// Places are points on the ground, seen from the object that it builds on. Whoever looks along a piece's turn, in degrees, sees
/// its front and walks up its steps. What stands still is drawn as one; what is to move or vanish as a whole, with all
/// that is on it, gets a kit of its own.
/// </summary>
public sealed partial class Kit(SceneObject root, Palette look, uint seed = 1)
{
    public static readonly int[] Sides = [-1, 1];

    const float HeadHeight = 1.45f;

    /// <summary>Lays a shape that stands upright towards whoever comes.</summary>
    static readonly Vector3 Ahead = new(-90, 0, 0);

    /// <summary>Moving parts of which many stand about, by their names. Equal shapes are drawn as one.</summary>
    static readonly Dictionary<(Palette, string), Mesh> Alike = [];

    StaticBatch? _still;

    public SceneObject Root => root;
    public Palette Look => look;

    /// <summary>Left and right change places: a room that nobody knows again.</summary>
    public bool IsMirrored { get; init; }

    /// <summary>An object at a place.</summary>
    public SceneObject Put(string name, Vector3 at, float yaw = 0, Action<SceneObject>? build = null) => root.Child(name, o =>
    {
        o.Transform.LocalPosition = IsMirrored ? at with { X = -at.X } : at;
        o.Transform.LocalRotation = Maths.Euler(0, IsMirrored ? -yaw : yaw, 0);
        build?.Invoke(o);
    });

    /// <summary>A kit for a part of the level that measures from a place of its own. What stands still there is drawn with all the rest.</summary>
    public Kit Within(string name, Vector3 at, float yaw = 0) => new(Put(name, at, yaw), look, seed) { _still = Still, IsMirrored = IsMirrored };

    /// <summary>A space, its middle at the place, that tells machines who comes and goes.</summary>
    public SceneObject Zone(string name, Vector3 at, Vector3 size) => Put(name, at, 0, o => Trigger(o, default, size));

    /// <summary>A machine of its own, with nothing else on its object, so that others can tell it what happened.</summary>
    public SceneObject Graph(Action<StateMachine> build, string name = "Graph") => Put(name, default, 0, o => o.Add(build));

    /// <summary>The look of something that stands still.</summary>
    public void Show(SceneObject o, Action<MeshBuilder> shape) => Still.Add(Shape(o, shape), o.Transform);

    /// <summary>The same for what moves or vanishes.</summary>
    public MeshRenderer ShowApart(SceneObject o, Action<MeshBuilder> shape) => o.Add<MeshRenderer>(r =>
    {
        r.Mesh = Shape(o, shape);
        r.Materials = Surfaces.All[..r.Mesh.Parts.Length];
    });

    /// <summary>The same for a part that looks alike wherever it stands.</summary>
    public MeshRenderer ShowAlike(SceneObject o, string name, Action<MeshBuilder> shape) => o.Add<MeshRenderer>(r =>
    {
        r.Mesh = Same(name, shape);
        r.Materials = Surfaces.All[..r.Mesh.Parts.Length];
    });

    StaticBatch Still => _still ??= root.Get<StaticBatch>() ?? root.Add<StaticBatch>();

    /// <summary>Each place rolls its own dice, so that a new piece changes none of the others.</summary>
    Mesh Shape(SceneObject o, Action<MeshBuilder> shape)
    {
        var at = o.Transform.Position;
        return new MeshBuilder(seed + (uint)HashCode(at)).Vary(0.06f).With(shape).Build(o.Name);

        static int HashCode(Vector3 p) => (int)(p.X * 73) * 7919 ^ (int)(p.Y * 73) * 104729 ^ (int)(p.Z * 73) * 1299709;
    }

    Mesh Same(string name, Action<MeshBuilder> shape)
    {
        if (Alike.TryGetValue((look, name), out var mesh)) return mesh;
        return Alike[(look, name)] = new MeshBuilder().Vary(0.05f).With(shape).Build(name);
    }

    /// <summary>Notices who comes and goes, and stops nobody.</summary>
    public static BoxCollider Trigger(SceneObject o, Vector3 center, Vector3 size) =>
        o.Add(new BoxCollider { Center = center, Size = size, IsTrigger = true });

    /// <summary>Stops whoever walks. What is as high as a head keeps dark to one that leans into it.</summary>
    public static void Solid(SceneObject o, Vector3 center, Vector3 size)
    {
        o.Add(new BoxCollider { Center = center, Size = size });
        if (center.Y + size.Y / 2 > HeadHeight && o.Get<DiveInObject>() == null) o.Add<DiveInObject>();
    }
}
