namespace Game;

/// <summary>
/// Keeps cloth from flying about: drops its weight when a watched bone jumps, and blends it back once the bones are calm.
/// </summary>
public sealed class ClothController : Component
{
    /// <summary>Before or after the cloth's simulation step.</summary>
    public enum CheckTiming { PreUpdate, PostUpdate }

    public sealed class BoneInfo(Transform bone)
    {
        public readonly Transform Bone = bone;
        public Vector3 BeforePosition, BeforeVelocity;
        public Quaternion BeforeRotation = Quaternion.Identity;
    }

    public bool _IsActive = true;
    public Cloth? _Cloth;
    public BoneInfo[] _Bones = [];

    /// <summary>Metres and degrees per check.</summary>
    public float _MoveSpeedThreshold = 0.3f, _RotationSpeedThreshold = 30;

    /// <summary>A movement of at least this length counts as a jump if it reverses the one before.</summary>
    public float _InverseMoveSpeedThreshold = 0.1f;
    public float _VelocityDotThreshold = -0.3f;

    /// <summary>Calm checks to wait before blending back.</summary>
    public int _CheckCount = 1;
    public float _RevertWeightBlendTime = 0.2f;

    CheckTiming _timing;
    float _defaultWeight;
    int _calmChecks;
    bool _isWeightDisabled, _revertsTiming, _isDisableRequested;

    public void RequestDisableWeights(CheckTiming timing, bool revertTiming)
    {
        if (!_IsActive) return;
        _timing = timing;
        _revertsTiming = revertTiming;
        _isDisableRequested = true;
    }

    protected override void Start()
    {
        _IsActive &= _Cloth != null;
        if (_Cloth is not { } cloth || !_IsActive) return;

        _defaultWeight = cloth.BlendWeight;
        cloth.PreUpdate += () => CheckUpdate(cloth, CheckTiming.PreUpdate);
        cloth.PostUpdate += () => CheckUpdate(cloth, CheckTiming.PostUpdate);
    }

    void CheckUpdate(Cloth cloth, CheckTiming timing)
    {
        if (!_IsActive || timing != _timing) return;

        var hasJumped = false;
        foreach (var bone in _Bones) hasJumped |= Track(bone) && !_isWeightDisabled;
        if (hasJumped || _isDisableRequested)
        {
            cloth.BlendWeight = 0;
            _calmChecks = 0;
            _isWeightDisabled = true;
            _isDisableRequested = false;
        }
        else if (_calmChecks < _CheckCount)
        {
            _calmChecks++;
            _isWeightDisabled = true;
        }
        else BlendBack(cloth);
    }

    void BlendBack(Cloth cloth)
    {
        var share = _RevertWeightBlendTime > 0 ? Clock.Delta / _RevertWeightBlendTime : 1;
        cloth.BlendWeight = Maths.MoveTowards(cloth.BlendWeight, _defaultWeight, _defaultWeight * share);
        if (_isWeightDisabled && _revertsTiming) _timing = CheckTiming.PreUpdate;
        _isWeightDisabled = false;
    }

    /// <summary>Records the bone's pose and returns whether it has jumped since the last check.</summary>
    bool Track(BoneInfo info)
    {
        var (position, rotation) = info.Bone.Pose;
        var delta = position - info.BeforePosition;
        var reverses = Vector3.Dot(delta.Normalized(), info.BeforeVelocity.Normalized()) <= _VelocityDotThreshold;
        var hasJumped = delta.Length() >= _MoveSpeedThreshold || (reverses && delta.Length() >= _InverseMoveSpeedThreshold)
            || Maths.Angle(info.BeforeRotation, rotation) >= _RotationSpeedThreshold;
        info.BeforePosition = position;
        info.BeforeVelocity = delta;
        info.BeforeRotation = rotation;
        return hasJumped;
    }
}
