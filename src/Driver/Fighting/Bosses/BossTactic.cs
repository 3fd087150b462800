namespace Driver;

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
    protected static Grabbable Fetters => Partner.Instance.Fetters.Grabbable;

    Func<bool> _isResting = null!;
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
        _isResting = Human.Senses.Cue(() => Boss.IsResting);
        Begin();
        return this;
    }

    /// <summary>Plays until the fight is won or lost, or the test is true between two moves. Returns whether it was won.</summary>
    public bool Fight(Func<bool>? until = null)
    {
        while (!IsWon && Human.IsAlive && Seconds < TimeoutSeconds && until?.Invoke() != true)
        {
            if (_isResting() && Partner.Instance.JoinHandCure.IsDue) Human.Cure();
            else Move();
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

    /// <summary>The horizontal distance from the player.</summary>
    protected static float DistanceTo(Vector3 point) => (point - Feet).Flat().Length();

    /// <summary>Walks to a point by the end of any shield wall in the way, since paths lead straight through those.</summary>
    protected bool WalkTo(Vector3 goal, Func<bool>? until = null, float seconds = 4)
    {
        const float ClearanceMetres = 1;
        if (PhysicsUtils.LinecastNonAlloc(Feet + Vector3.UnitY, goal + Vector3.UnitY, out var hit, Layers.Mask("ShieldGimmick"))
            && hit.Collider is BoxCollider { Transform: var wall } box)
        {
            var end = MathF.CopySign(box.Size.X / 2 + ClearanceMetres, wall.PointToLocal(goal).X);
            Human.WalkTo(wall.PointToWorld(wall.PointToLocal(Feet) with { X = end }), until, seconds);
        }
        return Human.WalkTo(goal, until, seconds);
    }

    /// <summary>Grabs an object with the magnet, and lets go of it near a point or once something there has taken it.</summary>
    /// <param name="from">The side to approach the object from; by default the player's.</param>
    /// <param name="isHasty">Lets go while the object still swings, as for a target that draws it in.</param>
    protected bool Carry(Grabbable load, Vector3 to, float toleranceMetres = 0.45f, Vector3? from = null, bool isHasty = false)
    {
        const float ReachMetres = 3.5f, SettledSpeed = 1;
        const int MaxSteps = 8;
        Vector3 Position() => load.Transform.Position;
        float Error() => (to - Position()).Flat().Length();
        bool IsPointed() => load.PointingCount > 0;
        bool IsSettled() => load._Rigidbody.Velocity.Length() < SettledSpeed;
        bool IsOver() => !load.IsBeingGrabbed || Error() < toleranceMetres && (isHasty || IsSettled());

        Human.DiscardSpirit();
        Human.LookAt(() => load.Object.GetInChildren<Collider>()!.Bounds.Center);
        WalkTo(Position().Flat() + ((from ?? Feet) - Position()).Flat().Normalized() * ReachMetres);
        if (!Human.WaitUntil(IsPointed, seconds: 1) && !WalkTo(Position(), IsPointed, seconds: 2)) return false;
        Human.SetTrigger(true);
        Human.Wait(1);
        var reach = DistanceTo(Position());
        Human.LookAt(() => to with { Y = MathF.Max(to.Y, Feet.Y + 1) });
        for (var i = 0; i < MaxSteps && !IsOver(); i++)
        {
            WalkTo(to + (Feet - to).Flat().Normalized() * reach, IsOver);
            Human.WaitUntil(IsOver, seconds: 1);
            if (IsSettled()) reach = DistanceTo(Position());
        }
        Human.SetTrigger(false);
        Human.Wait(0.5f);
        return Error() < 2 * toleranceMetres;
    }

    /// <summary>Fires a loaded launch pad, walking towards its drum if something is in the way. Returns whether it did.</summary>
    protected bool StrikeDrum(LaunchPad pad)
    {
        var drum = pad.Button.Get<Collider>()!;
        bool IsPointed() => pad.Button.PointingCount > 0;

        Human.LookAt(() => drum.Bounds.Center);
        if (!Human.WaitUntil(IsPointed, seconds: 1) && !WalkTo(drum.Transform.Position - Vector3.UnitZ * 3, IsPointed, seconds: 2))
            return false;
        Human.PullTrigger();
        return true;
    }
}
