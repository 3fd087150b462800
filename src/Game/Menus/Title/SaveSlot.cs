using System.Globalization;

namespace Game;

/// <summary>The display of one save slot.</summary>
public sealed class SaveSlot : Component
{
    const string CostumeCaptionIdPrefix = "DataSelect.Text.Costume";

    public VRUIButton _Button = null!;
    public TextMesh _TextSaveTime = null!, _TextMap = null!, _TextProgressTime = null!, _TextScore = null!, _TextCostume = null!;
    public SceneObject _ShieldIcon = null!;

    /// <summary>On the display of an empty slot: says that the game in it was damaged.</summary>
    public SceneObject? _DamagedNote;

    /// <summary>Formats a play time as hours, minutes, seconds and tenths.</summary>
    public static string ToHMSmString(int millis) =>
        $"{millis / 3600000:D2}:{millis / 60000 % 60:D2}:{millis / 1000 % 60:D2}.{millis % 1000 / 100}";

    public void SetData(UserData data)
    {
        _ShieldIcon.SetActive(data is { HasData: true, DefaultDifficulty: PlayerOptions.DifficultyMode.Shield });
        _TextSaveTime.Text = _TextMap.Text = _TextProgressTime.Text = _TextScore.Text = _TextCostume.Text = "";
        if (!data.HasData) return;

        _TextSaveTime.Text = DateTime.FromFileTime(data.SaveDataTime).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        _TextMap.Text = data.IsGameCleared ? $"[Clear] {(data.HasMapInProgress ? data.CurrentStartMap : "---")}" : data.CurrentStartMap;
        _TextProgressTime.Text = ToHMSmString(data.ProgressTimeMs);
        _TextScore.Text = $"： {MenuWidgets.FormatScore(data.CurrentScore)}";
        ShowCostume(data.Costume);
    }

    public void SetInteractable(bool interactable)
    {
        Object.SetActive(true);
        _Button.SetInteractable(interactable);
    }

    void ShowCostume(Const.CostumeType costume)
    {
        var system = SaveDataManager.Instance.SystemData;
        if (!system.IsUnlockedCostume(Const.CostumeType.BlackPriestess)) return;
        var languages = LanguageManager.Instance;
        languages.SetFontByLanguage(_TextCostume, system.GetSystemLanguage(), LanguageSO.FontMaterialType.OutgameLayer1);
        var name = languages.GetCaption($"{CostumeCaptionIdPrefix}{(int)costume + 1}");
        _TextCostume.Text = $"{languages.GetCaption(CostumeCaptionIdPrefix)}：{name}";
    }
}
