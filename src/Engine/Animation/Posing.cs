namespace Engine;

/// <summary>
/// What the formula of a clip reads and writes: where the clip is, the animator's parameters, and bones relative to their rest pose.
/// What it writes twice adds up.
/// </summary>
public sealed class Posing
{
    readonly Animator _animator;
    readonly PoseMixer _mixer;
    internal readonly BonePose[] Bones;
    internal readonly bool[] Moved, Driven;
    internal readonly float[] Values;

    internal Posing(PoseMixer mixer, int bones, int values)
    {
        _mixer = mixer;
        _animator = mixer.Animator;
        Bones = new BonePose[bones];
        Moved = new bool[bones];
        Values = new float[values];
        Driven = new bool[values];
    }

    /// <summary>Seconds since the clip or its present round began.</summary>
    public float Time { get; private set; }

    /// <summary>The same as a part of the clip's length, 0 to 1.</summary>
    public float Phase { get; private set; }

    /// <summary>How the character itself moves, in metres a second along its own axes.</summary>
    public Vector3 Velocity;

    /// <summary>How fast it turns, in degrees a second; positive is to the right.</summary>
    public float TurnRate;

    public float this[NameHash parameter] => _animator.GetFloat(parameter);

    /// <summary>Swings between -1 and 1, so many times in the clip, and begins that part of a swing later.</summary>
    public float Wave(float times = 1, float later = 0) => MathF.Sin((Phase * times - later) * MathF.Tau);

    public void Turn(NameHash bone, float x, float y = 0, float z = 0) => Turn(bone, Maths.Euler(x, y, z));

    public void Turn(NameHash bone, Quaternion by)
    {
        if (_mixer.Touch(bone, this) is var i and >= 0) Bones[i].Rotation *= by;
    }

    public void Move(NameHash bone, float x, float y, float z)
    {
        if (_mixer.Touch(bone, this) is var i and >= 0) Bones[i].Position += new Vector3(x, y, z);
    }

    public void Grow(NameHash bone, Vector3 by)
    {
        if (_mixer.Touch(bone, this) is var i and >= 0) Bones[i].Scale *= by;
    }

    public void Grow(NameHash bone, float by) => Grow(bone, new Vector3(by));

    /// <summary>Writes a curve of the controller.</summary>
    public void Drive(NameHash curve, float value)
    {
        if (_animator.CurveSlot(curve) is not (var i and >= 0)) return;
        Values[i] = value;
        Driven[i] = true;
    }

    internal void Begin(AnimationClip clip, float phase)
    {
        Phase = phase;
        Time = phase * clip.Length;
        Velocity = default;
        TurnRate = 0;
        Array.Clear(Moved);
        Array.Clear(Driven);
    }
}

struct BonePose
{
    public Vector3 Position, Scale;
    public Quaternion Rotation;

    public static BonePose Of(Transform bone) => new() { Position = bone.LocalPosition, Rotation = bone.LocalRotation, Scale = bone.LocalScale };
}
