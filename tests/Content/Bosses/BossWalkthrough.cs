namespace Tests;

/// <summary>
/// What every boss map must meet, played by its <see cref="BossTactic"/>. A subclass inherits these tests and the walkthrough.
/// The figures over all seeds are printed by <c>./test --long</c>.
/// </summary>
public abstract class BossWalkthrough(MapRecipe recipe) : Walkthrough(recipe, player => player.BeatBoss(recipe))
{
    /// <summary>The times that a winning fight may take, in seconds.</summary>
    protected virtual (float Min, float Max) FightSeconds => (120, 300);

    /// <summary>Events that may reach the boss's state machine at any moment, such as a stun.</summary>
    protected virtual string[] InterruptingEvents => [];

    /// <summary>Whether the partner is free to heal the player during the fight.</summary>
    protected virtual bool LetsPartnerHeal => true;

    /// <summary>Whether the fetters can be carried again after the boss's death.</summary>
    protected virtual bool ReturnsFetters => true;

    [Theory]
    [InlineData(PlayerOptions.DifficultyMode.Normal, 8)]
    [InlineData(PlayerOptions.DifficultyMode.Shield, 10)]
    public void A_player_with_human_limits_wins(PlayerOptions.DifficultyMode difficulty, int winsOfTen)
    {
        // A brief run stops at the first win, and fails only where the long one would fail too.
        var wins = 0;
        for (var seed = 1u; seed <= 10 && (RunLength.IsLong || wins == 0); seed++)
        {
            using var game = Enter(seed);
            game.Health.IsShieldMode = difficulty == PlayerOptions.DifficultyMode.Shield;
            var tactic = BossTactic.For(Recipe).Join(game, seed);
            var isWon = tactic.Fight();
            Console.WriteLine($"{Recipe.Id}, {difficulty}, seed {seed}: {(isWon ? "won" : "lost")} after {tactic.Seconds:0} s, "
                + $"health {game.Health.CurrentHitPoint:0}, lowest {tactic.Human.LowestHealth:0}, boss {tactic.Boss.HitPoint}");
            if (isWon) wins++;
            if (isWon) Assert.InRange(tactic.Seconds, FightSeconds.Min, FightSeconds.Max);
            Assert.True(seed - wins <= 10 - winsOfTen, $"{seed - wins} of {seed} fights were lost.");
        }
    }

    [Fact]
    public void It_can_be_won_by_warping() => Assert.Contains([1u, 2u, 3u], seed =>
    {
        using var game = Enter(seed);
        game.ChangeOptions(options => options.PlayerMoveMode = PlayerOptions.MoveMode.WarpMove);
        return BossTactic.For(Recipe).Join(game, seed).Fight();
    });

    [Fact]
    public void A_player_who_stands_still_is_told_what_to_do_and_loses()
    {
        using var game = Enter(seed: 1);
        BossTactic.For(Recipe).Join(game, skipsEntrance: false);
        var soundsBefore = game.Sounds.Count;
        game.Run(seconds: 30);
        Assert.Contains(game.Sounds.Skip(soundsBefore), id => id.StartsWith("VO_") && !id.StartsWith("VO_P0001"));
        game.RunUntil(() => !game.Health.IsAlive(), seconds: 600);
    }

    /// <summary>Even for a player who has just been hit.</summary>
    [Fact]
    public void Each_round_leaves_time_for_two_steps_of_healing()
    {
        const int Wounded = 30;
        const float MaxSeconds = 9;
        if (!LetsPartnerHeal) return;
        using var game = Enter(seed: 1);
        var tactic = BossTactic.For(Recipe).Join(game);
        var (boss, health, partner) = (tactic.Boss, game.Health, Partner.Instance);
        var (cure, herPlace, ballPlace) = (partner.JoinHandCure, partner.Transform.Pose, partner.Fetters.Transform.Pose);
        health.SetRegenerationActive(false);
        health.SetInvincibleMode(true);
        for (var hitPoint = boss.HitPoint; !tactic.IsWon; hitPoint--)
        {
            partner.Teleport(herPlace.Position, herPlace.Rotation, ballPlace.Position, ballPlace.Rotation);
            health._HealthSystem.CurrentHitPoint = Wounded + 1;
            game.RunUntil(() => boss.IsResting && cure.IsDue, seconds: 120);
            Player.Instance.WarpTo(partner.Transform.PointToWorld(Vector3.UnitZ * 3), Quaternion.Identity);
            health.SetInvincibleMode(false);
            health.DamagePlayer(1, HealthSystem.DamageSource.Gimmick, Vector3.Zero, Quaternion.Identity, ignoreShieldMode: true);
            game.Press(KeyCode.F).RunUntil(() => health.CurrentHitPoint >= Wounded + 2 * cure._CureHP, MaxSeconds);

            health.SetInvincibleMode(true);
            tactic.Fight(until: () => boss.HitPoint < hitPoint);
        }
    }

    /// <summary>The Bird is overhead while it carries the partner off, and the Tiger as it runs the player over.</summary>
    [Fact]
    public void The_boss_is_seldom_above_a_level_view()
    {
        using var game = Enter(seed: 1);
        var tactic = BossTactic.For(Recipe).Join(game);
        game.Health.SetInvincibleMode(true);
        var secondsAbove = 0f;
        Timers.Run(tactic.Boss, Measure());
        tactic.Fight(until: () => !RunLength.IsLong && tactic.Seconds > 50);
        Console.WriteLine($"{Recipe.Id}: above a level view for {secondsAbove:0} of {tactic.Seconds:0} s");
        Assert.InRange(secondsAbove / tactic.Seconds, 0, 0.12f);

        IEnumerator<Wait> Measure()
        {
            while (!tactic.IsWon)
            {
                var toBody = tactic.Boss._BodyColliders[0].Bounds.Center - HumanSenses.Eyes.Position;
                if (Maths.Angle(toBody, Vector3.UnitY) < 90 - Camera.DefaultFieldOfView / 2) secondsAbove += Clock.Delta;
                yield return Wait.Frame;
            }
        }
    }

    [Fact]
    public void The_boss_can_die_at_any_moment_and_leaves_nothing_behind() => AtEachMoment(offset: 0, (game, tactic, moment) =>
    {
        var state = "";
        Timers.After(tactic.Boss, moment, () =>
        {
            state = tactic.Boss.BossFsm.ActiveState;
            if (!tactic.IsWon) Kill(tactic.Boss);
        });
        Assert.True(tactic.Fight());
        AssertNothingIsLeft(game, $"a death in \"{state}\" at {moment} s");
        game.RunUntil(() => GameManager.Instance.IsLoading, seconds: 60);
    });

    [Fact]
    public void A_pause_at_any_moment_freezes_the_boss() => AtEachMoment(offset: 1, (game, tactic, moment) =>
    {
        var boss = tactic.Boss;
        Timers.Run(boss, Pause());
        Assert.True(tactic.Fight(), $"Stuck in \"{boss.BossFsm.ActiveState}\" after a pause at {moment} s.");

        IEnumerator<Wait> Pause()
        {
            yield return Wait.Seconds(moment);
            Clock.Scale = 0;
            yield return Wait.RealSeconds(0.1f);
            var before = (boss.Transform.Position, boss.BossFsm.ActiveState);
            yield return Wait.RealSeconds(12);
            Clock.Scale = 1;
            Assert.Equal(before, (boss.Transform.Position, boss.BossFsm.ActiveState));
        }
    });

    [Fact]
    public void A_retry_after_a_defeat_at_any_moment_goes_straight_to_a_clean_fight() => AtEachMoment(offset: 2, (game, tactic, moment) =>
    {
        // The Tiger's cage gives up with one of these warnings when she dies while it is closing.
        game.Expect("マウントコマンドが終了しています").Expect("マウントに失敗している可能性があります");
        Timers.After(tactic.Boss, moment, () =>
        {
            game.Health.SetInvincibleMode(tactic.IsWon);
            game.Health.Kill();
        });
        if (tactic.Fight()) return;
        game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 40).Arrive();
        GameManager.Instance.ChangeMap(Recipe.Id, isRetry: true, GameManager.MapChangeOption.Result, clearAreaProgressOnRetry: false);

        game.Arrive();
        var (start, soundsBefore) = (Clock.Now, game.Sounds.Count);
        var retry = BossTactic.For(Recipe).Join(game, skipsEntrance: false);
        Assert.InRange(Clock.Now - start, 0, 5);
        Assert.Equal(FirstAdvice(game.Sounds), FirstAdvice(game.Sounds.Skip(soundsBefore)));
        Assert.Equal(tactic.Boss.InitialHitPoint, retry.Boss.HitPoint);
        Assert.True(game.Health.IsFullHealth);
        Kill(retry.Boss);
        AssertNothingIsLeft(game, $"a retry from {moment} s");

        static string FirstAdvice(IEnumerable<string> sounds) =>
            sounds.First(id => id.StartsWith("VO_") && !id.StartsWith("VO_P0001") && !id.StartsWith("VO_SABI"));
    });

    [Fact]
    public void The_fight_can_be_won_after_an_interrupting_event_at_any_moment()
    {
        foreach (var name in InterruptingEvents)
            AtEachMoment(offset: 3, (game, tactic, moment) =>
            {
                Timers.After(tactic.Boss, moment, () =>
                {
                    if (!tactic.IsWon) Interrupt(game, name);
                });
                Assert.True(tactic.Fight(), $"Stuck in \"{tactic.Boss.BossFsm.ActiveState}\" after \"{name}\" at {moment} s.");
                AssertNothingIsLeft(game, $"\"{name}\" at {moment} s");
            });
    }

    [Fact]
    public void Entrance_and_victory_can_be_skipped_at_any_moment()
    {
        float[] fractions = RunLength.IsLong ? [.. Enumerable.Range(1, 19).Select(i => i / 20f)] : [0.5f];
        foreach (var fraction in fractions)
        {
            using var game = Enter(seed: 1);
            Skip("Entrance");
            var boss = BossTactic.For(Recipe).Join(game).Boss;
            game.RunUntil(() => boss.TargetBeamController.IsActive || boss.CurrentActionName != "");
            Kill(boss);
            AssertNothingIsLeft(game, $"a skip at {fraction:P0} of the entrance");
            Skip("Victory");
            game.RunUntil(() => GameManager.Instance.IsLoading);

            void Skip(string name)
            {
                var scene = game.Object(name).Get<EventSpot>()!;
                var director = game.The<Director>(name);
                game.RunUntil(() => director.IsPlaying && director.Time >= fraction * director.Sequence!.Duration, seconds: 60);
                scene.SkipEvent();
            }
        }
    }

    /// <summary>Checks the arena some seconds after the boss's death. Override it to check more.</summary>
    protected virtual void AssertNothingIsLeft(GameDriver game, string when)
    {
        game.Run(seconds: 5.5f);
        var map = Map.Current!;
        var loops = new List<SoundManager.Handle>();
        SoundManager.Instance.GetLoopSoundHandles(loops);
        var boss = game.The<BossBase>();
        // The scene after the fight locks the fetters itself, and may have begun while the tactic finished its last move.
        var areFettersFree = Partner.Instance.Fetters!.Grabbable.IsEnabled || game.Object("Victory").Get<EventSpot>()!.IsStarted;
        string[] left =
        [
            .. game.All<BossTargetBeamController>().Where(beam => beam.IsActive).Select(beam => $"{beam}"),
            .. game.All<Collider>().Where(IsHurting).Select(collider => $"{collider}"),
            .. game.All<SoundAgent>().Where(agent => agent.Object.Scene == map.Object.Scene && loops.Contains(agent.Handle ?? new(-1)))
                .Where(agent => agent.Object.GetInParents<Charger>() == null && agent.Get<EnemyBullet>() == null)
                .Select(agent => $"{agent}"),
            .. boss.IsInAction ? [$"the action \"{boss.CurrentActionName}\""] : Array.Empty<string>(),
            .. areFettersFree || !ReturnsFetters ? [] : new[] { "locked fetters" },
        ];
        Assert.True(left.Length == 0, $"After {when}: {string.Join(", ", left)}");

        static bool IsHurting(Collider collider) => collider.IsActiveAndEnabled && collider.Get<EnemyBullet>() == null
            && (collider.Object.Layer == Const.LayerBossBullet || collider.Object.Layer == Const.LayerEnemyAttack);
    }

    /// <summary>
    /// Sends one of the interrupting events. Override it for an event that the boss sends only together with a change of state.
    /// </summary>
    protected virtual void Interrupt(GameDriver game, string eventName) => game.The<BossBase>().SendEventToBossFSM(eventName);

    /// <summary>Ends the fight at once.</summary>
    protected virtual void Kill(BossBase boss) => boss.Damage(boss.HitPoint);

    /// <summary>A time-out of an animation wait is a warning, and so fails the test.</summary>
    protected GameDriver Enter(uint seed)
    {
        var game = GameDriver.Enter(Recipe.Id, seed).FailOnWarnings();
        game.UseDesktopControls();
        return game;
    }

    /// <summary>
    /// Starts a fight, unhurt, for each moment: two in a brief run, and in a long one a dense series up to the end of the fight.
    /// </summary>
    void AtEachMoment(int offset, Action<GameDriver, BossTactic, float> play)
    {
        float[] moments = RunLength.IsLong
            ? [.. Enumerable.Range(0, 70).Select(i => offset + 4.3f * i)]
            : [6 + 11 * offset, 68 + 9 * offset];
        foreach (var moment in moments)
        {
            using var game = Enter(seed: 1);
            var tactic = BossTactic.For(Recipe).Join(game);
            game.Health.SetInvincibleMode(true);
            play(game, tactic, moment);
            if (tactic.IsWon && tactic.Seconds < moment) return;
        }
    }
}
