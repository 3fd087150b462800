namespace Engine;

/// <summary>
/// Lays the clips of all layers over the rest pose of the bones. Each layer changes only what its clips move,
/// by as much as they and the layer weigh.
/// </summary>
sealed class PoseMixer
{
    readonly List<Transform> _bones;
    readonly BonePose[] _rest, _pose, _sum;
    readonly float[] _shares, _values, _valueSum, _valueShares;
    readonly Dictionary<int, int> _slots = [];
    readonly bool[][] _masks;
    readonly Posing _posing;
    bool[] _mask = [];

    public PoseMixer(Animator animator, List<Transform> bones, List<BonePose> rest, AnimatorController controller)
    {
        Animator = animator;
        _bones = bones;
        _rest = [.. rest];
        _pose = new BonePose[bones.Count];
        _sum = new BonePose[bones.Count];
        _shares = new float[bones.Count];
        var values = controller.Parameters.Count;
        _values = new float[values];
        _valueSum = new float[values];
        _valueShares = new float[values];
        for (var i = 0; i < bones.Count; i++) _slots.TryAdd(NameHash.Of(bones[i].Object.Name), i);
        _masks = [.. controller.Layers.Select(l => bones.Select(b => l.Bones.Count == 0 || IsBelow(b, l.Bones)).ToArray())];
        _posing = new Posing(this, bones.Count, values);

        static bool IsBelow(Transform? bone, IReadOnlyList<string> names)
        {
            for (; bone != null; bone = bone.Parent)
                if (names.Contains(bone.Object.Name)) return true;
            return false;
        }
    }

    public Animator Animator { get; }

    /// <summary>How the character itself moves, summed over the clips of the layer.</summary>
    public Vector3 Velocity { get; private set; }
    public float TurnRate { get; private set; }

    /// <summary>The slot of a bone that a formula is about to change, at rest until now; -1 when the rig has no such bone.</summary>
    public int Touch(NameHash bone, Posing posing)
    {
        if (!_slots.TryGetValue(bone, out var i)) return -1;
        if (!posing.Moved[i])
        {
            posing.Moved[i] = true;
            posing.Bones[i] = _rest[i];
        }
        return i;
    }

    public void Begin()
    {
        _rest.CopyTo(_pose, 0);
        Array.Clear(_values);
    }

    public void BeginLayer(int layer)
    {
        _mask = _masks[layer];
        Velocity = default;
        TurnRate = 0;
        Array.Clear(_sum);
        Array.Clear(_shares);
        Array.Clear(_valueSum);
        Array.Clear(_valueShares);
    }

    public void Add(AnimationClip clip, float phase, float share)
    {
        _posing.Begin(clip, phase);
        clip.Pose(_posing);
        Velocity += _posing.Velocity * share;
        TurnRate += _posing.TurnRate * share;
        for (var i = 0; i < _sum.Length; i++)
        {
            if (!_posing.Moved[i] || !_mask[i]) continue;
            Add(ref _sum[i], _posing.Bones[i], share, near: _shares[i] > 0 ? _sum[i].Rotation : _pose[i].Rotation);
            _shares[i] += share;
        }
        for (var i = 0; i < _values.Length; i++)
        {
            if (!_posing.Driven[i]) continue;
            _valueSum[i] += _posing.Values[i] * share;
            _valueShares[i] += share;
        }
    }

    public void EndLayer(float weight)
    {
        for (var i = 0; i < _sum.Length; i++)
        {
            if (_shares[i] <= 0) continue;
            var mixed = new BonePose();
            Add(ref mixed, _sum[i], weight, _sum[i].Rotation);
            Add(ref mixed, _pose[i], 1 - weight * _shares[i], _sum[i].Rotation);
            mixed.Rotation = mixed.Rotation.Normal();
            _pose[i] = mixed;
        }
        for (var i = 0; i < _values.Length; i++) _values[i] = _valueSum[i] * weight + _values[i] * (1 - weight * _valueShares[i]);
    }

    public void Write(float[] parameters, IReadOnlyList<AnimatorParameterInfo> infos)
    {
        for (var i = 0; i < _values.Length; i++)
            if (infos[i].IsCurve) parameters[i] = _values[i];
    }

    public void WriteBones()
    {
        for (var i = 0; i < _pose.Length; i++)
        {
            if (!_bones[i].IsAlive) continue;
            _bones[i].LocalPosition = _pose[i].Position;
            _bones[i].LocalRotation = _pose[i].Rotation;
            _bones[i].LocalScale = _pose[i].Scale;
        }
    }

    static void Add(ref BonePose sum, in BonePose pose, float share, Quaternion near)
    {
        sum.Position += pose.Position * share;
        sum.Scale += pose.Scale * share;
        sum.Rotation += pose.Rotation * (Quaternion.Dot(near, pose.Rotation) < 0 ? -share : share);
    }
}
