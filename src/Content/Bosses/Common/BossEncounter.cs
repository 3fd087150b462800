using static Game.PartnerModelBinding.RecoverParts;

namespace Content;

/// <summary>
/// What a boss arena tells its map: the boss, and the scenes before and after the fight. Both scenes are seen from the area's start and
/// can be skipped.
/// </summary>
public sealed record BossEncounter(BossBase Boss)
{
    /// <summary>Plays as the map fades in; the battle starts at its end.</summary>
    public required Sequence Entrance { get; init; }

    /// <summary>Puts the boss where the entrance would have left it.</summary>
    public Action? OnEntranceSkipped { get; init; }

    public string Music { get; init; } = "BGM_BOSS";

    /// <summary>The part of the partner that the boss's light returns to her.</summary>
    public PartsKindFlag ReturnedPart { get; init; }

    /// <summary>The voice with which she answers the light.</summary>
    public string? VictoryLine { get; init; }

    /// <summary>Replaces the usual scene after the fight, in which the light flies to the partner.</summary>
    public Sequence? Victory { get; init; }
}
