/*
 * Loads a movie scene, finds its controller and unloads the scene again. Open and Close run as
 * separate routines that share the load, the controller and the closed flag. Closing is final, so
 * each movie needs a new instance.
 */
namespace Game;

/// <summary>One additively loaded movie scene. It may be closed at any time, even while it is loading.</summary>
public sealed class MovieScene
{
    SceneOperation? _load;
    MovieController? _controller;
    bool _isClosed;

    /// <summary>
    /// Turns true when Open finds the controller and false again when Close runs.
    /// </summary>
    public bool IsPrepared() => _controller != null;

    public Routine? OpenAsync(string sceneName, bool loadByAddress, Action? onPrepared) =>
        Routines.Start(Open(sceneName, loadByAddress, onPrepared), CancellationToken.None);

    public Routine? CloseAsync() => Routines.Start(Close(), CancellationToken.None);

    public void PlayMovie(MovieController.Param param)
    {
        if (_controller != null) _controller.Play(param);
        else Log.Error("ムービーシーンが読み込まれていません");
    }

    IEnumerator<Wait> Open(string sceneName, bool loadByAddress, Action? onPrepared)
    {
        // A scene's address is its name in the catalogue.
        if (Catalogue.Scene(sceneName) != null)
            _load = loadByAddress ? Scenes.Load(sceneName, additive: true) : SceneController.Instance.AddSceneAsync(sceneName);
        yield return Wait.Done(_load);
        // Closed while loading: Close waits for the same load and unloads it, so nothing may be
        // started here.
        if (_isClosed) yield break;

        _controller = SceneController.Instance.FindComponent<MovieController>(_load?.Scene);
        if (_controller == null) Log.Error($"{sceneName}シーンの読み込みに失敗しました");
        _controller?.Prepare(() =>
        {
            if (!_isClosed) onPrepared?.Invoke();
        });
    }

    IEnumerator<Wait> Close()
    {
        _isClosed = true;
        _controller?.Stop();
        _controller = null;
        // Taking the load out of the field lets a second Close end here instead of unloading
        // twice.
        if (_load is not { } load) yield break;
        _load = null;
        if (!load.IsDone) yield return Wait.Done(load);
        yield return Wait.Done(Scenes.Unload(load.Scene));
    }
}
