using Content;

namespace Tests;

/// <summary>
/// Plays levels like somebody who knows them. He has head and hands and nothing else: he looks where he goes, points, takes, shoots
/// and carries. Places are those of the area that he is in.
/// </summary>
sealed class Traveller
{
    const float Arrived = 0.25f, Patience = 40;

    readonly GameDriver _game;
    readonly NavPath _path = new();

    Grabbable? _held;

    /// <summary>What a hand points at where nothing stands.</summary>
    readonly SceneObject _aim = SceneObject.Create("Aim");

    public Traveller(GameDriver game)
    {
        _game = game;
        Scenes.KeepAcrossLoads(_aim);
        game.RightHand.Hold(Button.Grip);
        game.LeftHand.Hold(Button.Grip);
    }

    public string Area { get; set; } = "Area1";

    /// <summary>Called in every frame of his way.</summary>
    public Action? Watch { get; set; }

    static Transform Body => Player.Instance.Transform;
    static Player Player => Player.Instance;
    static Transform HerHand => Partner.Instance.Transform.Find(Partner.LeftHandBone)!;

    /// <summary>The hand that points and carries: the right one, unless the partner holds it.</summary>
    DriverHand Hand => Player.IsHoldingHand() ? _game.LeftHand : _game.RightHand;
    static HandDevice Device => Player.IsHoldingHand() ? Player.LeftHandDevice : Player.RightHandDevice;

    public Vector3 At(float x, float y, float z) => _game.Object(Area).Transform.PointToWorld(new Vector3(x, y, z));

    public void Wait(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= Clock.Step) Step();
    }

    public void Wait(Func<bool> until, float seconds = Patience, [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(until))] string what = "")
    {
        for (var left = seconds; !until(); left -= Clock.Step)
        {
            if (left <= 0) throw Stuck($"does not see: {what}");
            Step();
        }
    }

    /// <summary>Looks along a way in the world, with both hands before him. Who holds something turns slowly.</summary>
    public void Look(Vector3 way)
    {
        var turn = Maths.LookRotation(Devices.ToSpace(Body.Position + way) - Devices.ToSpace(Body.Position));
        if (_held != null) turn = Maths.Slerp(Devices.Head.Rotation, turn, 150 * Clock.Step / MathF.Max(Maths.Angle(Devices.Head.Rotation, turn), 0.1f));
        var ahead = Maths.Euler(0, turn.Yaw(), 0);
        _game.Head.MoveTo(Devices.Head.Position, turn);
        foreach (var (hand, side) in new[] { (_game.LeftHand, -1), (_game.RightHand, 1) })
            hand.MoveTo(ahead.Rotate(new Vector3(side * 0.25f, 1.25f, 0.35f)), _held == null || hand != Hand ? null : ahead * Maths.Euler(-12, 0, 0));
    }

    /// <summary>Walks over the ground, round what is in the way. Where there is no way yet, he waits for it.</summary>
    public void GoTo(float x, float y, float z) => GoTo(At(x, y, z), Arrived);

    void GoTo(Vector3 goal, float near)
    {
        var left = Patience;
        while ((goal - Body.Position).Flat().Length() > near)
        {
            NavMeshUtils.CalculatePath(Body.Position, goal, Player.NavMeshQueryFilter, _path);
            if ((left -= Clock.Step) <= 0) throw Stuck($"finds no way to {_game.Object(Area).Transform.PointToLocal(goal)}");
            if (_path.Status != NavPathStatus.Complete)
            {
                _game.LeftHand.Push(0, 0);
                Step();
                continue;
            }
            var corner = 1;
            while (corner < _path.Corners.Length - 1 && (_path.Corners[corner] - Body.Position).Flat().Length() < 0.05f) corner++;
            var way = (_path.Corners[corner] - Body.Position).Flat();
            Look(way);
            _game.LeftHand.Push(0, Maths.Angle(Player.FaceTransform!.Forward.Flat(), way) < 40 ? 1 : 0);
            Step();
        }
        _game.LeftHand.Push(0, 0);
        Step();
    }

    /// <summary>Walks through the goal, and waits for what comes then.</summary>
    public void Leave(float x, float y, float z)
    {
        GoTo(x, y, z - 1.2f);
        _game.LeftHand.Push(0, 1);
        Wait(() => GameManager.Instance.IsLoading, 5);
        _game.LeftHand.Push(0, 0);
    }

    /// <summary>Points at something for as long as a quick eye needs, and pulls the trigger.</summary>
    public void Use(string name)
    {
        PointAt(Find(name));
        Hand.Hold(Button.Trigger);
        Wait(0.05f);
        Hand.Release(Button.Trigger);
        Wait(0.05f);
    }

    /// <summary>Uses a warp stone, and is there.</summary>
    public void Warp(string stone)
    {
        Use(stone);
        Wait(0.5f);
    }

    /// <summary>Takes a spirit, waits until it is in the hand, and shoots.</summary>
    public void Shoot(string charger, string target)
    {
        Use(charger);
        if (Device.HoldSpirit == null) throw Stuck($"gets no spirit from {charger}");
        Wait(0.3f);
        StepPastPartner(Find(target));
        Use(target);
        Wait(0.3f);
    }

    /// <summary>She may stand where he has to shoot.</summary>
    void StepPastPartner(SceneObject target)
    {
        PointAt(target);
        for (var steps = 0; steps < 3 && PhysicsUtils.LinecastNonAlloc(Device._Tip.Position, target.Transform.Position, out _, 1 << Const.LayerPartner); steps++)
        {
            GoTo(Body.Position + Vector3.UnitX, Arrived);
            PointAt(target);
        }
    }

    /// <summary>Waits with the spirit in his hand until the shutter before the gong opens.</summary>
    public void ShootWhenFree(string charger, string gong)
    {
        Use(charger);
        var target = Find($"{gong}/Disc");
        PointAt(target);
        Wait(() => !IsFree(target), 6);
        Wait(() => IsFree(target), 6);
        Use($"{gong}/Disc");
    }

    static bool IsFree(SceneObject target)
    {
        var tip = Device._Tip.Position;
        return !PhysicsUtils.LinecastNonAlloc(tip, target.Transform.Position, out var hit, 1) || hit.Collider!.Transform.IsBelow(target.Transform.Parent!);
    }

    /// <summary>Catches something, lets it go over a place.</summary>
    public void Carry(string thing, float x, float y, float z)
    {
        Catch(thing);
        PutDown(x, y, z);
    }

    /// <summary>Catches something and holds it before him from then on.</summary>
    public void Catch(string thing)
    {
        var it = Find(thing).GetBelow<Grabbable>()!;
        PointAt(it.Object);
        Hand.Hold(Button.Trigger);
        Wait(0.1f);
        if (!it.IsBeingGrabbed) throw Stuck($"can't catch {thing}");
        _held = it;
    }

    /// <summary>Catches something and brings it so near that it can be led along.</summary>
    public void Lead(string thing)
    {
        Catch(thing);
        Hand.Hold(Button.One);
        Look((_held!.Transform.Position - Body.Position).Flat());
        Wait(() => Vector3.Distance(_held!.Transform.Position, Body.Position) < 4, 5);
        Hand.Release(Button.One);
    }

    /// <summary>What he has brought along, if anything, is let go over a place.</summary>
    public void PutDown(float x, float y, float z)
    {
        if (_held is not { } held) return;
        _held = null;
        Bring(held, At(x, y, z));
        Hand.Release(Button.Trigger);
        Wait(0.3f);
    }

    /// <summary>Takes the hand that the partner holds out. Until he lets go, his left hand carries what is heavy.</summary>
    public void TakeHand()
    {
        GoTo(Partner.Instance.Transform.Position, 0.9f);
        _game.RightHand.Release(Button.Grip);
        Look((Partner.Instance.Transform.Position - Body.Position).Flat());
        Wait(0.5f);
        _game.RightHand.MoveTo(Devices.ToSpace(HerHand.Position), Devices.Head.Rotation);
        Wait(0.1f);
        _game.RightHand.Hold(Button.Grip);
        Wait(() => Player.IsHoldingHand(), 2);
    }

    public void LetGoOfHand()
    {
        _game.RightHand.Release(Button.Grip);
        Wait(0.3f);
        Look(Player.FaceTransform!.Forward.Flat());
        _game.RightHand.Hold(Button.Grip);
        Wait(0.5f);
    }

    /// <summary>Points over the place, and pushes and pulls until the thing hangs there. What lies high is first brought over it at that height.</summary>
    void Bring(Grabbable it, Vector3 goal)
    {
        const float Hover = 0.4f;
        var bounds = it.Object.GetBelow<Collider>()!.Bounds;
        Hand.AimAt(_aim);
        if (bounds.Min.Y > goal.Y + 1) HangOver(it, goal with { Y = bounds.Center.Y + 1 });
        HangOver(it, goal + Vector3.UnitY * (bounds.Size.Y / 2 + Hover));
    }

    void HangOver(Grabbable it, Vector3 place)
    {
        const float Tap = 0.03f, Speed = 8;
        var collider = it.Object.GetBelow<Collider>()!;
        var near = 0.36f + collider.Bounds.Size.Y * 0.3f;
        _aim.Transform.Position = place;
        Look((place - Body.Position).Flat());
        for (var left = Patience; ; left -= 0.2f)
        {
            var before = collider.Bounds.Center;
            Wait(0.2f);
            if (!it.IsBeingGrabbed) throw Stuck($"loses {it.Name}");
            var middle = collider.Bounds.Center;
            if (Vector3.Distance(before, middle) > 0.05f) continue;
            if ((middle - place).Flat().Length() < near) return;
            if (left <= 0) throw Stuck($"can't bring {it.Name} from {middle} to {place}");
            var hand = Device.Transform.Position;
            var way = Vector3.Distance(place, hand) - Vector3.Distance(middle, hand);
            var button = way < 0 ? Button.One : Button.Two;
            Hand.Hold(button);
            Wait(MathF.Max(MathF.Abs(way) / Speed, Tap));
            Hand.Release(button);
        }
    }

    /// <summary>Whoever stands between them is let pass first.</summary>
    void PointAt(SceneObject it)
    {
        Look((it.Transform.Position - Body.Position).Flat());
        Hand.AimAt(it);
        Wait(0.25f);
        if (it.Get<Pointable>() is { } pointable) Wait(() => pointable.PointingCount > 0, 6, $"{it.Name} is pointed at");
    }

    SceneObject Find(string name) => _game.TryObject($"{Area}/{name}") ?? _game.Object(name);

    void Step()
    {
        if (Player.IsHoldingHand()) _game.RightHand.MoveTo(Devices.ToSpace(HerHand.Position));
        _game.Step();
        Watch?.Invoke();
    }

    InvalidOperationException Stuck(string why) => new($"In {Area}, at {_game.Object(Area).Transform.PointToLocal(Body.Position)}, the traveller {why}.\n{string.Join('\n', _game.Errors)}");
}
