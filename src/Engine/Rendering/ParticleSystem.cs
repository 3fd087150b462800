namespace Engine;

/// <summary>One particle. It dies when its remaining life reaches 0.</summary>
public struct Particle
{
    public Vector3 Position, Velocity;

    /// <summary>Remaining and total lifetime in seconds.</summary>
    public float RemainingLife, Life;
    public float Size, Angle, Spin;
    public Color Color;
}

public enum EmitterShape { Point, Sphere, Ring, Box, Cone }

/// <summary>A CPU particle emitter. Vector2 settings are (min, max) ranges. Systems on child objects play and stop with it.</summary>
[Runs(In = Phase.Particles)]
public sealed partial class ParticleSystem : Renderer
{
    public int Capacity = 100;

    /// <summary>Seconds of emission; without <see cref="Loops"/> it then stops by itself.</summary>
    public float Duration = 5;
    public bool Loops = true;
    public bool PlaysOnEnable = true;

    /// <summary>Particles per second; <see cref="Burst"/> more are emitted at the start of each cycle.</summary>
    public float Rate = 10;
    public int Burst;

    public EmitterShape Shape = EmitterShape.Cone;

    /// <summary>Half extents of the shape. A cone opens by <see cref="ConeAngle"/> degrees from the forward axis.</summary>
    public Vector3 Extent = new(0.1f);
    public float ConeAngle = 25;

    public Vector2 Life = new(1, 1), Speed = new(1, 1), Size = new(0.1f, 0.1f), Spin;
    public float SizeFactor = 1;
    public Color Color = Color.White;
    public Curve? SizeOverLife;
    public Gradient? ColorOverLife;

    /// <summary>Constant acceleration; <see cref="Drag"/> is the fraction of speed lost per second.</summary>
    public Vector3 Force;
    public float Drag;

    /// <summary>Whether particles are simulated in world space, and so stay behind when the object moves.</summary>
    public bool WorldSpace = true;

    /// <summary>Stretches particles along their velocity by this many seconds of travel.</summary>
    public float Stretch;

    /// <summary>If set, drawn for each particle instead of a billboard.</summary>
    public Mesh? Mesh;

    /// <summary>If set, particles spawn on this renderer's surface instead of in the shape.</summary>
    public Renderer? Surface;

    /// <summary>Raised when emission has ended and the last particle has died.</summary>
    public event Action? Stopped;

    readonly List<ParticleSystem> _systems = [];
    Particle[] _particles = [];
    float _time, _pendingEmission;
    bool _isBurstDue;

    public ParticleSystem() => CastsShadow = false;

    /// <summary>True from the start of emission until the last particle has died.</summary>
    public bool IsPlaying { get; private set; }

    public bool IsEmitting { get; private set; }

    /// <summary>The live particles, which callers may modify.</summary>
    public Span<Particle> LiveParticles => _particles.AsSpan(0, Count);
    public int Count { get; private set; }

    public override Bounds WorldBounds
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (ref readonly var p in LiveParticles) bounds = bounds.With(p.Position);
            if (bounds.IsEmpty) return Bounds.FromCenterSize(Transform.Position, Vector3.Zero);
            return (WorldSpace ? bounds : bounds.Transformed(Transform.Matrix)).Expanded(Size.Y * SizeFactor);
        }
    }

    public void Play()
    {
        foreach (var child in Systems()) child.Begin();
    }

    /// <summary>Stops emitting; live particles play out.</summary>
    public void StopEmitting()
    {
        foreach (var child in Systems()) child.IsEmitting = false;
    }

    /// <summary>Removes all particles and stops at once, without raising <see cref="Stopped"/>.</summary>
    public void Clear()
    {
        foreach (var child in Systems())
        {
            child.IsEmitting = child._isBurstDue = child.IsPlaying = false;
            child.Count = 0;
        }
    }

    /// <summary>Sets the number of live particles; added ones are uninitialised.</summary>
    public void SetCount(int count)
    {
        if (_particles.Length != Capacity) Array.Resize(ref _particles, Capacity);
        Count = Math.Clamp(count, 0, Capacity);
    }

    public void Emit(int count)
    {
        IsPlaying |= count > 0;
        for (var i = 0; i < count && Count < Capacity; i++)
        {
            SetCount(Count + 1);
            _particles[Count - 1] = Spawn();
        }
    }

    /// <summary>Simulates this system only, not its children.</summary>
    public void Advance(float seconds)
    {
        if (!IsPlaying) return;
        Simulate(seconds);
        if (_isBurstDue)
        {
            _isBurstDue = false;
            Emit(Burst);
        }
        if (IsEmitting) EmitFor(seconds);
        if (IsEmitting || Count > 0) return;
        IsPlaying = false;
        Stopped?.Invoke();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (PlaysOnEnable) Begin();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        IsEmitting = _isBurstDue = IsPlaying = false;
        Count = 0;
    }

    protected override void Step() => Advance(Clock.Delta);

    /// <summary>This system and those below it, in a reused list.</summary>
    List<ParticleSystem> Systems()
    {
        _systems.Clear();
        return Object.GetAll(inactive: true, _systems);
    }

    void Begin()
    {
        if (IsEmitting) return;
        IsEmitting = true;
        IsPlaying = true;
        _time = 0;
        _pendingEmission = 0;
        // Not at once, since a pooled effect is often moved into place after its activation.
        _isBurstDue = true;
    }

    void EmitFor(float seconds)
    {
        _pendingEmission += Rate * seconds;
        var whole = (int)_pendingEmission;
        _pendingEmission -= whole;
        Emit(whole);

        _time += seconds;
        if (_time < Duration) return;
        if (Loops) Emit(Burst);
        else IsEmitting = false;
        _time -= Duration;
    }

    void Simulate(float seconds)
    {
        var damping = MathF.Max(1 - Drag * seconds, 0);
        for (var i = 0; i < Count; i++)
        {
            ref var p = ref _particles[i];
            p.RemainingLife -= seconds;
            if (p.RemainingLife <= 0)
            {
                _particles[i--] = _particles[--Count];
                continue;
            }
            p.Velocity = (p.Velocity + Force * seconds) * damping;
            p.Position += p.Velocity * seconds;
            p.Angle += p.Spin * seconds;
        }
    }
}
