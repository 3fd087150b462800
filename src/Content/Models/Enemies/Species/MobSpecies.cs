namespace Content;

/// <summary>
/// A kind of mob: its shape, its movements and its voice. Its values are the row of the same name in mobs.json.
/// <paramref name="AddParts"/> models it on its skeleton and gives a shooter its gun.
/// </summary>
public sealed partial record MobSpecies(string Name, Action<MobRig, Mob> AddParts)
{
    static readonly Color Bright = Color.White, Shade = Color.White * 0.62f, Dark = Color.White * 0.14f;

    /// <summary>Euler angles that point a shape's up axis along +z and along +x.</summary>
    static readonly Vector3 AlongZ = new(90, 0, 0), AlongX = new(0, 0, -90);

    public static MobSpecies[] All => [Clapper, Piper, Top, Cart, Kite, Mask, Mortar];

    public float HipHeight { get; init; }

    /// <summary>Where the head and the right arm are attached, relative to the hips.</summary>
    public Vector3 Neck { get; init; }
    public Vector3 Shoulder { get; init; }

    /// <summary>The hit capsule, which is a little larger than the model.</summary>
    public float CapsuleRadius { get; init; } = 0.55f;
    public float CapsuleBottom { get; init; }
    public float CapsuleTop => HipHeight + Neck.Y + 0.55f;

    public AnimationClip Idle { get; init; } = MobClips.Stand();
    public AnimationClip Gait { get; init; } = MobClips.Glide();

    /// <summary>What it does at its post until it notices somebody.</summary>
    public AnimationClip Pastime { get; init; } = MobClips.Dance();
    public AnimationClip Strike { get; init; } = MobClips.Clap();
    public string Voice { get; init; } = $"SE_MOB_VOICE_{Name.ToUpperInvariant()}_[01-02]";

    /// <summary>The values that the rows for all elements and drops start from.</summary>
    public MobParamSO.Data Row => Tables.Get<MobParamSO>("mobs").Get(Name);
}
