/*
 * Follows both feet through grounding, lifting and landing, and marks the frame in which a lifted
 * foot passes the other. Update is meant to run once per frame: it feeds both LegInfo objects,
 * picks the swinging one and, on a pass, stamps _goodPoseFrame, from which IsGoodToTransit and
 * FootPose are worked out. Heights are world Y, while forward distances are taken in the root's
 * space, so the character's facing doesn't matter.
 */
namespace Game;

public enum FootPose { None, LeftFootUp, RightFootUp }

/// <summary>Finds the moments at which a walk can blend into a short step: when the lifted foot swings past the supporting one.</summary>
public sealed class FootPoseChecker(FullBodyIK body)
{
    /// <summary>
    /// Landing marks a swing that has been used: the foot is no candidate until it lifts again, so
    /// one lift gives one good pose.
    /// </summary>
    enum FootPoseState { Grounding, Lifting, Landing }

    readonly LegInfo _left = new(body.LeftFoot.Bone, body.Root), _right = new(body.RightFoot.Bone, body.Root);
    int _goodPoseFrame = -1;

    /// <summary>True in the frame of a good pose and in the next.</summary>
    public bool IsGoodToTransit => _goodPoseFrame > 0 && Clock.Frame - _goodPoseFrame < 2;
    public FootPose FootPose { get => IsGoodToTransit ? field : FootPose.None; private set; }

    public void Reset()
    {
        _left.Reset();
        _right.Reset();
    }

    public void Update()
    {
        _left.Update();
        _right.Update();
        if (FindSwingingLeg() is not { } swinging) return;

        var supporting = swinging == _left ? _right : _left;
        var hasPassed = swinging.IsBehindOnLift ? swinging.Forward >= supporting.Forward : swinging.Forward <= supporting.Forward;
        if (swinging.Height - supporting.Height <= 0.02f || !hasPassed) return;

        // The supporting foot may still count as lifted. Grounding it makes its next update take a
        // new lowest point.
        supporting.GroundLeg();
        swinging.State = FootPoseState.Landing;
        _goodPoseFrame = Clock.Frame;
        FootPose = swinging == _left ? FootPose.LeftFootUp : FootPose.RightFootUp;
    }

    /// <summary>
    /// With both feet lifted the higher one swings, if they differ by 7.5 cm: heights of 0.12 and
    /// 0.02 pick the first, 0.06 and 0.02 neither.
    /// </summary>
    LegInfo? FindSwingingLeg() => (_left.State == FootPoseState.Lifting, _right.State == FootPoseState.Lifting) switch
    {
        (true, false) => _left,
        (false, true) => _right,
        (true, true) when MathF.Abs(_left.Height - _right.Height) >= 0.075f => _left.Height > _right.Height ? _left : _right,
        _ => null,
    };

    /// <summary>Classifies one foot as grounded, lifted or landing from its recent motion.</summary>
    sealed class LegInfo(Transform foot, Transform root)
    {
        const int SampleCount = 6;
        const float LiftMetres = 0.05f;
        const float StillMetres = 0.005f;

        readonly Queue<float> _rises = new(SampleCount);
        Vector3 _lastPosition = foot.Position, _groundPosition = foot.Position;
        float? _lowest, _highest;

        public FootPoseState State { get; set; }
        public bool IsBehindOnLift { get; private set; }
        public float Height => foot.Position.Y;
        public float Forward => ForwardOf(foot.Position);

        public void Reset()
        {
            _lastPosition = _groundPosition = foot.Position;
            _rises.Clear();
            GroundLeg();
        }

        public void GroundLeg()
        {
            State = FootPoseState.Grounding;
            _lowest = null;
        }

        public void Update()
        {
            if (_rises.Count == SampleCount) _rises.Dequeue();
            _rises.Enqueue(Height - _lastPosition.Y);
            var rise = 0f;
            foreach (var sample in _rises) rise += sample;

            if (State == FootPoseState.Grounding) UpdateGrounded(rise);
            else UpdateLifted(rise);
            // Stored last, because the rise and the stillness test both compare with the previous
            // update.
            _lastPosition = foot.Position;
        }

        /// <summary>
        /// The ground position is converted with the root's present pose, so a planted foot shows
        /// no shift while the body moves over it.
        /// </summary>
        void UpdateGrounded(float rise)
        {
            if (_lowest == null || Height < _lowest)
            {
                _lowest = Height;
                _groundPosition = foot.Position;
            }
            else if (Height - _lowest > LiftMetres || (rise >= 0 && MathF.Abs(Forward - ForwardOf(_groundPosition)) > LiftMetres))
                LiftLeg();
        }

        /// <summary>
        /// A foot is grounded when it is still and more than 5 cm below its peak, so one held still
        /// at the top of its swing stays lifted.
        /// </summary>
        void UpdateLifted(float rise)
        {
            var isNewPeak = _highest == null || Height > _highest;
            if (isNewPeak) _highest = Height;

            var isStill = rise is <= 0 and >= -StillMetres && MathF.Abs(Forward - ForwardOf(_lastPosition)) < StillMetres;
            if (State == FootPoseState.Landing && (isNewPeak ? rise >= 0.02f : rise > LiftMetres)) LiftLeg();
            else if (isStill && _highest - Height > LiftMetres) GroundLeg();
        }

        void LiftLeg()
        {
            State = FootPoseState.Lifting;
            _highest = null;
            IsBehindOnLift = Forward <= 0;
        }

        float ForwardOf(Vector3 position) => root.PointToLocal(position).Z;
    }
}
