/*
 * Drives screen fades, the link effect, textures, state machine events and trophy progress from a
 * sequence's clips. The clip classes hold settings, which their behaviours read through Clip.
 * Scene references are resolved in OnBuild and used in OnStart, so a reference must still be
 * checked for being alive by then. Only the link effect works frame by frame and tidies up in
 * OnStop; the other effects stay as they are when their clip ends.
 */
namespace Game;

/// <summary>Starts a screen fade, which runs on by itself and keeps its colour afterwards.</summary>
public sealed class TLScreenFade : Clip<TLScreenFadeBehaviour>
{
    /// <summary>Numbered as in <see cref="PlayFade.Type"/>.</summary>
    public enum FadeType { BlackOut, WhiteOut, FadeIn, Color }
    public enum AnimationType { Linear, Curve }

    public FadeType _FadeType;
    public Color _FadeColor = Color.Black;
    public AnimationType _AnimType;
    /// <summary>
    /// Used by Linear only; in Curve mode the curve is passed instead and this value is ignored.
    /// </summary>
    public float _FadeDuration = 1;
    public Curve _FadeRateCurve = Curve.Ease(0, 0, 1, 1);

    /// <summary>Replaces a running fade. Otherwise the clip is dropped while one runs.</summary>
    public bool _OverrideFade;
}

public sealed class TLScreenFadeBehaviour : ClipBehaviour<TLScreenFade>
{
    public override void OnStart(ClipFrame frame)
    {
        // The running fade is checked first, so a dropped clip touches nothing. The fade type is
        // then cast by number, which is why both enums must keep the same numbering; a type
        // without a target colour is logged and starts no fade.
        if (!Clip._OverrideFade && ScreenFade.IsPlaying()) Log.Info("Fade中のため TLScreenFade は無効化されました");
        else if (PlayFade.TargetColor((PlayFade.Type)Clip._FadeType, Clip._FadeColor) is not { } color)
            Log.Warning("TLScreenFade : 不明なフェードタイプです");
        else if (Clip._AnimType == TLScreenFade.AnimationType.Linear) ScreenFade.Play(color, Clip._FadeDuration, 0);
        else if (Clip._AnimType == TLScreenFade.AnimationType.Curve) ScreenFade.Play(color, Clip._FadeRateCurve, 0);
        else Log.Warning("TLScreenFade : 不明なアニメーションタイプです");
    }
}

/// <summary>Covers the view with the link effect, and uncovers it during the clip's last two seconds.</summary>
public sealed class TLShowLinkEffect : Clip<TLShowLinkEffectBehaviour>
{
    public Player.LinkEffectType _EffectType;
}

public sealed class TLShowLinkEffectBehaviour : ClipBehaviour<TLShowLinkEffect>
{
    const float FadeInSeconds = 2;

    /// <summary>
    /// Both flags only ever go from false to true, so one behaviour covers and uncovers the view at
    /// most once.
    /// </summary>
    bool _isFadeOut, _isFadeIn;

    public override void OnFrame(ClipFrame frame)
    {
        if (!_isFadeOut) Player.Instance.LinkFade(fadeIn: false, Clip._EffectType, autoOff: false, null);
        _isFadeOut = true;
        // A clip of 5 seconds starts to uncover on the first frame after second 3. One of 1.5
        // seconds would give -0.5, which is raised to 0, so it uncovers on the first frame with a
        // time above 0.
        if (_isFadeIn || frame.Time <= MathF.Max(0, frame.Duration - FadeInSeconds)) return;
        _isFadeIn = true;
        Player.Instance.LinkFade(fadeIn: true, Clip._EffectType, autoOff: true, null);
    }

    /// <summary>
    /// Resets the effect for whatever reason the clip stops, but only if OnFrame has covered the
    /// view and the player still exists.
    /// </summary>
    public override void OnStop(ClipFrame frame, StopReason why)
    {
        if (!_isFadeOut || !Player.IsExists) return;
        _isFadeIn = true;
        Player.Instance.ResetLinkFade();
    }
}

/// <summary>Gives a renderer the texture for the player's language.</summary>
public sealed class TLSetTextureByLanguage : Clip<TLSetTextureByLanguageBehaviour>
{
    public Exposed<MeshRenderer> _Renderer;

    /// <summary>Negative for all materials.</summary>
    public int _MaterialIndex = -1;
    public string _TexturePropertyName = "_MainTex";
    public TLSetTextureByLanguageBehaviour.LanguageSetting UseLanguageSetting;

    /// <summary>One for each <see cref="Const.Language"/>.</summary>
    public Texture[] _Textures = [];
}

public sealed class TLSetTextureByLanguageBehaviour : ClipBehaviour<TLSetTextureByLanguage>
{
    public enum LanguageSetting { System, Subtitle }

    MeshRenderer? _renderer;

    public override void OnBuild(Director director) => _renderer = Clip._Renderer.Resolve(director);

    public override void OnStart(ClipFrame frame)
    {
        if (_renderer.Alive() is not { } renderer) return;
        var system = SaveDataManager.Instance.SystemData;
        var language = Clip.UseLanguageSetting == LanguageSetting.Subtitle ? system.GetSubtitleLanguage() : system.GetSystemLanguage();
        // The language's number is the index into the textures. With two textures, language number
        // 2 finds none, and the renderer keeps the texture it has.
        if (Clip._Textures.ElementAtOrDefault((int)language) is not { } texture) return;
        (Clip._MaterialIndex < 0 ? renderer.Values : renderer.SlotValues(Clip._MaterialIndex)).Set(Clip._TexturePropertyName, texture);
    }
}

/// <summary>Sends events to state machines.</summary>
public sealed class TLSendFSMEvent : Clip<TLSendFSMEventBehaviour>
{
    public sealed class Target
    {
        public Exposed<StateMachine> FSM;
        [Names(Named.OthersEvent)] public string EventName = "";
    }

    public Target[] _Targets = [];
}

public sealed class TLSendFSMEventBehaviour : ClipBehaviour<TLSendFSMEvent>
{
    (StateMachine? FSM, string EventName)[] _targets = [];

    public override void OnBuild(Director director) => _targets = [.. Clip._Targets.Select(t => (t.FSM.Resolve(director), t.EventName))];

    /// <summary>
    /// Sends in the order of the clip's list. A missing machine costs only its own event: it is
    /// logged and the loop goes on.
    /// </summary>
    public override void OnStart(ClipFrame frame)
    {
        foreach (var (stateMachine, eventName) in _targets)
            if (stateMachine.Alive() is { } target) target.Send(eventName);
            else Log.Warning($"TLSendFSMEvent: FSM が None なので、[{eventName}] 送信できない。");
    }
}

/// <summary>Reports a story event to the trophy manager.</summary>
public sealed class UpdateTrophyPlayable : Clip<UpdateTrophyBehaviour>
{
    public string _TrophyConditionId = "";
}

public sealed class UpdateTrophyBehaviour : ClipBehaviour<UpdateTrophyPlayable>
{
    public override void OnStart(ClipFrame frame) =>
        TrophyManager.Instance.UpdateTrophyProgress(new(TrophySettingSO.TrophyType.Condition, Clip._TrophyConditionId));
}
