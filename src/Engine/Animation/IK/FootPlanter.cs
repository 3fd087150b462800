namespace Engine;

/// <summary>
/// Foot locking for a <see cref="FullBodyIK"/>: a toe that touches the ground stays where it landed, however the root accelerates or is
/// turned by code. The error is dropped while the foot swings; a foot that is left behind takes a small step to catch up.
/// </summary>
public sealed class FootPlanter : Component
{
    /// <summary>If the animated toe moves farther than this in one frame, the character was teleported.</summary>
    const float TeleportMetres = 0.3f;
    const float StepSeconds = 0.22f, StepHeight = 0.035f;

    /// <summary>Half the length of the sole, and the distance from its middle to the toe joint.</summary>
    const float HalfSole = 0.1f, ToeOffset = 0.05f;

    /// <summary>How fast a foot that lands in a riser slips clear of it, in metres per second.</summary>
    const float SlipSpeed = 0.8f;

    /// <summary>The share of its offset that a swinging foot loses per frame.</summary>
    const float SwingRecovery = 0.18f;

    struct Foot
    {
        /// <summary>Horizontal, from the animated toe to the planted one.</summary>
        public Vector3 Offset;

        /// <summary>What the toe stands on, which may move, and the toe's position on it.</summary>
        public Transform? Ground;
        public Vector3 Anchor;

        /// <summary>The way that is left to a foothold clear of the risers before and behind it.</summary>
        public Vector3 Slip;
        public float StepLeft, StrainedSeconds;
    }

    public int LayerMask = 1;

    /// <summary>A toe lower than this above the root touches the ground.</summary>
    public float ContactHeight = 0.04f;

    /// <summary>A foot steps at once beyond the first offset, and beyond the second if it stays planted for the given time.</summary>
    public float MaxOffset = 0.2f, RestOffset = 0.03f, RestSeconds = 0.9f;

    /// <summary>Whether the animator's current state is one in which the feet are planted.</summary>
    public Func<bool> IsWanted = () => true;

    Foot _left, _right;

    public required Transform LeftToe { get; init; }
    public required Transform RightToe { get; init; }

    /// <summary>Gives the world offsets to add to the animated feet.</summary>
    internal void Plant(out Vector3 left, out Vector3 right)
    {
        var isWanted = IsWanted();
        left = Plant(ref _left, LeftToe.Position, isWanted, mayStep: _right.StepLeft <= 0);
        right = Plant(ref _right, RightToe.Position, isWanted, mayStep: _left.StepLeft <= 0);
    }

    Vector3 Plant(ref Foot foot, Vector3 toe, bool isWanted, bool mayStep)
    {
        if (Clock.Delta > 0)
        {
            foot.StepLeft -= Clock.Delta;
            if (isWanted && foot.StepLeft <= 0 && toe.Y - Transform.Position.Y < ContactHeight) Hold(ref foot, toe, mayStep);
            else Swing(ref foot);
        }
        return foot.Offset + Vector3.UnitY * (StepHeight * MathF.Sin(MathF.PI * Maths.Clamp01(foot.StepLeft / StepSeconds)));
    }

    static void Swing(ref Foot foot)
    {
        foot.Ground = null;
        foot.StrainedSeconds = 0;
        foot.Offset = Maths.MoveTowards(foot.Offset, Vector3.Zero, foot.Offset.Length() * SwingRecovery + 0.001f);
    }

    void Hold(ref Foot foot, Vector3 toe, bool mayStep)
    {
        if (foot.Ground.Alive() is not { } ground)
        {
            if (!FindGround(toe, out var hit))
            {
                Swing(ref foot);
                return;
            }
            foot.Ground = ground = hit.Collider!.Transform;
            foot.Anchor = ground.PointToLocal(toe + foot.Offset);
            foot.Slip = SlipFromRisers(toe + foot.Offset);
        }
        if (foot.Slip != Vector3.Zero)
        {
            var rest = Maths.MoveTowards(foot.Slip, Vector3.Zero, SlipSpeed * Clock.Delta);
            foot.Anchor = ground.PointToLocal(ground.PointToWorld(foot.Anchor) + foot.Slip - rest);
            foot.Slip = rest;
        }
        var offset = (ground.PointToWorld(foot.Anchor) - toe).Flat();
        if (Vector3.Distance(offset, foot.Offset) > TeleportMetres)
        {
            foot = default;
            return;
        }
        foot.Offset = offset;
        foot.StrainedSeconds = offset.Length() > RestOffset ? foot.StrainedSeconds + Clock.Delta : 0;
        if (offset.Length() > MaxOffset || (mayStep && foot.StrainedSeconds > RestSeconds)) foot.StepLeft = StepSeconds;
    }

    /// <summary>Finds the ground within half a metre below a point, or a step above it.</summary>
    bool FindGround(Vector3 point, out RayHit hit) =>
        Physics.Ray(point + Vector3.UnitY * 0.4f, -Vector3.UnitY, out hit, 0.9f, LayerMask);

    /// <summary>The way to a foothold where the sole touches neither the riser before it nor the one behind.</summary>
    Vector3 SlipFromRisers(Vector3 toe)
    {
        const float AboveGround = 0.05f;
        var forward = Transform.Forward;
        var sole = toe - forward * ToeOffset;
        if (!FindGround(sole, out var ground)) return Vector3.Zero;
        var from = ground.Point + Vector3.UnitY * AboveGround;
        return forward * (Overlap(-forward) - Overlap(forward));

        float Overlap(Vector3 direction) =>
            Physics.Ray(from, direction, out var riser, HalfSole, LayerMask) ? HalfSole - Vector3.Distance(riser.Point, from) : 0;
    }
}
