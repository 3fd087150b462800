namespace Game;

/// <summary>Shows a notification for each unlocked trophy, one at a time.</summary>
public sealed class TrophyNotice : Component
{
    /// <summary>The panel; active only while a notification shows.</summary>
    public SceneObject _Plate = null!;
    public TextMesh _Text = null!;

    /// <summary>Unscaled seconds that each notification shows.</summary>
    public float _ShowTime = 4;

    readonly Queue<string> _queue = new();

    protected override void OnEnable() => PlatformService.Unlocked += Add;

    protected override void OnDisable()
    {
        PlatformService.Unlocked -= Add;
        _queue.Clear();
        _Plate.SetActive(false);
    }

    void Add(string trophy)
    {
        _queue.Enqueue(trophy);
        if (_queue.Count == 1) Run(ShowAll());
    }

    IEnumerator<Wait> ShowAll()
    {
        while (_queue.TryPeek(out var trophy))
        {
            var languages = LanguageManager.Instance;
            languages.ApplyFontAndMaterial(_Text, LanguageSO.FontMaterialType.OutgameLayer4);
            _Text.Text = $"★ {languages.GetCaption($"Trophy.{trophy}")}";
            _Plate.SetActive(true);
            yield return Wait.RealSeconds(_ShowTime);
            _Plate.SetActive(false);
            _queue.Dequeue();
        }
    }
}
