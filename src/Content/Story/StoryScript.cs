using CommonTracks;
using SoundTracks;

namespace Content;

/// <summary>
/// The script of a <see cref="StoryScene"/>. Each call appends a beat at <see cref="Time"/>; lines, waits and fades advance that time.
/// Positions are relative to the spot, where the player stands facing +Z.
/// </summary>
public sealed class StoryScript
{
    /// <summary>The event spot's fade-in is over by then.</summary>
    const float LeadInSeconds = 0.8f;

    /// <summary>The silence after a line, during which its subtitle is held.</summary>
    const float LineGapSeconds = 0.9f;

    /// <summary>Lets the last subtitle fade, and the last clips exit before the sequence ends.</summary>
    const float TailSeconds = 0.6f;

    /// <summary>A fade clip is dropped if the previous fade is still running.</summary>
    const float FadeGapSeconds = 0.1f;

    internal static readonly Vector3 DefaultPartnerPosition = new(0.3f, 0, 2.4f), FettersOffset = new(-0.85f, 0, 0.45f);

    readonly Track<TLSoundPlayVoice> _voices;
    readonly Track<AnimatorSetBool> _poses;
    readonly Track<TLScreenFade> _fades;
    readonly Track<TLChangeFacialExpression> _faces;
    readonly List<(float From, Transform? Target)> _gazes = [(0, null)];

    readonly SceneObject _spot;

    internal StoryScript(SceneObject spot)
    {
        _spot = spot;
        Sequence = new Sequence(spot.Name);
        _voices = Sequence.Track<TLSoundPlayVoiceTrack>();
        _poses = Sequence.Track<AnimatorSetBoolTrack>();
        _fades = Sequence.Track<TLScreenFadeTrack>();
        _faces = Sequence.Track<TLChangeFacialExpressionTrack>();
    }

    /// <summary>Add tracks to it for anything that has no beat of its own.</summary>
    public Sequence Sequence { get; }

    /// <summary>The start of the next beat, in seconds.</summary>
    public float Time { get; private set; } = LeadInSeconds;

    internal (Vector3 Partner, Vector3 Fetters)? Placement { get; private set; }
    internal List<(float At, Action Change)> Changes { get; } = [];

    /// <summary>
    /// Puts the partner and her fetters there, facing the player, behind the opening fade. Her first line does so by default.
    /// </summary>
    public StoryScript PlacePartner(Vector3 at, Vector3? fetters = null)
    {
        Placement = (at, fetters ?? at + FettersOffset);
        return this;
    }

    /// <summary>A line of the partner's, optionally with an animator bool that is held while she speaks.</summary>
    /// <param name="moods">What her face shows in each phrase, if that differs from the voice's mood. Phrases end at its pauses.</param>
    public StoryScript Say(string voiceId, string? pose = null, params Mood[] moods)
    {
        if (Placement == null) PlacePartner(DefaultPartnerPosition);
        if (pose != null) Pose(pose, SoundTables.LengthOf(voiceId) + LineGapSeconds / 2);
        return Speak(new TLSoundPlayVoice { _ID = voiceId }, moods);
    }

    /// <summary>Another character's line. The spot should face him.</summary>
    public StoryScript Say(VocalizationController speaker, string voiceId, params Mood[] moods) =>
        Speak(new TLSoundPlayVoice { _ID = voiceId, _Resolver = { Target = speaker } }, moods);

    /// <summary>The partner's face while she listens or watches. It relaxes after six seconds.</summary>
    public StoryScript React(Mood mood)
    {
        Sequence.Track<AnimatorSetTriggerTrack>()
            .At(Time, TimelineUtils.MinClipDuration, new AnimatorSetTrigger { _TriggerName = $"Face_{mood}", _ForEvent = true });
        return this;
    }

    /// <summary>Holds an animator bool, by default the partner's, while the script goes on.</summary>
    public StoryScript Pose(string boolName, float seconds, Animator? animator = null)
    {
        var clip = new AnimatorSetBool { _BoolName = boolName };
        if (animator != null) clip._Resolver.Target = animator;
        _poses.At(Time, seconds, clip);
        return this;
    }

    /// <summary>Turns the partner's gaze to an object, or with null back to the player, at whom she looks from the start.</summary>
    /// <param name="delay">In seconds; turns it in the middle of the line that follows.</param>
    public StoryScript LookAt(SceneObject? target, float delay = 0)
    {
        _gazes.Add((Time + delay, target?.Transform));
        return this;
    }

    public StoryScript Wait(float seconds)
    {
        Time += seconds;
        return this;
    }

    /// <summary>Follow it with <see cref="FadeIn"/>, unless the map changes right after the scene.</summary>
    public StoryScript FadeOut(float seconds = 0.6f, bool toWhite = false) =>
        Fade(toWhite ? TLScreenFade.FadeType.WhiteOut : TLScreenFade.FadeType.BlackOut, seconds);

    public StoryScript FadeIn(float seconds = 0.6f) => Fade(TLScreenFade.FadeType.FadeIn, seconds);

    public StoryScript Sound(string id)
    {
        Sequence.Track<TLSoundPlaySETrack>().At(Time, TimelineUtils.MinClipDuration, new TLSoundPlaySE { _ID = id });
        return this;
    }

    /// <summary>At a time of the sequence, a boss's roar drowns the music and throws the player back by a step.</summary>
    public StoryScript Roar(float at)
    {
        const float MusicVolume = 0.2f, MusicFadeSeconds = 0.15f, RoarSeconds = 1.8f, ThrowSeconds = 0.5f, ThrowMetres = 1.4f;
        var recoil = _spot.Child("Recoil", o => o.Transform.LocalPosition = -Vector3.UnitZ * ThrowMetres).Transform;
        Sequence.Track<BlowOffTrack>()
            .At(at + 0.1f, ThrowSeconds, new BlowOffPlayable { _Locator = recoil, _EasingType = Easing.Type.EaseOutCubic });
        Sequence.Track<TLSoundSetDuckingTrack>()
            .At(at, TimelineUtils.MinClipDuration, new TLSoundSetDucking { _Volume = MusicVolume, _FadeTime = MusicFadeSeconds })
            .At(at + RoarSeconds, TimelineUtils.MinClipDuration, new TLSoundSetDucking { _Enable = false });
        return this;
    }

    /// <summary>A lasting change to the world. It also happens when the scene is skipped before this point.</summary>
    public StoryScript Do(Action change)
    {
        Changes.Add((Time, change));
        return this;
    }

    /// <summary>Activates a gimmick, such as a door; also when the scene is skipped.</summary>
    public StoryScript Activate(SceneObject gimmick) => Do(() => new EventTarget(gimmick).Send(Kit.Activate));

    /// <summary>Adds the clips that depend on the scene's length.</summary>
    internal void Finish()
    {
        var end = MathF.Max(Time, Sequence.Duration);
        var track = Sequence.Track<TLLookAtTargetTrack>();
        for (var i = 0; i < _gazes.Count; i++)
        {
            var (from, target) = _gazes[i];
            var clip = new TLLookAtTarget { _ID = Sequence.Name, _Target = { _ReferenceResolverType = ReferenceResolver.Type.Player } };
            if (target != null) clip._Target.Target = target;
            track.At(from, (i + 1 < _gazes.Count ? _gazes[i + 1].From : end) - from, clip);
        }
        Sequence.WithDuration(end + TailSeconds);
    }

    StoryScript Speak(TLSoundPlayVoice line, Mood[] moods)
    {
        _voices.At(Time, SoundTables.LengthOf(line._ID), line);
        if (moods.Length > 0) ShowMoods(line, moods);
        return Wait(line.Duration + LineGapSeconds);
    }

    void ShowMoods(TLSoundPlayVoice line, Mood[] moods)
    {
        const float BlendSeconds = 0.15f;
        float[] bounds = [0, .. SoundTables.PausesOf(line._ID), line.Duration];
        if (moods.Length != bounds.Length - 1)
            throw new ArgumentException($"{line._ID} has {bounds.Length - 1} phrases, but {moods.Length} moods.");
        for (var i = 0; i < moods.Length; i++)
            _faces.At(Time + bounds[i], bounds[i + 1] - bounds[i],
                new TLChangeFacialExpression { _Emotion = moods[i].ToString(), _Intensity = 0.9f, EaseIn = BlendSeconds });
    }

    StoryScript Fade(TLScreenFade.FadeType type, float seconds)
    {
        _fades.At(Time, seconds, new TLScreenFade { _FadeType = type, _FadeDuration = seconds });
        return Wait(seconds + FadeGapSeconds);
    }
}
