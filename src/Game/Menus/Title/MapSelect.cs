namespace Game;

/// <summary>The board from which a slot that has finished the game starts any map again.</summary>
public sealed class MapSelect : Component
{
    const char FullMarksStar = '★';

    /// <summary>The stars and secret points that can be earned in each chapter.</summary>
    static readonly int[] ChapterMaxRankList = [20, 25, 25, 25, 25, 35];

    public SceneObject _MapStartConfirmDialog = null!;
    public StartGameDifficulty _DifficultySelectScreen = null!;
    public TextMesh _DialogMapName = null!;
    public TextController _TextController = null!;
    public TextMesh[] _ChapterNoArray = [];

    UserData? _userData;

    /// <summary>The ID of the map whose confirmation is open.</summary>
    public string? SelectedChapterName { get; private set; }

    public void Create(UserData userData)
    {
        _userData = userData;
        SetChapterNo(userData.GetMapRecordList());
        Object.SetActive(true);
        _TextController.ChangeLanguage();
    }

    public void Hide() => Object.SetActive(false);

    public UserData.MapRecord? GetMapRecord(string mapId) => _userData?.GetMapRecordList().GetValueOrDefault(mapId);

    public void DialogOpenAction(string name)
    {
        _MapStartConfirmDialog.SetActive(true);
        _DialogMapName.Text = MapSO.Data.DisplayNameOf(name, "Chapter");
        SelectedChapterName = name;
    }

    public void DialogCloseAction()
    {
        _MapStartConfirmDialog.SetActive(false);
        _DialogMapName.Text = "";
        SelectedChapterName = null;
    }

    public void MapStartAction()
    {
        _MapStartConfirmDialog.SetActive(false);
        if (_userData == null || SelectedChapterName is not { } mapId) return;
        var (map, startMap) = (_userData.CurrentMap, _userData.CurrentStartMap);
        _userData.CurrentStartMap = _userData.CurrentMap = mapId;
        SelectDifficulty(
            onFinished: () =>
            {
                // The board would show again while the view fades out.
                Hide();
                GameManager.Instance.ChangeMap(mapId, option: GameManager.MapChangeOption.Result);
            },
            onCancelled: () => (_userData.CurrentMap, _userData.CurrentStartMap) = (map, startMap));
    }

    public void SelectDifficulty(Action onFinished, Action onCancelled) => _DifficultySelectScreen.AskAndStore(onFinished, onCancelled);

    void SetChapterNo(Dictionary<string, UserData.MapRecord> records)
    {
        // The third character of a map ID is its chapter.
        for (var chapter = 0; chapter < ChapterMaxRankList.Length; chapter++)
            SetChapterStar(records.Where(r => r.Key.Length > 2 && r.Key[2] == '1' + chapter).Sum(r => r.Value.Marks), chapter);
    }

    void SetChapterStar(int rank, int chapter)
    {
        var label = _ChapterNoArray[chapter];
        if (label.Text == "") return;
        var name = label.Text.TrimStart(FullMarksStar);
        label.Text = rank == ChapterMaxRankList[chapter] ? FullMarksStar + name : name;
    }
}
