namespace Engine;

/// <summary>
/// Plays a controller's states on a set of bones. Every step writes the full pose of those bones and nothing else.
/// Deactivating the object resets the animator; disabling the component keeps its state, and it can then be stepped manually.
/// </summary>
[Runs(In = Phase.Animation)]
public sealed class Animator : Component
{
    readonly List<Transform> _bones = [];
    readonly List<BonePose> _restPose = [];
    readonly List<int> _consumedTriggers = [];
    AnimatorController? _controller;
    LayerPlayer[] _layers = [];
    float[] _values = [];
    PoseMixer? _mixer;
    Pose _root = Pose.Identity;
    bool _awake;

    /// <summary>Whether the clips' root motion moves the object.</summary>
    public bool ApplyRootMotion;
    public bool IsHumanoid;

    /// <summary>Changing it restarts every layer in its default state and resets all parameters.</summary>
    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            if (_controller == value) return;
            _controller = value;
            _controller?.LogErrorsOnce();
            _mixer = null;
            Rebind();
        }
    }

    public IReadOnlyList<Transform> Bones => _bones;
    public IReadOnlyList<AnimatorParameterInfo> Parameters => _controller?.Parameters ?? [];

    /// <summary>The object's world position after this step's root motion.</summary>
    public Vector3 RootPosition => _root.Position;
    public Quaternion RootRotation => _root.Rotation;

    public static int Hash(string name) => NameHash.Of(name);

    /// <summary>Creates a bone under <paramref name="parent"/> (default: this object). The given local pose is its rest pose.</summary>
    public Transform Bone(string name, Transform? parent = null, Vector3 at = default, Quaternion? rotation = null)
    {
        var bone = SceneObject.Create(name, null, parent ?? Transform).Transform;
        bone.LocalPosition = at;
        bone.LocalRotation = rotation ?? Quaternion.Identity;
        AddBone(bone);
        return bone;
    }

    public void AddBone(Transform bone)
    {
        _bones.Add(bone);
        _restPose.Add(BonePose.Of(bone));
        _mixer = null;
    }

    /// <summary>The current state of a layer. During a transition this is the state being left.</summary>
    public AnimatorStateInfo Current(int layer = 0) => Layer(layer)?.Current ?? default;
    public AnimatorStateInfo Next(int layer = 0) => Layer(layer)?.Next ?? default;
    public bool InTransition(int layer = 0) => Layer(layer)?.Transition != null;

    /// <summary>The state being entered during a transition, and otherwise the current one.</summary>
    public AnimatorStateInfo NextOrCurrent(int layer = 0) => InTransition(layer) ? Next(layer) : Current(layer);

    /// <summary>Total duration of the running transition, or 0.</summary>
    public float TransitionSeconds(int layer = 0) => Layer(layer)?.Transition?.Seconds ?? 0;

    public int LayerIndex(string name)
    {
        for (var i = 0; i < _layers.Length; i++)
            if (_layers[i].Layer.Name == name) return i;
        return -1;
    }

    public float GetLayerWeight(int layer) => Layer(layer)?.Weight ?? 0;
    public void SetLayerWeight(int layer, float weight) => Layer(layer)?.Weight = weight;

    /// <summary>Switches a layer to a state immediately, without a transition.</summary>
    public void Play(NameHash state, int layer = 0)
    {
        if (AcceptsInput) Layer(layer)?.Play(state);
    }

    public float GetFloat(NameHash name) => Slot(name) is var i and >= 0 ? _values[i] : 0;
    public int GetInt(NameHash name) => (int)GetFloat(name);
    public bool GetBool(NameHash name) => GetFloat(name) != 0;

    // Bool and trigger writes are interchangeable. Unknown names are ignored, because controllers differ in their parameters.
    public void SetFloat(NameHash name, float value)
    {
        if (Slot(name) is not (var i and >= 0) || !AcceptsInput || _controller!.Parameters[i].IsCurve) return;
        _values[i] = value;
        // A trigger that is set again in the step that consumed it (from OnEnter, say) must stay set.
        _consumedTriggers.Remove(i);
    }

    public void SetInt(NameHash name, int value) => SetFloat(name, value);
    public void SetBool(NameHash name, bool value) => SetFloat(name, value ? 1 : 0);

    /// <summary>The trigger stays set until a transition consumes it.</summary>
    public void SetTrigger(NameHash name) => SetFloat(name, 1);
    public void ResetTrigger(NameHash name) => SetFloat(name, 0);

    /// <summary>Resets to the default states, zeroes the parameters and recreates the state behaviours.</summary>
    public void Rebind()
    {
        foreach (var layer in _layers) layer.Destroy();
        _consumedTriggers.Clear();
        _values = new float[Parameters.Count];
        _layers = _controller == null ? [] : [.. _controller.Layers.Select((l, i) => new LayerPlayer(this, l, i))];
    }

    /// <summary>Advances the animator manually. A step of 0 seconds still evaluates transitions and writes the pose.</summary>
    public void Step(float seconds)
    {
        if (_controller != null)
            foreach (var (slot, followed, speed) in _controller.EasedParameters)
                _values[slot] = Maths.MoveTowards(_values[slot], GetFloat(followed), speed * seconds);
        var layers = _layers;
        foreach (var layer in layers) layer.Advance(seconds);
        foreach (var i in _consumedTriggers) _values[i] = 0;
        _consumedTriggers.Clear();
        // A callback may have swapped the controller or deactivated the object.
        if (layers != _layers || layers.Length == 0) return;

        Mix(seconds);
        foreach (var layer in layers) layer.StepBehaviours();
        UpdateRootMotion();
        foreach (var layer in layers) layer.NotifyRootMotion();
        if (layers == _layers) _mixer?.WriteBones();
    }

    protected override void Wake() => _awake = true;

    protected override void OnEnable()
    {
        if (_controller == null) return;
        Mix(0);
        _mixer!.WriteBones();
    }

    protected override void Step() => Step(Clock.Delta);

    protected override void OnDestroy()
    {
        foreach (var layer in _layers) layer.Destroy();
    }

    internal override void SwitchedOff()
    {
        base.SwitchedOff();
        if (!Object.Active && Object.IsAlive) Rebind();
    }

    internal int CurveSlot(NameHash name) => Slot(name) is var i and >= 0 && _controller!.Parameters[i].IsCurve ? i : -1;

    internal void ConsumeTrigger(NameHash trigger)
    {
        if (IsTrigger(trigger)) _consumedTriggers.Add(Slot(trigger));
    }

    internal bool IsTrigger(NameHash name) => Slot(name) is var i and >= 0 && _controller!.Parameters[i].Kind == ParameterKind.Trigger;

    internal void RaiseEvent(string name)
    {
        for (var i = 0; i < Object.Components.Count; i++)
            if (Object.Components[i] is IAnimationEventReceiver receiver) receiver.OnEvent(name);
    }

    bool AcceptsInput => !_awake || Object.Active;

    LayerPlayer? Layer(int layer) => (uint)layer < (uint)_layers.Length ? _layers[layer] : null;

    int Slot(NameHash name) => _controller?.SlotOf(name) ?? -1;

    void Mix(float seconds)
    {
        var mixer = _mixer ??= new PoseMixer(this, _bones, _restPose, _controller!);
        mixer.Begin();
        for (var i = 0; i < _layers.Length; i++)
        {
            mixer.BeginLayer(i);
            _layers[i].Mix(mixer);
            mixer.EndLayer(_layers[i].Weight, _layers[i].Layer.IsAdditive);
            if (i > 0) continue;
            var rotation = Transform.Rotation * Maths.Euler(0, mixer.TurnRate * seconds, 0);
            _root = new Pose(Transform.Position + rotation.Rotate(mixer.Velocity * seconds), rotation);
        }
        mixer.WriteCurves(_values, _controller!.Parameters);
    }

    void UpdateRootMotion()
    {
        var hasReceiver = false;
        for (var i = 0; i < Object.Components.Count; i++)
        {
            if (Object.Components[i] is not IRootMotionReceiver receiver) continue;
            hasReceiver = true;
            receiver.OnRootMotion();
        }
        if (ApplyRootMotion && !hasReceiver) Transform.Pose = _root;
    }
}
