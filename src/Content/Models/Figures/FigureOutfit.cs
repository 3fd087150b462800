namespace Content;

public enum HatStyle { None, Cone, Veiled, Boater }

/// <summary>The colours and cut of a figure's clothes. The defaults are the partner's everyday costume.</summary>
public sealed record FigureOutfit
{
    public static readonly FigureOutfit Partner = new() { HasSeams = true };

    public static readonly FigureOutfit BlackPriestess = Partner with
    {
        Robe = Color.Hex("#34303F"),
        Skirt = Color.Hex("#3F3358"),
        Collar = Palette.PaleGold,
        Ribbon = Palette.Paper,
        Stockings = Color.Hex("#34303F"),
        HatColor = Color.Hex("#26232E"),
        Hat = HatStyle.Veiled,
        SkirtLength = 0.54f,
    };

    public static readonly FigureOutfit ModernGirl = Partner with
    {
        Robe = Color.Hex("#7FB2C9"),
        Skirt = Color.Hex("#E9B44C"),
        Collar = Palette.Paper,
        Trim = Palette.Paper,
        Sash = Color.Hex("#3B4A63"),
        Ribbon = Palette.Red,
        HatColor = Color.Hex("#E8D3A0"),
        Hat = HatStyle.Boater,
        SkirtLength = 0.35f,
        HasHangingSleeves = false,
    };

    /// <summary>The NPCs of the first yards.</summary>
    public static readonly FigureOutfit Keeper = new()
    {
        Robe = Color.Hex("#8FA9B8"),
        Skirt = Color.Hex("#3B4A63"),
        Collar = Palette.Paper,
        Trim = Palette.Paper,
        Ribbon = Palette.Red,
        HatColor = Color.Hex("#C9A66B"),
        Hair = Color.Hex("#6B5240"),
        Shoes = Palette.Ink,
        Iris = Color.Hex("#7A5236"),
    };

    /// <summary>The partner's fellow apprentice, before the land fell.</summary>
    public static readonly FigureOutfit Sabi = new()
    {
        IsMan = true,
        Robe = Color.Hex("#E9EDF4"),
        Skirt = Color.Hex("#4A3A80"),
        Collar = Color.Hex("#6A4CC4"),
        Trim = Color.Hex("#6A4CC4"),
        Sash = Color.Hex("#6A4CC4"),
        Ribbon = Color.Hex("#B9A6F2"),
        Shoes = Color.Hex("#DFE3F0"),
        Hair = Color.Hex("#54407E"),
        Iris = Color.Hex("#8A62F0"),
        Hat = HatStyle.None,
        SkirtLength = 0.5f,
        HasHangingSleeves = false,
    };

    /// <summary>As he is now: a white glaze covers him.</summary>
    public static readonly FigureOutfit SabiInGlaze = Sabi with
    {
        Glaze = 0.6f,
        Robe = Color.Hex("#F4F5FA"),
        Skin = Color.Hex("#F6EEF0"),
    };

    /// <summary>What is left of him in the end.</summary>
    public static readonly FigureOutfit SabiInClay = Sabi with
    {
        Robe = Color.Hex("#E8C39C"),
        Skirt = Color.Hex("#B87A55"),
        Collar = Color.Hex("#A66A48"),
        Trim = Color.Hex("#A66A48"),
        Sash = Color.Hex("#A66A48"),
        Ribbon = Color.Hex("#DDAE80"),
        Shoes = Color.Hex("#8A5236"),
        Hair = Color.Hex("#8F5A3E"),
        Skin = Color.Hex("#EDC4A0"),
        Iris = Color.Hex("#7A4630"),
    };

    public Color Robe { get; init; } = Palette.Paper;
    public Color Skirt { get; init; } = Color.Hex("#C43D30");
    public Color Collar { get; init; } = Color.Hex("#C43D30");

    /// <summary>The edges of skirt and hat.</summary>
    public Color Trim { get; init; } = Color.Hex("#E9B44C");
    public Color Sash { get; init; } = Color.Hex("#E9B44C");
    public Color Ribbon { get; init; } = Color.Hex("#D8483A");
    public Color Stockings { get; init; } = Palette.Paper;
    public Color Shoes { get; init; } = Color.Hex("#D5372B");
    public Color HatColor { get; init; } = Color.Hex("#DDB978");
    public Color Hair { get; init; } = Color.Hex("#3A3046");
    public Color Skin { get; init; } = Color.Hex("#FBDFCB");
    public Color Iris { get; init; } = Color.Hex("#F0B23A");

    /// <summary>Swept hair, sharper features, and a long coat over trousers instead of the skirt.</summary>
    public bool IsMan { get; init; }

    public HatStyle Hat { get; init; } = HatStyle.Cone;

    /// <summary>In metres below the hip joints.</summary>
    public float SkirtLength { get; init; } = 0.43f;
    public bool HasHangingSleeves { get; init; } = true;

    /// <summary>Whether gold seams mark the parts that can be lost.</summary>
    public bool HasSeams { get; init; }

    /// <summary>0 is matt paper, 1 is glazed all over like porcelain.</summary>
    public float Glaze { get; init; }

    public static FigureOutfit Of(Const.CostumeType costume) => costume switch
    {
        Const.CostumeType.BlackPriestess => BlackPriestess,
        Const.CostumeType.ModernGirl => ModernGirl,
        _ => Partner,
    };
}
