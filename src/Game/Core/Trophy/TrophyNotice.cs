namespace Game;

/// <summary>Shows the names of trophies as they are won, one after the other.</summary>
public sealed class TrophyNotice : Component
{
    /// <summary>The plate, shown only while there is something to tell.</summary>
    public SceneObject _Plate = null!;
    public TextMesh _Text = null!;

    /// <summary>Seconds for each, paused or not.</summary>
    public float _ShowTime = 4;

    readonly Queue<string> _won = new();

    protected override void OnEnable() => PlatformService.Unlocked += Add;

    protected override void OnDisable()
    {
        PlatformService.Unlocked -= Add;
        _won.Clear();
        _Plate.SetActive(false);
    }

    void Add(string trophy)
    {
        _won.Enqueue(trophy);
        if (_won.Count == 1) Run(ShowAll());
    }

    IEnumerator<Wait> ShowAll()
    {
        while (_won.TryPeek(out var trophy))
        {
            var languages = LanguageManager.Instance;
            languages.ApplyFontAndMaterial(_Text, LanguageSO.FontMaterialType.OutgameLayer4);
            _Text.Text = $"★ {languages.GetCaption($"Trophy.{trophy}")}";
            _Plate.SetActive(true);
            yield return Wait.RealSeconds(_ShowTime);
            _Plate.SetActive(false);
            _won.Dequeue();
        }
    }
}
