using static Game.Spirit;

namespace Driver;

/// <summary>Watches the Bird with a spirit in hand, steps off the line of its beams, and shoots when its chest opens.</summary>
public abstract class BirdTactic(MapRecipe map) : BossTactic(map)
{
    const float BeamMarginMetres = 1.6f;

    Func<bool> _isOpen = null!, _isFiring = null!;
    Vector3 _markedPosition;

    protected BossBird Bird => (BossBird)Boss;

    /// <summary>While flash balls fall, the only place to be is out of their rings.</summary>
    protected bool IsBlasting => Human.Senses.Blasts.Exists(blast => blast.Sighting.IsKnown);

    protected override void Begin()
    {
        _isOpen = Human.Senses.Cue(() => Bird._Core.IsActiveCore);
        _isFiring = Human.Senses.Cue(() => Bird.Animator.Current().IsNamed("beamAttack"));
        Human.Evasion.Hazards.Add(OffBeam);
        // Blasts follow the player, so they should not be led to the partner.
        Human.Evasion.Hazards.Add(() => IsBlasting ? Evasion.OutOf(Partner.Instance.Transform.Position, radius: 4) / 2 : Vector3.Zero);
    }

    protected void ShootWhenOpen(Vector3 from)
    {
        var core = Bird._Core.Object;
        if (!IsBlasting && DistanceTo(from) > 0.7f) Human.WalkTo(from, seconds: 2);
        if (Human.WaitUntil(_isOpen, seconds: 1, watching: core) && Human.Shoot(core, seconds: 1)) Human.Wait(2);
    }

    /// <summary>The beam runs from the Bird through where the player stood when its chest began to open.</summary>
    Vector3 OffBeam()
    {
        if (!Bird._CoreAnimator.GetBool("ShowCore")) _markedPosition = Feet;
        var along = (_markedPosition - Bird.Transform.Position).Flat();
        return _isFiring() ? Evasion.OffTrack(Bird.Transform.Position, along, BeamMarginMetres) : Vector3.Zero;
    }
}

public sealed class WheelTactic() : BirdTactic(Chapter1Map4.Recipe)
{
    /// <summary>Far enough from the partner for a blast at the player to miss her.</summary>
    static readonly Vector3 Post = BirdStage.At(-70, 3);

    protected override void Move()
    {
        if (Human.Charge(SpiritType.Fire)) ShootWhenOpen(Post);
    }
}

public sealed class BlackWheelTactic() : BirdTactic(Chapter6Map4.Recipe)
{
    protected override void Move()
    {
        var plate = Game.Object("Plate");
        var isPlateFree = plate.Get<StateMachine>()!.ActiveState == "Up";
        if (Boss.HitPoint == 1 && isPlateFree)
        {
            Human.DiscardSpirit();
            if (!IsBlasting) Carry(Fetters, plate.Transform.Position);
        }
        else if (Human.Charge(SpiritType.Wind, isStrong: true)) ShootWhenOpen(MarkOfCurrentGate());
    }

    Vector3 MarkOfCurrentGate() => BirdStage.GateYaws.Select(yaw => Game.Object($"Mark{yaw}").Transform.Position)
        .MinBy(mark => Vector3.Distance(mark, Bird.CurrentTorii.Position));
}
