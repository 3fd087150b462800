namespace Content;

/// <summary>The parameters from which the figure shader draws a face. All zero is a blank, open-eyed face.</summary>
/// <param name="Lids">1 closes the eyes; below 0 widens them.</param>
/// <param name="Squint">Raises the lower lids, and arches closed eyes upwards.</param>
/// <param name="BrowRaise">-1 to 1.</param>
/// <param name="BrowTilt">1 lifts the inner ends (worry), -1 lowers them (anger).</param>
/// <param name="Smile">The mouth's curve, -1 to 1.</param>
/// <param name="Open">How far the mouth is open.</param>
/// <param name="Blush">0 to 1.</param>
public readonly record struct FacePose(
    float Lids = 0, float Squint = 0, float BrowRaise = 0, float BrowTilt = 0, float Smile = 0, float Open = 0, float Blush = 0)
{
    public static readonly FacePose Calm = new(Lids: 0.06f, BrowTilt: 0.15f, Smile: 0.35f, Blush: 0.15f);
    public static readonly FacePose Happy = new(Squint: 0.4f, BrowRaise: 0.4f, Smile: 0.9f, Open: 0.15f, Blush: 0.45f);
    public static readonly FacePose Joy = new(Lids: 1, Squint: 1, BrowRaise: 0.6f, Smile: 1, Open: 0.7f, Blush: 0.8f);
    public static readonly FacePose Sad = new(Lids: 0.35f, BrowRaise: -0.1f, BrowTilt: 1, Smile: -0.6f);
    public static readonly FacePose Angry = new(Lids: 0.2f, Squint: 0.2f, BrowRaise: -0.5f, BrowTilt: -1, Smile: -0.5f, Blush: 0.3f);
    public static readonly FacePose Stern = new(Lids: 0.3f, BrowRaise: -0.4f, BrowTilt: -0.6f, Smile: -0.3f);
    public static readonly FacePose Resolved = Angry with { Lids = 0.05f, BrowTilt = -0.7f, Smile = 0.2f };
    public static readonly FacePose Surprised = new(Lids: -0.3f, BrowRaise: 1, BrowTilt: 0.2f, Open: 0.7f);
    public static readonly FacePose Afraid = new(Lids: -0.2f, BrowRaise: 0.4f, BrowTilt: 1, Smile: -0.7f, Open: 0.35f);
    public static readonly FacePose Pain = new(Lids: 1, Squint: 0.7f, BrowRaise: -0.5f, BrowTilt: 0.9f, Smile: -0.9f, Open: 0.45f);
    public static readonly FacePose Shy = new(Lids: 0.25f, Squint: 0.3f, BrowTilt: 0.6f, Smile: 0.5f, Blush: 1);
    public static readonly FacePose Curious = new(Lids: -0.1f, BrowRaise: 0.7f, BrowTilt: 0.3f, Smile: 0.1f, Open: 0.15f, Blush: 0.15f);
    public static readonly FacePose Asleep = new(Lids: 1, BrowTilt: 0.4f, Smile: -0.1f, Open: 0.1f);

    /// <summary>The face of each mood. An animator shows it on the trigger "Face_" + name, and a voice through its lip-sync data.</summary>
    public static readonly IReadOnlyDictionary<Mood, FacePose> Moods = new Dictionary<Mood, FacePose>
    {
        [Mood.Calm] = Calm,
        [Mood.Happy] = Happy,
        [Mood.Joy] = Joy,
        [Mood.Sad] = Sad,
        [Mood.Angry] = Angry,
        [Mood.Stern] = Stern,
        [Mood.Resolved] = Resolved,
        [Mood.Afraid] = Afraid,
        [Mood.Surprised] = Surprised,
        [Mood.Pain] = Pain,
        [Mood.Shy] = Shy,
        [Mood.Curious] = Curious,
        [Mood.Asleep] = Asleep,
    };

    /// <summary>The animator curves that carry the parameters, in their order.</summary>
    internal static readonly string[] Curves =
        ["Face.Lids", "Face.Squint", "Face.BrowRaise", "Face.BrowTilt", "Face.Smile", "Face.Open", "Face.Blush"];

    static readonly NameHash[] Hashes = [.. Curves.Select(NameHash.Of)];

    public static FacePose ReadFrom(Animator animator) => new(
        animator.GetFloat(Hashes[0]), animator.GetFloat(Hashes[1]), animator.GetFloat(Hashes[2]), animator.GetFloat(Hashes[3]),
        animator.GetFloat(Hashes[4]), animator.GetFloat(Hashes[5]), animator.GetFloat(Hashes[6]));

    public void WriteTo(PoseWriter writer)
    {
        ReadOnlySpan<float> values = [Lids, Squint, BrowRaise, BrowTilt, Smile, Open, Blush];
        for (var i = 0; i < values.Length; i++) writer.SetCurve(Hashes[i], values[i]);
    }

    public FacePose Towards(FacePose other, float t) => new(
        Maths.Lerp(Lids, other.Lids, t), Maths.Lerp(Squint, other.Squint, t), Maths.Lerp(BrowRaise, other.BrowRaise, t),
        Maths.Lerp(BrowTilt, other.BrowTilt, t), Maths.Lerp(Smile, other.Smile, t), Maths.Lerp(Open, other.Open, t),
        Maths.Lerp(Blush, other.Blush, t));
}
