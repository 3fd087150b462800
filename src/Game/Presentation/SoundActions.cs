/*
 * Lets state machines play and stop sound effects, music and ambience, and duck the mix. Each
 * action does its work in a single Run and keeps nothing itself. To stop an effect later,
 * SoundPlaySE must store its handle in a variable that SoundStopSE then reads. Music and ambience
 * go through the current map and are skipped when there is none.
 */
namespace Game;

/// <summary>Plays a sound effect: at an object's position, or in 2-D without one.</summary>
public sealed class SoundPlaySE : InstantAction
{
    [Names(Named.Sound)] public Var<string> ID;
    public Var<SceneObject?> Locator;
    public Var<float> Volume = 1;
    public Var<bool> Loop = false;

    /// <summary>Receives a <see cref="SoundPlayHelper.HandleObject"/> for <see cref="SoundStopSE"/>; null if nothing played.</summary>
    public Var<object?> OutHandle;

    protected override void Run()
    {
        if (string.IsNullOrEmpty(ID.Value)) return;
        // An unset volume counts as 1, and a given one is limited to 0 to 1, so 1.5 plays at 1.
        // Every run uses a new helper, so its handle belongs to this sound alone.
        var handle = new SoundPlayHelper().Play(ID.Value, Locator.Value?.Transform, Maths.Clamp01(Volume.Or(1)), Loop.Value);
        if (OutHandle.IsGiven) OutHandle.Value = handle is { } playing ? new SoundPlayHelper.HandleObject(playing) : null;
    }
}

/// <summary>Stops a sound that <see cref="SoundPlaySE"/> started, by default over half a second.</summary>
public sealed class SoundStopSE : InstantAction
{
    public Var<object?> Handle;
    public Var<float> FadeOutTime;
    public Var<bool> ResetHandle = true;

    protected override void Run()
    {
        // Anything in the variable that is not a HandleObject is treated as no handle. An unset
        // fade time becomes -1, which selects the default fade.
        SoundPlayHelper.Stop((Handle.Value as SoundPlayHelper.HandleObject)?.Handle, FadeOutTime.Or(-1));
        // Clearing the variable keeps a later stop from using the old handle again.
        if (ResetHandle.Value) Handle.Value = null;
    }
}

/// <summary>Plays a sound on an emitter.</summary>
public sealed class SoundAgentPlay : InstantAction
{
    public SoundAgent? SoundAgent;
    [Names(Named.Sound)] public Var<string> PlaySeId;
    public Var<bool> IsLoop;
    public Var<float> Volume = 1, FadeTime;

    protected override void Run()
    {
        // The ID is checked before the ID table, as GetId needs both; each failure logs its own
        // warning and plays nothing.
        if (string.IsNullOrEmpty(PlaySeId.Value)) FsmActionUtils.LogWarning(this, "IDを指定してください");
        else if (!GlobalGroupId.IsExists) FsmActionUtils.LogWarning(this, "GlobalGroupIdが初期化されていない");
        else SoundAgent.Alive()?.Play3D(GlobalGroupId.Instance.GetId(PlaySeId.Value), Maths.Clamp01(Volume.Or(1)), IsLoop.Value,
            FadeTime.Value);
    }
}

public sealed class SoundAgentStop : InstantAction
{
    public SoundAgent? SourceSoundAgent;
    public Var<float> FadeTime;

    protected override void Run() => SourceSoundAgent.Alive()?.Stop(FadeTime.Value);
}

/// <summary>Replaces the map's music.</summary>
public sealed class SoundPlayBGM : InstantAction
{
    [Names(Named.Music)] public Var<string> ID = "";
    public Var<float> Volume = 0.75f;
    public Var<bool> IsLoop = true;

    protected override void Run()
    {
        // The volume is passed on as given, without a limit or a fallback.
        if (!string.IsNullOrEmpty(ID.Value)) Map.Current?.PlayBGM(ID.Value, Volume.Value, IsLoop.Value);
    }
}

public sealed class SoundStopBGM : InstantAction
{
    public Var<float> FadeOutTime;

    protected override void Run() => Map.Current?.StopBGM(FadeOutTime.Or(-1));
}

public sealed class SoundStopEnvironmentSE : InstantAction
{
    public Var<float> FadeOutTime;

    protected override void Run() => Map.Current?.StopEnvironmentSE(FadeOutTime.Or(-1));
}

/// <summary>Starts or ends the ducking of music and effects. An unset volume ducks to silence.</summary>
public sealed class SoundSetDucking : InstantAction
{
    public bool Enable = true;
    public Var<float> Volume = 1, FadeTime = 0;

    protected override void Run()
    {
        // A negative fade time is raised to 0 here, so -1 does not select a default as it does in
        // the stop actions. Volume and fade time matter only when ducking starts.
        if (!SoundManager.IsExists) FsmActionUtils.LogWarning(this, "SoundManagerが存在しない");
        else if (Enable) SoundManager.Instance.StartDucking(Maths.Clamp01(Volume.Value), MathF.Max(0, FadeTime.Value));
        else SoundManager.Instance.EndDucking();
    }
}
