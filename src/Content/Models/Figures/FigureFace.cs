namespace Content;

/// <summary>
/// Feeds the figure shader's face: the expression from the animator, the speaking voice's emotions and vowels on top of it, blinking, and
/// the gaze from the eye bone.
/// </summary>
[Runs(Late = LateOrder.Cloth)]
public sealed class FigureFace : Component
{
    const float BlinkSeconds = 0.18f;

    /// <summary>The eye's rotation at which the iris reaches the corner of the eye.</summary>
    const float FullGazeDegrees = 35;

    /// <summary>How each of the vowels A, I, U, E and O opens and widens the mouth.</summary>
    static readonly Vector2[] VowelShapes = [new(1, 0.1f), new(0.3f, 0.5f), new(0.35f, -0.55f), new(0.55f, 0.3f), new(0.8f, -0.35f)];

    static readonly NameHash[] Vowels = [.. FigureController.VowelCurves.Select(NameHash.Of)];
    static readonly (string Name, FacePose Pose)[] Emotions = [.. FacePose.Moods.Select(mood => (mood.Key.ToString(), mood.Value))];

    public required Animator _Animator;
    public required Renderer _Renderer;
    public required Transform _Eye;

    readonly VisualRng _random = new(7);
    LipMotionPlayer? _voice;
    float _untilBlink = 1.5f;

    /// <summary>The face as it is drawn in this frame.</summary>
    public FacePose Pose { get; private set; }

    /// <summary>Adds the player that moves the mouth, and lets the face follow it.</summary>
    public LipMotionPlayer AddLipMotion() => _voice = Object.Add(new LipMotionPlayer { _Animator = _Animator });

    protected override void LateStep()
    {
        var face = FacePose.ReadFrom(_Animator);
        // While a voice sounds, its vowels alone open the mouth; a feeling that outlasts it must not seem to go on speaking.
        var open = _voice?.IsPlaying == true ? 0 : face.Open;
        if (_voice != null)
            foreach (var (name, emotion) in Emotions) face = face.Towards(emotion, _voice.GetEmotionWeight(name));

        var speech = Vector2.Zero;
        for (var i = 0; i < Vowels.Length; i++) speech += VowelShapes[i] * _Animator.GetFloat(Vowels[i]);
        Pose = face = face with { Lids = Maths.Lerp(face.Lids, 1, Blink()), Open = Maths.Clamp01(MathF.Max(open, speech.X)) };

        var gaze = Vector3.Clamp(_Eye.LocalRotation.Forward() / MathF.Sin(FullGazeDegrees * Maths.DegToRad), -Vector3.One, Vector3.One);
        _Renderer.Values.Set("_FaceEyes", new Vector4(face.Lids, face.Squint, gaze.X, gaze.Y));
        _Renderer.Values.Set("_FaceBrows", new Vector4(face.BrowRaise, face.BrowTilt, face.Blush, 0));
        _Renderer.Values.Set("_FaceMouth", new Vector4(face.Smile, face.Open, speech.Y, 0));
    }

    /// <summary>Returns how far a blink has closed the lids. They close faster than they open.</summary>
    float Blink()
    {
        _untilBlink -= Clock.Delta;
        if (_untilBlink < -BlinkSeconds) _untilBlink = _random.Range(0, 1) < 0.15f ? 0.15f : _random.Range(2, 5);
        return _untilBlink > 0 ? 0 : 1.3f * MathF.Sin(MathF.PI * MathF.Pow(-_untilBlink / BlinkSeconds, 0.7f));
    }
}
