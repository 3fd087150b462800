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
    public const string Mouth = "SKLk_C_Mouth";
    public const string SkirtFront = "SKLk_C_SkirtFront";
    public const string SkirtBack = "SKLk_C_SkirtBack";
    public const string LookWeights = "SKLk_C_LookWeights";
    public const string FootLock = "SKLk_C_FootLock";

    public static readonly string[] Ribbon = ["SKLk_C_Ribbon1", "SKLk_C_Ribbon2", "SKLk_C_Ribbon3"];

    /// <summary>Length of the thigh, and also of the shin.</summary>
    public const float LegSegmentLength = 0.36f;
    public const float AnkleHeight = 0.06f;
    public const float HipHeight = 2 * LegSegmentLength + AnkleHeight;

    /// <summary>Sideways offset of each leg from the centre.</summary>
    public const float HipOffset = 0.08f;
    public static readonly Vector3 ToeOffset = new(0, -0.03f, 0.1f);
}

/// <summary>Names of the bones on one side of the body.</summary>
public sealed class FigureSide(string letter, float x)
{
    public static readonly FigureSide Left = new("L", -1), Right = new("R", 1);
    public static readonly FigureSide[] Both = [Left, Right];

    /// <summary>-1 for the left side, 1 for the right.</summary>
    public float X { get; } = x;

    public string Arm { get; } = $"SKLk_{letter}_Arm";
    public string Forearm { get; } = $"SKLk_{letter}_Forearm";
    public string Hand { get; } = $"SKLk_{letter}_Hand";
    public string Weapon { get; } = $"SKLk_{letter}_weapon";
    public string Thigh { get; } = $"SKLk_{letter}_Thigh";
    public string Shin { get; } = $"SKLk_{letter}_Shin";
    public string Foot { get; } = $"SKLk_{letter}_Foot";
    public string Toe { get; } = $"SKLk_{letter}_Toe";
    public string Eye { get; } = $"SKLk_{letter}_Eye";
    public string Brow { get; } = $"SKLk_{letter}_Brow";
}
