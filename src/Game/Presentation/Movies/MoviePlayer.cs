namespace Game;

/// <summary>Shows movies in a map, one at a time: first prepare the movie's scene, then play it. It is unloaded at its end.</summary>
public sealed class MoviePlayer : Component
{
    public MovieScene? MovieScene { get; private set; }

    public void PrepareMovie(string movieSceneName, bool loadByAddress, Action? onPrepared)
    {
        StopMovie();
        MovieScene = new MovieScene();
        MovieScene.OpenAsync(movieSceneName, loadByAddress, onPrepared);
    }

    public void PlayMovie(string bgmId, Action? onPlayEnd)
    {
        if (MovieScene?.IsPrepared() != true) Log.Error("PrepareMovieが完了するまで再生できません");
        else MovieScene.PlayMovie(new MovieController.Param { BGMID = bgmId, OnPlayEnd = StopMovie + onPlayEnd });
    }

    public void StopMovie()
    {
        MovieScene?.CloseAsync();
        MovieScene = null;
    }

    /// <summary>The movie's scene would otherwise outlive the map.</summary>
    protected override void OnDestroy()
    {
        if (!GameManager.IsQuitting) StopMovie();
    }
}
