using Content;

namespace Tests;

/// <summary>
/// Plays levels like somebody who knows them: he looks where he goes, points, takes, shoots and carries. Places are those of the area
/// that he is in.
/// </summary>
abstract class ScriptedPlayer(GameDriver game)
{
    const float Patience = 40;

    protected readonly GameDriver Game = game;

    readonly NavPath _path = new();

    public string Area { get; set; } = "Area1";

    protected static Player Player => Player.Instance;
    protected static Transform Body => Player.Transform;

    /// <summary>The one that points and carries: the right one, unless the partner holds it.</summary>
    protected static HandDevice Device => Player.IsHoldingHand() ? Player.LeftHandDevice : Player.RightHandDevice;

    /// <summary>How near he comes to where he wants to go, in metres.</summary>
    protected virtual float Nearest => 0.25f;

    protected Grabbable? Held { get; private set; }

    /// <summary>Turns along a way in the world. Who holds something turns slowly.</summary>
    protected abstract void Look(Vector3 way);

    /// <summary>Walks where he looks, or stands.</summary>
    protected abstract void Walk(bool ahead);

    /// <summary>Points at something, also while it moves.</summary>
    protected abstract void Aim(SceneObject it);

    /// <summary>Points so that the thing he holds comes over a place.</summary>
    protected abstract void AimHeld(Vector3 place);

    protected abstract void Hold(Button button);
    protected abstract void Release(Button button);

    /// <summary>Lays a hand on the one that the partner holds out before him.</summary>
    protected abstract void Reach();
    public abstract void LetGoOfHand();

    public Vector3 At(float x, float y, float z) => Game.Object(Area).Transform.PointToWorld(new Vector3(x, y, z));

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

    /// <summary>Walks over the ground, round what is in the way. Where there is no way yet, he waits for it.</summary>
    public void GoTo(float x, float y, float z) => GoTo(At(x, y, z));

    void GoTo(Vector3 goal)
    {
        var end = Clock.Now + Patience;
        while ((goal - Body.Position).Flat().Length() > Nearest)
        {
            NavMeshUtils.CalculatePath(Body.Position, goal, Player.NavMeshQueryFilter, _path);
            if (Clock.Now >= end) throw Stuck($"finds no way to {Game.Object(Area).Transform.PointToLocal(goal)}");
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

    /// <summary>Goes on along a way to its end.</summary>
    protected virtual void Follow(ReadOnlySpan<Vector3> corners)
    {
        var corner = 1;
        while (corner < corners.Length - 1 && (corners[corner] - Body.Position).Flat().Length() < 0.05f) corner++;
        var way = (corners[corner] - Body.Position).Flat();
        Look(way);
        Walk(Maths.Angle(Player.FaceTransform!.Forward.Flat(), way) < 40);
        Step();
    }

    /// <summary>Walks through the goal, and waits for what comes then.</summary>
    public void Leave(float x, float y, float z)
    {
        GoTo(x, y, z - 1.2f);
        StepInto(At(x, y, z));
    }

    /// <summary>Goes where something takes him away.</summary>
    protected virtual void StepInto(Vector3 place)
    {
        Walk(true);
        Wait(() => GameManager.Instance.IsLoading, 5);
        Walk(false);
    }

    /// <summary>Presses a button of a menu or a board.</summary>
    public void Choose(string button)
    {
        Aim(Game.Object(button));
        Wait(0.3f);
        PullTrigger();
    }

    /// <summary>Points at something for as long as a quick eye needs, and pulls the trigger.</summary>
    public void Use(string name)
    {
        PointAt(Find(name));
        PullTrigger();
    }

    void PullTrigger()
    {
        Hold(Button.Trigger);
        Wait(0.05f);
        Release(Button.Trigger);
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
            GoTo(Body.Position + Vector3.UnitX);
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
        Hold(Button.Trigger);
        Wait(0.1f);
        if (!it.IsBeingGrabbed) throw Stuck($"can't catch {thing}");
        Held = it;
    }

    /// <summary>Catches something and brings it so near that it can be led along.</summary>
    public void Lead(string thing)
    {
        Catch(thing);
        Hold(Button.One);
        Look((Held!.Transform.Position - Body.Position).Flat());
        Wait(() => Vector3.Distance(Held!.Transform.Position, Body.Position) < 4, 5);
        Release(Button.One);
    }

    /// <summary>What he has brought along, if anything, is let go over a place.</summary>
    public void PutDown(float x, float y, float z)
    {
        if (Held is not { } held) return;
        Bring(held, At(x, y, z));
        Held = null;
        Release(Button.Trigger);
        Wait(0.3f);
    }

    /// <summary>Takes the hand that the partner holds out. Until he lets go, his left hand carries what is heavy.</summary>
    public void TakeHand()
    {
        GoTo(Partner.Instance.Transform.PointToWorld(new(0, 0, 0.7f)));
        Look((Partner.Instance.Transform.Position - Body.Position).Flat());
        Wait(0.5f);
        Reach();
        Wait(() => Player.IsHoldingHand(), 2);
    }

    /// <summary>Points over the place, and pushes and pulls until the thing hangs there. What lies high is first brought over it at that height.</summary>
    void Bring(Grabbable it, Vector3 goal)
    {
        const float Hover = 0.4f;
        var bounds = it.Object.GetBelow<Collider>()!.Bounds;
        if (bounds.Min.Y > goal.Y + 1) HangOver(it, goal with { Y = bounds.Center.Y + 1 });
        HangOver(it, goal + Vector3.UnitY * (bounds.Size.Y / 2 + Hover));
    }

    void HangOver(Grabbable it, Vector3 place)
    {
        const float Tap = 0.03f, Speed = 8;
        var collider = it.Object.GetBelow<Collider>()!;
        var near = 0.36f + collider.Bounds.Size.Y * 0.3f;
        AimHeld(place);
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
            Hold(button);
            Wait(MathF.Max(MathF.Abs(way) / Speed, Tap));
            Release(button);
        }
    }

    /// <summary>Whoever stands between them is let pass first.</summary>
    void PointAt(SceneObject it)
    {
        Aim(it);
        Wait(0.25f);
        if (it.Get<Pointable>() is { } pointable) Wait(() => pointable.PointingCount > 0, 6, $"{it.Name} is pointed at");
    }

    SceneObject Find(string name) => Game.TryObject($"{Area}/{name}") ?? Game.Object(name);

    protected virtual void Step() => Game.Step();

    InvalidOperationException Stuck(string why) => new($"In {Area}, at {Game.Object(Area).Transform.PointToLocal(Body.Position)}, the traveller {why}.\n{string.Join('\n', Game.Errors)}");
}
