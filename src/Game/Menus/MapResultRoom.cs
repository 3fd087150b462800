namespace Game;

/// <summary>The room in which a cleared map's result is shown.</summary>
public sealed class MapResultRoom : Component
{
    public enum Action { Retry, Next, Title, MapSelect }

    public bool IsResultFinished { get; private set; }
    public Action SelectedAction { get; private set; }

    public void Exit() => Object.SetActive(false);

    /// <summary>The player has chosen how to go on.</summary>
    public void Finish(Action action) => (SelectedAction, IsResultFinished) = (action, true);
}
