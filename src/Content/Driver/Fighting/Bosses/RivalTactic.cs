/*
 * Picks one short move at a time for a simulated player in a boss fight; the inherited Fight loop
 * calls Move again after each. Begin runs once before that and sets up the cues and hazards that
 * the moves rely on. The class keeps no plan between moves: Move reads the state of the game
 * afresh, so a step that fails or times out is simply chosen again. The first phase belongs to
 * ReturnFist, and later ones to Evacuate or GuardStand.
 */
using static Game.BossGiantRocketPunch;
using static Game.Spirit;

namespace Content;

/// <summary>
/// Shelters the partner, returns the fist and shoots the fallen Rival, twice. Then sets her on one stand after another, shoots the swords
/// off it, and carries her away from the thunder.
/// </summary>
public sealed class RivalTactic() : BossTactic(Chapter6Map6.Recipe)
{
    /// <summary>
    /// OnSealMetres is a little above the 0.45 m at which Carry stops correcting, so a partner put
    /// down 0.45 m off still counts as in place and isn't picked up again.
    /// </summary>
    const float OnSealMetres = 0.5f, SafeFromThunderMetres = 4.2f;

    /// <summary>In sight of the fist's drop, the pad and the Fire, and out of a warp slash's reach of the shelter.</summary>
    static readonly Vector3 Post = new(1.2f, 0, 5.5f);

    /// <summary>
    /// Null until Begin has run, so no move may come before it.
    /// </summary>
    Func<bool> _isDown = null!, _isFistLoose = null!, _isThunderComing = null!, _isSlashing = null!;
    Sighting _shockwave = null!;

    /// <summary>
    /// Read live from the active stand instead of the hit points, so it turns false again whenever
    /// no stand is active.
    /// </summary>
    public override bool IsInLastPhase => Rival.ActiveBossRivalBowStage != null;

    BossRival Rival => (BossRival)Boss;
    static Fetters Fetters => Partner.Instance.Fetters;

    protected override void Begin()
    {
        // Already true during the stun animation, before the Down state, which gives a head start
        // on charging the shot.
        _isDown = Human.Senses.Cue(() => Rival.Animator.Current().IsNamed("StunStart") || Rival.State == BossBase.BossState.Down);
        _isFistLoose = Human.Senses.Cue(() => Rival.RocketPunch.Grabbable.IsEnabled);
        _isSlashing = Human.Senses.Cue(() => Rival.Animator.GetFloat(RivalClips.Warning) > 0);
        // Rage is enough by itself; the two named states count only while she is in action.
        _isThunderComing =
            Human.Senses.Cue(() => Rival.IsRaged || Rival.IsInAction && Rival.BossFsm.ActiveState is "ArrowStun" or "Thunder");
        _shockwave = Human.Senses.Watch(Rival.SwordShockwave, earshotMetres: 10);
        Human.Evasion.Hazards.Add(() => _shockwave.IsSensed ? Evasion.OffTrack(_shockwave.Position, _shockwave.Velocity, 1.1f) : default);
        Human.Evasion.Hazards.Add(() => _isSlashing() ? Evasion.OutOf(Rival.Transform.Position, RivalEffects.WarpSlashRadius + 0.4f)
            : default);
        // The thunders are listed once, here, and each hazard keeps its own. One that joins the
        // list later would not be dodged.
        foreach (var thunder in Rival.Thunders)
            Human.Evasion.Hazards.Add(() => thunder.IsRunning ? Evasion.OutOf(thunder.Transform.Position, 3.2f) : default);
    }

    protected override void Move()
    {
        if (Rival.GetPhase() == 1) ReturnFist();
        else if (_isThunderComing()) Evacuate();
        else GuardStand();
    }

    static bool LieAt(Vector3 point) => (Fetters.Transform.Position - point).Flat().Length() < OnSealMetres;

    /// <summary>
    /// The first case that holds wins. A loaded pad is tested before a loose fist, so a fist on the
    /// pad is struck, not fetched again.
    /// </summary>
    void ReturnFist()
    {
        var pad = Game.The<LaunchPad>();
        var shelter = Game.Object("Shelter").Transform.Position;
        if (_isDown())
        {
            // The state is tested after the charge, because she may still be falling or be up
            // again by then. In that case the spirit is kept for a later move.
            if (Human.Charge(SpiritType.Fire, isStrong: true, seconds: 4) && Rival.State == BossBase.BossState.Down
                && Human.Shoot(Rival._WeaknessPointable.Object)) Human.Wait(1.5f);
        }
        else if (pad.Load != null) StrikeDrum(pad);
        else if (_isFistLoose()) LoadPad(pad);
        else if (!LieAt(shelter)) CarryEmptyHanded(shelter);
        else WatchFrom(Post);
    }

    void LoadPad(LaunchPad pad)
    {
        var fist = Rival.RocketPunch;
        DropSpirit();
        Human.LookAt(() => fist.Transform.Position);
        Human.WalkTo(new Vector3(0.5f, 0, 9), seconds: 3);
        if (!Human.WaitUntil(() => fist.Grabbable.PointingCount > 0, seconds: 1))
        {
            // The fixed spot gave no grip on the fist, so approach it until the hand points at it,
            // or give up and leave the retry to the next move.
            Human.WalkTo(fist.Transform.Position, until: () => fist.Grabbable.PointingCount > 0, seconds: 3);
            if (fist.Grabbable.PointingCount == 0) return;
        }
        Human.SetTrigger(true);
        Human.Wait(0.8f);
        var seat = pad.Cradle.Position;
        bool IsOver() => !fist.Grabbable.IsBeingGrabbed;
        Human.LookAt(() => seat);
        // Stands back from the seat by as much as the fist hovers ahead, which brings the fist
        // over the seat. With the fist 3 m ahead, the seat at z = 10 and the player at z = 2, the
        // goal is z = 7. Ends as soon as the fist is no longer held.
        for (var i = 0; i < 6 && !Human.WaitUntil(IsOver, seconds: 1); i++)
            Human.WalkTo(seat.Flat() + (Feet - seat).Flat().Normalized() * (fist.Transform.Position - Feet).Flat().Length(), IsOver,
                seconds: 2);
        Human.SetTrigger(false);
    }

    void StrikeDrum(LaunchPad pad)
    {
        var drum = pad.Button.Transform.Position;
        Human.LookAt(() => drum + Vector3.UnitY);
        bool IsPointed() => pad.Button.PointingCount > 0;
        if (!Human.WaitUntil(IsPointed, seconds: 0.8f) && !Human.WalkTo(drum - Vector3.UnitZ * 3, IsPointed, seconds: 2)) return;
        Human.PullTrigger();
        Human.WaitUntil(_isDown, seconds: 2);
    }

    void GuardStand()
    {
        if (Rival.BowStageList.Where(stage => !stage.IsInvoked)
            .MinBy(stage => Vector3.Distance(stage.Transform.Position, Feet)) is not { } free)
            return;
        // A stand in use goes before the nearest free one.
        var stand = Rival.ActiveBossRivalBowStage ?? free;
        var seal = stand.Transform.Find("StandSeal")!;
        if (!seal.Object.Active) WatchFrom(Post);
        else if (!LieAt(seal.Position))
        {
            // Watches for thunder slightly longer than the reaction time before lifting the
            // partner. If it comes, this move ends and the next one evacuates.
            if (!Human.WaitUntil(_isThunderComing, HumanSenses.ReactionSeconds + 0.1f)) CarryEmptyHanded(seal.Position);
        }
        else if (!Human.Charge(stand._SwordWeakSpiritType, seconds: 3)) return;
        else if (Array.Find(stand.SwordLocators, locator => locator.Sword != null)?.Sword is { } sword)
        {
            // One sword per move: the first locator that still holds one is looked up anew each
            // time.
            if (Human.Shoot(sword._SpiritCollisionController.Object, seconds: 2)) Human.Wait(0.7f);
        }
        else WatchFrom(stand.Transform.PointToWorld(new(0, 0, -4.5f)));
    }

    void Evacuate()
    {
        var position = Fetters.Transform.Position;
        var nearest = Rival.BowStageList.MinBy(stage => Vector3.Distance(stage.Transform.Position, position))!.Transform.Position;
        // The partner is moved only if a stand is within 4.2 m. A stand at x = -3 sends her to x =
        // -5.5, one at x = 0 to x = 5.5.
        if (Vector3.Distance(nearest, position) > SafeFromThunderMetres)
            Human.WaitUntil(() => !_isThunderComing(), seconds: 1, Rival.Object);
        else CarryEmptyHanded(new Vector3(nearest.X < -1 ? -5.5f : 5.5f, 0, 2.5f));
    }

    void WatchFrom(Vector3 point)
    {
        Human.LookAt(() => Rival.BodyCenterPos - Vector3.UnitY * 2);
        // The walk is cut off after 0.4 s so that Move can soon react to a cue; the next move goes
        // on with it.
        if (!Human.WalkTo(point, seconds: 0.4f)) return;
        Human.Wait(0.3f);
    }

    void CarryEmptyHanded(Vector3 to)
    {
        DropSpirit();
        Carry(Fetters.Grabbable, to);
    }

    /// <summary>The magnet needs an empty hand, so a spare spirit is shot into the air.</summary>
    void DropSpirit()
    {
        // Costs no time with an empty hand, so callers needn't check first.
        if (Human.Spirit == null) return;
        Human.LookAt(() => Rival.BodyCenterPos);
        Human.Wait(0.4f);
        Human.PullTrigger();
    }
}
