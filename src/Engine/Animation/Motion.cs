namespace Engine;

/// <summary>What a state plays: one clip, or several mixed by a parameter.</summary>
public abstract class Motion
{
    public abstract bool Loops { get; }

    internal abstract float LengthFor(Animator animator);

    /// <summary>Hands every clip that is heard now to the mixer, with its share.</summary>
    internal abstract void Mix(PoseMixer mixer, float phase, float share);

    /// <summary>The clip that is heard most; its events count.</summary>
    internal abstract AnimationClip Leading(Animator animator);
}

/// <summary>
/// A movement of bones: a formula, keys, or both, always relative to the rest pose.
/// <c>new AnimationClip(1, p => p.Turn(Neck, 5 * p.Wave())).Looping().Says("Nod", 0.5f)</c>
/// </summary>
public sealed class AnimationClip(float length, Action<Posing>? pose = null) : Motion
{
    readonly List<(NameHash Name, Channel What, Curve X, Curve Y, Curve Z)> _keys = [];
    readonly List<(float Phase, string Name)> _events = [];
    bool _loops;

    enum Channel { Turn, Move, Grow, Value }

    public float Length { get; } = length;
    public override bool Loops => _loops;

    /// <summary>The named events with their place in the clip, 0 to 1, in their order.</summary>
    internal List<(float Phase, string Name)> Events => _events;

    public AnimationClip Looping()
    {
        _loops = true;
        return this;
    }

    /// <summary>Raises a named event when the clip gets to that second.</summary>
    public AnimationClip Says(string name, float at)
    {
        _events.Add((Maths.Clamp01(at / Length), name));
        _events.Sort(static (a, b) => a.Phase.CompareTo(b.Phase));
        return this;
    }

    /// <summary>Degrees about the bone's axes at the given seconds.</summary>
    public AnimationClip Turn(NameHash bone, params (float Time, float X, float Y, float Z)[] keys) => Keys(bone, Channel.Turn, keys);
    public AnimationClip Move(NameHash bone, params (float Time, float X, float Y, float Z)[] keys) => Keys(bone, Channel.Move, keys);
    public AnimationClip Grow(NameHash bone, params (float Time, float X, float Y, float Z)[] keys) => Keys(bone, Channel.Grow, keys);

    /// <summary>Drives a curve of the controller.</summary>
    public AnimationClip Drive(NameHash curve, Curve over)
    {
        _keys.Add((curve, Channel.Value, over, over, over));
        return this;
    }

    internal override float LengthFor(Animator animator) => Length;
    internal override void Mix(PoseMixer mixer, float phase, float share) => mixer.Add(this, phase, share);
    internal override AnimationClip Leading(Animator animator) => this;

    internal void Pose(Posing to)
    {
        foreach (var (name, what, x, y, z) in _keys)
        {
            var v = new Vector3(x.At(to.Time), what == Channel.Value ? 0 : y.At(to.Time), what == Channel.Value ? 0 : z.At(to.Time));
            if (what == Channel.Turn) to.Turn(name, v.X, v.Y, v.Z);
            else if (what == Channel.Move) to.Move(name, v.X, v.Y, v.Z);
            else if (what == Channel.Grow) to.Grow(name, v);
            else to.Drive(name, v.X);
        }
        pose?.Invoke(to);
    }

    AnimationClip Keys(NameHash bone, Channel what, (float Time, float X, float Y, float Z)[] keys)
    {
        _keys.Add((bone, what, Of(static k => k.X), Of(static k => k.Y), Of(static k => k.Z)));
        return this;

        Curve Of(Func<(float Time, float X, float Y, float Z), float> part) => Curve.Through([.. keys.Select(k => (k.Time, part(k)))]);
    }
}

/// <summary>Clips mixed by a float parameter: each is heard alone at its own value. All keep in step.</summary>
public sealed class MotionBlend(NameHash parameter, params (float Value, AnimationClip Clip)[] clips) : Motion
{
    public override bool Loops => clips[0].Clip.Loops;

    internal override float LengthFor(Animator animator)
    {
        var (a, b, t) = Around(animator);
        return a.Length + (b.Length - a.Length) * t;
    }

    internal override void Mix(PoseMixer mixer, float phase, float share)
    {
        var (a, b, t) = Around(mixer.Animator);
        if (t < 1) mixer.Add(a, phase, share * (1 - t));
        if (t > 0) mixer.Add(b, phase, share * t);
    }

    internal override AnimationClip Leading(Animator animator)
    {
        var (a, b, t) = Around(animator);
        return t < 0.5f ? a : b;
    }

    (AnimationClip A, AnimationClip B, float T) Around(Animator animator)
    {
        var value = animator.GetFloat(parameter);
        var i = 0;
        while (i < clips.Length - 1 && clips[i + 1].Value <= value) i++;
        var next = Math.Min(i + 1, clips.Length - 1);
        return (clips[i].Clip, clips[next].Clip, Maths.InverseLerp(clips[i].Value, clips[next].Value, value));
    }
}
