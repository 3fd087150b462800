namespace Content;

/// <summary>Names of the humanoid skeleton's centre bones, and its proportions in metres.</summary>
public static class FigureBones
{
    public const string Root = "SKLk_C_Root";
    public const string Hips = "SKLk_C_Hips";
    public const string Spine = "SKLk_C_Spine";
    public const string Torso = "SKLk_C_Torso";
    public const string Neck = "SKLk_C_Neck";
    public const string Head = "SKLk_C_Head";
    public const string LookWeights = "SKLk_C_LookWeights";
    public const string FootLock = "SKLk_C_FootLock";

    /// <summary>Length of the thigh, and also of the shin.</summary>
    public const float LegSegmentLength = 0.36f;

    /// <summary>Length of the upper arm, and also of the forearm.</summary>
    public const float ArmSegmentLength = 0.22f;
    public const float AnkleHeight = 0.06f;
    public const float HipHeight = 2 * LegSegmentLength + AnkleHeight;

    /// <summary>Sideways offset of each leg from the centre.</summary>
    public const float HipOffset = 0.07f;
    public static readonly Vector3 ToeOffset = new(0, -0.03f, 0.1f);

    public static readonly string[] Ribbon = Numbered("SKLk_C_Ribbon", 4);
    public static readonly string[] BackHair = Numbered("SKLk_C_Hair", 3);

    /// <summary>The skirt's panels, clockwise from the front. Clips swing them clear of the thighs.</summary>
    public static readonly string[] Skirt = Numbered("SKLk_C_Skirt", 8);

    /// <summary>The lower half of each panel, left to secondary motion, and the leaf bone at its edge.</summary>
    public static readonly string[] SkirtHem = Numbered("SKLk_C_SkirtHem", 8), SkirtTip = Numbered("SKLk_C_SkirtTip", 8);

    /// <summary>Hanging bone chains for secondary motion, root first. The last bone of each only marks the tip.</summary>
    public static string[][] SpringChains => [Ribbon, BackHair, FigureSide.Left.SideLock, FigureSide.Right.SideLock];

    /// <summary>The horizontal direction in which a skirt panel faces.</summary>
    public static Vector3 SkirtDirection(int panel) => Maths.Euler(0, (panel + 0.5f) * 360 / Skirt.Length, 0).Forward();

    internal static string[] Numbered(string name, int count) => [.. Enumerable.Range(1, count).Select(i => $"{name}{i}")];
}

/// <summary>Names of the bones on one side of the body.</summary>
public sealed class FigureSide(string letter, float x)
{
    public static readonly FigureSide Left = new("L", -1), Right = new("R", 1);
    public static readonly FigureSide[] Both = [Left, Right];

    /// <summary>"L" or "R".</summary>
    public string Letter { get; } = letter;

    /// <summary>-1 for the left side, 1 for the right.</summary>
    public float X { get; } = x;

    /// <summary>A helper bone that takes part of the arm's rotation, so that the shoulder keeps its shape.</summary>
    public string Shoulder { get; } = $"SKLk_{letter}_Shoulder";
    public string Arm { get; } = $"SKLk_{letter}_Arm";
    public string Forearm { get; } = $"SKLk_{letter}_Forearm";
    public string Sleeve { get; } = $"SKLk_{letter}_Sleeve";
    public string Hand { get; } = $"SKLk_{letter}_Hand";
    public string Thumb { get; } = $"SKLk_{letter}_Thumb";
    public string[] Index { get; } = FigureBones.Numbered($"SKLk_{letter}_Index", 2);

    /// <summary>The other three fingers, which curl together.</summary>
    public string[] Fingers { get; } = FigureBones.Numbered($"SKLk_{letter}_Fingers", 2);
    public string Weapon { get; } = $"SKLk_{letter}_weapon";
    public string Thigh { get; } = $"SKLk_{letter}_Thigh";
    public string Shin { get; } = $"SKLk_{letter}_Shin";
    public string Foot { get; } = $"SKLk_{letter}_Foot";
    public string Toe { get; } = $"SKLk_{letter}_Toe";
    public string Eye { get; } = $"SKLk_{letter}_Eye";
    public string[] SideLock { get; } = FigureBones.Numbered($"SKLk_{letter}_SideLock", 3);
}
