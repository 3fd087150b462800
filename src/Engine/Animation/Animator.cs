namespace Engine;

/// <summary>
/// Plays the states of a controller on the bones it was given. Every step writes the whole pose of these bones and of nothing else.
/// Switched off with its object it begins anew; as a disabled component it keeps its state and can be stepped by hand.
/// </summary>
[Runs(In = Phase.Animation)]
public sealed class Animator : Component
{
    readonly List<Transform> _bones = [];
    readonly List<BonePose> _rest = [];
    readonly List<int> _used = [];
    AnimatorController? _controller;
    LayerPlayer[] _layers = [];
    float[] _values = [];
    PoseMixer? _mixer;
    Pose _root = Pose.Identity;
    bool _awake;

    /// <summary>Whether the movement of the clips moves the character.</summary>
    public bool ApplyRootMotion;
    public bool IsHumanoid;

    /// <summary>A change begins the new one with its first states and all parameters at rest.</summary>
    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            if (_controller == value) return;
            _controller = value;
            _controller?.TellMistakes();
            _mixer = null;
            Rebind();
        }
    }

    public IReadOnlyList<Transform> Bones => _bones;
    public IReadOnlyList<AnimatorParameterInfo> Parameters => _controller?.Parameters ?? [];

    /// <summary>Where the clips want this object in this step, from where it stood when the step began.</summary>
    public Vector3 RootPosition => _root.Position;
    public Quaternion RootRotation => _root.Rotation;

    public static int Hash(string name) => NameHash.Of(name);

    /// <summary>Makes a bone below another one or, with none, below this object. Its present pose is its rest.</summary>
    public Transform Bone(string name, Transform? parent = null, Vector3 at = default, Quaternion? turned = null)
    {
        var bone = SceneObject.Create(name, null, parent ?? Transform).Transform;
        bone.LocalPosition = at;
        bone.LocalRotation = turned ?? Quaternion.Identity;
        AddBone(bone);
        return bone;
    }

    public void AddBone(Transform bone)
    {
        _bones.Add(bone);
        _rest.Add(BonePose.Of(bone));
        _mixer = null;
    }

    /// <summary>The state of a layer; on a way between two it is the one being left.</summary>
    public AnimatorStateInfo Current(int layer = 0) => Layer(layer)?.Current ?? default;
    public AnimatorStateInfo Next(int layer = 0) => Layer(layer)?.Next ?? default;
    public bool InTransition(int layer = 0) => Layer(layer)?.Way != null;

    /// <summary>How long the present way between two states takes in all.</summary>
    public float TransitionSeconds(int layer = 0) => Layer(layer)?.Way?.Seconds ?? 0;

    public int LayerIndex(string name) => Array.FindIndex(_layers, l => l.Layer.Name == name);
    public float GetLayerWeight(int layer) => Layer(layer)?.Weight ?? 0;
    public void SetLayerWeight(int layer, float weight)
    {
        if (Layer(layer) is { } it) it.Weight = weight;
    }

    /// <summary>Puts a layer into a state at once.</summary>
    public void Play(NameHash state, int layer = 0)
    {
        if (CanHear) Layer(layer)?.Play(state);
    }

    public float GetFloat(NameHash name) => Slot(name) is var i and >= 0 ? _values[i] : 0;
    public int GetInt(NameHash name) => (int)GetFloat(name);
    public bool GetBool(NameHash name) => GetFloat(name) != 0;

    // Bools and triggers may be written in each other's way, and unknown names are ignored: controllers differ in what they know.
    public void SetFloat(NameHash name, float value)
    {
        if (Slot(name) is not (var i and >= 0) || !CanHear || _controller!.Parameters[i].IsCurve) return;
        _values[i] = value;
        // Set again by whom its first use has called, a trigger counts once more.
        _used.Remove(i);
    }

    public void SetInt(NameHash name, int value) => SetFloat(name, value);
    public void SetBool(NameHash name, bool value) => SetFloat(name, value ? 1 : 0);

    /// <summary>Stays set until a way between two states uses it up.</summary>
    public void SetTrigger(NameHash name) => SetFloat(name, 1);
    public void ResetTrigger(NameHash name) => SetFloat(name, 0);

    /// <summary>Begins anew: first states, parameters at rest, fresh behaviours.</summary>
    public void Rebind()
    {
        foreach (var layer in _layers) layer.End();
        _used.Clear();
        _values = new float[Parameters.Count];
        _layers = _controller == null ? [] : [.. _controller.Layers.Select((l, i) => new LayerPlayer(this, l, i))];
    }

    /// <summary>Advances everything by hand; by 0 seconds it still follows the parameters and writes the pose.</summary>
    public void Step(float seconds)
    {
        var layers = _layers;
        foreach (var layer in layers) layer.Advance(seconds);
        foreach (var i in _used) _values[i] = 0;
        _used.Clear();
        // What is called on the way may give this animator another controller or switch it off.
        if (layers != _layers || layers.Length == 0) return;

        Mix(seconds);
        foreach (var layer in layers) layer.StepBehaviours();
        MoveRoot();
        foreach (var layer in layers) layer.MoveRoot();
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
        foreach (var layer in _layers) layer.End();
    }

    internal override void SwitchedOff()
    {
        base.SwitchedOff();
        if (!Object.Active && Object.IsAlive) Rebind();
    }

    internal int CurveSlot(NameHash name) => Slot(name) is var i and >= 0 && _controller!.Parameters[i].IsCurve ? i : -1;

    internal void UseUp(NameHash trigger)
    {
        if (IsTrigger(trigger)) _used.Add(Slot(trigger));
    }

    internal bool IsTrigger(NameHash name) => Slot(name) is var i and >= 0 && _controller!.Parameters[i].Kind == ParameterKind.Trigger;

    internal void Say(string name)
    {
        for (var i = 0; i < Object.Components.Count; i++)
            if (Object.Components[i] is IAnimationEventReceiver receiver) receiver.OnEvent(name);
    }

    bool CanHear => !_awake || Object.Active;

    LayerPlayer? Layer(int layer) => (uint)layer < (uint)_layers.Length ? _layers[layer] : null;

    int Slot(NameHash name) => _controller?.SlotOf(name) ?? -1;

    void Mix(float seconds)
    {
        var mixer = _mixer ??= new PoseMixer(this, _bones, _rest, _controller!);
        mixer.Begin();
        for (var i = 0; i < _layers.Length; i++)
        {
            mixer.BeginLayer(i);
            _layers[i].Mix(mixer);
            mixer.EndLayer(_layers[i].Weight);
            if (i > 0) continue;
            var rotation = Transform.Rotation * Maths.Euler(0, mixer.TurnRate * seconds, 0);
            _root = new Pose(Transform.Position + rotation.Rotate(mixer.Velocity * seconds), rotation);
        }
        mixer.Write(_values, _controller!.Parameters);
    }

    void MoveRoot()
    {
        var isLeftToOthers = false;
        for (var i = 0; i < Object.Components.Count; i++)
        {
            if (Object.Components[i] is not IRootMotionReceiver receiver) continue;
            isLeftToOthers = true;
            receiver.OnRootMotion();
        }
        if (ApplyRootMotion && !isLeftToOthers) Transform.Pose = _root;
    }
}
