using static Game.Spirit.SpiritType;

namespace Tests;

public sealed class SpeciesTests
{
    /// <summary>Walks and strikes as the Clapper does, which must not get it the same pool.</summary>
    static readonly MobSpecies Drummer = new("Drummer", static (rig, _) =>
    {
        rig.Tinted(rig.Body, m => m.Paint(Color.White).Sphere(0.5f, 8));
        rig.AddLegs(length: 0.5f);
    })
    {
        HipHeight = 0.5f,
        Neck = new(0, 0.8f, 0),
        Voice = MobSpecies.Clapper.Voice,
    };

    [Fact]
    public void A_new_species_takes_a_row_and_a_shape_and_fights_beside_the_others()
    {
        using var game = Battlefield.Open(kit =>
        {
            Tables.Get<MobParamSO>("mobs").Dic["Drummer"] = MobSpecies.Clapper.Row with { Id = "Drummer", MeleeDamageAmount = 7 };
            MobTable.Add(Drummer);
            kit.Spawner(new(Drummer, Fire, new(0, 0, 9)));
            kit.Spawner(new(MobSpecies.Clapper, Earth, new(14, 0, 14), Yaw: 0));
        });
        var mobs = game.All<MobSpawner>().ConvertAll(game.AwaitMob);
        Assert.NotEqual(mobs[0].ColliderHeight, mobs[1].ColliderHeight);
        game.RunUntil(() => !game.Health.IsFullHealth, seconds: 12);
        Assert.Equal(93, game.Health.CurrentHitPoint);
    }

    [Fact]
    public void A_game_does_not_start_with_a_row_that_no_species_belongs_to()
    {
        using var game = GameDriver.Scene(_ => { });
        Tables.Get<MobParamSO>("mobs").List.Add(new() { Id = "Nobody" });
        Assert.Contains("Nobody", Assert.Throws<InvalidDataException>(MobTable.AddAll).Message);
    }
}
