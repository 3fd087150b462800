/*
 * Lets a developer step through maps on one button's caption and jump to the chosen one. Show must
 * run first, since it finds the button and fills the list that the other methods read.
 */
namespace Game;

/// <summary>The debug tab of the option menu, which the menu removes when it first opens.</summary>
public sealed class MenuDebugPage : Component
{
    public void Hide() => Object.SetActive(false);
}

/// <summary>The debug tab's map selector.</summary>
public sealed class MenuDebugPageMapJump : Component
{
    public SceneObject _DebugMapJumpButton = null!;

    VRUIButton? _button;
    List<string> _mapIds = [];
    int _index;

    public void Show()
    {
        _button ??= _DebugMapJumpButton.GetInChildren<VRUIButton>(inactive: true);
        if (_button == null)
        {
            Log.Error("Can't Get VRUIButton Component.");
            return;
        }
        var game = GameManager.Instance;
        _mapIds = [.. game.MapManager.DebugGetIngameMapDataList().Where(map => map.Id == map.StartMapId).Select(map => map.Id)];
        // IndexOf gives -1 when the current map is not listed; Max turns that into the first
        // entry.
        _index = Math.Max(_mapIds.IndexOf(game.CurrentMapData?.Id ?? ""), 0);
        // A step of 0 keeps the index and only refreshes the caption.
        AddMapIDListIndex(0);
        Object.SetActive(true);
    }

    public void Hide() => Object.SetActive(false);

    public void AddMapIDListIndex(int step)
    {
        // Adding the count lets -1 wrap: with 5 maps, index 0 becomes (0 - 1 + 5) % 5 = 4.
        if (_mapIds.Count > 0) _index = (_index + step + _mapIds.Count) % _mapIds.Count;
        _button?.SetCaption(_mapIds.ElementAtOrDefault(_index) ?? "No map data!");
    }

    public void MapJump()
    {
        if (_mapIds.Count > 0) GameManager.Instance.ChangeMap(_mapIds[_index]);
    }
}
