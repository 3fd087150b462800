namespace Engine;

/// <summary>What a state plays: a single clip or a blend of clips.</summary>
public abstract class Motion
{
    public abstract bool Loops { get; }

    internal abstract float LengthFor(Animator animator);

    /// <summary>Adds every contributing clip to the mixer with its blend weight.</summary>
    internal abstract void Mix(PoseMixer mixer, float phase, float weight);

    /// <summary>The clip with the highest weight. Only its events are raised.</summary>
    internal abstract AnimationClip DominantClip(Animator animator);
}

/// <summary>
/// Animates bones with formulas and keyframes, relative to the rest pose.
/// <c>new AnimationClip(1, p => p.Rotate(Neck, 5 * p.Wave())).Looping().WithEvent("Nod", 0.5f)</c>
/// </summary>
public sealed class AnimationClip : Motion
{
    readonly List<Action<PoseWriter>> _formulas = [];
    bool _loops;

    public AnimationClip(float length, Action<PoseWriter>? move = null)
    {
        Length = length;
        if (move != null) _formulas.Add(move);
    }

    public float Length { get; }
    public override bool Loops => _loops;

    /// <summary>Animation events, sorted by normalised time.</summary>
    internal List<(float Phase, string Name)> Events { get; } = [];

    public AnimationClip Looping()
    {
        _loops = true;
        return this;
    }

    /// <summary>Adds an animation event, <paramref name="at"/> seconds into the clip.</summary>
    public AnimationClip WithEvent(string name, float at)
    {
        Events.Add((Maths.Clamp01(at / Length), name));
        Events.Sort(static (a, b) => a.Phase.CompareTo(b.Phase));
        return this;
    }

    /// <summary>Adds position keyframes, with their times in seconds.</summary>
    public AnimationClip Translate(NameHash bone, params (float Time, float X, float Y, float Z)[] keys) =>
        AddKeyframes(keys, (p, v) => p.Translate(bone, v.X, v.Y, v.Z));

    public AnimationClip Scale(NameHash bone, params (float Time, float X, float Y, float Z)[] keys) =>
        AddKeyframes(keys, (p, v) => p.Scale(bone, v));

    /// <summary>Animates a curve parameter of the controller.</summary>
    public AnimationClip WithCurve(NameHash curve, Curve values)
    {
        _formulas.Add(p => p.SetCurve(curve, values.At(p.Time)));
        return this;
    }

    internal override float LengthFor(Animator animator) => Length;
    internal override void Mix(PoseMixer mixer, float phase, float weight) => mixer.Add(this, phase, weight);
    internal override AnimationClip DominantClip(Animator animator) => this;

    internal void Pose(PoseWriter to)
    {
        foreach (var move in _formulas) move(to);
    }

    AnimationClip AddKeyframes((float Time, float X, float Y, float Z)[] keys, Action<PoseWriter, Vector3> move)
    {
        var x = Curve.Through([.. keys.Select(k => (k.Time, k.X))]);
        var y = Curve.Through([.. keys.Select(k => (k.Time, k.Y))]);
        var z = Curve.Through([.. keys.Select(k => (k.Time, k.Z))]);
        _formulas.Add(p => move(p, new Vector3(x.At(p.Time), y.At(p.Time), z.At(p.Time))));
        return this;
    }
}

/// <summary>A 1D blend tree: each clip has full weight at its own parameter value. All clips share one normalised time.</summary>
public sealed class MotionBlend(NameHash parameter, params (float Value, AnimationClip Clip)[] clips) : Motion
{
    public override bool Loops => clips[0].Clip.Loops;

    internal override float LengthFor(Animator animator)
    {
        var (a, b, t) = BlendPair(animator);
        return a.Length + (b.Length - a.Length) * t;
    }

    internal override void Mix(PoseMixer mixer, float phase, float weight)
    {
        var (a, b, t) = BlendPair(mixer.Animator);
        if (t < 1) mixer.Add(a, phase, weight * (1 - t));
        if (t > 0) mixer.Add(b, phase, weight * t);
    }

    internal override AnimationClip DominantClip(Animator animator)
    {
        var (a, b, t) = BlendPair(animator);
        return t < 0.5f ? a : b;
    }

    (AnimationClip A, AnimationClip B, float T) BlendPair(Animator animator)
    {
        var value = animator.GetFloat(parameter);
        var i = 0;
        while (i < clips.Length - 1 && clips[i + 1].Value <= value) i++;
        var next = Math.Min(i + 1, clips.Length - 1);
        return (clips[i].Clip, clips[next].Clip, Maths.InverseLerp(clips[i].Value, clips[next].Value, value));
    }
}
