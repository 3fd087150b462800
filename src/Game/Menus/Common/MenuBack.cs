namespace Game;

/// <summary>Handles the menu button (Esc) for a page or dialog. Of all that are shown, the one shown last receives it.</summary>
public sealed class MenuBack : Component
{
    static readonly PerGame<List<MenuBack>> Shown = new(() => []);

    /// <summary>Null for a question that has to be answered.</summary>
    public Action? _OnBack;

    /// <summary>Returns false if no page or dialog takes the button.</summary>
    public static bool TryGoBack()
    {
        if (Shown.Value is not [.., var top] || GameManager.Instance is { IsLoading: true, IsResultShown: false }) return false;
        top._OnBack?.Invoke();
        return true;
    }

    protected override void OnEnable() => Shown.Value.Add(this);
    protected override void OnDisable() => Shown.Value.Remove(this);
}
