namespace Game;

/// <summary>A page of the debug canvas.</summary>
public abstract class DebugPage : Component;

/// <summary>Shows the build's revision, from a text file beside the program.</summary>
public sealed class DebugPageBuildInfo : DebugPage
{
    public string RevisionFilePath = "BuildInfo";
    public TextMesh? _BuildInfo;

    protected override void Start()
    {
        if (!TryShow()) Log.Info("BuildInfoの表示に失敗しました。");
    }

    bool TryShow()
    {
        if (_BuildInfo == null)
        {
            Log.Info("TextUIを設定してください。");
            return false;
        }
        try
        {
            _BuildInfo.Text = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, $"{RevisionFilePath}.txt"));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"ファイルが読み込めませんでした。 : {error.Message}");
            _BuildInfo.Text = $"ファイルが読み込めませんでした\n{error.Message}";
            return false;
        }
    }
}

/// <summary>Shows the latest messages, one in each row.</summary>
public sealed class DebugPageLog : DebugPage
{
    public TextMesh[] _LogTexts = [];

    readonly List<string> _buffer = [];

    public void AddLog(string text)
    {
        _buffer.Add(text);
        if (_buffer.Count > _LogTexts.Length) _buffer.RemoveAt(0);
        for (var i = 0; i < _LogTexts.Length; i++) _LogTexts[i].Text = _buffer.ElementAtOrDefault(i) ?? "";
    }
}

/// <summary>The page for the partner's actions and look-at targets. It only keeps a refresh request until the end of the frame.</summary>
public sealed class DebugPageActionAndLookAt : DebugPage
{
    public bool IsRefreshRequested { get; private set; }

    public void Refresh() => IsRefreshRequested = true;

    protected override void OnEnable() => Refresh();
    protected override void LateStep() => IsRefreshRequested = false;
}

public sealed class DebugPageVoiceAction : DebugPage
{
    public TextMesh _LogText = null!, _ActionStatusText = null!;
}

/// <summary>The arrow keys select a map and Enter jumps to it.</summary>
public sealed class DebugPageMapJump : DebugPage
{
    public TextMesh _MapName = null!;

    int _index;

    public List<string> MapIDList { get; } = [];

    protected override void Step()
    {
        if (MapIDList.Count == 0) return;
        var step = (DebugKeys.Down(KeyCode.Right) ? 1 : 0) - (DebugKeys.Down(KeyCode.Left) ? 1 : 0);
        _index = (_index + step + MapIDList.Count) % MapIDList.Count;
        _MapName.Text = MapIDList[_index];
        if (DebugKeys.Down(KeyCode.Enter))
            GameManager.Instance.ChangeMap(MapIDList[_index]);
    }
}

/// <summary>Shows what the head gesture recogniser measures.</summary>
public sealed class DebugPageHeadGesture : DebugPage
{
    public TextMesh Result { get; init; } = null!;
    public TextMesh Angle { get; init; } = null!;
}

/// <summary>The page for the threats that the partner perceives. It only looks her up.</summary>
public sealed class DebugPageThreat : DebugPage
{
    public Partner? Partner { get; private set; }

    protected override void Start() => Partner = Partner.InstanceOrNull;
}

/// <summary>Lists the saved progress of all trophies and turns its pages by itself.</summary>
public sealed class DebugPageTrophyProgress : DebugPage
{
    const int MaxLinesPerPage = 25;
    const int ConditionsPerLine = 3;

    public TextMesh _Text = null!;
    public float _DebugPageUpdateTime = 5;

    readonly List<List<string>> _pages = [];
    float _timer;

    public int PageNum { get; private set; }

    public void UpdateDisplayBuffer()
    {
        _timer = 0;
        _pages.Clear();
        foreach (var block in SaveDataManager.Instance.SystemData.TrophyProgressList.Select(LinesOf))
        {
            if (_pages.Count == 0 || _pages[^1].Count + block.Count > MaxLinesPerPage) _pages.Add([]);
            _pages[^1].AddRange(block);
        }
        _Text.Text = "";
    }

    protected override void OnEnable()
    {
        UpdateDisplayBuffer();
        ShowPage();
    }

    protected override void OnDisable() => PageNum = 0;

    protected override void Step()
    {
        _timer += Clock.Delta;
        if (_timer < _DebugPageUpdateTime) return;
        _timer = 0;
        PageNum = PageNum + 1 < _pages.Count ? PageNum + 1 : 0;
        ShowPage();
    }

    void ShowPage() => _Text.Text = string.Join('\n', _pages.ElementAtOrDefault(PageNum) ?? []);

    static List<string> LinesOf(TrophyProgress trophy) =>
    [
        $"Id：{trophy.Id} {(trophy.IsCompleted ? "（達成）" : "（未達成）")} ({trophy.CurrentCount})",
        trophy.CurrentStates.Count == 0 ? "Conditions：なし" : "Conditions：",
        .. trophy.CurrentStates.Chunk(ConditionsPerLine).Select(states => string.Join("　　　　　", states)),
        "",
    ];
}
