namespace Game;

/// <summary>Tells the player when saving fails or stored data is damaged: what still works, and where the file lies.</summary>
public sealed class StorageNotice : Notice
{
    protected override void Step()
    {
        while (FailureReport.Current.StorageTroubles.TryDequeue(out var trouble))
            Show($"{LanguageManager.Instance.GetCaption($"Storage.{trouble.What}")}\n{trouble.Path}");
    }
}
