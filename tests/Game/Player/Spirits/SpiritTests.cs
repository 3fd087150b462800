/*
 * Tests the flight of spirits and what they do on impact, from pushing and lifting a crate to
 * changing their element at a gate. ShootingRange supplies the map, the crate near z = 5 and shots
 * along +z at 16 m/s. Tests subscribe to the crate's OnInvokeSpirit before they shoot, let the
 * game run long enough for the flight, and compare the recorded hits, positions and states.
 * Spirits come from pools, so several tests also check that one is properly reset or retired after
 * use.
 */
using static Game.Spirit;

namespace Tests;

public class SpiritTests
{
    [Theory]
    [InlineData(SpiritType.Fire, false)]
    [InlineData(SpiritType.Wind, false)]
    [InlineData(SpiritType.Earth, true)]
    public void A_target_is_notified_once_and_pushed(SpiritType element, bool isLevelUp)
    {
        SpiritCollisionController crate = null!;
        var hits = new List<(SpiritType, bool)>();
        using var game = ShootingRange.Open(scene => crate = ShootingRange.Crate(scene));
        crate.OnInvokeSpirit += hit => hits.Add((hit.SpiritType, hit.IsLevelUp));
        ShootingRange.Shoot(element, isLevelUp);
        game.Run(seconds: 2);
        // Comparing the whole list also catches a second notification from the same spirit.
        Assert.Equal([(element, isLevelUp)], hits);
        Assert.InRange(crate.Transform.Position.Z, 5.3f, 9);
        // Fire gives SE_PLY_SPIRIT_HIT_FIRE_LV1. The level 2 Earth shot is expected to play the
        // LV1 sound as well.
        Assert.Contains($"SE_PLY_SPIRIT_HIT_{element.ToString().ToUpperInvariant()}_LV1", game.Sounds);
    }

    [Fact]
    public void Level_2_wind_lifts_a_crate_lets_it_hover_and_drops_it()
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene => crate = ShootingRange.Crate(scene));
        ShootingRange.Shoot(SpiritType.Wind, isLevelUp: true);
        game.Run(seconds: 1.5f);
        // The crate's MaxHeight is set to 10, so it must have risen there from 0.6 within 1.5 s
        // and overshoot by 11 cm at most.
        Assert.InRange(crate.Transform.Position.Y, 10, 10.11f);
        // Read while the crate hovers, before the drop can change its spin.
        var spin = crate._Rigidbody.AngularVelocity.Y;
        game.Run(seconds: 3.5f);
        Assert.InRange(crate.Transform.Position.Y, 10, 10.11f);
        Assert.InRange(spin, 17, 19);
        game.Run(seconds: 3);
        // Eight seconds after the shot it lies on the floor again, where its centre is at half its
        // height of 1.2.
        Assert.InRange(crate.Transform.Position.Y, 0.4f, 1);
        Assert.All(crate.Object.GetAll<Animator>(), effect => Assert.False(effect.Object.Active));
    }

    [Fact]
    public void A_spirit_flies_over_the_chargers_in_its_way()
    {
        SpiritCollisionController crate = null!;
        var hits = 0;
        using var game = ShootingRange.Open(scene =>
        {
            // The chargers stand just 0.2 m beside the line of flight, one right at the start and
            // one halfway. A spirit that struck either would not reach the crate at z = 8.
            crate = ShootingRange.Crate(scene, z: 8);
            foreach (var z in new[] { 0.3f, 4 })
                ChargerModel.Build(scene.Create("Charger", o => o.Transform.Position = new Vector3(0.2f, 0, z)), SpiritType.Wind);
        });
        crate.OnInvokeSpirit += _ => hits++;
        game.Step();
        ShootingRange.Shoot(SpiritType.Wind);
        game.Run(seconds: 1);
        Assert.Equal(1, hits);
    }

    [Fact]
    public void A_collision_ends_the_lift()
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene =>
        {
            crate = ShootingRange.Crate(scene);
            // The underside is at 5.5, so the crate's centre can rise to about 4.9, well short of
            // its MaxHeight of 10.
            Gym.Box(scene, "Ceiling", new Vector3(0, 6, 5), new Vector3(4, 1, 4));
        });
        ShootingRange.Shoot(SpiritType.Wind, isLevelUp: true);
        // The first wait is needed because the crate is not being lifted yet when the shot starts,
        // and the second condition alone would hold at once.
        game.RunUntil(() => crate.IsWindLv2Effecting).RunUntil(() => !crate.IsWindLv2Effecting, seconds: 1);
        Assert.InRange(crate.Transform.Position.Y, 3, 6);
        game.Run(seconds: 2);
        Assert.InRange(crate.Transform.Position.Y, 0.4f, 1);
    }

    /// <summary>A hit listener may kill the target and deactivate it immediately.</summary>
    [Fact]
    public void A_target_deactivated_by_the_hit_is_not_lifted()
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene => crate = ShootingRange.Crate(scene));
        crate.OnInvokeSpirit += _ => crate.Object.SetActive(false);
        ShootingRange.Shoot(SpiritType.Wind, isLevelUp: true);
        game.Run(seconds: 1);
        Assert.False(crate.IsWindLv2Effecting);
        // Switched on again to show that no lift was kept waiting while the crate was inactive: it
        // must still be on the floor a second later.
        crate.Object.SetActive(true);
        game.Run(seconds: 1);
        Assert.InRange(crate.Transform.Position.Y, 0.4f, 1);
    }

    [Fact]
    public void Nothing_is_too_thin_or_too_near_to_be_hit()
    {
        // The wall is 2 cm thick, which a spirit at 16 m/s crosses in little over a millisecond.
        // Checking only where it is at each frame could step right over it.
        using var game = ShootingRange.Open(scene => Gym.Box(scene, "Wall", new Vector3(0, 1, 5), new Vector3(4, 2, 0.02f)));
        // The front face is at z = 4.99, so the last start is 1 cm before it. From -3 the way is 8
        // m, or half a second, which fits into the run.
        foreach (var from in new[] { -3, 0.11f, 4.8f, 4.93f, 4.96f, 4.98f })
        {
            var spirit = ShootingRange.Shoot(SpiritType.Earth, from: from);
            game.Run(seconds: 0.6f);
            Assert.True(spirit.CurrentState == State.Invoke && spirit.Transform.Position.Z < 5.01f,
                $"From {from} it got to {spirit.Transform.Position}.");
        }
    }

    [Fact]
    public void A_spirit_fades_at_the_end_of_its_range_and_is_reset()
    {
        using var game = ShootingRange.Open(_ => { });
        var spirit = ShootingRange.Shoot(SpiritType.Fire, isLevelUp: true);
        // The range ends between 1.9 and 2.1 s, which is about 30 to 34 m at 16 m/s.
        game.Run(seconds: 1.9f);
        Assert.DoesNotContain("SE_SPIRIT_DIST_DELETE", game.Sounds);
        game.Run(seconds: 0.2f);
        Assert.Contains("SE_SPIRIT_DIST_DELETE", game.Sounds);
        var position = spirit.Transform.Position.Z;
        game.Run(seconds: 1.8f);
        // At full speed it would cover nearly 29 m in 1.8 s. It must go on while it fades, but
        // much more slowly.
        Assert.InRange(spirit.Transform.Position.Z - position, 6, 12);
        Assert.True(spirit.Object.Active);
        game.Run(seconds: 0.2f);
        // Back in the pool nothing may remain of the last shot, or the next user would get a level
        // 2 spirit.
        Assert.False(spirit.Object.Active || spirit.IsLevelUp || spirit.IsShooting);
    }

    /// <summary>A pooled spirit is reused soon after an impact and must not collide while it is held.</summary>
    [Fact]
    public void A_held_spirit_collides_with_nothing()
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene => crate = ShootingRange.Crate(scene));
        var pool = Map.Current!.SpiritPoolManager!.GetSpiritPool(SpiritType.Fire)!;
        var hits = 0;
        crate.OnInvokeSpirit += _ => hits++;
        var first = ShootingRange.Shoot(SpiritType.Fire);
        game.Run(seconds: 2);
        // The same spirit that has just hit is wanted. None of the rented ones is given back, so
        // the pool comes round to it once it has returned there.
        var again = pool.Rent();
        while (again != first) again = pool.Rent();
        again.Charge();
        // Placed right inside the crate, where a spirit in flight would hit at once. The one hit
        // counted is that of the first shot.
        again.Transform.Position = crate.Transform.Position;
        game.Run(seconds: 1);
        Assert.Equal((1, true), (hits, again.IsCharge()));
    }

    [Fact]
    public void Only_three_spirits_of_an_element_remain_after_impact()
    {
        using var game = ShootingRange.Open(scene => Gym.Box(scene, "Wall", new Vector3(0, 1, 5), new Vector3(9, 2, 1)));
        var shots = new List<Spirit>();
        for (var i = 0; i < 4; i++)
        {
            // The shots land side by side at x = -2 to 1, all within the 9 m wide wall, and a few
            // frames apart so that their order is clear.
            shots.Add(ShootingRange.Shoot(SpiritType.Earth, x: i - 2));
            game.Step(3);
        }
        // A further impact of another element must not push out one more Earth spirit.
        ShootingRange.Shoot(SpiritType.Fire);
        game.Run(seconds: 0.4f);
        // In the order of shooting: the oldest has made room for the fourth.
        Assert.Equal([State.Inactive, State.Invoke, State.Invoke, State.Invoke], shots.Select(s => s.CurrentState));
    }

    [Fact]
    public void A_gate_turns_fire_into_wind_that_flies_on()
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene =>
        {
            crate = ShootingRange.Crate(scene, z: 12);
            // The gate is a trigger, so it does not stop what flies through. The listener's state
            // machine shows by its state that the finish event was sent.
            Gym.Box(scene, "Gate", new Vector3(0, 1, 4), new Vector3(2, 2, 0.5f), isTrigger: true,
                build: o => Gym.AddListener(o, new SpiritMetamorphor { TargetType = SpiritType.Wind, FinishEvent = "CHANGED" }, "CHANGED"));
        });
        var hits = new List<(SpiritType, bool)>();
        crate.OnInvokeSpirit += hit => hits.Add((hit.SpiritType, hit.IsLevelUp));
        var fire = ShootingRange.Shoot(SpiritType.Fire, isLevelUp: true);
        game.Run(seconds: 1);
        Assert.Equal([(SpiritType.Wind, true)], hits);
        // The fire spirit itself is inactive while the hit was reported as Wind, so a different
        // spirit has carried its level on to the crate.
        Assert.Equal(("CHANGED", false), (game.Machine("Gate").ActiveState, fire.Object.Active));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_changing_hoop_changes_spirits_that_follow_each_other_closely(float metresBetween)
    {
        SpiritCollisionController crate = null!;
        using var game = ShootingRange.Open(scene =>
        {
            crate = ShootingRange.Crate(scene, z: 14);
            new Kit(scene.Create("Kit"), Palette.Of(1)).ChangingHoop(new(0, 1, 9), yaw: 0, SpiritType.Fire, SpiritType.Wind);
        });
        var hits = new List<SpiritType>();
        crate.OnInvokeSpirit += hit => hits.Add(hit.SpiritType);
        // Both are shot in the same frame, the second 0 or 1 m ahead and 0.2 m aside, so the hoop
        // has to change one while it is still busy with the other or right after.
        for (var i = 0; i < 2; i++) ShootingRange.Shoot(SpiritType.Fire, from: i * metresBetween, x: i * 0.2f);
        game.Run(seconds: 2);
        Assert.Equal([SpiritType.Wind, SpiritType.Wind], hits);
    }

    [Fact]
    public void TriggerSpiritEvent_reacts_only_to_the_configured_element_and_level()
    {
        using var game = ShootingRange.Open(scene =>
            Gym.AddListener(ShootingRange.Crate(scene).Object, new TriggerSpiritEvent { FireEvent = "FIRE", Lv2EarthEvent = "ROCK" },
                "FIRE", "ROCK"));
        // The rows share one state machine, so their order matters. The first two must leave it in
        // Wait, the third moves it to FIRE, and it stays there in the last.
        foreach (var (element, isLevelUp, expected) in new[]
        {
            (SpiritType.Fire, true, "Wait"), (SpiritType.Earth, false, "Wait"),
            (SpiritType.Fire, false, "FIRE"), (SpiritType.Earth, true, "FIRE"),
        })
        {
            // Earlier hits push the crate, so each shot starts 2 m before its present place.
            ShootingRange.Shoot(element, isLevelUp, from: game.Object("Crate").Transform.Position.Z - 2);
            game.Run(seconds: 2);
            Assert.Equal(expected, game.Machine("Crate").ActiveState);
        }
    }
}
