/*
 * Turns weighted clips into bone transforms and curve values. A pass runs Begin, then for each
 * layer BeginLayer, an Add per clip and EndLayer, and last WriteCurves and WriteBones. Add runs a
 * clip's formulas through the one shared PoseWriter, which calls back into BoneIndex, and sums the
 * results for the layer. EndLayer folds those sums into _pose and _values, which carry the result
 * from layer to layer, so layer order matters.
 */
namespace Engine;

/// <summary>
/// Blends the clips of all layers over the rest pose. A layer affects only the bones that its clips animate, in proportion to the clip
/// and layer weights.
/// </summary>
sealed class PoseMixer
{
    readonly List<Transform> _bones;
    readonly BonePose[] _rest, _pose, _sum;
    readonly float[] _weights, _values, _valueSum, _valueWeights;
    readonly Dictionary<int, int> _slots = [];
    readonly bool[][] _masks;
    readonly PoseWriter _writer;
    bool[] _mask = [];

    public PoseMixer(Animator animator, List<Transform> bones, List<BonePose> rest, AnimatorController controller)
    {
        Animator = animator;
        _bones = bones;
        _rest = [.. rest];
        _pose = new BonePose[bones.Count];
        _sum = new BonePose[bones.Count];
        _weights = new float[bones.Count];
        var values = controller.Parameters.Count;
        _values = new float[values];
        _valueSum = new float[values];
        _valueWeights = new float[values];
        // Of several bones with the same name, the first in the list takes the slot; the others
        // stay at rest.
        for (var i = 0; i < bones.Count; i++) _slots.TryAdd(NameHash.Of(bones[i].Object.Name), i);
        // A layer without listed bones affects the whole rig; otherwise a bone needs itself or an
        // ancestor on the list.
        _masks = [.. controller.Layers.Select(l => bones.Select(b => l.Bones.Count == 0 || IsBelow(b, l.Bones)).ToArray())];
        _writer = new PoseWriter(this, bones.Count, values);

        static bool IsBelow(Transform? bone, IReadOnlyList<string> names)
        {
            for (; bone != null; bone = bone.Parent)
                if (names.Contains(bone.Object.Name)) return true;
            return false;
        }
    }

    public Animator Animator { get; }

    /// <summary>Root motion: the weighted sum over the current layer's clips.</summary>
    public Vector3 Velocity { get; private set; }
    public float TurnRate { get; private set; }

    /// <summary>Returns a bone's index, or -1 if the rig lacks it. A clip's first access resets the bone to its rest pose.</summary>
    public int BoneIndex(NameHash bone, PoseWriter writer)
    {
        if (!_slots.TryGetValue(bone, out var i)) return -1;
        if (!writer.IsBoneWritten[i])
        {
            // PoseWriter.Begin clears only the flags, so Bones[i] still holds an earlier clip's
            // pose until this reset.
            writer.IsBoneWritten[i] = true;
            writer.Bones[i] = _rest[i];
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
        Array.Clear(_weights);
        Array.Clear(_valueSum);
        Array.Clear(_valueWeights);
    }

    public void Add(AnimationClip clip, float phase, float blendWeight)
    {
        _writer.Begin(clip, phase);
        clip.Pose(_writer);
        // Root motion and curves ignore the bone mask.
        Velocity += _writer.Velocity * blendWeight;
        TurnRate += _writer.TurnRate * blendWeight;
        for (var i = 0; i < _sum.Length; i++)
        {
            if (!_writer.IsBoneWritten[i] || !_mask[i]) continue;
            // q and -q are the same rotation but would cancel out in a sum, so each clip is
            // flipped towards the running sum, or the first one towards the pose below.
            Add(ref _sum[i], _writer.Bones[i], blendWeight, hemisphere: _weights[i] > 0 ? _sum[i].Rotation : _pose[i].Rotation);
            _weights[i] += blendWeight;
        }
        for (var i = 0; i < _values.Length; i++)
        {
            if (!_writer.IsCurveWritten[i]) continue;
            _valueSum[i] += _writer.Values[i] * blendWeight;
            _valueWeights[i] += blendWeight;
        }
    }

    public void EndLayer(float weight, bool isAdditive)
    {
        for (var i = 0; i < _sum.Length; i++)
        {
            if (_weights[i] <= 0) continue;
            var mixed = new BonePose();
            Add(ref mixed, _sum[i], weight, _sum[i].Rotation);
            // Fills up the weight the clips left over: at layer weight 0.8 and clip weights
            // totalling 0.25, the layer gives 0.2 and the base 0.8. An additive layer mixes with
            // the rest pose, so that only its offset from rest is added.
            Add(ref mixed, isAdditive ? _rest[i] : _pose[i], 1 - weight * _weights[i], _sum[i].Rotation);
            mixed.Rotation = mixed.Rotation.Normalized();
            _pose[i] = isAdditive ? WithOffset(_pose[i], _rest[i], mixed) : mixed;
        }
        // A curve that no clip wrote has zero sum and weight, and so keeps its value from the
        // layers below.
        for (var i = 0; i < _values.Length; i++) _values[i] = _valueSum[i] * weight + _values[i] * (1 - weight * _valueWeights[i]);
    }

    public void WriteCurves(float[] parameters, IReadOnlyList<AnimatorParameterInfo> infos)
    {
        // Slots follow the order of the controller's parameters. A curve that no layer wrote
        // becomes 0.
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

    /// <summary>
    /// Rotation applies the change from rest in the bone's local axes; if to equals from, the pose
    /// is unchanged.
    /// </summary>
    static BonePose WithOffset(in BonePose pose, in BonePose from, in BonePose to) => new()
    {
        Position = pose.Position + to.Position - from.Position,
        Rotation = pose.Rotation * from.Rotation.Inverse() * to.Rotation,
        Scale = pose.Scale + to.Scale - from.Scale,
    };

    static void Add(ref BonePose sum, in BonePose pose, float blendWeight, Quaternion hemisphere)
    {
        sum.Position += pose.Position * blendWeight;
        sum.Scale += pose.Scale * blendWeight;
        sum.Rotation += pose.Rotation * (Quaternion.Dot(hemisphere, pose.Rotation) < 0 ? -blendWeight : blendWeight);
    }
}
