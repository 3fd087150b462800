namespace Game;

/// <summary>Glides to a place, swaying a little, with dust and leaves on the way.</summary>
public sealed class FloatingIsland : Component
{
    public Animator?[] _GroundEffectAnimators = [], _LeafFallEffectAnimators = [];
    public SceneObject[] _EffectRoots = [];

    /// <summary>Seconds between its arrival and the end of the effects.</summary>
    public float _DeactivateDelayTime = 1;

    /// <summary>How high it sways, over time.</summary>
    public Curve _MoveShakeCurve = new(new Key(0, 0, 1, 1), new Key(0.5f, 0.2f), new Key(1, 0, -1, -1), new Key(1.5f, -0.2f), new Key(2, 0, 1, 1));

    Routine? _move;

    public bool IsMoving { get; private set; }

    public void MoveTo(Transform target, float moveTime, Easing.Type easingType)
    {
        _move?.Stop();
        _move = Run(Move(target.Position, moveTime, easingType));
    }

    public void SetGroundEffectActive(bool active) => SetActive(_GroundEffectAnimators, active);
    public void SetLeafFallEffectActive(bool active) => SetActive(_LeafFallEffectAnimators, active);

    public void SetEffectRootsActive(bool active)
    {
        foreach (var root in _EffectRoots) root.SetActive(active);
    }

    static void SetActive(Animator?[] animators, bool active)
    {
        foreach (var animator in animators) animator?.SetBool("Active", active);
    }

    IEnumerator<Wait> Move(Vector3 to, float moveTime, Easing.Type easingType)
    {
        IsMoving = true;
        SetEffectRootsActive(true);
        SetGroundEffectActive(true);
        SetLeafFallEffectActive(true);

        var from = Transform.Position;
        var cycle = _MoveShakeCurve.Keys.Length > 1 ? _MoveShakeCurve.Length : 0;
        float time = 0, height = 0;
        while (time < moveTime)
        {
            yield return Wait.Frame;
            time += Clock.Delta;
            height = HeightAt(time);
            Transform.Position = Easing.LerpByType(from, to, Maths.Clamp01(time / moveTime), easingType) + Vector3.UnitY * height;
        }
        // It sways on until it passes its goal, where it stays.
        while (height != 0 && time < moveTime + cycle)
        {
            yield return Wait.Frame;
            time += Clock.Delta;
            var next = HeightAt(time);
            height = next * height > 0 ? next : 0;
            Transform.Position = to + Vector3.UnitY * height;
        }
        Transform.Position = to;

        SetGroundEffectActive(false);
        SetLeafFallEffectActive(false);
        IsMoving = false;
        if (_DeactivateDelayTime > 0) yield return Wait.Seconds(_DeactivateDelayTime);
        SetEffectRootsActive(false);

        float HeightAt(float t) => cycle > 0 ? _MoveShakeCurve.At(t % cycle) : 0;
    }
}

/// <summary>Sends an island on its way and waits for its arrival. What is tied to it follows meanwhile.</summary>
public sealed class MoveFloatingIsland : FsmAction
{
    public Var<SceneObject?> FloatingIsland, ParentConstraintObject, Destination;
    public Var<float> MoveTime = 2;
    public Easing.Type EasingType;
    [Names(Named.Event)] public string? FinishEvent;

    FloatingIsland? _island;
    ParentConstraint? _constraint;

    public override void Enter()
    {
        _island = FloatingIsland.Value.Alive()?.Get<FloatingIsland>();
        if (_island == null)
        {
            FsmActionUtils.LogError(this, $"対象は浮島ではない： {FloatingIsland.Value?.Name}");
            return;
        }
        _constraint = ParentConstraintObject.Value.Alive()?.Get<ParentConstraint>();
        if (_constraint != null) _constraint.Enabled = true;
        else FsmActionUtils.Assert(ParentConstraintObject.Value == null, this, $"ParentConstraintではない： {ParentConstraintObject.Value?.Name}");

        if (MoveTime.Value > 0 && Destination.Value.Alive() is { } goal) _island.MoveTo(goal.Transform, MoveTime.Value, EasingType);
        else FsmActionUtils.LogError(this, $"移動時間 <= 0 ({MoveTime.Value})");
    }

    public override void Step()
    {
        if (_island is { IsMoving: false }) Finish(FinishEvent);
    }

    public override void Exit()
    {
        if (_constraint.Alive() is { } constraint) constraint.Enabled = false;
        _island = null;
        _constraint = null;
    }
}
