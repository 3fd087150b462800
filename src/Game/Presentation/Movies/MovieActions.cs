namespace Game;

/// <summary>Loads a movie's scene and finishes when its video is ready.</summary>
public sealed class PrepareMovie : FsmAction
{
    public Var<SceneObject?> MoviePlayer;
    [Names(Named.Scene)] public Var<string> MovieSceneName = "";
    public Var<bool> LoadByAddress;
    [Names(Named.Event)] public string? FinishEvent;

    /// <summary>Counts the visits, so that a movie that gets ready after its state was left sends nothing.</summary>
    int _visit;

    public override void Enter()
    {
        var visit = _visit;
        MoviePlayer.Value.Alive()?.Get<MoviePlayer>()?.PrepareMovie(MovieSceneName.Value, LoadByAddress.Value, () =>
        {
            if (visit == _visit) Finish(FinishEvent);
        });
    }

    public override void Exit() => _visit++;
}

public sealed class StopMovie : InstantAction
{
    public Var<SceneObject?> MoviePlayer;

    protected override void Run() => MoviePlayer.Value.Alive()?.Get<MoviePlayer>()?.StopMovie();
}
