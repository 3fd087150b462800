using System.Text.Json.Serialization;

namespace Game;

/// <summary>The languages that texts are shown in.</summary>
public sealed class LanguageSO : SODictionary<LanguageSO.Data>
{
    /// <summary>What a text is for.</summary>
    public enum FontMaterialType { Subtitle, OutgameLayer1, OutgameLayer2, OutgameLayer3, OutgameLayer4, Warning, Loading }

    static readonly Color[] TextColors =
        [Color.White, Color.Hex("#F4EFE4"), Color.Hex("#D9D2C4"), Color.White, Color.Hex("#F3DFA2"), Color.Hex("#FF5A36"), Color.Hex("#F4EFE4")];

    public sealed class Data
    {
        public string Id = "";

        /// <summary>The column of the captions.</summary>
        public int CaptionIndex;
        public Font FontAsset = new();

        /// <summary>One for each <see cref="FontMaterialType"/>.</summary>
        [JsonIgnore]
        public Material[] FontMaterials { get; } = [.. TextColors.Select((color, i) =>
            new Material($"Text {(FontMaterialType)i}", color) { Shader = "Text", Blend = Blend.Transparent })];
    }

    public override string GetId(Data row) => row.Id;
}
