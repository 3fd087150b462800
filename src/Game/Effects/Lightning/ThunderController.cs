namespace Game.Effect;

/// <summary>One thunderbolt: a mesh stretched between two points, and a head that travels along it and reports its arrival.</summary>
public sealed class ThunderController : Component
{
    /// <summary>Bolts shorter than this travel proportionally less long.</summary>
    const float FullLengthMetres = 60;

    /// <summary>Its mesh is one metre long, along z.</summary>
    public MeshRenderer _ThunderMeshRenderer = null!;
    public SceneObject _ThunderHeadEffectObject = null!;

    /// <summary>Receives the trigger "Start".</summary>
    public Animator _ThunderAnimator = null!;

    /// <summary>Travel time of a full-length bolt, in seconds.</summary>
    public float _ReachEndInTimeScalar = 1 / 3f;

    Action<Vector3>? _hitCallback;
    Vector3 _start, _end;
    float _timeLeft, _travelTime;

    public bool ReachedEnd { get; private set; } = true;

    /// <summary>Replaces a bolt in flight. The callback gets the end point on arrival, or at once if the bolt has no length.</summary>
    public void StartEffect(Vector3 start, Vector3 end, Action<Vector3>? hitCallback)
    {
        var length = Vector3.Distance(start, end);
        if (Maths.Approximately(length * length, 0))
        {
            if (hitCallback == null) return;
            AbortEffect();
            hitCallback(end);
            return;
        }

        var direction = (end - start) / length;
        var lengthScalar = MathF.Max(1, FullLengthMetres / length);
        _hitCallback = hitCallback;
        _start = start;
        _end = end;
        _timeLeft = _travelTime = _ReachEndInTimeScalar / lengthScalar;
        ReachedEnd = false;

        _ThunderHeadEffectObject.Transform.Position = start;
        _ThunderHeadEffectObject.SetActive(true);
        _ThunderMeshRenderer.Transform.SetPose(start, Maths.LookRotation(direction));
        _ThunderMeshRenderer.Transform.SetLocalScaleZ(length);
        _ThunderMeshRenderer.Values.Set("ThunderDir", new Vector4(direction, 0));
        _ThunderMeshRenderer.Values.Set("MeshScale", length);
        _ThunderMeshRenderer.Values.Set("ThunderLengthScalar", lengthScalar);
        _ThunderAnimator.SetTrigger("Start");
    }

    /// <summary>Ends the travel without the callback. The mesh finishes its animation.</summary>
    public void AbortEffect()
    {
        ReachedEnd = true;
        _hitCallback = null;
        _ThunderHeadEffectObject.SetActive(false);
    }

    protected override void Step()
    {
        if (ReachedEnd) return;
        if (_timeLeft > 0)
        {
            _ThunderHeadEffectObject.Transform.Position = Maths.Lerp(_end, _start, _timeLeft / MathF.Max(_travelTime, 0.0001f));
            _timeLeft -= Clock.Delta;
            return;
        }
        // The callback comes last, because it may start the next bolt.
        var callback = _hitCallback;
        AbortEffect();
        callback?.Invoke(_end);
    }
}
