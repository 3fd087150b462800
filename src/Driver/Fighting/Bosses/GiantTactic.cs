using static Game.BossGiantRocketPunch;

namespace Driver;

/// <summary>Keeps the partner behind a standing screen, returns each dropped fist, and shoots the core when the stones are off.</summary>
public sealed class GiantTactic() : BossTactic(Chapter2Map5.Recipe)
{
    const float ShelterMetres = 1.5f;

    static readonly string[] ScreenSides = ["Right", "Left"];

    /// <summary>Between the screens, with the pad, its drum and both chargers in sight.</summary>
    static readonly Vector3 Post = new(0, 0, 3.5f);

    Func<bool> _isOpen = null!, _isFistLying = null!;
    LaunchPad _pad = null!;

    BossGiant Giant => (BossGiant)Boss;
    BossGiantRocketPunch Punch => Giant.Punch;

    /// <summary>The fetters, carried past it now, would knock the fist away.</summary>
    bool IsFistFalling => Punch is { State: PunchState.Dropping, CurrentStateTime: < 1.5f };

    protected override void Begin()
    {
        _pad = Game.The<LaunchPad>();
        _isOpen = Human.Senses.Cue(() => Giant.Core.IsActiveCore);
        _isFistLying = Human.Senses.Cue(() => Punch.Grabbable.IsEnabled);
        Human.Evasion.Hazards.Add(() => Punch.State == PunchState.Flying
            ? Evasion.OffTrack(Punch.Transform.Position, -Punch.Transform.Right * Punch.MoveSpeed, radius: 1.6f)
            : Vector3.Zero);
    }

    protected override void Move()
    {
        if (_isOpen()) ShootCore();
        else if (_pad.Load != null) FireFist();
        else if (_isFistLying()) LoadFist();
        else if (!IsFistFalling && MissingShelter() is { } shelter) Carry(Fetters, shelter, toleranceMetres: 0.8f);
        else Watch();
    }

    void ShootCore()
    {
        if (Human.Charge(Spirit.SpiritType.Earth, isStrong: true, seconds: 6) && Human.Shoot(Giant.Core.Object, seconds: 2))
            Human.Wait(1.5f);
    }

    /// <summary>Grabs the fist from beside the pad, and swings it over.</summary>
    void LoadFist()
    {
        var fist = Punch.Grabbable;
        Human.DiscardSpirit();
        Human.LookAt(() => Punch.Transform.Position);
        WalkTo(ViewOfFist(), () => fist.PointingCount > 0, seconds: 4);
        if (!Human.WaitUntil(() => fist.PointingCount > 0, seconds: 1)) return;
        Human.SetTrigger(true);
        Human.Wait(0.5f);
        Human.LookAt(() => _pad.Cradle.Position + Vector3.UnitY * 0.3f);
        for (var i = 0; i < 5 && fist.IsBeingGrabbed; i++)
        {
            var reach = DistanceTo(Punch.Transform.Position);
            var pad = _pad.Transform.Position;
            if (Human.WaitUntil(() => !fist.IsBeingGrabbed, seconds: 0.8f)) break;
            Human.WalkTo(pad + (Post - pad).Normalized() * reach, () => !fist.IsBeingGrabbed, seconds: 2);
        }
        Human.SetTrigger(false);
    }

    Vector3 ViewOfFist() => new(MathF.CopySign(2.6f, Punch.Transform.Position.X), 0, Punch.Transform.Position.X > 0 ? 6 : 7.5f);

    void FireFist()
    {
        if (StrikeDrum(_pad)) Human.WaitUntil(_isOpen, seconds: 1.8f, watching: Giant.Core.Object);
    }

    void Watch()
    {
        Human.LookAt(() => Giant.Core.Transform.Position);
        if (DistanceTo(Post) > 1.5f) WalkTo(Post, seconds: 1);
        Human.Wait(0.3f);
    }

    /// <summary>The ring to carry the partner to, unless she is behind a standing screen already.</summary>
    Vector3? MissingShelter()
    {
        var partner = Partner.Instance.Transform.Position;
        var rings = ScreenSides.Where(side => Game.The<ShieldWall>($"{side}Screen").IsStanding)
            .Select(side => Game.Object($"{side}Shelter").Transform.Position).OrderBy(ring => Vector3.Distance(ring, partner)).ToList();
        return rings.Count == 0 || (rings[0] - partner).Flat().Length() < ShelterMetres ? null : rings[0];
    }
}
