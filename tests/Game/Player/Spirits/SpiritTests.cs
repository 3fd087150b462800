using static Game.Spirit;

namespace Tests;

public class SpiritTests
{
    [Theory]
    [InlineData(SpiritType.Fire, false)]
    [InlineData(SpiritType.Wind, false)]
    [InlineData(SpiritType.Earth, true)]
    public void What_it_hits_is_told_once_and_pushed(SpiritType element, bool isStrong)
    {
        SpiritCollisionController crate = null!;
        var hits = new List<(SpiritType, bool)>();
        using var game = ShootingRange.Open(scene => crate = ShootingRange.Crate(scene));
        crate.OnInvokeSpirit += hit => hits.Add((hit.SpiritType, hit.IsLevelUp));
        ShootingRange.Shoot(element, isStrong);
        game.Run(seconds: 2);
        Assert.Equal([(element, isStrong)], hits);
        Assert.InRange(crate.Transform.Position.Z, 5.3f, 9);
        Assert.Contains($"SE_PLY_SPIRIT_HIT_{element.ToString().ToUpperInvariant()}_LV1", game.Sounds);
    }

    [Fact]
    public void Strong_wind_lifts_it_lets_it_hover_and_drops_it()
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene => crate = ShootingRange.Crate(scene));
        ShootingRange.Shoot(SpiritType.Wind, isStrong: true);
        game.Run(seconds: 1.5f);
        Assert.InRange(crate.Transform.Position.Y, 10, 10.11f);
        var spin = crate._Rigidbody.AngularVelocity.Y;
        game.Run(seconds: 3.5f);
        Assert.InRange(crate.Transform.Position.Y, 10, 10.11f);
        Assert.InRange(spin, 17, 19);
        game.Run(seconds: 3);
        Assert.InRange(crate.Transform.Position.Y, 0.4f, 1);
        Assert.All(crate.Object.GetAll<Animator>(), effect => Assert.False(effect.Object.Active));
    }

    [Fact]
    public void What_is_lifted_falls_when_it_bumps_into_something()
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene =>
        {
            crate = ShootingRange.Crate(scene);
            Gym.Box(scene, "Ceiling", new Vector3(0, 6, 5), new Vector3(4, 1, 4));
        });
        ShootingRange.Shoot(SpiritType.Wind, isStrong: true);
        game.RunUntil(() => crate.IsWindLv2Effecting).RunUntil(() => !crate.IsWindLv2Effecting, seconds: 1);
        Assert.InRange(crate.Transform.Position.Y, 3, 6);
        game.Run(seconds: 2);
        Assert.InRange(crate.Transform.Position.Y, 0.4f, 1);
    }

    /// <summary>Whoever hears of a hit may die of it and be put away at once.</summary>
    [Fact]
    public void Who_dies_of_a_hit_is_not_lifted_any_more()
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene => crate = ShootingRange.Crate(scene));
        crate.OnInvokeSpirit += _ => crate.Object.SetActive(false);
        ShootingRange.Shoot(SpiritType.Wind, isStrong: true);
        game.Run(seconds: 1);
        Assert.False(crate.IsWindLv2Effecting);
        crate.Object.SetActive(true);
        game.Run(seconds: 1);
        Assert.InRange(crate.Transform.Position.Y, 0.4f, 1);
    }

    [Fact]
    public void Nothing_is_too_thin_or_too_near_to_be_hit()
    {
        using var game = ShootingRange.Open(scene => Gym.Box(scene, "Wall", new Vector3(0, 1, 5), new Vector3(4, 2, 0.02f)));
        foreach (var from in new[] { -3, 0.11f, 4.8f, 4.93f, 4.96f, 4.98f })
        {
            var spirit = ShootingRange.Shoot(SpiritType.Earth, from: from);
            game.Run(seconds: 0.6f);
            Assert.True(spirit.CurrentState == State.Invoke && spirit.Transform.Position.Z < 5.01f, $"From {from} it got to {spirit.Transform.Position}.");
        }
    }

    [Fact]
    public void It_fades_at_the_end_of_its_range_and_comes_back_like_new()
    {
        using var game = ShootingRange.Open(_ => { });
        var spirit = ShootingRange.Shoot(SpiritType.Fire, isStrong: true);
        game.Run(seconds: 1.9f);
        Assert.DoesNotContain("SE_SPIRIT_DIST_DELETE", game.Sounds);
        game.Run(seconds: 0.2f);
        Assert.Contains("SE_SPIRIT_DIST_DELETE", game.Sounds);
        var place = spirit.Transform.Position.Z;
        game.Run(seconds: 1.8f);
        Assert.InRange(spirit.Transform.Position.Z - place, 6, 12);
        Assert.True(spirit.Object.Active);
        game.Run(seconds: 0.2f);
        Assert.False(spirit.Object.Active || spirit.IsLevelUp || spirit.IsShooting);
    }

    /// <summary>A spirit that has struck is soon in a hand again, and must not touch what that hand passes.</summary>
    [Fact]
    public void In_the_hand_it_touches_nothing()
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene => crate = ShootingRange.Crate(scene));
        var pool = Map.Current!.SpiritPoolManager!.GetSpiritPool(SpiritType.Fire)!;
        var hits = 0;
        crate.OnInvokeSpirit += _ => hits++;
        var first = ShootingRange.Shoot(SpiritType.Fire);
        game.Run(seconds: 2);
        var again = pool.Rent();
        while (again != first) again = pool.Rent();
        again.Charge();
        again.Transform.Position = crate.Transform.Position;
        game.Run(seconds: 1);
        Assert.Equal((1, true), (hits, again.IsCharge()));
    }

    [Fact]
    public void Only_three_of_an_element_stay_where_they_have_struck()
    {
        using var game = ShootingRange.Open(scene => Gym.Box(scene, "Wall", new Vector3(0, 1, 5), new Vector3(9, 2, 1)));
        var shots = new List<Spirit>();
        for (var i = 0; i < 4; i++)
        {
            shots.Add(ShootingRange.Shoot(SpiritType.Earth, x: i - 2));
            game.Step(3);
        }
        ShootingRange.Shoot(SpiritType.Fire);
        game.Run(seconds: 0.4f);
        Assert.Equal([State.Inactive, State.Invoke, State.Invoke, State.Invoke], shots.Select(s => s.CurrentState));
    }

    [Fact]
    public void A_gate_turns_fire_into_wind_that_flies_on()
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene =>
        {
            crate = ShootingRange.Crate(scene, z: 12);
            Gym.Box(scene, "Gate", new Vector3(0, 1, 4), new Vector3(2, 2, 0.5f), isTrigger: true,
                build: o => Gym.Wait(o, new SpiritMetamorphor { TargetType = SpiritType.Wind, FinishEvent = "CHANGED" }, "CHANGED"));
        });
        var hits = new List<(SpiritType, bool)>();
        crate.OnInvokeSpirit += hit => hits.Add((hit.SpiritType, hit.IsLevelUp));
        var fire = ShootingRange.Shoot(SpiritType.Fire, isStrong: true);
        game.Run(seconds: 1);
        Assert.Equal([(SpiritType.Wind, true)], hits);
        Assert.Equal(("CHANGED", false), (game.Machine("Gate").ActiveState, fire.Object.Active));
    }

    [Fact]
    public void A_gong_answers_its_own_spirit_alone()
    {
        using var game = ShootingRange.Open(scene =>
            Gym.Wait(ShootingRange.Crate(scene).Object, new TriggerSpiritEvent { FireEvent = "FIRE", Lv2EarthEvent = "ROCK" }, "FIRE", "ROCK"));
        foreach (var (element, isStrong, expected) in new[]
        {
            (SpiritType.Fire, true, "Wait"), (SpiritType.Earth, false, "Wait"), (SpiritType.Fire, false, "FIRE"), (SpiritType.Earth, true, "FIRE"),
        })
        {
            ShootingRange.Shoot(element, isStrong, from: game.Object("Crate").Transform.Position.Z - 2);
            game.Run(seconds: 2);
            Assert.Equal(expected, game.Machine("Crate").ActiveState);
        }
    }
}
