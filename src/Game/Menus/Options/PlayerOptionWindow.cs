namespace Game;

/// <summary>One tab's window in the option menu. The tutorial pages are plain windows of this type.</summary>
public class PlayerOptionWindow : Component
{
    public TextController _TextController = null!;

    public TextController TextController => _TextController;

    /// <summary>The window holds a change that has not been applied yet.</summary>
    public bool IsDirty { get; set; }

    public void ChangeLanguage() => _TextController.ChangeLanguage();
}
