using static Game.Spirit;

namespace Tests;

/// <summary>Fights on Normal, played with mouse and keyboard within a human's limits.</summary>
public sealed class FairnessTests
{
    public static TheoryData<MobKind> Kinds => [.. Enum.GetValues<MobKind>()];

    static GameDriver ThreeOf(MobKind kind) => Battlefield.Open(kit =>
    {
        Battlefield.AddChargers(kit);
        kit.Fight([], [.. Enum.GetValues<SpiritType>().Select(e => new Foe(kind, e, new((int)e * 5 - 5, 0, 10)))]);
    });

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_human_beats_three_of_a_kind_with_health_to_spare(MobKind kind)
    {
        using var game = ThreeOf(kind);
        game.UseDesktopControls();
        var human = new HumanPlayer(game);
        var fight = game.The<Fight>();
        Assert.True(human.Fight(() => fight.IsWon, seconds: 60));
        Assert.InRange(human.LowestHealth, 40, 100);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_player_who_stands_still_loses(MobKind kind)
    {
        using var game = ThreeOf(kind);
        game.RunUntil(() => !game.Health.IsAlive(), seconds: 60);
    }
}
