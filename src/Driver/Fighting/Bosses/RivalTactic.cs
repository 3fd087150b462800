using static Game.Spirit;

namespace Driver;

/// <summary>
/// Shelters the partner, returns the fist and shoots the fallen Rival, twice. Then sets her on one stand after another, shoots the swords
/// off it, and carries her away from the thunder.
/// </summary>
public sealed class RivalTactic() : BossTactic(Chapter6Map6.Recipe)
{
    const float SafeFromThunderMetres = 4.2f;

    /// <summary>In sight of the fist's drop, the pad and the Fire, and out of a warp slash's reach of the shelter.</summary>
    static readonly Vector3 Post = new(1.2f, 0, 5.5f);

    Func<bool> _isDown = null!, _isFistLoose = null!, _isThunderComing = null!, _isSlashing = null!;
    Sighting _shockwave = null!;

    public override bool IsInLastPhase => Rival.ActiveBossRivalBowStage != null;

    BossRival Rival => (BossRival)Boss;

    protected override void Begin()
    {
        _isDown = Human.Senses.Cue(() => Rival.Animator.Current().IsNamed("StunStart") || Rival.State == BossBase.BossState.Down);
        _isFistLoose = Human.Senses.Cue(() => Rival.RocketPunch.Grabbable.IsEnabled);
        _isSlashing = Human.Senses.Cue(() => Rival.Animator.GetFloat(RivalClips.Warning) > 0);
        _isThunderComing =
            Human.Senses.Cue(() => Rival.IsRaged || Rival.IsInAction && Rival.BossFsm.ActiveState is "ArrowStun" or "Thunder");
        _shockwave = Human.Senses.Watch(Rival.SwordShockwave, earshotMetres: 10);
        Human.Evasion.Hazards.Add(() => _shockwave.IsSensed ? Evasion.OffTrack(_shockwave.Position, _shockwave.Velocity, 1.1f) : default);
        Human.Evasion.Hazards.Add(() => _isSlashing() ? Evasion.OutOf(Rival.Transform.Position, RivalEffects.WarpSlashRadius + 0.4f)
            : default);
        foreach (var thunder in Rival.Thunders)
            Human.Evasion.Hazards.Add(() => thunder.IsRunning ? Evasion.OutOf(thunder.Transform.Position, 3.2f) : default);
    }

    protected override void Move()
    {
        if (Rival.GetPhase() == 1) ReturnFist();
        else if (_isThunderComing()) Evacuate();
        else GuardStand();
    }

    void ReturnFist()
    {
        var pad = Game.The<LaunchPad>();
        var shelter = Game.Object("Shelter").Transform.Position;
        if (_isDown())
        {
            if (Human.Charge(SpiritType.Fire, isStrong: true, seconds: 4) && Rival.State == BossBase.BossState.Down
                && Human.Shoot(Rival._WeaknessPointable.Object)) Human.Wait(1.5f);
        }
        else if (pad.Load != null)
        {
            if (StrikeDrum(pad)) Human.WaitUntil(_isDown, seconds: 2);
        }
        else if (_isFistLoose()) Haul(Rival.RocketPunch.Grabbable, pad.Cradle.Position, toleranceMetres: 0);
        else if (Rival.ActiveShieldCount == 0) SetOnSeal(shelter);
        else WatchFrom(Post);
    }

    void GuardStand()
    {
        var free = Rival.BowStageList.Where(stage => !stage.IsInvoked).MinBy(stage => Vector3.Distance(stage.Transform.Position, Feet));
        if (free == null) return;
        var stand = Rival.ActiveBossRivalBowStage ?? free;
        var seal = stand.Transform.Find("StandSeal")!;
        if (!seal.Object.Active) WatchFrom(Post);
        else if (Rival.ActiveBossRivalBowStage == null)
        {
            if (!Human.WaitUntil(_isThunderComing, HumanSenses.ReactionSeconds + 0.1f)) SetOnSeal(seal.Position);
        }
        else if (!Human.Charge(stand._SwordWeakSpiritType, seconds: 3)) return;
        else if (Array.Find(stand.SwordLocators, locator => locator.Sword != null)?.Sword is { } sword)
        {
            if (Human.Shoot(sword._SpiritCollisionController.Object, seconds: 2)) Human.Wait(0.7f);
        }
        else WatchFrom(stand.Transform.PointToWorld(new(0, 0, -4.5f)));
    }

    void Evacuate()
    {
        var position = Fetters.Transform.Position;
        var nearest = Rival.BowStageList.MinBy(stage => Vector3.Distance(stage.Transform.Position, position))!.Transform.Position;
        if (Vector3.Distance(nearest, position) > SafeFromThunderMetres)
            Human.WaitUntil(() => !_isThunderComing(), seconds: 1, Rival.Object);
        else Haul(Fetters, new Vector3(nearest.X < -1 ? -5.5f : 5.5f, 0, 2.5f), toleranceMetres: 1);
    }

    /// <summary>From the hall's open middle, where nothing is in the way.</summary>
    void Haul(Grabbable load, Vector3 to, float toleranceMetres) => Carry(load, to, toleranceMetres, from: Post, isHasty: true);

    void WatchFrom(Vector3 point)
    {
        Human.LookAt(() => Rival.BodyCenterPos - Vector3.UnitY * 2);
        if (WalkTo(point, seconds: 0.4f)) Human.Wait(0.3f);
    }

    /// <summary>The seal draws the fetters in before it reports them.</summary>
    void SetOnSeal(Vector3 seal)
    {
        Haul(Fetters, seal, toleranceMetres: 0.6f);
        Human.WaitUntil(() => Rival.ActiveShieldCount > 0 && Rival.GetPhase() == 1 || Rival.ActiveBossRivalBowStage != null, seconds: 2);
    }
}
