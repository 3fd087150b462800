namespace Game;

/// <summary>Runs the video and the music of a movie scene. It sits on a root object of that scene.</summary>
public sealed class MovieController : Component
{
    public sealed class Param
    {
        public Action? OnPlayEnd;
        public string BGMID = "";
    }

    public VideoPlayer _VideoPlayer = null!;

    /// <summary>The screen and what frames it; hidden until the movie plays.</summary>
    public SceneObject _EnvironmentRoot = null!;

    SoundManager.Handle? _bgmHandle;
    Action? _onPlayEnd;

    public void Prepare(Action? onPrepared)
    {
        _VideoPlayer.PrepareCompleted += onPrepared;
        _VideoPlayer.Prepare();
    }

    /// <summary>Playing again restarts video and music.</summary>
    public void Play(Param param)
    {
        Stop();
        _onPlayEnd = param.OnPlayEnd;
        _EnvironmentRoot.SetActive(true);
        Framework.Instance.ListenPauseCallback(OnPause);
        OnPause(Framework.Instance.IsPause());
        if (param.BGMID != "") _bgmHandle = SoundManager.Instance.Play2D(param.BGMID);
    }

    public void Stop()
    {
        if (Framework.IsExists) Framework.Instance.RemovePauseCallback(OnPause);
        _VideoPlayer.Stop();
        SoundPlayHelper.Stop(_bgmHandle, fadeOutTime: 0);
        _bgmHandle = null;
    }

    protected override void Wake()
    {
        _EnvironmentRoot.SetActive(false);
        _VideoPlayer.EndReached += () => _onPlayEnd?.Invoke();
    }

    protected override void OnDestroy() => Stop();

    void OnPause(bool isPause)
    {
        if (isPause) _VideoPlayer.Pause();
        else _VideoPlayer.Play();
    }
}
