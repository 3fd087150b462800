using static Game.Spirit;

namespace Driver;

/// <summary>
/// A scripted fighter with a human's limits: it reacts after 0.3 s, turns at most 360° a second, aims about 1° off, and acts only on what
/// it could see or hear. It dodges during all its actions, each of which runs the game until it is done. It plays with the devices and the
/// move mode that the game has at its creation, so call <see cref="GameDriver.UseDesktopControls"/> first for mouse and keyboard.
/// <code>
/// var human = new HumanPlayer(game);
/// var isOpen = human.Senses.Cue(() => core.IsOpen);
/// human.Charge(SpiritType.Fire, isStrong: true);
/// human.WaitUntil(isOpen, seconds: 30, watching: core.Object);
/// human.Shoot(core.Object);
/// </code>
/// </summary>
public sealed class HumanPlayer
{
    const float MaxDegreesPerSecond = 360;

    /// <summary>Proportional gain of the aiming, per second.</summary>
    const float AimGain = 14;

    /// <summary>The aim strays by up to this much on each axis, which is about 1° in all, and differently every so often.</summary>
    const float AimErrorDegrees = 1.25f, AimErrorSeconds = 0.4f;
    const float OnTargetDegrees = 1.5f;

    const float SpiritSpeed = 16;
    const float MaxShotMetres = 16, MinShotMetres = 5, MaxChargeMetres = 25;
    const float ArrivalMetres = 0.3f, MaxWarpMetres = 5, DodgeWarpMetres = 4;
    const float SearchDegreesPerSecond = 140, SearchSeconds = 3;

    /// <summary>The turns and changes of length with which a warp is aimed, in order, until it finds ground.</summary>
    static readonly (float Yaw, float Scale)[] WarpCorrections = [(0, 1), (15, 1), (-15, 1), (0, 0.5f), (50, 0.7f), (-50, 0.7f), (120, 1)];

    readonly GameDriver _game;
    readonly FighterInput _input;
    readonly VisualRng _random;
    readonly NavPath _path = new();
    readonly int _shotBlockers = Layers.Mask("Default", "Pointable", "Partner");
    Func<Vector3>? _aimPoint;
    Vector3? _goal;
    Vector2 _aimError;
    float _nextAimErrorTime;
    bool _isWarping;

    /// <summary>How near a mob must be for a shot. Halved by each miss, since a mob on the move is hard to hit from afar.</summary>
    float _shotRange = MaxShotMetres;

    public HumanPlayer(GameDriver game, uint seed = 1)
    {
        _game = game;
        _input = FighterInput.For(game);
        _random = new VisualRng(seed);
        Senses = new HumanSenses(game);
        Evasion = new Evasion(Senses);
    }

    public HumanSenses Senses { get; }
    public Evasion Evasion { get; }
    public bool IsDodging { get; set; } = true;

    /// <summary>How long it thinks before it goes for the next mob.</summary>
    public float HesitationSeconds { get; init; }
    public bool IsAlive => _game.Health.IsAlive();
    public Spirit? Spirit => Hand.HoldSpirit;

    /// <summary>The lowest health so far, as a measure of how close the fight was.</summary>
    public float LowestHealth { get; private set; } = float.PositiveInfinity;

    public static bool Warps => Player.Instance.MoveMode == PlayerOptions.MoveMode.WarpMove;

    static HandDevice Hand => Player.Instance.RightHandDevice;
    static Transform Eyes => HumanSenses.Eyes;
    static Vector3 Feet => Player.Instance.Transform.Position;

    /// <summary>Keeps turning towards a point, until told otherwise.</summary>
    public void LookAt(Func<Vector3>? point) => _aimPoint = point;

    public void Wait(float seconds) => WaitUntil(static () => false, seconds);

    /// <summary>Returns false if the time runs out or the player dies first.</summary>
    public bool WaitUntil(Func<bool> test, float seconds, SceneObject? watching = null)
    {
        if (watching != null) LookAt(Expected(Senses.Watch(watching)));
        for (var left = seconds; !test(); left -= Clock.Step)
        {
            if (left <= 0 || !IsAlive) return false;
            if (Warps && IsDodging && !_isWarping && Evasion.Direction() is var escape && escape != Vector3.Zero)
            {
                var start = Clock.Now;
                WarpAlong(ShortOfEdge(escape * DodgeWarpMetres));
                left -= Clock.Now - start;
            }
            Step();
        }
        return true;
    }

    /// <summary>Follows the navigation mesh to a point, or until the test is true, without turning away from what it looks at.</summary>
    public bool WalkTo(Vector3 goal, Func<bool>? until = null, float seconds = 15)
    {
        bool IsDone() => until?.Invoke() == true || (goal - Feet).Flat().Length() < (Warps ? 2 : 1) * ArrivalMetres;

        if (Warps)
        {
            for (var end = Clock.Now + seconds; !IsDone() && IsAlive && Clock.Now < end;) WarpAlong(NextCorner(goal) - Feet);
            return IsDone();
        }
        _goal = goal;
        var hasArrived = WaitUntil(IsDone, seconds);
        _goal = null;
        return hasArrived;
    }

    /// <summary>
    /// Gets a spirit from the nearest chargers of its element, walking if none is in sight. Returns whether it holds one.
    /// </summary>
    public bool Charge(SpiritType element, bool isStrong = false, float seconds = 12)
    {
        bool IsHeld() => Spirit is { } held && held.Type == element && (held.IsLevelUp || !isStrong);

        for (var end = Clock.Now + seconds; !IsHeld() && IsAlive && Clock.Now < end;)
        {
            if (NearestCharger(element) is not { } charger)
            {
                Wait(HumanSenses.ReactionSeconds);
                continue;
            }
            LookAt(() => charger.Lv1Collider!.Bounds.Center);
            if (!IsInReach(charger)) WalkTo(charger.Transform.Position, () => IsInReach(charger), seconds: 3);
            else if (WaitUntil(() => Hand.Pointer.CurrentPointable == charger, seconds: 2)) PullTrigger();
            else Sidestep();
        }
        return IsHeld();
    }

    /// <summary>Shoots the held spirit at an object, leading it if it moves. Returns false if there was no chance in time.</summary>
    public bool Shoot(SceneObject target, float seconds = 4)
    {
        var seen = Senses.Watch(target);
        var expected = Expected(seen);
        LookAt(() => expected() + seen.Velocity * (Vector3.Distance(expected(), Eyes.Position) / SpiritSpeed));
        bool CanFire() => seen.IsSensed && IsOnTarget && Hand.Pointer.CurrentPointable is not Charger
            && HasClearShot(seen.Position, target, float.PositiveInfinity);

        if (Spirit == null || !WaitUntil(CanFire, seconds)) return false;
        PullTrigger();
        return Spirit == null;
    }

    /// <summary>Fights every mob that it notices until the test is true, and gets cured in between. Returns false if it loses.</summary>
    /// <param name="searchAt">Where to go when no mob is to be seen; by default to the nearest one, as if following its noise.</param>
    public bool Fight(Func<bool> isWon, float seconds = 120, Func<Vector3>? searchAt = null)
    {
        for (var end = Clock.Now + seconds; !isWon() && IsAlive && Clock.Now < end;)
        {
            if (NearestMob() is var (mob, seen)) Attack(mob, seen);
            else if (!_game.Health.IsHealthy && Cure()) continue;
            else Search(until: () => isWon() || Senses.Mobs.Exists(m => m.Sighting.IsKnown), searchAt: searchAt);
        }
        Rest();
        return isWon() && IsAlive;
    }

    /// <summary>Goes to the partner and joins hands with her until the health is back. Returns false if she doesn't offer them.</summary>
    public bool Cure()
    {
        const float WaitingMetres = 2, ReachMetres = 0.7f;
        var partner = Partner.Instance;
        bool IsOffered() =>
            partner.GetOfferedHand(Const.LeftOrRight.Left) != null && partner.GetOfferedHand(Const.LeftOrRight.Right) != null;

        LookAt(() => partner.TorsoTransform.Position);
        if (!_input.IsLedToPartner)
        {
            WalkTo(partner.Transform.Position + (Feet - partner.Transform.Position).Flat().Normalized() * WaitingMetres);
            if (!WaitUntil(IsOffered, seconds: 8)) return false;
            Wait(1);
            WalkTo(partner.Transform.PointToWorld(Vector3.UnitZ * ReachMetres));
            Wait(0.5f);
        }
        foreach (var pause in _input.JoinHands(true)) Wait(pause);
        var hasJoined = WaitUntil(() => partner.IsJoiningHand, seconds: 4);
        if (hasJoined) WaitUntil(() => _game.Health.IsFullHealth || !partner.IsJoiningHand, seconds: 20);
        foreach (var pause in _input.JoinHands(false)) Wait(pause);
        return hasJoined && _game.Health.IsHealthy;
    }

    /// <summary>Shoots a leftover spirit into the sky.</summary>
    public void DiscardSpirit()
    {
        if (Spirit == null) return;
        var sky = Eyes.Position + (Eyes.Forward.Flat().Normalized() + Vector3.UnitY) * MaxShotMetres;
        LookAt(() => sky);
        WaitUntil(() => IsOnTarget, seconds: 2);
        PullTrigger();
        Rest();
    }

    /// <summary>Holds the right trigger or lets it go, as for the magnet.</summary>
    public void SetTrigger(bool isPulled) => _input.SetTrigger(isPulled);

    /// <summary>Holds the button that pulls a held object closer, or lets it go.</summary>
    public void SetPull(bool isPulling) => _input.SetPull(isPulling);

    public void PullTrigger()
    {
        SetTrigger(true);
        Wait(0.08f);
        SetTrigger(false);
        Wait(0.12f);
    }

    /// <summary>Lets go of all keys, so that another script can take over.</summary>
    public void Rest()
    {
        _aimPoint = null;
        _input.Move(Vector2.Zero);
        _input.SetTrigger(false);
    }

    /// <summary>Plays one frame: senses, aims, and dodges or walks.</summary>
    public void Step()
    {
        Senses.Step();
        if (Clock.Now >= _nextAimErrorTime)
        {
            _nextAimErrorTime = Clock.Now + AimErrorSeconds;
            _aimError = new Vector2(_random.Range(-1, 1), _random.Range(-1, 1)) * AimErrorDegrees;
        }
        var turn = AimOffset() * AimGain;
        if (turn.Length() > MaxDegreesPerSecond) turn *= MaxDegreesPerSecond / turn.Length();
        _input.Turn(turn * Clock.Step, _aimPoint == null ? MaxShotMetres : MathF.Max(Vector3.Distance(_aimPoint(), Eyes.Position), 1));

        var escape = IsDodging ? Evasion.Direction(isOnTheWay: _goal != null) : Vector3.Zero;
        if (!Warps) Walk(escape != Vector3.Zero || _goal == null ? escape : (NextCorner(_goal.Value) - Feet).Flat().Normalized());
        _game.Step();
        LowestHealth = MathF.Min(LowestHealth, _game.Health.CurrentHitPoint);
    }

    bool IsOnTarget => AimOffset().Length() < OnTargetDegrees;

    /// <summary>Yaw and pitch from the view to where the player thinks the aim point is.</summary>
    Vector2 AimOffset() => _aimPoint == null ? Vector2.Zero : Eyes.AnglesTo(_aimPoint()) + _aimError;

    /// <summary>An unnoticed object that a script asks for is looked for where it is, as a player who knows the map would.</summary>
    static Func<Vector3> Expected(Sighting seen) => () => seen.IsKnown ? seen.Position : seen.TruePosition;

    bool HasClearShot(Vector3 point, SceneObject target, float range) => Vector3.Distance(point, Eyes.Position) <= range
        && HumanSenses.HasLineOfSight(point, target, _shotBlockers)
        && (!PhysicsUtils.SphereCastNonAlloc(Hand._Tip.Position, 0.08f, (point - Hand._Tip.Position).Normalized(), out var hit,
            Vector3.Distance(point, Hand._Tip.Position), _shotBlockers) || hit.Collider!.Transform.IsSelfOrDescendantOf(target.Transform));

    /// <summary>Prefers a charger that can be used from here. One behind a closed gate comes last.</summary>
    Charger? NearestCharger(SpiritType element) => Senses.Chargers
        .Where(c => c is { Object.Active: true, IsEnabled: true } && c.SpiritType == element)
        .Where(c => Vector3.Distance(c.Transform.Position, Feet) < 2 * MaxChargeMetres)
        .Where(c => c.Object.GetInParents<Area>() is not { IsCleared: true } || IsInReach(c))
        .MinBy(c => (!IsInReach(c), !IsAtHand(c), Vector3.Distance(c.Transform.Position, Feet)));

    bool IsInReach(Charger charger) => HasClearShot(charger.Lv1Collider!.Bounds.Center, charger.Object, MaxChargeMetres);
    bool IsAtHand(Charger charger) => IsInReach(charger) || FindPath(charger.Transform.Position) && _path.Status == NavPathStatus.Complete;

    (Mob, Sighting)? NearestMob()
    {
        var known = Senses.Mobs.FindAll(m => m.Sighting.IsKnown);
        return known.Count == 0 ? null
            : known.MinBy(m => (!HoldsSpiritFor(m.Mob), !HasSpiritFor(m.Mob), Vector3.Distance(m.Sighting.Position, Feet)));
    }

    /// <summary>Where chargers are dropped by mobs, the nearest mob may have to wait its turn.</summary>
    bool HasSpiritFor(Mob mob) => HoldsSpiritFor(mob)
        || NearestCharger(mob.MobParamData.WeakSpiritType) is { } charger && IsAtHand(charger);

    bool HoldsSpiritFor(Mob mob) => Spirit?.Type == mob.MobParamData.WeakSpiritType;

    void Attack(Mob mob, Sighting seen)
    {
        if (HesitationSeconds > 0) Wait(HesitationSeconds);
        if (!Charge(mob.MobParamData.WeakSpiritType, seconds: 6))
        {
            // The mob whose turn it is may be out of view.
            Search(until: () => Senses.Mobs.Exists(m => m.Sighting.IsKnown && HasSpiritFor(m.Mob)), HasSpiritFor);
            return;
        }
        if (!seen.IsKnown) return;
        bool IsInRange() => !seen.IsKnown || HasClearShot(Expected(seen)(), mob.Object, _shotRange);

        LookAt(Expected(seen));
        var start = Feet;
        if (!IsInRange()) WalkTo(Expected(seen)(), IsInRange, seconds: 2);
        if (!seen.IsKnown) return;
        if (!IsInRange())
        {
            // A mob across a pit can't be approached.
            if ((Feet - start).Length() < ArrivalMetres) _shotRange = float.PositiveInfinity;
            return;
        }
        var hitPoints = mob.HitPoint;
        if (!Shoot(mob.Object, seconds: 2))
        {
            Sidestep();
            return;
        }
        // Watch the shot land.
        Wait(Vector3.Distance(seen.Position, Eyes.Position) / SpiritSpeed + HumanSenses.ReactionSeconds);
        _shotRange = mob.HitPoint < hitPoints ? MaxShotMetres : MathF.Max(MathF.Min(_shotRange, MaxShotMetres) / 2, MinShotMetres);
    }

    /// <summary>Looks round, and then goes to the nearest of the wanted mobs, as if following its noise.</summary>
    void Search(Func<bool> until, Func<Mob, bool>? isWanted = null, Func<Vector3>? searchAt = null)
    {
        if (LookRound(until)) return;

        var nearest = Senses.Mobs.Select(m => m.Mob).Where(m => m is { IsAlive: true, Object.Active: true } && isWanted?.Invoke(m) != false)
            .MinBy(m => Vector3.Distance(m.Transform.Position, Feet));
        if ((searchAt?.Invoke() ?? nearest?.Transform.Position) is not { } goal) return;
        LookAt(() => goal + Vector3.UnitY);
        WalkTo(goal, until, seconds: 8);
    }

    bool LookRound(Func<bool> until)
    {
        var yaw = Eyes.Rotation.Yaw() - Clock.Now * SearchDegreesPerSecond;
        LookAt(() => Eyes.Position + Maths.Euler(0, yaw + Clock.Now * SearchDegreesPerSecond, 0).Forward());
        return WaitUntil(until, SearchSeconds);
    }

    void Sidestep() => WalkTo(Feet + Evasion.Walkable(Eyes.Right.Flat().Normalized()) * 1.5f, seconds: 1);

    /// <summary>Finds a path to a goal, or to the nearest ground if the goal is off the mesh.</summary>
    bool FindPath(Vector3 goal)
    {
        const float GroundSearchMetres = 6;
        var filter = Player.Instance.NavMeshQueryFilter;
        return NavMesh.Path(Feet, NavMesh.Sample(goal, GroundSearchMetres, filter, out var ground) ? ground.Position : goal, filter, _path);
    }

    /// <summary>The point to head for on the way to a goal.</summary>
    Vector3 NextCorner(Vector3 goal)
    {
        if (!FindPath(goal)) return goal;
        foreach (var corner in _path.Corners[1..])
            if ((corner - Feet).Flat().Length() > (Warps ? 2 : 0.5f) * ArrivalMetres) return corner;
        return Feet;
    }

    void Walk(Vector3 direction)
    {
        var local = Maths.Euler(0, -Eyes.Rotation.Yaw(), 0).Rotate(direction);
        _input.Move(new Vector2(local.X, local.Z));
    }

    /// <summary>Shortens a move that would end beyond the walkable ground.</summary>
    static Vector3 ShortOfEdge(Vector3 offset) =>
        NavMesh.Ray(Feet, Feet + offset, Player.Instance.NavMeshQueryFilter, out var edge) ? (edge.Position - Feet) * 0.85f : offset;

    /// <summary>Looks at the ground and warps there, which takes about half a second; longer if the marker shows a barred spot.</summary>
    void WarpAlong(Vector3 offset)
    {
        var before = _aimPoint;
        var warp = Player.Instance.LeftHandDevice._WarpAction!;
        _isWarping = true;
        foreach (var (yaw, scale) in WarpCorrections)
        {
            var spot = Feet + Maths.Euler(0, yaw, 0).Rotate(offset.ClampMagnitude(0, MaxWarpMetres)) * scale;
            LookAt(() => spot);
            WaitUntil(() => IsOnTarget, seconds: 1);
            _input.Move(Vector2.UnitY);
            Wait(0.2f);
            if (warp.IsWarpable && Vector3.Distance(warp.PointPosition, Feet) > MathF.Min(ArrivalMetres, offset.Length() / 2)) break;
        }
        _input.Move(Vector2.Zero);
        LookAt(null);
        Wait(0.3f);
        _isWarping = false;
        LookAt(before);
    }
}
