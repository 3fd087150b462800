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
        _game.RightHand.MoveTo(ahead.Rotate(new Vector3(0.25f, 1.25f, 0.35f)), _held == null ? null : ahead * Maths.Euler(-8, 0, 0));
        _game.LeftHand.MoveTo(ahead.Rotate(new Vector3(-0.25f, 1.25f, 0.35f)));
    }

    /// <summary>Walks over the ground, round what is in the way. Where there is no way yet, he waits for it.</summary>
    public void GoTo(float x, float y, float z)
    {
        var goal = At(x, y, z);
        var left = Patience;
        while ((goal - Body.Position).Flat().Length() > Arrived)
        {
            NavMeshUtils.CalculatePath(Body.Position, goal, Player.NavMeshQueryFilter, _path);
            if ((left -= Clock.Step) <= 0) throw Stuck($"finds no way to {x} {y} {z}");
            if (_path.Status != NavPathStatus.Complete)
            {
                _game.LeftHand.Push(0, 0);
                Step();
                continue;
            }
            var corner = 1;
            while (corner < _path.Corners.Length - 1 && (_path.Corners[corner] - Body.Position).Flat().Length() < 0.1f) corner++;
            var way = (_path.Corners[corner] - Body.Position).Flat();
            Look(way);
            _game.LeftHand.Push(0, Maths.Angle(Player.FaceTransform!.Forward.Flat(), way) < 40 ? 1 : 0);
            Step();
        }
        _game.LeftHand.Push(0, 0);
        Step();
    }

    /// <summary>Points at something for as long as a quick eye needs, and pulls the trigger.</summary>
    public void Use(string name)
    {
        PointAt(Find(name));
        _game.RightHand.Hold(Button.Trigger);
        Wait(0.05f);
        _game.RightHand.Release(Button.Trigger);
        Wait(0.05f);
    }

    /// <summary>Takes a spirit, waits until it is in the hand, and shoots.</summary>
    public void Shoot(string charger, string target)
    {
        Use(charger);
        if (Player.RightHandDevice.HoldSpirit == null) throw Stuck($"gets no spirit from {charger}");
        Wait(0.3f);
        Use(target);
        Wait(0.3f);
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
        _game.RightHand.Hold(Button.Trigger);
        Wait(0.1f);
        if (!it.IsBeingGrabbed) throw Stuck($"can't catch {thing}");
        _held = it;
    }

    /// <summary>Catches something and brings it so near that it can be led along.</summary>
    public void Lead(string thing)
    {
        Catch(thing);
        _game.RightHand.Hold(Button.One);
        Look((_held!.Transform.Position - Body.Position).Flat());
        Wait(() => Vector3.Distance(_held!.Transform.Position, Body.Position) < 4, 5);
        _game.RightHand.Release(Button.One);
    }

    public void PutDown(float x, float y, float z)
    {
        var held = _held!;
        _held = null;
        Bring(held, At(x, y, z));
        _game.RightHand.Release(Button.Trigger);
        Wait(0.3f);
    }

    /// <summary>Points over the place, and pushes and pulls until the thing hangs there.</summary>
    void Bring(Grabbable it, Vector3 goal)
    {
        const float Near = 0.58f, Hover = 0.4f, Tap = 0.03f;
        var collider = it.Object.GetBelow<Collider>()!;
        _aim.Transform.Position = goal + Vector3.UnitY * (collider.Bounds.Size.Y / 2 + Hover);
        _game.RightHand.AimAt(_aim);
        Look((goal - Body.Position).Flat());
        for (var left = Patience; ; left -= 0.2f)
        {
            var before = collider.Bounds.Center;
            Wait(0.2f);
            if (!it.IsBeingGrabbed) throw Stuck($"loses {it.Name}");
            var middle = collider.Bounds.Center;
            if (Vector3.Distance(before, middle) > 0.05f) continue;
            if ((middle - goal).Flat().Length() < Near) return;
            if (left <= 0) throw Stuck($"can't bring {it.Name} from {middle} to {goal}");
            var hand = Player.RightHandDevice.Transform.Position;
            var button = Vector3.Distance(middle, hand) > Vector3.Distance(_aim.Transform.Position, hand) ? Button.One : Button.Two;
            _game.RightHand.Hold(button);
            Wait(Tap);
            _game.RightHand.Release(button);
        }
    }

    /// <summary>Whoever stands between them is let pass first.</summary>
    void PointAt(SceneObject it)
    {
        Look((it.Transform.Position - Body.Position).Flat());
        _game.RightHand.AimAt(it);
        Wait(0.25f);
        if (it.Get<Pointable>() is { } pointable) Wait(() => pointable.PointingCount > 0, 4, $"{it.Name} is pointed at");
    }

    SceneObject Find(string name) => _game.TryObject($"{Area}/{name}") ?? _game.Object(name);

    void Step()
    {
        _game.Step();
        Watch?.Invoke();
    }

    InvalidOperationException Stuck(string why) => new($"In {Area}, at {_game.Object(Area).Transform.PointToLocal(Body.Position)}, the traveller {why}.\n{string.Join('\n', _game.Errors)}");
}
