namespace Content;

/// <summary>
/// How a <see cref="HumanPlayer"/> beats the boss of one map. Each boss map has a subclass with a parameterless constructor, which the
/// tests and the benchmarks find by its map.
/// </summary>
public abstract class BossTactic(MapRecipe map)
{
    const float TimeoutSeconds = 480;

    public MapRecipe Recipe => map;
    public BossBase Boss { get; private set; } = null!;
    public HumanPlayer Human { get; private set; } = null!;

    /// <summary>
    /// Whether the fight has been won. The death cut-scene counts too, for a boss that ends without losing its hit points.
    /// </summary>
    public bool IsWon => Boss.IsDead || Boss._DeathTimeline!.Object.ActiveSelf;

    /// <summary>The benchmarks measure the fight from here on.</summary>
    public virtual bool IsInLastPhase => Boss.HitPoint <= 1;

    /// <summary>Seconds from the battle's start to the end of the last move.</summary>
    public float Seconds { get; private set; }

    protected GameDriver Game { get; private set; } = null!;
    protected static Vector3 Feet => Player.Instance.Transform.Position;

    float _startTime;

    public static BossTactic For(MapRecipe map) =>
        typeof(BossTactic).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(BossTactic)) && !type.IsAbstract)
            .Select(type => (BossTactic)Activator.CreateInstance(type)!)
            .SingleOrDefault(tactic => tactic.Recipe.Id == map.Id)
        ?? throw new KeyNotFoundException($"{map.Id} has no boss tactic.");

    /// <summary>Joins a game that has entered the map, with the devices that it has now, and waits for the battle to start.</summary>
    public BossTactic Join(GameDriver game, uint seed = 1, bool skipsEntrance = true)
    {
        Game = game;
        Boss = game.The<BossBase>();
        var entrance = game.Object("Entrance").Get<EventSpot>()!;
        game.RunUntil(() => entrance.IsStarted).Step(frames: 3);
        if (skipsEntrance && entrance.IsRunning) entrance.SkipEvent();
        game.RunUntil(() => Boss.State != BossBase.BossState.Entry, seconds: 40).Arrive();
        _startTime = Clock.Now;
        Human = new HumanPlayer(game, seed);
        Begin();
        return this;
    }

    /// <summary>Plays until the fight is won or lost, or the test is true between two moves. Returns whether it was won.</summary>
    public bool Fight(Func<bool>? until = null)
    {
        while (!IsWon && Human.IsAlive && Seconds < TimeoutSeconds && until?.Invoke() != true)
        {
            Move();
            Human.Step();
            Seconds = Clock.Now - _startTime;
        }
        Human.Rest();
        return IsWon && Human.IsAlive;
    }

    /// <summary>Shoots the secret targets, each from the marker "SecretView" with its ID, if there is one.</summary>
    public virtual void FindSecrets()
    {
        // A far target is smaller than the aim error.
        const int Attempts = 20;
        foreach (var secret in Game.All<SecretPoint>())
            for (var i = 0; i < Attempts && !Map.Current!.ObtainedSecretPoints.Contains(secret.ID); i++)
            {
                if (Human.Spirit == null) Human.Charge(Human.Senses.Chargers.First(c => c.Object.Active).SpiritType);
                if (Game.TryObject($"SecretView{secret.ID}") is { } view) Human.WalkTo(view.Transform.Position);
                if (Human.Shoot(secret._MeshRoot!)) Human.Wait(1.2f);
            }
    }

    /// <summary>Called once as the battle starts: the place for cues and hazards.</summary>
    protected virtual void Begin() { }

    /// <summary>One move towards the win, such as fetching a spirit or waiting for an opening. Keep its waits to a few seconds.</summary>
    protected abstract void Move();

    /// <summary>Grabs an object with the magnet and puts it down on a point. The hand must hold no spirit.</summary>
    protected bool Carry(Grabbable grabbable, Vector3 to, float toleranceMetres = 0.45f)
    {
        const float CarryMetres = 3;
        Vector3 Position() => grabbable.Transform.Position;
        Vector3 Error() => (to - Position()).Flat();

        Human.LookAt(() => grabbable.Object.GetInChildren<Collider>()!.Bounds.Center);
        Human.WalkTo(Position() + (Feet - Position()).Flat().Normalized() * CarryMetres);
        if (!Human.WaitUntil(() => grabbable.PointingCount > 0, seconds: 2)) return false;
        Human.SetTrigger(true);
        Human.Wait(1.5f);
        Human.LookAt(() => to + Vector3.UnitY);
        for (var i = 0; i < 12 && grabbable.IsBeingGrabbed && Error().Length() > toleranceMetres; i++)
        {
            Human.WalkTo(to + (Feet - to).Flat().Normalized() * (Position() - Feet).Flat().Length(), seconds: 4);
            Human.Wait(0.7f);
        }
        Human.SetTrigger(false);
        Human.Wait(1);
        return Error().Length() < 2 * toleranceMetres;
    }
}
