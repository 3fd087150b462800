namespace Game;

/// <summary>
/// A plate at the upper edge of the view that shows messages one after the other. All notices share that place, so they wait for each
/// other. A message that is already waiting is not added again.
/// </summary>
public abstract class Notice : Component
{
    /// <summary>The panel; active only while a message shows.</summary>
    public SceneObject _Plate = null!;
    public TextMesh _Text = null!;

    /// <summary>Unscaled seconds that each message shows.</summary>
    public float _ShowTime = 4;

    static readonly PerGame<Notice?> ShownNotice = new(() => null);

    readonly Queue<string> _queue = new();

    /// <summary>The notice whose plate is up, or null.</summary>
    public static Notice? Shown => ShownNotice.Value.Alive();

    protected void Show(string message)
    {
        if (_queue.Contains(message)) return;
        _queue.Enqueue(message);
        if (_queue.Count == 1) Run(ShowAll());
    }

    protected override void OnDisable()
    {
        _queue.Clear();
        Hide();
    }

    void Hide()
    {
        _Plate.SetActive(false);
        if (Shown == this) ShownNotice.Value = null;
    }

    IEnumerator<Wait> ShowAll()
    {
        while (_queue.TryPeek(out var message))
        {
            while (Shown != null) yield return Wait.Frame;
            ShownNotice.Value = this;
            LanguageManager.Instance.ApplyFontAndMaterial(_Text, LanguageSO.FontMaterialType.OutgameLayer4);
            _Text.Text = message;
            _Plate.SetActive(true);
            yield return Wait.RealSeconds(_ShowTime);
            Hide();
            _queue.Dequeue();
        }
    }
}
