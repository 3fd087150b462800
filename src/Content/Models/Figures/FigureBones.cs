namespace Content;

/// <summary>The bones in the middle of a human figure, by the names that clips and the game know.</summary>
public static class FigureBones
{
    public const string Root = "SKLk_C_Root", Hips = "SKLk_C_Hips", Spine = "SKLk_C_Spine", Torso = "SKLk_C_Torso",
        Neck = "SKLk_C_Neck", Head = "SKLk_C_Head", Mouth = "SKLk_C_Mouth", SkirtFront = "SKLk_C_SkirtFront", SkirtBack = "SKLk_C_SkirtBack",
        LookWeights = "SKLk_C_LookWeights", FootLock = "SKLk_C_FootLock";

    public static readonly string[] Ribbon = ["SKLk_C_Ribbon1", "SKLk_C_Ribbon2", "SKLk_C_Ribbon3"];

    /// <summary>The thigh and the shin, and how high the ankle stands.</summary>
    public const float LegPart = 0.36f, Ankle = 0.06f;
    public static readonly Vector3 ToeAt = new(0, -0.03f, 0.1f);
    public const float HipHeight = 2 * LegPart + Ankle, HipWidth = 0.08f;
}

/// <summary>The bones that a figure has twice.</summary>
public sealed class FigureSide(string letter, float x)
{
    public static readonly FigureSide Left = new("L", -1), Right = new("R", 1);
    public static readonly FigureSide[] Both = [Left, Right];

    /// <summary>Its sign on the axis to the right.</summary>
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
