namespace Driver;

/// <summary>What a scripted player believes about one object: how it looked a reaction time ago, extrapolated to now.</summary>
public sealed class Sighting(SceneObject target)
{
    readonly record struct Sample(bool IsActive, bool IsSensed, Vector3 Position);

    /// <summary>Anything faster has been teleported.</summary>
    const float MaxSpeed = 60;
    const float MemorySeconds = 6;

    readonly Queue<Sample> _pending = new();
    readonly Collider? _collider = target.Get<Collider>();
    Sample _last;
    float _forgetTime;

    public SceneObject Object => target;

    /// <summary>It has been seen or heard lately. Out of sight, it is believed to be where it was last sensed.</summary>
    public bool IsKnown { get; private set; }
    public bool IsSensed => _last.IsSensed;
    public Vector3 Position { get; private set; }
    public Vector3 Velocity { get; private set; }

    internal Vector3 TruePosition => _collider?.Bounds.Center ?? target.Transform.Position;

    internal void Record(bool isActive, bool isSensed)
    {
        _pending.Enqueue(new Sample(isActive, isSensed, isSensed ? TruePosition : default));
        if (_pending.Count * Clock.Step < HumanSenses.ReactionSeconds) return;

        var sample = _pending.Dequeue();
        var velocity = sample.IsSensed && _last.IsSensed ? (sample.Position - _last.Position) / Clock.Step : Vector3.Zero;
        Velocity = velocity.Length() < MaxSpeed ? velocity : Vector3.Zero;
        if (sample.IsSensed) Position = sample.Position + Velocity * HumanSenses.ReactionSeconds;
        if (sample.IsSensed || !sample.IsActive) _forgetTime = sample.IsSensed ? Clock.Now + MemorySeconds : 0;
        IsKnown = Clock.Now < _forgetTime;
        _last = sample;
    }
}

/// <summary>
/// A scripted player's eyes and ears. They report only what is on screen or within earshot, and only after a reaction time.
/// </summary>
public sealed class HumanSenses(GameDriver game)
{
    public const float ReactionSeconds = 0.3f;

    const float ScreenAspect = 16 / 9f;

    /// <summary>Bullets hum and mobs clatter; within these distances that is enough to place them.</summary>
    const float BulletEarshotMetres = 6, MobEarshotMetres = 10;

    /// <summary>Pools rarely grow, so the scene is searched for new objects only now and then.</summary>
    const int SearchIntervalFrames = 60;

    readonly Dictionary<SceneObject, Sighting> _sightings = [];
    readonly List<(Sighting Sighting, Func<bool> IsActive, float Earshot)> _watched = [];
    readonly List<(Func<bool> Test, Queue<bool> History)> _cues = [];
    int _frame;

    public List<(Mob Mob, Sighting Sighting)> Mobs { get; } = [];
    public List<(EnemyBullet Bullet, Sighting Sighting)> Bullets { get; } = [];
    public List<(EnemyBlastPoint Point, Sighting Sighting)> Blasts { get; } = [];
    public List<Charger> Chargers { get; private set; } = game.All<Charger>();

    public static Transform Eyes => Player.Instance.FaceTransform!;

    /// <summary>Whether no wall stands between the eyes and a point, which may lie on or in the given object.</summary>
    public static bool HasLineOfSight(Vector3 point, SceneObject? target = null, int blockers = 1) =>
        !PhysicsUtils.LinecastNonAlloc(Eyes.Position, point, out var hit, blockers, QueryTriggers.Ignore)
        || target != null && hit.Collider!.Transform.IsSelfOrDescendantOf(target.Transform);

    /// <summary>Starts to keep track of an object, if it isn't tracked yet.</summary>
    public Sighting Watch(SceneObject target, Func<bool>? isActive = null, float earshotMetres = 0)
    {
        if (_sightings.TryGetValue(target, out var sighting)) return sighting;
        _sightings[target] = sighting = new Sighting(target);
        _watched.Add((sighting, isActive ?? (() => true), earshotMetres));
        return sighting;
    }

    /// <summary>Returns the test as the player perceives it, a reaction time late. Use it for anything that is shown or sounded.</summary>
    public Func<bool> Cue(Func<bool> test)
    {
        var history = new Queue<bool>();
        _cues.Add((test, history));
        return () => history.Count * Clock.Step >= ReactionSeconds && history.Peek();
    }

    internal void Step()
    {
        if (_frame++ % SearchIntervalFrames == 0) Search();
        var view = Eyes.Object.GetInParents<Camera>() ?? game.The<Camera>();
        var frustum = view.Frustum(ScreenAspect);
        foreach (var (sighting, isActive, earshot) in _watched)
        {
            var isThere = sighting.Object is { IsAlive: true, Active: true } && isActive();
            sighting.Record(isThere, isThere && CanSense(sighting, frustum, earshot));
        }
        foreach (var (test, history) in _cues)
        {
            if (history.Count * Clock.Step >= ReactionSeconds) history.Dequeue();
            history.Enqueue(test());
        }
    }

    static bool CanSense(Sighting sighting, in Frustum frustum, float earshot)
    {
        var position = sighting.TruePosition;
        return Vector3.Distance(position, Eyes.Position) < earshot
            || frustum.Intersects(Bounds.FromCenterSize(position, Vector3.One)) && HasLineOfSight(position, sighting.Object);
    }

    void Search()
    {
        Chargers = game.All<Charger>();
        foreach (var mob in Unwatched<Mob>()) Mobs.Add((mob, Watch(mob.Object, () => mob.IsAlive, MobEarshotMetres)));
        foreach (var bullet in Unwatched<EnemyBullet>())
            Bullets.Add((bullet, Watch(bullet.Object, () => bullet.IsFlying, BulletEarshotMetres)));
        foreach (var point in Unwatched<EnemyBlastPoint>()) Blasts.Add((point, Watch(point.Object, earshotMetres: BulletEarshotMetres)));
    }

    IEnumerable<T> Unwatched<T>() where T : Component => game.All<T>().Where(c => !_sightings.ContainsKey(c.Object));
}
