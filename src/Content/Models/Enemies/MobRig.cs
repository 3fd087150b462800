namespace Content;

/// <summary>
/// The skeleton that all mobs share, and the meshes that one kind hangs on it. A tinted mesh is painted in greys and takes the colour of
/// the mob's weak element.
/// </summary>
sealed class MobRig
{
    public const string RootBone = "Root", BodyBone = "Body", NeckBone = "Neck";
    public static readonly string[] ArmBones = ["ArmL", "ArmR"], LegBones = ["LegL", "LegR"];

    /// <summary>Mobs of a kind share their meshes, so that they are drawn instanced.</summary>
    static readonly Dictionary<(MobKind, int Index), Mesh> Meshes = [];

    readonly MobKind _kind;
    int _meshCount;

    public MobRig(MobKind kind, Animator animator, MobDesign design)
    {
        _kind = kind;
        Animator = animator;
        Root = animator.Bone(RootBone);
        Body = animator.Bone(BodyBone, Root, Vector3.UnitY * design.HipHeight);
        Neck = animator.Bone(NeckBone, Body, design.Neck);
        Arms = [.. ArmBones.Select((name, i) => animator.Bone(name, Body, design.Shoulder with { X = design.Shoulder.X * Kit.Sides[i] }))];
        Legs = [.. LegBones.Select((name, i) => animator.Bone(name, Root, new Vector3(0.2f * Kit.Sides[i], design.HipHeight, 0)))];
    }

    public Animator Animator { get; }
    public Transform Root { get; }
    public Transform Body { get; }
    public Transform Neck { get; }

    /// <summary>Left, then right.</summary>
    public Transform[] Arms { get; }
    public Transform[] Legs { get; }

    public List<ModelPart> BodyParts { get; } = [];
    public List<ModelPart> ArmParts { get; } = [];

    public void Plain(Transform bone, Action<MeshBuilder> shape) => BodyParts.Add(new ModelPart(Mesh(shape), bone));
    public void Tinted(Transform bone, Action<MeshBuilder> shape) => BodyParts.Add(new ModelPart(Mesh(shape), bone, Slot: 1));

    /// <summary>Adds a tinted mesh to each arm. The shape gets the arm's side, -1 or 1.</summary>
    public void TintedArms(Action<MeshBuilder, int> shape)
    {
        for (var i = 0; i < Arms.Length; i++) ArmParts.Add(new ModelPart(Mesh(m => shape(m, Kit.Sides[i])), Arms[i]));
    }

    /// <summary>An object on a bone that code moves, not the animator.</summary>
    public static Transform Mount(string name, Transform bone, Vector3 at, float pitch = 0) => bone.Object.Child(name, o =>
    {
        o.Transform.LocalPosition = at;
        o.Transform.LocalRotation = Maths.Euler(pitch, 0, 0);
    }).Transform;

    public Mesh Mesh(Action<MeshBuilder> shape)
    {
        var key = (_kind, _meshCount++);
        if (!Meshes.TryGetValue(key, out var mesh)) Meshes[key] = mesh = new MeshBuilder().Vary(0.05f).With(shape).Build(_kind.ToString());
        return mesh;
    }
}
