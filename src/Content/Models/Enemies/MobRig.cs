namespace Content;

/// <summary>
/// The skeleton that all mobs share, and the meshes that one species hangs on it. A tinted mesh is painted in greys and takes the colour of
/// the mob's weak element.
/// </summary>
public sealed class MobRig
{
    public const string RootBone = "Root", BodyBone = "Body", NeckBone = "Neck";
    public static readonly string[] ArmBones = ["ArmL", "ArmR"], LegBones = ["LegL", "LegR"];

    /// <summary>Mobs of a species share their meshes, so that they are drawn instanced.</summary>
    static readonly Dictionary<(string Species, int Index), Mesh> Meshes = [];

    readonly string _species;
    int _meshCount;

    public MobRig(MobSpecies species, Animator animator)
    {
        _species = species.Name;
        Animator = animator;
        Root = animator.Bone(RootBone);
        Body = animator.Bone(BodyBone, Root, Vector3.UnitY * species.HipHeight);
        Neck = animator.Bone(NeckBone, Body, species.Neck);
        var shoulder = species.Shoulder;
        Arms = [.. ArmBones.Select((name, i) => animator.Bone(name, Body, shoulder with { X = shoulder.X * Kit.Sides[i] }))];
        Legs = [.. LegBones.Select((name, i) => animator.Bone(name, Root, new Vector3(0.2f * Kit.Sides[i], species.HipHeight, 0)))];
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

    public void AddLegs(float length)
    {
        foreach (var leg in Legs)
            Plain(leg, m => m.Paint(Palette.Ink).At(0, 0.06f - length, 0).Prism(6, 0.045f, length, top: 1.5f)
                .Paint(Palette.Wood).At(0, 0.05f - length, 0.06f).Box(new Vector3(0.2f, 0.1f, 0.36f), 0.025f));
    }

    /// <summary>The base of a turret, which stays aligned with the spawner while the mob turns.</summary>
    public void AddPedestal(Mob mob, Action<MeshBuilder> shape)
    {
        var pedestal = Mount("Pedestal", Root, default);
        mob._StationaryFootConstrain = pedestal.Object.Add<RotationConstraint>();
        Plain(pedestal, shape);
    }

    public Mesh Mesh(Action<MeshBuilder> shape)
    {
        var key = (_species, _meshCount++);
        if (!Meshes.TryGetValue(key, out var mesh)) Meshes[key] = mesh = new MeshBuilder().Vary(0.05f).With(shape).Build(_species);
        return mesh;
    }
}
