namespace Driver;

/// <summary>
/// Keeps moving while swords strike, steps out of lanes and warning circles, raises a rod whenever there is lightning for it, and answers
/// cage and core with strong spirits.
/// </summary>
public sealed class TigerTactic() : BossTactic(Chapter5Map5.Recipe)
{
    const float LaneMarginMetres = TigerModel.TackleWidth / 2 + 0.9f, BlastMarginMetres = 0.7f;
    const float CircleRadius = 3, CageDistanceMetres = 6, WarpMetres = 4.5f;

    /// <summary>Between the rods, and nearer to the Tiger than the partner is.</summary>
    static readonly Vector3 Post = TigerStage.At(0, 3);

    readonly List<(LightningReflector Rod, Func<bool> HasLightning)> _rods = [];
    Func<bool> _isOpen = null!, _isCaged = null!, _areSwordsCircling = null!;
    float _circleYaw;

    BossTiger Tiger => (BossTiger)Boss;

    protected override void Begin()
    {
        var senses = Human.Senses;
        var strikes = Game.All<BossTigerThunder>();
        _isOpen = senses.Cue(() => Tiger.State == BossBase.BossState.Down);
        _isCaged = senses.Cue(() => Tiger.SwordCage.IsBreakable);
        _areSwordsCircling = senses.Cue(() =>
            Tiger.SubSwordList._Swords.Exists(sword =>
                sword is { IsDismissed: false, CurrentMovePattern: >= BossTigerSword.MovePattern.Surrounding }));
        foreach (var rod in Game.All<LightningReflector>().Where(rod => rod != Tiger.SwordCage._LightningReflector))
            _rods.Add((rod, senses.Cue(() => Tiger.SwordFence is { IsActive: true, ForNotice: false } && !Tiger.IsActiveThunder()
                || Tiger.SwordCage.IsFinishing
                || strikes.Exists(strike => strike.IsActiveNotice && rod.CanCollectPoint(strike.Transform.Position)))));

        foreach (var strike in strikes)
        {
            var isThreat = senses.Cue(() => strike.IsRunning && strike.StateMachine.CurrentState <= BossTigerThunder.State.Strike);
            var radius = strike._GroundAttackTrigger.Radius + BlastMarginMetres;
            Human.Evasion.Hazards.Add(() => isThreat() ? Evasion.OutOf(strike.Transform.Position, radius) : Vector3.Zero);
        }
        var isLaneFixed = senses.Cue(() => Tiger.TackleBodyEffect.GetBool("Active") && Tiger.TackleBodyEffect.GetFloat("Charge") > 0.5f);
        Human.Evasion.Hazards.Add(() => isLaneFixed()
            ? Evasion.OffTrack(Tiger.Transform.Position, Tiger.Transform.Forward * Tiger.TackleAttackMaxSpeed, LaneMarginMetres)
            : Vector3.Zero);
    }

    protected override void Move()
    {
        if (HumanPlayer.Warps && Human.Evasion.Direction() is var escape && escape != Vector3.Zero)
            Human.WalkTo(Feet + escape * WarpMetres, seconds: 0.5f);
        else if (_isOpen()) ShootCore();
        else if (_isCaged()) ShootCage();
        else if (RodToRaise() is { } rod) Raise(rod);
        else if (_areSwordsCircling()) KeepMoving();
        else Watch();
    }

    LightningReflector? RodToRaise() => _rods.Exists(r => r.Rod.Object.Active) ? null : _rods.Find(r => r.HasLightning()).Rod;

    void Raise(LightningReflector rod)
    {
        var lever = rod.Object.GetInParents<Lever>()!;
        Human.LookAt(() => lever.Transform.Position + Vector3.UnitY * 2.5f);
        if (Human.WaitUntil(() => lever.PointingCount > 0 || Human.Spirit != null, seconds: 1.5f)) Human.PullTrigger();
        else Human.WalkTo(Post, seconds: 1);
    }

    void ShootCore()
    {
        var core = Tiger.CurrentCore;
        if (!Human.Charge(core.WeakSpiritType, isStrong: true, seconds: 5)) return;
        // From the core's side of the Tiger, so that chest and head are not in the way.
        var side = Tiger.Transform.PointToLocal(core.Transform.Position).X;
        Human.LookAt(() => core.Transform.Position);
        if (MathF.Abs(Tiger.Transform.PointToLocal(Feet).X - side) > MathF.Abs(side) + 0.5f || !TryShoot(core.Object))
            Human.WalkTo(Tiger.Transform.PointToWorld(new Vector3(side, 0, 15)), seconds: 2);
    }

    void ShootCage()
    {
        var cage = Tiger.SwordCage;
        var away = (Feet - cage.Transform.Position).Flat();
        if (away.Length() < CageDistanceMetres - 1.5f)
            Human.WalkTo(cage.Transform.Position + away.Normalized() * CageDistanceMetres, seconds: 2);
        if (!Human.Charge(cage.WeakSpiritType, isStrong: true, seconds: 5)) return;
        // Above the partner's head; the cage is too near and too wide to miss.
        Human.LookAt(() => cage.Transform.Position + Vector3.UnitY * 2.4f);
        Human.Wait(0.8f);
        Human.PullTrigger();
        Human.Wait(1);
    }

    bool TryShoot(SceneObject target)
    {
        if (!Human.Shoot(target, seconds: 1.5f)) return false;
        Human.Wait(1.6f);
        return true;
    }

    void KeepMoving()
    {
        _circleYaw += HumanPlayer.Warps ? 100 : 45;
        Human.LookAt(() => Tiger.BodyCenterLocator.Position);
        Human.WalkTo(Post + Maths.Polar(_circleYaw, CircleRadius), seconds: HumanPlayer.Warps ? 0.5f : 1.5f);
    }

    void Watch()
    {
        Human.LookAt(() => Tiger.BodyCenterLocator.Position);
        var isSafe = Tiger.CurrentActionName != "BodyAttack" && !Tiger.IsActiveThunder();
        if (isSafe && DistanceTo(Post) > 2) Human.WalkTo(Post, seconds: 0.5f);
        else Human.Wait(0.1f);
    }
}
