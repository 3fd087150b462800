namespace Game;

/// <summary>A plate in the view that shows messages one after the other. A message that is already waiting is not added again.</summary>
public abstract class Notice : Component
{
    /// <summary>The panel; active only while a message shows.</summary>
    public SceneObject _Plate = null!;
    public TextMesh _Text = null!;

    /// <summary>Unscaled seconds that each message shows.</summary>
    public float _ShowTime = 4;

    readonly Queue<string> _queue = new();

    protected void Show(string message)
    {
        if (_queue.Contains(message)) return;
        _queue.Enqueue(message);
        if (_queue.Count == 1) Run(ShowAll());
    }

    protected override void OnDisable()
    {
        _queue.Clear();
        _Plate.SetActive(false);
    }

    IEnumerator<Wait> ShowAll()
    {
        while (_queue.TryPeek(out var message))
        {
            LanguageManager.Instance.ApplyFontAndMaterial(_Text, LanguageSO.FontMaterialType.OutgameLayer4);
            _Text.Text = message;
            _Plate.SetActive(true);
            yield return Wait.RealSeconds(_ShowTime);
            _Plate.SetActive(false);
            _queue.Dequeue();
        }
    }
}
