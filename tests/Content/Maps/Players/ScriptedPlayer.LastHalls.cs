namespace Tests;

// Steps for the puzzles of chapter 6.
public abstract partial class ScriptedPlayer
{
    /// <summary>Waits until a gimmick's state machine has left "Off", as a door does when it starts to open.</summary>
    public void WaitForGimmick(string name) => Wait(() => StateOf(name) != "Off");

    /// <summary>Lifts a heavy stone until a ring above it lights up, and lets it fall.</summary>
    public void Hoist(string stone, string ring)
    {
        var target = Find(ring);
        Grab(stone);
        var position = target.Transform.Position + Vector3.UnitY * 0.5f;
        AimHeld(position);
        bool IsLit() => target.Get<StateMachine>()!.ActiveState == "Lit";
        if (Player.IsHoldingHand()) HoverOver(Held!, position);
        Wait(IsLit, 10);
        Held = null;
        Release(Button.Trigger);
        Wait(1.5f);
    }

    /// <summary>Lifts an object over what stands in between, and lowers it into a socket, which takes it.</summary>
    public void Fit(string name, string socket)
    {
        Grab(name);
        var held = Held!;
        var goal = Find(socket).Transform.Position;
        foreach (var point in new[] { held.Transform.Position, goal })
        {
            AimHeld(point + Vector3.UnitY * 4.5f);
            Wait(1);
        }
        HoverOver(held, goal + Vector3.UnitY * 0.6f);
        Held = null;
        Release(Button.Trigger);
        Wait(() => !held.Object.Active, 4);
    }

    public void LetFallAtFeet()
    {
        AimHeld(Player.Transform.Position + Vector3.UnitZ * 0.5f);
        Wait(1);
        Held = null;
        Release(Button.Trigger);
    }

    /// <summary>Fights the area's waves within a human's limits, until they are over.</summary>
    public void OutlastWaves()
    {
        var flow = Find("WaveFlow").Get<StateMachine>()!;
        var spot = PositionOf("Waves", ahead: -2.5f);
        Fight("the waves", human => human.Fight(() => flow.ActiveState == "Won", searchAt: () => spot));
    }

    /// <summary>Fights the waves until a mob has dropped the twin charger, and strikes a gong with the strong spirit.</summary>
    public void StrikeDuringWaves(string gong, Spirit.SpiritType element, string view)
    {
        var human = new HumanPlayer(Game, Seed);
        var disc = Find($"{gong}/Disc");
        var rays = disc.Transform.Find("Rays")!.Object;
        var spot = PositionOf(view);
        bool HasTwin() => Game.All<Charger>().Exists(c =>
            c is { Object.Active: true, IsEnabled: true } && c.SpiritType == element && !c.Name.StartsWith($"{element}")
                && Vector3.Distance(c.Transform.Position, spot) < 20);

        for (var tries = 0; !rays.Active; tries++)
        {
            if (tries == 10 || !human.Fight(HasTwin, searchAt: () => spot))
                throw Lost($"at {gong} with {Game.Health.CurrentHitPoint} health");
            if (!human.Charge(element, isStrong: true, seconds: 5))
            {
                // The twin is out of reach for now, and the wave must not be left alone meanwhile.
                human.Fight(() => !HasTwin(), seconds: 4, searchAt: () => spot);
                continue;
            }
            human.LookAt(() => disc.Transform.Position);
            human.WalkTo(spot, seconds: 4);
            if (human.Shoot(Find(gong))) human.WaitUntil(() => rays.Active, seconds: 1.5f);
        }
        human.Rest();
    }
}
