using System.Text.Json.Serialization;

namespace Game;

/// <summary>The table of supported text languages.</summary>
public sealed class LanguageSO : SODictionary<LanguageSO.Data>
{
    /// <summary>The text styles; each has its own material.</summary>
    public enum FontMaterialType { Subtitle, OutgameLayer1, OutgameLayer2, OutgameLayer3, OutgameLayer4, Warning, Loading }

    static readonly Color[] TextColors =
    [
        Color.White, // Subtitle
        Color.Hex("#F4EFE4"), // OutgameLayer1
        Color.Hex("#D9D2C4"), // OutgameLayer2
        Color.White, // OutgameLayer3
        Color.Hex("#F3DFA2"), // OutgameLayer4
        Color.Hex("#FF5A36"), // Warning
        Color.Hex("#F4EFE4"), // Loading
    ];

    public sealed class Data
    {
        public string Id = "";

        /// <summary>This language's column in the caption table.</summary>
        public int CaptionIndex;
        public Font FontAsset = new();

        /// <summary>One for each <see cref="FontMaterialType"/>.</summary>
        [JsonIgnore]
        public Material[] FontMaterials { get; } = [.. TextColors.Select((color, i) =>
            new Material($"Text {(FontMaterialType)i}", color) { Shader = "Text", Blend = Blend.Transparent })];
    }

    public override string GetId(Data row) => row.Id;
}
