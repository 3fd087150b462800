namespace Game;

/// <summary>The room in which a cleared map's result is shown.</summary>
public sealed class MapResultRoom : Component
{
    public enum Action { Retry, Next, Title, MapSelect }

    /// <summary>After this time, in seconds, the game goes on by itself.</summary>
    public float _LongestStay = 5;

    public bool IsResultFinished { get; private set; }
    public Action SelectedAction { get; private set; }

    public void EnterMapResult(MapSO.Data mapData, UserData userData)
    {
        Object.SetActive(true);
        IsResultFinished = false;
        Run(GoOn());

        IEnumerator<Wait> GoOn()
        {
            yield return Wait.Seconds(_LongestStay);
            Select(Action.Next);
        }
    }

    public void Exit() => Object.SetActive(false);

    public void Select(Action action)
    {
        if (!IsResultFinished) (SelectedAction, IsResultFinished) = (action, true);
    }
}
