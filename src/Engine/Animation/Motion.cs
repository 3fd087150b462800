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
/// A movement of bones by formulas and keys, all relative to the rest pose.
/// <c>new AnimationClip(1, p => p.Turn(Neck, 5 * p.Wave())).Looping().Says("Nod", 0.5f)</c>
/// </summary>
public sealed class AnimationClip : Motion
{
    readonly List<Action<Posing>> _moves = [];
    bool _loops;

    public AnimationClip(float length, Action<Posing>? move = null)
    {
        Length = length;
        if (move != null) _moves.Add(move);
    }

    public float Length { get; }
    public override bool Loops => _loops;

    /// <summary>The named events with their place in the clip, 0 to 1, in their order.</summary>
    internal List<(float Phase, string Name)> Events { get; } = [];

    public AnimationClip Looping()
    {
        _loops = true;
        return this;
    }

    /// <summary>Raises a named event when the clip gets to that second.</summary>
    public AnimationClip Says(string name, float at)
    {
        Events.Add((Maths.Clamp01(at / Length), name));
        Events.Sort(static (a, b) => a.Phase.CompareTo(b.Phase));
        return this;
    }

    /// <summary>Degrees about the bone's axes at the given seconds.</summary>
    public AnimationClip Turn(NameHash bone, params (float Time, float X, float Y, float Z)[] keys) => By(keys, (p, v) => p.Turn(bone, v.X, v.Y, v.Z));
    public AnimationClip Move(NameHash bone, params (float Time, float X, float Y, float Z)[] keys) => By(keys, (p, v) => p.Move(bone, v.X, v.Y, v.Z));
    public AnimationClip Grow(NameHash bone, params (float Time, float X, float Y, float Z)[] keys) => By(keys, (p, v) => p.Grow(bone, v));

    /// <summary>Writes a curve of the controller.</summary>
    public AnimationClip Drive(NameHash curve, Curve over)
    {
        _moves.Add(p => p.Drive(curve, over.At(p.Time)));
        return this;
    }

    internal override float LengthFor(Animator animator) => Length;
    internal override void Mix(PoseMixer mixer, float phase, float share) => mixer.Add(this, phase, share);
    internal override AnimationClip Leading(Animator animator) => this;

    internal void Pose(Posing to)
    {
        foreach (var move in _moves) move(to);
    }

    AnimationClip By((float Time, float X, float Y, float Z)[] keys, Action<Posing, Vector3> move)
    {
        var x = Curve.Through([.. keys.Select(k => (k.Time, k.X))]);
        var y = Curve.Through([.. keys.Select(k => (k.Time, k.Y))]);
        var z = Curve.Through([.. keys.Select(k => (k.Time, k.Z))]);
        _moves.Add(p => move(p, new Vector3(x.At(p.Time), y.At(p.Time), z.At(p.Time))));
        return this;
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
