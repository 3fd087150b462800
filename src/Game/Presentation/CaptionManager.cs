namespace Game;

/// <summary>The texts of menus and signs, one for each language.</summary>
public sealed class CaptionSO : SODictionary<CaptionSO.Data>
{
    public sealed class Data
    {
        public string Id = "";
        public List<string> Captions = [];
    }

    public override string GetId(Data row) => row.Id;
}

/// <summary>Looks those texts up.</summary>
public sealed class CaptionManager : SingletonMonoBehaviour<CaptionManager>
{
    public CaptionSO? _CaptionSO;

    /// <summary>The text in that column; none of that ID reads as empty.</summary>
    public string Get(string id, int langIndex, string lang) => _CaptionSO != null && _CaptionSO.TryGet(id, out var row) ? row.Captions[langIndex] : "";
}
