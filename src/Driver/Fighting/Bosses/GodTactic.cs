namespace Driver;

/// <summary>Fights the waves until a charger drops, then takes a strong spirit and shoots the open eye.</summary>
public sealed class GodTactic() : BossTactic(Chapter6Map7.Recipe)
{
    const float SwordMarginMetres = 1.3f, PostMetres = 4;

    /// <summary>In front of the chargers, with the whole of the God in view.</summary>
    static readonly Vector3 Post = new(0, 0, 3);

    Func<bool> _hasTwin = null!, _areSwordsStriking = null!;

    BossGod God => (BossGod)Boss;
    BossCoreObject Core => God._CoreList[God.CurrentPhaseIndex];

    protected override void Begin()
    {
        _hasTwin = Human.Senses.Cue(() => Core.CanTakeDamage() && Human.Senses.Chargers.Count(IsUsable) > 1);
        _areSwordsStriking = Human.Senses.Cue(() => StrikingSword() != null);
        Human.Evasion.Hazards.Add(OffSword);
        // Right beside a charger, it blocks both shots and warps.
        foreach (var charger in Human.Senses.Chargers.Where(c => c.Object.Active))
            Human.Evasion.Hazards.Add(() => Evasion.OutOf(charger.Transform.Position, radius: 1.4f));
    }

    protected override void Move()
    {
        var core = Core;
        if (core.CanTakeDamage() && Human.Spirit is { IsLevelUp: true } spirit && spirit.Type == core.WeakSpiritType)
        {
            if (Human.Shoot(core.Object, seconds: 2)) Human.Wait(1.8f);
            else Human.WalkTo(Post, seconds: 2);
        }
        else if (_hasTwin()) Human.Charge(core.WeakSpiritType, isStrong: true, seconds: 5);
        else if (Human.Senses.Mobs.Exists(m => m.Sighting.IsKnown)) Human.Fight(_hasTwin, seconds: 0.1f);
        else
        {
            Human.LookAt(() => God.Transform.Position + Vector3.UnitY * 3);
            if ((Post - Feet).Length() > PostMetres) Human.WalkTo(Post, seconds: 0.5f);
            Human.Wait(0.1f);
        }
    }

    bool IsUsable(Charger charger) =>
        charger is { Object.Active: true, IsBeingRemoved: false } && charger.SpiritType == Core.WeakSpiritType;

    BossTigerSword? StrikingSword() =>
        God._SwordList._Swords.Find(sword => sword is { IsDismissed: false, CurrentMovePattern: BossTigerSword.MovePattern.Attack });

    Vector3 OffSword() => _areSwordsStriking() && StrikingSword() is { } sword
        ? Evasion.OffTrack(sword.Transform.Position, sword.Transform.Forward * 10, SwordMarginMetres)
        : Vector3.Zero;
}
