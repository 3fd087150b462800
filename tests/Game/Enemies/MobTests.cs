using static Content.MobSpecies;
using static Game.Spirit;
using static Game.Spirit.SpiritType;
using static Tests.Battlefield;

namespace Tests;

/// <summary>How single mobs notice, move, attack and die.</summary>
public sealed class MobTests
{
    static GameDriver With(Foe foe, out Mob mob, Action<Kit>? build = null)
    {
        var game = Open(kit =>
        {
            kit.Spawner(foe);
            build?.Invoke(kit);
        });
        game.Health.SetRegenerationActive(false);
        mob = game.AwaitMob(game.The<MobSpawner>());
        return game;
    }

    [Theory]
    [InlineData(Earth, Fire)]
    [InlineData(Wind, Earth)]
    [InlineData(Fire, Wind)]
    public void Only_the_weak_element_hurts_one_point_at_a_time_and_a_wrong_one_provokes_the_mob(SpiritType weak, SpiritType wrong)
    {
        using var game = With(new(Mask, weak, new(15, 0, 15), Yaw: 0), out var mob);
        game.Hit(mob, wrong, isStrong: true);
        Assert.Equal(2, mob.HitPoint);
        Assert.Contains("SE_COMMON_BARRIER", game.Sounds);
        game.RunUntil(() => game.Sounds.Contains($"VO_P0001_MobNeed{weak}_01"), seconds: 3);
        // Out of range and behind its back, the player is shot at all the same.
        game.RunUntil(() => game.Sounds.Contains("SE_MOB_SHOT_MASK"), seconds: 5);

        game.Hit(mob, weak, isStrong: true);
        Assert.Equal(1, mob.HitPoint);
        game.Hit(mob, weak).RunUntil(game.The<MobSpawner>().IsClosed, seconds: 3);
    }

    [Theory]
    [InlineData(Wind, null)]
    [InlineData(Earth, Fire)]
    public void A_click_across_a_charger_at_a_mob_that_is_weak_to_the_held_spirit_shoots(SpiritType weak, SpiritType? heldAfterwards)
    {
        using var game = With(new(Mask, weak, new(0.7f, 0, 11), Yaw: 0), out var mob, kit =>
        {
            kit.Charger(new(-3, 0, 3), Wind, "First");
            kit.Charger(new(0, 0, 4), Fire);
        });
        game.UseDesktopControls();
        foreach (var collider in (Collider[])[game.Object("First").Get<Charger>()!.Lv1Collider!, mob.Get<Collider>()!])
        {
            game.LookAt(collider.Bounds.Center);
            game.Press(KeyCode.MouseLeft).Run(seconds: 0.5f);
        }
        Assert.Equal(heldAfterwards, Player.Instance.RightHandDevice.HoldSpirit?.Type);
    }

    [Theory]
    [MemberData(nameof(FairnessTests.AllSpecies), MemberType = typeof(FairnessTests))]
    public void A_shot_at_the_spirit_that_a_mob_carries_hits_the_mob(string species)
    {
        using var game = With(new(Species(species), Fire, new(0, 0, 15), Yaw: 0) { Drops = Wind }, out var mob);
        var hitPoints = mob.HitPoint;
        game.Hit(mob._CarriedSpiritCollider!, Fire);
        Assert.Equal(hitPoints - 1, mob.HitPoint);
    }

    [Theory]
    [MemberData(nameof(FairnessTests.AllSpecies), MemberType = typeof(FairnessTests))]
    public void Every_attack_is_announced_by_sound_and_light_well_before_it_hurts(string species)
    {
        using var game = With(new(Species(species), Fire, new(0, 0, 12)), out var mob);
        mob.Transform.AssertHeardWithin(3, "SE_MOB");
        game.RunUntil(() => mob.AI.CurrentState == MobAI.State.Attack, seconds: 12).Run(seconds: 0.3f);
        Assert.StartsWith("SE_MOB_VOICE", game.Sounds.Last(s => s.StartsWith("SE_MOB") && s != "SE_MOB_STEP"));
        Assert.NotNull(mob.Object.GetInChildren<PointLight>());
        Assert.True(game.Run(seconds: 0.45f).Health.IsFullHealth);
        game.RunUntil(() => !game.Health.IsFullHealth, seconds: 8);
    }

    [Theory]
    [MemberData(nameof(FairnessTests.AllSpecies), MemberType = typeof(FairnessTests))]
    public void Each_mob_attacks_a_player_in_plain_sight_at_its_own_pace(string species)
    {
        using var game = Open(kit =>
        {
            for (var x = -1; x <= 1; x++) kit.Spawner(new(Species(species), Fire, new(2 * x, 0, 8)));
        });
        var mobs = game.All<MobSpawner>().ConvertAll(game.AwaitMob);
        game.Health.SetInvincibleMode(true);
        var interval = mobs[0].MobParamData.AttackInterval;
        var lastAttacks = mobs.ConvertAll(_ => Clock.Now);
        for (var end = Clock.Now + 60; Clock.Now < end; game.Step())
            for (var i = 0; i < mobs.Count; i++)
            {
                Assert.InRange(Clock.Now - lastAttacks[i], 0, interval + 5);
                if (mobs[i].AI.CurrentState == MobAI.State.Attack) lastAttacks[i] = Clock.Now;
            }
    }

    [Fact]
    public void A_mob_looks_at_a_player_who_steps_aside_before_its_body_has_turned_and_up_at_one_who_climbs()
    {
        using var game = With(new(Mask, Fire, new(0, 0, 8)), out var mob);
        game.RunUntil(() => mob.AI.Perception.IsPlayerDetection).Run(seconds: 0.5f);
        PutPlayerAt(new(6, 0, 3));
        game.Run(seconds: 0.1f);
        Assert.InRange(AngleToPlayer(mob._Head!), 0, AngleToPlayer(mob.Transform) - 10);

        PutPlayerAt(new(4, 3, 3));
        game.Run(seconds: 0.7f);
        Assert.Equal(0, Maths.Angle(mob._Head!.Forward, Player.Instance.LookTransform!.Position - mob._Head.Position), 2f);

        float AngleToPlayer(Transform it) => Maths.Angle(it.Forward.Flat(), (Player.Instance.Transform.Position - it.Position).Flat());
    }

    [Theory]
    [InlineData(nameof(Clapper))]
    [InlineData(nameof(Cart))]
    public void Mobs_push_low_things_aside_instead_of_treading_them_through_the_floor(string species)
    {
        SceneObject[] things = [];
        Vector3[] patrol = [new(6, 0, 10), new(-6, 0, 10)];
        using var game = With(new(Species(species), Fire, patrol[0]) { Patrol = [.. patrol] }, out var mob, kit => things =
            [kit.ShapedStone("Stone", new(0, 0, 10), StoneShape.Square).Object, kit.Crate(new(-3, 0, 10), size: 0.4f)]);
        mob.OverwritePlayerDetectionDistance(0.1f);
        var starts = Array.ConvertAll(things, thing => thing.Transform.Position);
        game.Run(seconds: 20);
        foreach (var (thing, start) in things.Zip(starts))
        {
            Assert.InRange(thing.Transform.Position.Y, -0.1f, 0.6f);
            Assert.True(Vector3.Distance(thing.Transform.Position, start) > 0.5f, $"{thing.Transform.Position}");
        }
    }

    [Theory]
    [InlineData(nameof(Clapper))]
    [InlineData(nameof(Cart))]
    public void Mobs_push_nothing_out_of_the_room_through_its_corners(string species)
    {
        const float Wall = 7;
        SceneObject[] things = [];
        Vector3[] patrol = [new(6.5f, 0, 6.5f), new(-6.5f, 0, 6.5f)];
        using var game = With(new(Species(species), Fire, default) { Patrol = [.. patrol] }, out _, kit =>
        {
            kit.Wall(new(0, 0, Wall), width: 2 * Wall);
            foreach (var side in Kit.Sides) kit.Wall(new(side * Wall, 0, 0), width: 2 * Wall, yaw: 90);
            things = [kit.ShapedStone("Stone", new(6.2f, 0, 6.2f), StoneShape.Square).Object, kit.Crate(new(-6.2f, 0, 6.2f), size: 0.75f)];
        });
        PutPlayerAt(new(18, 0, -18));
        game.Run(seconds: 25);
        Assert.All(things, thing =>
        {
            var at = thing.Transform.Position;
            Assert.True(at is { X: > -Wall and < Wall, Y: > -0.1f, Z: < Wall }, $"{thing.Name} is at {at}");
        });
    }

    [Fact]
    public void A_mob_goes_for_the_partner_when_she_is_nearer()
    {
        using var game = With(new(Clapper, Fire, new(-14, 0, -14), Yaw: 225), out _);
        var hits = 0;
        game.Health.OnHitPartner += (_, _, _) => hits++;
        game.RunUntil(() => hits > 0);
        Assert.Equal(85, game.Run(seconds: 1).Health.CurrentHitPoint);
    }

    [Theory]
    [InlineData(nameof(Clapper))]
    [InlineData(nameof(Cart))]
    public void A_mob_that_has_got_into_the_partner_moves_off_her_and_stays_off(string species)
    {
        using var game = With(new(Species(species), Fire, new(0, 0, 8)), out var mob);
        game.Health.SetInvincibleMode(true);
        Partner.Instance.Teleport(
            mob.Transform.Position + Vector3.UnitZ * 0.01f, Quaternion.Identity, new Vector3(5, 0, 12), Quaternion.Identity);
        game.Run(seconds: 0.5f);
        for (var frame = 0; frame < 600; frame++, game.Step())
        {
            var distance = (mob.Transform.Position - Partner.Instance.Transform.Position).Flat().Length();
            Assert.True(distance > mob.ColliderRadius + 0.2f, $"{distance} m");
        }
    }

    [Theory]
    [InlineData(nameof(Clapper), false)]
    [InlineData(nameof(Clapper), true)]
    [InlineData(nameof(Cart), false)]
    [InlineData(nameof(Kite), false)]
    [InlineData(nameof(Kite), true)]
    public void A_mob_that_loses_its_target_looks_around_and_goes_home(string species, bool wasKilledInChase)
    {
        var post = new Vector3(0, 0, 12.5f);
        using var game = With(new(Species(species), Fire, post), out var mob);
        mob.SetAttackFlag(false);
        mob.MobParamData.AttackDistance = 2;
        game.RunUntil(() => mob.Transform.Position.Z < 11.5f);
        if (wasKilledInChase)
        {
            Kill(mob);
            mob.Spawner!.SpawnMob();
            mob.SetAttackFlag(false);
            game.RunUntil(() => mob.Transform.Position.Z < 11.5f);
        }
        PutPlayerAt(new(18, 0, -18));
        game.RunUntil(() => mob.AI.CurrentState == MobAI.State.LookAround, seconds: 1).Run(seconds: 9);
        Assert.InRange((mob.Transform.Position - post).Flat().Length(), 0, 0.15f);
        Assert.InRange(Maths.Angle(mob.Transform.Forward, -Vector3.UnitZ), 0, 45);
    }

    [Theory]
    [InlineData(nameof(Clapper))]
    [InlineData(nameof(Top))]
    public void A_mob_watches_the_player_from_the_end_of_its_leash_and_goes_on_when_he_comes_back(string species)
    {
        using var game = With(new(Species(species), Fire, new(0, 0, 14)), out var mob,
            _ => MobTable.Rows.Get(MobTable.Id(Species(species), Fire)).MoveRadius = 4);
        PutPlayerAt(new(0, 0, 4));
        game.RunUntil(() => mob.Transform.Position.Z < 10.1f, seconds: 12).Run(seconds: 3);
        PutPlayerAt(new(-6, 0, 6));
        game.Run(seconds: 3);
        Assert.InRange(Vector3.Distance(mob.Transform.Position, new(0, 0, 14)), 3.9f, 4.5f);
        Assert.InRange(Maths.Angle(mob.Transform.Forward, Player.Instance.Transform.Position - mob.Transform.Position), 0, 45);
        Assert.True(game.Health.IsFullHealth);

        PutPlayerAt(new(-2, 0, 12));
        game.RunUntil(() => !game.Health.IsFullHealth, seconds: 5);

        mob.OverwritePlayerDetectionDistance(0);
        mob.OverwritePartnerDetectionDistance(0);
        game.RunUntil(() => mob.AI.Perception.Target == null, seconds: 4);
    }

    [Fact]
    public void A_wrong_element_provokes_only_the_mob_that_it_hits()
    {
        using var game = Open(kit =>
            kit.Fight([], new Foe(Mask, Fire, new(14, 0, 17), Yaw: 0), new Foe(Mask, Fire, new(17, 0, 14), Yaw: 0)));
        var mobs = game.All<MobSpawner>().ConvertAll(game.AwaitMob);
        game.Hit(mobs[0], Fire);
        Assert.DoesNotContain(mobs, mob => mob.AI.IsReactionAttackMode);
        game.Hit(mobs[0], Earth);
        Assert.True(mobs[0].AI.IsReactionAttackMode && !mobs[1].AI.IsReactionAttackMode);
    }

    [Fact]
    public void A_wall_hides_the_player_and_a_patrol_visits_its_waypoints_in_turn()
    {
        Vector3[] route = [new(-3, 0, 8), new(3, 0, 8), new(0, 0, 11)];
        using var game = With(new(Piper, Wind, new(0, 0, 8)) { Patrol = route }, out var mob, kit => kit.Wall(new(0, 0, 3), width: 12));
        foreach (var waypoint in route.Append(route[0]))
            game.RunUntil(() => Vector3.Distance(mob.Transform.Position, waypoint) < 0.2f, seconds: 12);
        Assert.True(game.Health.IsFullHealth);
    }

    [Fact]
    public void A_melee_mob_steps_back_from_a_player_who_crowds_it_unless_a_wall_is_behind()
    {
        using var game = With(new(Clapper, Fire, new(0, 0, 16)), out var mob, kit => kit.Wall(new(0, 0, 17.6f), width: 6));
        PutPlayerAt(new(0, 0, 15.1f));
        game.RunUntil(() => mob.AI.CurrentState == MobAI.State.Attack, seconds: 3);
        Assert.InRange(mob.Transform.Position.Z, 16.5f, 16.9f);

        game.RunUntil(() => mob.AI.CurrentState == MobAI.State.Move, seconds: 3);
        var before = mob.Transform.Position;
        PutPlayerAt(before - Vector3.UnitZ * 0.9f);
        Assert.InRange(game.Run(seconds: 1.5f).The<MobSpawner>().Mob!.Transform.Position.Z - before.Z, -0.1f, 0.1f);
    }

    /// <summary>The mob starts on a ledge. The player stands below its edge, and the steps down lie at its far side.</summary>
    [Theory]
    [InlineData(nameof(Clapper), 6)]
    [InlineData(nameof(Clapper), 24)]
    [InlineData(nameof(Top), 6)]
    [InlineData(nameof(Top), 24)]
    public void A_mob_takes_the_long_way_down_instead_of_walking_off_an_edge_or_turning_for_ever(string species, int ledgeWidth)
    {
        using var game = With(new(Species(species), Fire, new(0, 1.2f, 3.6f)), out var mob, kit =>
        {
            kit.Ledge(new(0, 0, 5), width: ledgeWidth, depth: 4, height: 1.2f);
            kit.Steps(new(ledgeWidth / 2 + 2.2f, 0, 5), width: 2, height: 1.2f, yaw: -90);
            kit.Root.GetInChildren<MobSpawner>(inactive: true)!._SkipDetectionRayCast = true;
        });
        mob.OverwritePlayerDetectionDistance(20);
        var height = mob.Transform.Position.Y;
        game.RunUntil(() =>
        {
            Assert.True(MathF.Abs(mob.Transform.Position.Y - height) < 0.45f && NavMesh.Sample(mob.Transform.Position, 0.4f, -1, out _));
            height = mob.Transform.Position.Y;
            return !game.Health.IsFullHealth;
        }, seconds: 25);
    }

    [Theory]
    [InlineData("Clapper")]
    [InlineData("Top")]
    public void Strikers_never_fill_the_view_even_of_a_player_who_runs_into_them(string species)
    {
        const float MinMetres = 1.4f;
        using var game = Battlefield.Open(kit =>
        {
            for (var x = -1; x <= 1; x++) kit.Spawner(new(Battlefield.Species(species), Fire, new(2 * x, 0, 9)));
        });
        var desk = game.UseDesktopControls();
        var mobs = game.All<MobSpawner>().ConvertAll(game.AwaitMob);
        game.Health.SetInvincibleMode(true);
        for (var second = 0; second < 20; second++)
        {
            desk.Set(KeyCode.W, second % 8 < 4);
            for (var frame = 0; frame < 60; frame++)
            {
                game.Step();
                var nearest = mobs.Min(mob => MathUtils.SqrMagnitudeXZ(mob.Transform.Position, Player.Instance.FaceTransform!.Position));
                Assert.True(nearest >= MinMetres * MinMetres, $"{MathF.Sqrt(nearest)} m");
            }
        }
    }

    [Theory]
    [InlineData("Clapper", 0.4f)]
    [InlineData("Clapper", 1)]
    [InlineData("Top", 0.6f)]
    public void A_striker_with_its_back_to_a_wall_slides_out_of_the_face_of_a_player_who_stands_still(string species, float metresToWall)
    {
        using var game = With(new(Battlefield.Species(species), Fire, new(0, 0, 9)), out var mob, kit =>
            kit.Wall(new(0, 0, 9 + metresToWall), width: 12));
        game.Health.SetInvincibleMode(true);
        PutPlayerAt(mob.Transform.Position - Vector3.UnitZ * 1.35f);
        game.Run(seconds: 1.5f);
        for (var frame = 0; frame < 300; frame++)
        {
            game.Step();
            var distance = (mob.Transform.Position - Player.Instance.FaceTransform!.Position).Flat().Length();
            Assert.True(distance > 1.7f, $"{distance} m");
        }
    }

    [Fact]
    public void A_striker_that_attacks_the_partner_stays_out_of_the_face_of_a_player_beside_her()
    {
        using var game = With(new(Top, Fire, new(0, 0, 8)), out var mob);
        game.Health.SetInvincibleMode(true);
        mob.OverwritePlayerDetectionDistance(0.1f);
        Partner.Instance.Teleport(new Vector3(0.7f, 0, 0), Quaternion.Identity, new Vector3(1.5f, 0, 0), Quaternion.Identity);
        var attacks = 0;
        mob.AI.OnAttack += _ => attacks++;
        for (var frame = 0; frame < 900; frame++)
        {
            game.Step();
            var distance = (mob.Transform.Position - Player.Instance.FaceTransform!.Position).Flat().Length();
            Assert.True(distance > 1.6f, $"{distance} m");
        }
        Assert.True(attacks > 1);
    }

    [Theory]
    [InlineData("Clapper", 8, 0)]
    [InlineData("Top", 14, 180)]
    public void A_striker_that_is_driven_along_a_slope_stays_on_it(string species, float z, float yaw)
    {
        using var game = With(new(Battlefield.Species(species), Fire, new(0, (z - 4) / 4, z)), out var mob, kit =>
            kit.Ramp(new(0, 0, 4), width: 12, length: 14, height: 3.5f));
        game.Health.SetInvincibleMode(true);
        var desk = game.UseDesktopControls();
        PutPlayerAt(new Vector3(0, (z - 4) / 4, z) - Maths.Polar(yaw, 2), yaw);
        desk.Set(KeyCode.W, true);
        for (var frame = 0; frame < 600; frame++)
        {
            game.TurnTo(mob.Transform.Position + Vector3.UnitY).Step();
            MobUtils.TryFindGround(mob.Transform.Position, out var ground, range: 3);
            Assert.Equal(ground.Y, mob.Transform.Position.Y, 0.01f);
        }
    }

    [Fact]
    public void The_player_can_shove_a_mob_but_not_off_the_edge()
    {
        using var game = With(new(Piper, Fire, new(0, 0, 17), Yaw: 0), out var mob);
        PutPlayerAt(new(0, 0, 15));
        game.LeftHand.Push(0, 1);
        game.Run(seconds: 4);
        Assert.InRange(mob.Transform.Position.Z, 17.1f, 20);
        Assert.Equal(0, mob.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void A_mob_that_dies_in_a_burst_fires_no_more_and_returns_its_waiting_bullets()
    {
        using var game = With(new(Cart, Fire, new(0, 0, 9)), out var mob);
        game.RunUntil(() => game.Sounds.Contains("SE_MOB_SHOT_CART"));
        Assert.Equal(3, game.All<EnemyBullet>().Count(b => b.Object.Active));
        Kill(mob);
        game.Run(seconds: 2);
        Assert.Single(game.Sounds, "SE_MOB_SHOT_CART");
        Assert.Single(game.All<EnemyBullet>(), b => b.Object.Active);
    }

    [Fact]
    public void A_tilted_turret_turns_about_its_own_axis_and_keeps_its_feet_still()
    {
        using var game = With(new(Mask, Fire, new(6, 0.5f, 8)) { Pitch = 25 }, out var mob);
        var spawner = mob.Spawner!.Transform;
        game.RunUntil(() => !game.Health.IsFullHealth);
        Assert.True(mob._Rigidbody!.IsKinematic);
        Assert.InRange(Maths.Angle(mob.Transform.Forward, spawner.Forward), 20, 60);
        Assert.InRange(Maths.Angle(mob.Transform.Up, spawner.Up), 0, 0.5f);
        Assert.InRange(Maths.Angle(mob._StationaryFootConstrain!.Transform.Rotation, spawner.Rotation), 0, 0.5f);
    }
}
