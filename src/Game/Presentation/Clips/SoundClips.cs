namespace Game;

/// <summary>Base of the cut-scene sound clips. Sound and voice IDs may be ranges; a negative fade time means the default.</summary>
public abstract class SoundPlayableAsset : Clip;

public abstract class SoundPlayableAsset<TBehaviour> : SoundPlayableAsset where TBehaviour : ClipBehaviour, new()
{
    public sealed override ClipBehaviour Build(Director director) => Build<TBehaviour>(director);
}

/// <summary>Plays a sound effect: at a locator's position, or in 2-D without one.</summary>
public sealed class TLSoundPlaySE : SoundPlayableAsset<TLSoundPlaySEBehaviour>
{
    [Names(Named.Sound)] public string _ID = "";
    public PlayableTransformResolver _LocatorResolver = new(PlayableTransformResolver.Type.Object);
    public float _Volume = 1;

    /// <summary>A loop that does not stop with its clip plays until the map ends or the event is skipped.</summary>
    public bool _Loop, _StopOnClipEnd;
    public string _IDVariableName = "";
    public float _FadeInTime = -1, _FadeOutTime = -1;
}

public sealed class TLSoundPlaySEBehaviour : ClipBehaviour<TLSoundPlaySE>
{
    readonly SoundPlayHelper _sound = new();

    public override void OnStart(ClipFrame frame) => _sound.Play(
        FsmToTimelineVariables.Override(frame.Director, Clip._IDVariableName, Clip._ID),
        Clip._LocatorResolver.GetReference(frame.Director), Maths.Clamp01(Clip._Volume), Clip._Loop, Clip._FadeInTime);

    public override void OnStop(ClipFrame frame, StopReason why)
    {
        if (frame.Time > 0) OnGraphStop();
    }

    public override void OnGraphStop()
    {
        if (Clip._StopOnClipEnd) _sound.Stop(Clip._FadeOutTime);
    }
}

/// <summary>Plays a sound on an emitter, which it follows. A loop always stops with the clip.</summary>
public sealed class TLSoundAgentPlay : SoundPlayableAsset<TLSoundAgentPlayBehaviour>
{
    [Names(Named.Sound)] public string _ID = "";
    public Exposed<SoundAgent> _SourceSoundAgent;
    public float _Volume = 1;
    public bool _Loop, _StopOnClipEnd;
    public float _FadeOutTime = 1;
}

public sealed class TLSoundAgentPlayBehaviour : ClipBehaviour<TLSoundAgentPlay>
{
    SoundAgent? _agent;

    public override void OnBuild(Director director) => _agent = Clip._SourceSoundAgent.Resolve(director);

    public override void OnStart(ClipFrame frame) =>
        _agent.Alive()?.Play3D(GlobalGroupId.Instance.GetId(Clip._ID), Maths.Clamp01(Clip._Volume), Clip._Loop);

    public override void OnStop(ClipFrame frame, StopReason why)
    {
        if (frame.Time > 0) OnGraphStop();
    }

    public override void OnGraphStop()
    {
        if (Clip._Loop || Clip._StopOnClipEnd) _agent.Alive()?.Stop(Clip._FadeOutTime);
    }
}

/// <summary>Makes a character speak a line. The voice plays to its end, however long the clip is.</summary>
public sealed class TLSoundPlayVoice : SoundPlayableAsset<TLSoundPlayVoiceBehaviour>
{
    public PlayableVocalizationControllerResolver _Resolver = new();
    [Names(Named.Voice)] public string _ID = "";
    public float _Volume = 1;
    public string _IDVariableName = "";
    public FacialExpression? _FacialExpression;

    /// <summary>Seconds until the subtitle appears, for each voice language.</summary>
    public float[] _SubtitleDelayList = [];

    public void SetFacialData(FacialExpression? expression) => _FacialExpression = expression;
}

public sealed class TLSoundPlayVoiceBehaviour : ClipBehaviour<TLSoundPlayVoice>
{
    public override void OnStart(ClipFrame frame)
    {
        if (Clip._Resolver.GetReference(frame.Director) is not { } voice) return;
        if (FsmToTimelineVariables.Override(frame.Director, Clip._IDVariableName, Clip._ID) is not { } id) return;
        voice.PlayVoice(GlobalGroupId.Instance.GetId(id), ScreenText.Line, Maths.Clamp01(Clip._Volume), null, Clip._FacialExpression,
            Clip._SubtitleDelayList);
    }
}

/// <summary>Replaces the map's music.</summary>
public sealed class TLSoundPlayBGM : SoundPlayableAsset<TLSoundPlayBGMBehaviour>
{
    [Names(Named.Music)] public string _ID = "";
    public float _Volume = 0.75f;
    public bool _IsLoop = true;
}

public sealed class TLSoundPlayBGMBehaviour : ClipBehaviour<TLSoundPlayBGM>
{
    public override void OnStart(ClipFrame frame)
    {
        if (Clip._ID != "") Map.Current?.PlayBGM(Clip._ID, Clip._Volume, Clip._IsLoop);
    }
}

public sealed class TLSoundStopBGM : SoundPlayableAsset<TLSoundStopBGMBehaviour>
{
    public float _FadeOutTime = -1;
}

public sealed class TLSoundStopBGMBehaviour : ClipBehaviour<TLSoundStopBGM>
{
    public override void OnStart(ClipFrame frame) => Map.Current?.StopBGM(Clip._FadeOutTime);
}

/// <summary>Stops the map's ambience.</summary>
public sealed class TLSoundSoundStopEnvSE : SoundPlayableAsset<TLSoundSoundStopEnvSEBehaviour>
{
    public float _FadeOutTime = -1;
}

public sealed class TLSoundSoundStopEnvSEBehaviour : ClipBehaviour<TLSoundSoundStopEnvSE>
{
    public override void OnStart(ClipFrame frame) => Map.Current?.StopEnvironmentSE(Clip._FadeOutTime);
}

/// <summary>Starts or ends the ducking of music and effects.</summary>
public sealed class TLSoundSetDucking : SoundPlayableAsset<TLSoundSetDuckingBehaviour>
{
    public bool _Enable = true;
    public float _Volume = 1, _FadeTime = -1;
}

public sealed class TLSoundSetDuckingBehaviour : ClipBehaviour<TLSoundSetDucking>
{
    public override void OnStart(ClipFrame frame)
    {
        if (Clip._Enable) SoundManager.Instance.StartDucking(Clip._Volume, Clip._FadeTime);
        else SoundManager.Instance.EndDucking();
    }
}
