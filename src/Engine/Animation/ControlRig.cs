namespace Engine;

/// <summary>One animated value of a <see cref="ControlRig"/>: Euler angles, a position or three weights.</summary>
public sealed record RigControl(string Name)
{
    public Vector3 Rest { get; init; }

    /// <summary>Multiplies the value when a pose is mirrored. Controls whose names differ only in "_L_" and "_R_" also swap.</summary>
    public Vector3 MirrorSigns { get; init; } = Vector3.One;

    /// <summary>Overlapping action: the control trails the key poses by this long.</summary>
    public float LagSeconds { get; init; }

    /// <summary>Exempt from anticipation and overshoot, which would make a planted foot slide.</summary>
    public bool IsExact { get; init; }
}

/// <summary>Reads or changes a rig's control values, indexed as <see cref="ControlRig.Add"/> returned.</summary>
public delegate void ControlPass(PoseWriter writer, Span<Vector3> controls);

/// <summary>
/// The controls that key poses set, and the solver that turns them into bone poses. Clips interpolate controls rather than bones, so a
/// foot placed by IK stays where it is between two keys.
/// </summary>
public sealed class ControlRig(ControlPass solver)
{
    readonly List<RigControl> _controls = [];

    public IReadOnlyList<RigControl> Controls => _controls;
    public KeyPose Rest => new(this, [.. _controls.Select(c => c.Rest)]);
    internal ControlPass Solver => solver;

    public int Add(RigControl control)
    {
        _controls.Add(control);
        return _controls.Count - 1;
    }

    /// <exception cref="ArgumentException">The rig has no such control.</exception>
    public int IndexOf(string name) => _controls.FindIndex(c => c.Name == name) is var index and >= 0
        ? index
        : throw new ArgumentException($"The rig has no bone or control \"{name}\".", nameof(name));

    internal int OppositeOf(int control) => _controls[control].Name is var name && name.Contains("_L_")
        ? IndexOf(name.Replace("_L_", "_R_"))
        : IndexOf(name.Replace("_R_", "_L_"));
}

/// <summary>An immutable set of values for all controls of a rig. Poses are derived from one another with <c>With</c>.</summary>
public sealed class KeyPose
{
    readonly Vector3[] _values;

    internal KeyPose(ControlRig rig, Vector3[] values)
    {
        Rig = rig;
        _values = values;
    }

    public ControlRig Rig { get; }
    public Vector3 this[int control] => _values[control];

    public KeyPose With(string control, float x, float y = 0, float z = 0) => With(Rig.IndexOf(control), x, y, z);

    public KeyPose With(int control, float x, float y = 0, float z = 0)
    {
        Vector3[] values = [.. _values];
        values[control] = new Vector3(x, y, z);
        return new KeyPose(Rig, values);
    }

    /// <summary>The pose part of the way to another.</summary>
    public KeyPose Towards(KeyPose other, float amount) => new(Rig, [.. _values.Select((v, i) => Vector3.Lerp(v, other[i], amount))]);

    public KeyPose Mirrored() => new(Rig, [.. Rig.Controls.Select((control, i) => _values[Rig.OppositeOf(i)] * control.MirrorSigns)]);
}
