namespace Game;

/// <summary>An island that glides to a target with a vertical wobble, trailing dust and leaves.</summary>
public sealed class FloatingIsland : Component
{
    /// <summary>A smaller wobble offset counts as docked.</summary>
    const float DockToleranceMetres = 0.001f;

    public Animator?[] _GroundEffectAnimators = [], _LeafFallEffectAnimators = [];
    public SceneObject[] _EffectRoots = [];

    /// <summary>Seconds from arrival until the effects are deactivated.</summary>
    public float _DeactivateDelayTime = 1;

    /// <summary>The wobble: height offset in metres over time in seconds, looped.</summary>
    public Curve _MoveShakeCurve = new(
        new Key(0, 0, 1, 1), new Key(0.5f, 0.2f), new Key(1, 0, -1, -1), new Key(1.5f, -0.2f), new Key(2, 0, 1, 1));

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
            // Clamped: overshooting a zero of the wobble by part of a frame would add half a cycle.
            time = MathF.Min(time + Clock.Delta, moveTime);
            height = HeightAt(time);
            Transform.Position = Easing.LerpByType(from, to, time / moveTime, easingType) + Vector3.UnitY * height;
        }
        // Finish the wobble: stop at its next zero crossing, so that the island docks without a jump.
        while (MathF.Abs(height) >= DockToleranceMetres && time < moveTime + cycle)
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

/// <summary>Moves a floating island and waits until it arrives. An optional parent constraint is enabled during the move.</summary>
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
        else
        {
            var constrained = ParentConstraintObject.Value;
            FsmActionUtils.Assert(constrained == null, this, $"ParentConstraintではない： {constrained?.Name}");
        }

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
