namespace Engine;

/// <summary>How a clip moves into a key pose.</summary>
public enum KeyEase
{
    Smooth,

    /// <summary>Accelerates all the way, like a fall.</summary>
    In,

    /// <summary>Starts at full speed, like an impact.</summary>
    Out,

    /// <summary>Draws back a little before it sets off.</summary>
    Anticipate,

    /// <summary>Passes the pose and settles back.</summary>
    Overshoot,
}

/// <summary>
/// Builds an animation clip from key poses.
/// <c>new KeyClip(Stand).To(Bowed, 0.5f, KeyEase.Anticipate).Event("Bowed").Hold(1).To(Stand, 0.6f).Once()</c>
/// </summary>
public sealed class KeyClip(KeyPose first)
{
    readonly record struct Keyframe(float Time, KeyPose Pose, KeyEase Ease);

    readonly List<Keyframe> _keys = [new(0, first, KeyEase.Smooth)];
    readonly List<(string Name, float Time)> _events = [];
    readonly List<ControlPass> _passes = [];

    float Length => _keys[^1].Time;

    public KeyClip To(KeyPose pose, float seconds, KeyEase ease = KeyEase.Smooth)
    {
        _keys.Add(new Keyframe(Length + seconds, pose, ease));
        return this;
    }

    public KeyClip Hold(float seconds) => To(_keys[^1].Pose, seconds);

    /// <summary>Raises an animation event when the latest key is reached.</summary>
    public KeyClip Event(string name)
    {
        _events.Add((name, Length));
        return this;
    }

    /// <summary>Adds procedural motion on top of the interpolated poses.</summary>
    public KeyClip With(ControlPass pass)
    {
        _passes.Add(pass);
        return this;
    }

    /// <summary>A copy with left and right swapped in every key. Procedural passes are not mirrored.</summary>
    public KeyClip Mirrored()
    {
        var mirrored = new KeyClip(_keys[0].Pose.Mirrored());
        mirrored._keys.AddRange(_keys.Skip(1).Select(key => key with { Pose = key.Pose.Mirrored() }));
        mirrored._events.AddRange(_events);
        mirrored._passes.AddRange(_passes);
        return mirrored;
    }

    public AnimationClip Once() => Build(loops: false);

    /// <summary>Closes the clip by returning to its first pose.</summary>
    public AnimationClip Loop(float returnSeconds) => To(_keys[0].Pose, returnSeconds).Build(loops: true).Looping();

    static float Evaluate(KeyEase ease, float t, bool isExact) => ease switch
    {
        KeyEase.In => t * t,
        KeyEase.Out => t * (2 - t),
        KeyEase.Anticipate when !isExact => 1 - Overshoot(1 - t),
        KeyEase.Overshoot when !isExact => Overshoot(t),
        _ => Maths.SmoothStep(t),
    };

    /// <summary>Peaks about 8 % past the end, and starts and ends at rest.</summary>
    static float Overshoot(float t) => Maths.SmoothStep(t) + 8 * t * t * t * (1 - t) * (1 - t);

    AnimationClip Build(bool loops)
    {
        var clip = new AnimationClip(Length, writer => Write(writer, loops));
        foreach (var (name, time) in _events) clip.WithEvent(name, time);
        return clip;
    }

    void Write(PoseWriter writer, bool loops)
    {
        var rig = _keys[0].Pose.Rig;
        Span<Vector3> values = stackalloc Vector3[rig.Controls.Count];
        for (var i = 0; i < values.Length; i++)
        {
            var control = rig.Controls[i];
            // In a clip that ends, lagging controls catch up so that the last pose is reached.
            var time = loops
                ? Maths.Repeat(writer.Time - control.LagSeconds, Length)
                : writer.Time - control.LagSeconds * Maths.Clamp01((Length - writer.Time) * 4);
            values[i] = Sample(i, time, control.IsExact);
        }
        foreach (var pass in _passes) pass(writer, values);
        rig.Solver(writer, values);
    }

    Vector3 Sample(int control, float time, bool isExact)
    {
        var next = 1;
        while (next < _keys.Count - 1 && _keys[next].Time < time) next++;
        Keyframe from = _keys[next - 1], to = _keys[next];
        var amount = Evaluate(to.Ease, Maths.InverseLerp(from.Time, to.Time, time), isExact);
        return Vector3.Lerp(from.Pose[control], to.Pose[control], amount);
    }
}
