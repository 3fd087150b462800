namespace Engine;

/// <summary>
/// The context passed to a clip's formula: provides clip time and animator parameters, and takes bone offsets from the rest pose.
/// Repeated writes to a bone accumulate.
/// </summary>
public sealed class PoseWriter
{
    readonly Animator _animator;
    readonly PoseMixer _mixer;
    internal readonly BonePose[] Bones;
    internal readonly bool[] IsBoneWritten, IsCurveWritten;
    internal readonly float[] Values;

    internal PoseWriter(PoseMixer mixer, int bones, int values)
    {
        _mixer = mixer;
        _animator = mixer.Animator;
        Bones = new BonePose[bones];
        IsBoneWritten = new bool[bones];
        Values = new float[values];
        IsCurveWritten = new bool[values];
    }

    /// <summary>Seconds since the start of the clip or of its current loop.</summary>
    public float Time { get; private set; }

    /// <summary>Normalised time, 0 to 1.</summary>
    public float Phase { get; private set; }

    /// <summary>Root motion in metres per second, in the character's local axes.</summary>
    public Vector3 Velocity;

    /// <summary>Root yaw rate in degrees per second; positive turns right.</summary>
    public float TurnRate;

    public float this[NameHash parameter] => _animator.GetFloat(parameter);

    /// <summary>A sine wave with <paramref name="periods"/> periods per clip, delayed by <paramref name="delay"/> periods.</summary>
    public float Wave(float periods = 1, float delay = 0) => MathF.Sin((Phase * periods - delay) * MathF.Tau);

    /// <summary>Eases from 0 to 1 between two times of the clip, in seconds.</summary>
    public float Ramp(float from, float to) => Maths.SmoothStep(from, to, Time);

    public void Rotate(NameHash bone, float x, float y = 0, float z = 0) => Rotate(bone, Maths.Euler(x, y, z));

    public void Rotate(NameHash bone, Quaternion by)
    {
        if (_mixer.BoneIndex(bone, this) is var i and >= 0) Bones[i].Rotation *= by;
    }

    public void Translate(NameHash bone, float x, float y, float z)
    {
        if (_mixer.BoneIndex(bone, this) is var i and >= 0) Bones[i].Position += new Vector3(x, y, z);
    }

    public void Scale(NameHash bone, Vector3 by)
    {
        if (_mixer.BoneIndex(bone, this) is var i and >= 0) Bones[i].Scale *= by;
    }

    public void Scale(NameHash bone, float by) => Scale(bone, new Vector3(by));

    /// <summary>Writes a curve parameter of the controller.</summary>
    public void SetCurve(NameHash curve, float value)
    {
        if (_animator.CurveSlot(curve) is not (var i and >= 0)) return;
        Values[i] = value;
        IsCurveWritten[i] = true;
    }

    internal void Begin(AnimationClip clip, float phase)
    {
        Phase = phase;
        Time = phase * clip.Length;
        Velocity = default;
        TurnRate = 0;
        Array.Clear(IsBoneWritten);
        Array.Clear(IsCurveWritten);
    }
}
