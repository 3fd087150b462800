namespace Game;

/// <summary>A question panel. It reports the index of the pressed button, once for each showing.</summary>
public sealed class GenericDialog : Component
{
    public List<VRUIButton> _Buttons = [];
    public TextController? _TextController;

    Action<int>? _callback;

    public TextController? TextController => _TextController;

    public void ShowDialog(Action<int> callback)
    {
        _callback = callback;
        Object.SetActive(true);
        _TextController?.ChangeLanguage();
    }

    public void OnButtonPressed(VRUIButton src)
    {
        // Close first: the callback may show this dialog again.
        var callback = _callback;
        _callback = null;
        Object.SetActive(false);
        callback?.Invoke(_Buttons.IndexOf(src));
    }
}
