using System.Text.Json.Serialization;

namespace Game;

/// <summary>The languages that texts are shown in.</summary>
public sealed class LanguageSO : SODictionary<LanguageSO.Data>
{
    /// <summary>What a text is for.</summary>
    public enum FontMaterialType { Subtitle, OutgameLayer1, OutgameLayer2, OutgameLayer3, OutgameLayer4, Warning, Loading }

    public sealed class Data
    {
        Material[]? _materials;

        public string Id = "";

        /// <summary>The column of the captions.</summary>
        public int CaptionIndex;
        public Font FontAsset = new();

        /// <summary>One for each <see cref="FontMaterialType"/>.</summary>
        public Color[] FontColors = [];

        [JsonIgnore]
        public Material[] FontMaterials => _materials ??=
            [.. FontColors.Select((color, i) => new Material($"Text {(FontMaterialType)i}", color))];
    }

    public override string GetId(Data row) => row.Id;
}
