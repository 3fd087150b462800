namespace Engine;

/// <summary>
/// Adapts the feet of a <see cref="FullBodyIK"/> to stairs and slopes. A foot stands on the ground under the middle of its sole, and one
/// that swings rises ahead of the next tread. The pelvis follows the lower foot like a damped spring.
/// </summary>
public sealed class Grounder : Component
{
    /// <summary>How far ahead a swinging foot looks for a riser. The limit in metres counts after a teleport.</summary>
    const float LookAheadSeconds = 0.06f, MaxLookAhead = 0.25f;

    /// <summary>Angular frequency of the pelvis's critically damped spring.</summary>
    const float PelvisFrequency = 9;

    /// <summary>How fast the pelvis sinks, in metres per second, until a leg that is too short reaches its foot's place.</summary>
    const float ReachDownSpeed = 0.6f;

    struct Foot
    {
        /// <summary>The height at which the foot is kept and that of the ground it moves to, in world space.</summary>
        public float Height, NextGround;
        public Vector3 LastPosition;
    }

    public float Weight = 1;
    public int LayerMask = 1;

    /// <summary>The largest height difference between the character's root and the ground under a foot, in metres.</summary>
    public float MaxStep = 0.35f;

    /// <summary>How fast a foot's height follows the ground, in metres per second.</summary>
    public float RiseSpeed = 3, SinkSpeed = 1.5f;

    /// <summary>From the ankle forwards to the middle of the sole.</summary>
    public float SoleOffset = 0.05f;

    Foot _left, _right;
    float _pelvis, _pelvisSpeed;

    float CurrentWeight => Enabled ? Weight : 0;

    /// <summary>False on flat ground once the pelvis has settled.</summary>
    internal bool IsNeeded => CurrentWeight > 0 || MathF.Abs(_pelvis) > 0.0005f;

    /// <summary>Call after moving the character's root up or down at once: the visible body then follows smoothly.</summary>
    public void Absorb(float rise) => _pelvis -= rise;

    /// <summary>Moves the animated foot poses onto the ground.</summary>
    internal void Ground(ref Pose left, ref Pose right)
    {
        Ground(ref left, ref _left);
        Ground(ref right, ref _right);
    }

    /// <summary>Advances the pelvis's vertical offset. It settles below the height from which both feet can be reached.</summary>
    internal float MovePelvis(float highest)
    {
        var target = (MathF.Min(_left.NextGround, _right.NextGround) - Transform.Position.Y) * CurrentWeight;
        var last = _pelvis;
        _pelvisSpeed += ((target - _pelvis) * PelvisFrequency - 2 * _pelvisSpeed) * PelvisFrequency * Clock.Delta;
        _pelvis += _pelvisSpeed * Clock.Delta;
        if (_pelvis <= highest) return _pelvis;
        _pelvisSpeed = MathF.Min(_pelvisSpeed, 0);
        return _pelvis = MathF.Max(highest, last - ReachDownSpeed * Clock.Delta);
    }

    protected override void OnEnable() => _left.Height = _right.Height = Transform.Position.Y;

    void Ground(ref Pose pose, ref Foot foot)
    {
        var rootHeight = Transform.Position.Y;
        if (Clock.Delta > 0)
        {
            var velocity = (pose.Position - foot.LastPosition).Flat() / Clock.Delta;
            var ahead = Maths.MoveTowards(Vector3.Zero, velocity * LookAheadSeconds, MaxLookAhead);
            foot.LastPosition = pose.Position;
            var sole = pose.Position + pose.Rotation.Forward().Flat().Normalized() * SoleOffset;
            foot.NextGround = HeightAt(sole + ahead);
            var ground = MathF.Max(HeightAt(sole), foot.NextGround);
            foot.Height = Maths.MoveTowards(foot.Height, ground, (ground > foot.Height ? RiseSpeed : SinkSpeed) * Clock.Delta);
        }
        foot.Height = Math.Clamp(foot.Height, rootHeight - MaxStep, rootHeight + MaxStep);
        pose = pose with { Position = pose.Position + Vector3.UnitY * ((foot.Height - rootHeight) * CurrentWeight) };

        float HeightAt(Vector3 position) =>
            Physics.Ray(position with { Y = rootHeight + MaxStep }, -Vector3.UnitY, out var hit, 2 * MaxStep, LayerMask)
                ? hit.Point.Y
                : rootHeight;
    }
}
