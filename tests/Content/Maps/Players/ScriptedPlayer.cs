using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>
/// A bot that plays through the real input devices: it walks, points, shoots and carries. Objects are addressed by name, first among
/// the children of the current <see cref="Area"/>, then anywhere. Offsets are in metres along the named object's own axes.
/// </summary>
public abstract partial class ScriptedPlayer(GameDriver game)
{
    const float TimeoutSeconds = 40;
    const float BeginnerHesitationSeconds = 2;

    protected readonly GameDriver Game = game;

    readonly NavPath _path = new();

    public string Area { get; set; } = "Area1";

    /// <summary>Varies the aim of its fights.</summary>
    public uint Seed { get; init; } = 1;

    /// <summary>Whether it fights like a beginner, who never dodges and has to think before each shot.</summary>
    public bool IsBeginner { get; init; }

    /// <summary>The lowest health in each of its fights, 0 if it lost.</summary>
    public List<(string Fight, float LowestHealth)> Fights { get; } = [];

    protected static Player Player => Player.Instance;
    protected static Fetters Fetters => Partner.Instance.Fetters;
    protected static Transform Body => Player.Transform;

    /// <summary>The device that points and carries: the right one, unless the partner holds that hand.</summary>
    protected static HandDevice Device => Player.IsHoldingHand() ? Player.LeftHandDevice : Player.RightHandDevice;

    protected virtual float ArrivalRadiusMetres => 0.25f;

    protected Grabbable? Held { get; private set; }

    /// <summary>Whether it has gone to look for a secret target, whose place the script knows.</summary>
    public bool IsSeekingSecret { get; private set; }

    /// <summary>Turns to face a world direction, slowly while carrying something.</summary>
    protected abstract void Look(Vector3 direction);

    /// <summary>Starts or stops walking forwards.</summary>
    protected abstract void Walk(bool isWalking);

    /// <summary>Points at an object and tracks it as it moves.</summary>
    protected abstract void Aim(SceneObject target);

    /// <summary>Aims so that the carried object moves over a position.</summary>
    protected abstract void AimHeld(Vector3 position);

    /// <summary>Points the carrying hand in a world direction, whether or not the object follows.</summary>
    protected virtual void TurnHand(Vector3 direction) => AimHeld(Device.Transform.Position + direction);

    protected abstract void Hold(Button button);
    protected abstract void Release(Button button);

    /// <summary>Takes the hand, or both hands, that the partner offers. They must be within reach.</summary>
    protected abstract void GraspPartnerHand();
    public abstract void LetGoOfHand();

    public void Wait(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= Clock.Step) Step();
    }

    public void Wait(Func<bool> until, float seconds = TimeoutSeconds,
        [CallerArgumentExpression(nameof(until))] string condition = "")
    {
        for (var left = seconds; !until(); left -= Clock.Step)
        {
            if (left <= 0) throw Stuck($"waits in vain for: {condition}");
            Step();
        }
    }

    /// <summary>Follows the navigation mesh to an object. Waits while there is no path yet.</summary>
    public void GoTo(string name, float right = 0, float ahead = 0)
    {
        IsSeekingSecret = name.EndsWith("SecretView");
        GoTo(PositionOf(name, right, ahead));
    }

    public void LookAt(string name)
    {
        Look(PositionOf(name) - Player.FaceTransform!.Position);
        Wait(seconds: 0.3f);
    }

    public void GoToNextArea() => GoTo("End", ahead: 1);

    void GoTo(Vector3 goal)
    {
        var end = Clock.Now + TimeoutSeconds;
        while ((goal - Body.Position).Flat().Length() > ArrivalRadiusMetres)
        {
            NavMeshUtils.CalculatePath(Body.Position, goal, Player.NavMeshQueryFilter, _path);
            if (Clock.Now >= end) throw Stuck($"doesn't get to {InArea(goal)} on a path that is {_path.Status}");
            if (_path.Status != NavPathStatus.Complete)
            {
                Walk(false);
                Step();
                continue;
            }
            Follow(_path.Corners);
        }
        Walk(false);
        Step();
    }

    /// <summary>Advances along a path; called repeatedly until the end is reached.</summary>
    protected virtual void Follow(ReadOnlySpan<Vector3> corners)
    {
        var corner = 1;
        while (corner < corners.Length - 1 && (corners[corner] - Body.Position).Flat().Length() < 0.05f) corner++;
        var direction = (corners[corner] - Body.Position).Flat();
        Look(direction);
        Walk(Maths.Angle(Player.FaceTransform!.Forward.Flat(), direction) < 40);
        Step();
    }

    /// <summary>Walks through the gate that ends the first half of a split map, and waits for the map change to start.</summary>
    public void EnterExitGate()
    {
        GoTo("ExitGate", ahead: -1.2f);
        StepInto(PositionOf("ExitGate"));
    }

    /// <summary>Lays the carried fetters in the lift and steps in. It leaves once all three are aboard.</summary>
    public void BoardLift()
    {
        const float CageFloorMetres = 0.12f;
        GoTo("Lift", ahead: -4);
        PutDown(PositionOf("Lift") + Vector3.UnitY * CageFloorMetres);
        GoTo("Lift", ahead: -0.9f);
    }

    /// <summary>Moves into a trigger that changes the map.</summary>
    protected virtual void StepInto(Vector3 position)
    {
        Walk(true);
        Wait(() => GameManager.Instance.IsLoading, 5);
        Walk(false);
    }

    /// <summary>Plays a boss map with its tactic, unhurt: whether the fight is fair is tested apart, over many seeds.</summary>
    public void BeatBoss(MapRecipe map)
    {
        var tactic = BossTactic.For(map).Join(Game, skipsEntrance: false);
        Game.Health.SetInvincibleMode(true);
        IsSeekingSecret = true;
        tactic.FindSecrets();
        IsSeekingSecret = false;
        if (!tactic.Fight()) throw Stuck($"can't beat the boss, which has {tactic.Boss.HitPoint} hit points left");
        Game.RunUntil(() => GameManager.Instance.IsLoading, seconds: 60);
    }

    /// <summary>Waits for the partner's question and nods or shakes the head until she has taken the answer.</summary>
    public void Answer(bool yes)
    {
        var partner = Partner.Instance;
        bool IsAsking() => partner.AI.CurrentCommand is PartnerCommandDialog;

        Wait(IsAsking, 15);
        for (var tries = 0; IsAsking(); tries++)
        {
            if (tries == 8) throw Stuck("can't answer her");
            Look(partner.NeckTransform!.Position - Player.FaceTransform!.Position);
            Wait(1.5f);
            MoveHead(isNod: yes);
        }
        Wait(0.5f);
    }

    protected virtual void MoveHead(bool isNod) => _ = isNod ? Game.Head.Nod() : Game.Head.Shake();

    /// <summary>The active state of a gimmick, which stands for what a player sees of it.</summary>
    public string? StateOf(string name) => Find(name).Get<StateMachine>()!.ActiveState;

    /// <summary>Presses a button of a menu or a board.</summary>
    public void Choose(string button)
    {
        Aim(Game.Object(button));
        // A board ignores presses for a moment after it has appeared.
        Wait(0.5f);
        PullTrigger();
    }

    /// <summary>Points at an object and pulls the trigger.</summary>
    public void Use(string name)
    {
        var target = Find(name);
        IsSeekingSecret = target.Get<SecretPoint>() != null;
        // A charger is spent until its last spirit is gone.
        if (target.Get<Charger>() is { } charger) Wait(() => charger.IsEnabled, 10);
        PointAt(target);
        PullTrigger();
    }

    /// <summary>Like <see cref="Use"/>, but with the left hand, so that the right one keeps its spirit.</summary>
    public void UseWithFreeHand(string name)
    {
        var target = Find(name);
        foreach (var isPulled in (bool[])[false, true, false])
        {
            SetLeftHand(target, isPulled);
            Wait(0.3f);
        }
    }

    /// <summary>Points the left hand at an object, with its trigger pulled or not.</summary>
    protected abstract void SetLeftHand(SceneObject target, bool isPulled);

    /// <summary>Grabs an object and pushes it into a launch pad, which takes it out of the hand.</summary>
    public void Load(string name, string launchPad)
    {
        var pad = Find(launchPad).Get<LaunchPad>()!;
        PullIn(name);
        AimHeld(pad.Cradle.Position);
        Wait(1);
        Hold(Button.Two);
        Wait(() => pad.Load != null, 5);
        Release(Button.Two);
        Release(Button.Trigger);
        Held = null;
        Wait(0.3f);
    }

    /// <summary>Stands before a shield wall and dodges, within a human's limits, until the nearest mob has shot it down.</summary>
    public void BaitShots(string shieldWall)
    {
        var wall = Find(shieldWall).Get<ShieldWall>()!;
        var mob = Game.All<Mob>().Where(m => m.Object.Active).MinBy(m => Vector3.Distance(m.Transform.Position, wall.Transform.Position))!;
        var human = new HumanPlayer(Game, Seed);
        for (var end = Clock.Now + 2 * TimeoutSeconds; wall.IsStanding;)
        {
            if (Clock.Now > end || !human.IsAlive) throw Stuck($"can't get {shieldWall} shot down");
            human.LookAt(() => mob.Transform.Position + Vector3.UnitY);
            human.WalkTo(wall.Transform.PointToWorld(new(0, 0, -1.6f)));
            human.WaitUntil(() => !wall.IsStanding, seconds: 3);
        }
        if (!human.Fight(() => !mob.IsAlive || !mob.Object.Active)) throw Lost($"to {mob.Name}");
        human.DiscardSpirit();
        Look(Player.FaceTransform!.Forward.Flat());
    }

    void PullTrigger()
    {
        Hold(Button.Trigger);
        Wait(0.05f);
        Release(Button.Trigger);
        Wait(0.05f);
    }

    public void Warp(string stone)
    {
        Use(stone);
        Wait(0.5f);
    }

    /// <summary>Takes a spirit from a charger and shoots it at a target.</summary>
    public void Shoot(string charger, string target)
    {
        Use(charger);
        if (Device.HoldSpirit == null) throw Stuck($"gets no spirit from {charger}");
        Wait(0.3f);
        StepPastPartner(Find(target));
        Use(target);
        Wait(0.3f);
    }

    /// <summary>Sidesteps while the partner is in the line of fire.</summary>
    void StepPastPartner(SceneObject target)
    {
        PointAt(target);
        for (var steps = 0; steps < 3 && IsBlocked(); steps++)
        {
            GoTo(Body.Position + Vector3.UnitX);
            PointAt(target);
        }

        bool IsBlocked() => PhysicsUtils.LinecastNonAlloc(Device._Tip.Position, target.Transform.Position, out _, 1 << Const.LayerPartner);
    }

    /// <summary>Takes a spirit and shoots it the moment the shutter in front of the gong opens.</summary>
    public void ShootWhenOpen(string charger, string gong)
    {
        Use(charger);
        var target = Find($"{gong}/Disc");
        PointAt(target);
        Wait(() => !HasClearShot(target), 6);
        Wait(() => HasClearShot(target), 6);
        Use($"{gong}/Disc");
    }

    static bool HasClearShot(SceneObject target)
    {
        var tip = Device._Tip.Position;
        return !PhysicsUtils.LinecastNonAlloc(tip, target.Transform.Position, out var hit, 1 << Const.LayerDefault)
            || hit.Collider!.Transform.IsSelfOrDescendantOf(target.Transform.Parent!);
    }

    /// <summary>Grabs an object and drops it on another, without walking.</summary>
    public void Carry(string name, string to)
    {
        Grab(name);
        PutDown(to);
    }

    void Grab(string name)
    {
        var grabbable = Find(name).GetInChildren<Grabbable>()!;
        PointAt(grabbable.Object);
        Hold(Button.Trigger);
        Wait(0.1f);
        if (!grabbable.IsBeingGrabbed) throw Stuck($"can't grab {name}");
        Held = grabbable;
        if (grabbable == Fetters.Grabbable) Wait(() => Fetters.IsMountedPartner && !Fetters.Rigidbody.IsKinematic, 5);
    }

    /// <summary>Grabs an object and pulls it close enough to walk with.</summary>
    public void PullIn(string name)
    {
        Grab(name);
        Hold(Button.One);
        Look((Held!.Transform.Position - Body.Position).Flat());
        Wait(() => Vector3.Distance(Held!.Transform.Position, Body.Position) < 4, 5);
        Release(Button.One);
    }

    /// <summary>Carries the fetters through a veil, and catches them again from the far side if it has cut the tether.</summary>
    public void CarryThrough(string veil)
    {
        GoTo(veil, ahead: 4);
        for (var tries = 0; tries < 4 && !Fetters.Grabbable.IsBeingGrabbed; tries++)
        {
            Held = null;
            Release(Button.Trigger);
            Wait(0.3f);
            Grab("Fetters");
            Hold(Button.One);
            Wait(() => !Fetters.Grabbable.IsBeingGrabbed || Vector3.Distance(Fetters.Transform.Position, Body.Position) < 3, 5);
            Release(Button.One);
        }
    }

    /// <summary>Waits for the dark ball, catches the fetters and turns away from it until she is free.</summary>
    public void Rescue()
    {
        bool IsDrawnAway() => Partner.Instance.AI.CurrentCommand is PartnerCommandAbsorption;

        Wait(() => IsDrawnAway() && Fetters.Grabbable.IsEnabled);
        PointAt(Fetters.Object);
        Hold(Button.Trigger);
        Wait(() => Fetters.Grabbable.IsBeingGrabbed, 1);
        Held = Fetters.Grabbable;
        var ball = ((PartnerCommandAbsorption)Partner.Instance.AI.CurrentCommand!).Target!;
        var toFetters = (Fetters.Transform.Position - Body.Position).Flat();
        var side =
            Maths.DeltaAngle(Maths.LookRotation(ball.Position - Fetters.Transform.Position).Yaw(), Maths.LookRotation(toFetters).Yaw());
        TurnHand(Maths.Euler(0, side < 0 ? -75 : 75, 0).Rotate(toFetters));
        Wait(() => !IsDrawnAway(), 20);
        Held = null;
        Release(Button.Trigger);
        Wait(1);
        Wait(() => !Fetters.IsFettersCommandExecuting, 8);
    }

    /// <summary>Pulls a crane's bell back and lets it go once the drum is in its swing, until the drum has sounded.</summary>
    public void SwingBell(string crane)
    {
        var bell = Find($"{crane}/JibBell").Transform;
        var drum = Find($"{crane}/GreatDrum").Transform;
        for (var tries = 0; !drum.Find("Sun")!.Object.Active; tries++)
        {
            if (tries == 5) throw Stuck($"can't strike the drum of {crane}");
            Grab($"{crane}/JibBell");
            Hold(Button.One);
            Wait(1.5f);
            Wait(() => MathF.Abs(bell.PointToLocal(drum.Position).X) < 0.3f, 10);
            Release(Button.One);
            Release(Button.Trigger);
            Held = null;
            Wait(3);
        }
    }

    /// <summary>Drops the carried object on a target. Does nothing with empty hands, as after a restart.</summary>
    public void PutDown(string target, float right = 0, float ahead = 0) => PutDown(PositionOf(target, right, ahead));

    void PutDown(Vector3 position)
    {
        var isCarryingPartner = Held == Fetters.Grabbable;
        Drop(position);
        if (isCarryingPartner) Wait(() => !Fetters.IsFettersCommandExecuting, 8);
    }

    /// <summary>Brings the partner on her fetters, and sets her down on a place from this far ahead of it.</summary>
    public void CarryPartnerTo(string place, float ahead)
    {
        PullIn("Fetters");
        GoTo(place, ahead: ahead);
        PutDown(place);
    }

    /// <summary>Like <see cref="PutDown(string, float, float)"/>, but without waiting for the partner to get off.</summary>
    public void Drop(string target) => Drop(PositionOf(target));

    void Drop(Vector3 position)
    {
        if (Held is not { } held) return;
        Bring(held, position);
        Held = null;
        Release(Button.Trigger);
        Wait(0.3f);
    }

    /// <summary>Takes the partner's offered hand. Until it is released, the left hand can carry heavy objects.</summary>
    public void TakeHand()
    {
        ReachForPartner(Partner.WaitHoldHandTagHash);
        Wait(() => Player.IsHoldingHand(), 2);
    }

    /// <summary>Wins a fight within a human's limits, with empty hands before and after. Gets cured if that was close.</summary>
    public void Fight(string name = "Mobs/Fight")
    {
        var fight = Find(name).Get<Fight>()!;
        Fight(name, human => human.Fight(() => fight.IsWon));
    }

    /// <summary>The same with a tactic of the walkthrough's own, which returns whether it has won.</summary>
    public void Fight(string name, Func<HumanPlayer, bool> tactic)
    {
        var human = new HumanPlayer(Game, Seed) { IsDodging = !IsBeginner, HesitationSeconds = IsBeginner ? BeginnerHesitationSeconds : 0 };
        var hasWon = tactic(human);
        Fights.Add((name, hasWon ? human.LowestHealth : 0));
        if (!hasWon) throw Lost($"{name} with {Game.Health.CurrentHitPoint} health");
        human.DiscardSpirit();
        Look(Player.FaceTransform!.Forward.Flat());
        if (!Game.Health.IsHealthy) GetCured();
    }

    /// <summary>
    /// Goes to the wounded partner and holds both her hands until the health is full. If a last shot parts them, a light wound may stay.
    /// </summary>
    public void GetCured()
    {
        var partner = Partner.Instance;
        var toPlayer = (Body.Position - partner.Transform.Position).Flat();
        if (toPlayer.Length() > 2.5f) GoTo(partner.Transform.Position + toPlayer.Normalized() * 2);
        // She may turn to the player on the way, which spoils a try.
        for (var tries = 0; tries < 3 && !partner.IsJoiningHand && !Game.Health.IsHealthy; tries++)
        {
            ReachForPartner(Partner.WaitJoinHandTagHash);
            Wait(1.3f);
        }
        Wait(() => Game.Health.IsFullHealth || Game.Health.IsHealthy && !partner.IsJoiningHand, 20);
        Wait(0.5f);
        LetGoOfHand();
    }

    /// <summary>Sets the carried fetters down on the goal, steps into the ring and holds her hand until the holding begins.</summary>
    public void FinishAtGoal()
    {
        var stage = Find("Goal").Get<HoldHandStage>()!;
        var hasBegun = false;
        stage._BeginHoldHandEvent += () => hasBegun = true;
        GoTo("Goal", ahead: 3.7f);
        PutDown("Goal");
        StandOn(stage._PlayerStand.Position);
        TakeHand();
        Wait(() => hasBegun, 4);
    }

    void ReachForPartner(int offerTag)
    {
        var partner = Partner.Instance;
        Wait(() => partner.IsTaggedMotion(offerTag, acceptInTransition: false), 10);
        StandOn(partner.Transform.PointToWorld(Vector3.UnitZ));
        Look(partner.TorsoTransform.Position - Player.FaceTransform!.Position);
        Wait(0.6f);
        GraspPartnerHand();
    }

    /// <summary>Gets closer than <see cref="GoTo(Vector3)"/> promises, if necessary by backing off for a second try.</summary>
    void StandOn(Vector3 spot)
    {
        const float RadiusMetres = 0.35f;
        if ((spot - Body.Position).Flat().Length() <= RadiusMetres) return;
        GoTo(spot);
        if ((spot - Body.Position).Flat().Length() <= RadiusMetres) return;
        GoTo(spot + (spot - Partner.Instance.Transform.Position).Flat().Normalized() * 2);
        GoTo(spot);
    }

    /// <summary>Moves the carried object over a position. One that starts high up crosses at its own height first.</summary>
    void Bring(Grabbable held, Vector3 goal)
    {
        const float HoverMetres = 0.4f;
        var bounds = held.Object.GetInChildren<Collider>()!.Bounds;
        if (bounds.Min.Y > goal.Y + 1) HoverOver(held, goal with { Y = bounds.Center.Y + 1 });
        HoverOver(held, goal + Vector3.UnitY * (bounds.Size.Y / 2 + HoverMetres));
    }

    void HoverOver(Grabbable held, Vector3 position)
    {
        const float MinPressSeconds = 0.03f;
        const float PushMetresPerSecond = 8;
        var collider = held.Object.GetInChildren<Collider>()!;
        var tolerance = 0.36f + collider.Bounds.Size.Y * 0.35f;
        AimHeld(position);
        for (var left = TimeoutSeconds; ; left -= 0.2f)
        {
            var before = collider.Bounds.Center;
            Wait(0.2f);
            if (!held.IsBeingGrabbed) throw Stuck($"loses {held.Name}");
            var center = collider.Bounds.Center;
            var isAbove = (center - position).Flat().Length() < tolerance;
            // A place that draws the object in holds it at a height of its own.
            if (isAbove && Device.Magnet.DropTarget != null) return;
            if (Vector3.Distance(before, center) > 0.05f) continue;
            if (isAbove) return;
            if (left <= 0) throw Stuck($"can't bring {held.Name} from {center} to {position}");
            var hand = Device.Transform.Position;
            var error = Vector3.Distance(position, hand) - Vector3.Distance(center, hand);
            var button = error < 0 ? Button.One : Button.Two;
            Hold(button);
            Wait(MathF.Max(MathF.Abs(error) / PushMetresPerSecond, MinPressSeconds));
            Release(button);
        }
    }

    /// <summary>Waits for the pointer to reach the object, as the partner may be passing in between.</summary>
    void PointAt(SceneObject target)
    {
        Aim(target);
        Wait(0.25f);
        if (target.Get<Pointable>() is { } pointable) Wait(() => pointable.PointingCount > 0, 6, $"{target.Name} is pointed at");
    }

    Vector3 PositionOf(string name, float right = 0, float ahead = 0) => Find(name).Transform.PointToWorld(new(right, 0, ahead));

    public SceneObject Find(string name) => Game.TryObject($"{Area}/{name}") ?? Game.Object(name);

    protected virtual void Step() => Game.Step();

    string InArea(Vector3 position) => $"{Game.TryObject(Area)?.Transform.PointToLocal(position):0.00}";

    LostFightException Lost(string fight) => new(Stuck($"loses {fight}").Message);

    InvalidOperationException Stuck(string why) =>
        new($"In {Area}, at {InArea(Body.Position)}, the player {why}.\n{string.Join('\n', Game.Errors)}");
}

public sealed class LostFightException(string message) : Exception(message);
