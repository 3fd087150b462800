namespace Game;

/// <summary>Pages through prepared objects with back and next buttons and a page counter.</summary>
public abstract class PageViewer : Component
{
    public List<SceneObject> _PageObjects = [];
    public VRUIButton _BackButton = null!, _NextButton = null!;
    public TextMesh _CurrentPage = null!, _MaxPage = null!;
    public TextController _TextController = null!;

    /// <summary>The shown page, counted from 1.</summary>
    public int PageCount { get; private set; } = 1;
    public int PageCountMax => _PageObjects.Count;

    public void NextPage() => TurnTo(PageCount + 1);
    public void BackPage() => TurnTo(PageCount - 1);

    public void PageOpen()
    {
        for (var i = 0; i < PageCountMax; i++) _PageObjects[i].SetActive(i == PageCount - 1);
    }

    protected override void OnEnable()
    {
        _TextController.ChangeLanguage();
        _MaxPage.Text = $"{PageCountMax}";
        TurnTo(1);
    }

    void TurnTo(int page)
    {
        PageCount = Math.Clamp(page, 1, PageCountMax);
        _CurrentPage.Text = $"{PageCount}";
        MenuWidgets.LimitArrows(_BackButton, _NextButton, PageCount, 1, PageCountMax);
        PageOpen();
    }
}

/// <summary>Shows the third-party notices.</summary>
public sealed class License : PageViewer;

/// <summary>Shows the controls at the title.</summary>
public sealed class Tutorial : PageViewer;
