/*
 * Drives the booted game frame by frame and checks its app-level services: pause, screen fade,
 * headset events and render settings. Each test starts its own game through Begin and disposes it
 * at the end. In between it calls the game's singletons directly and advances time with Step or
 * Run. Step counts stand for durations at about 60 steps a second, so a one-second fade still
 * plays after 58 steps and is over after 61.
 */
using Content;

namespace Tests;

public sealed class AppTests
{
    /// <summary>
    /// Returns once loading has ended, but the fade of the boot may still be playing. Tests that
    /// need an idle screen wait for that themselves.
    /// </summary>
    static GameDriver Begin() =>
        GameDriver.Scene("Boot").RunUntil(() => GameManager.IsExists && !GameManager.Instance.IsLoading, seconds: 30);

    /// <summary>
    /// Two kinds of pause overlap here. Getting the focus back removes only the focus pause, so the
    /// clock stays at 0 until the option pause is released too. Listeners hear the overall state
    /// change, not each request, hence one true and one false for two pauses.
    /// </summary>
    [Fact]
    public void The_game_stays_paused_until_options_and_focus_both_let_it_run()
    {
        using var game = Begin();
        var heard = new List<bool>();
        var framework = Framework.Instance;
        framework.ListenPauseCallback(heard.Add);

        framework.SetPause(true, Framework.PauseType.Option);
        Devices.SetFocus(false);
        game.Step();
        Assert.True(framework.IsPause(Framework.PauseType.VRInputFocus));
        Devices.SetFocus(true);
        game.Step();
        Assert.Equal(0, Clock.Scale);

        // No step follows: the release must restart the clock within the call.
        framework.SetPause(false, Framework.PauseType.Option);
        Assert.Equal(1, Clock.Scale);
        Assert.Equal([true, false], heard);
    }

    [Fact]
    public void A_release_without_a_request_changes_nothing_and_only_stacked_kinds_are_warned_of()
    {
        using var game = Begin();
        var framework = Framework.Instance;
        // Booting may already have logged warnings, so only those after this count are compared.
        var warnings = game.Log.Count(m => m.Level == LogLevel.Warning);
        framework.SetPause(false, Framework.PauseType.Debug);
        Assert.Equal((0, 1f), (framework.PauseStackCount, Clock.Scale));
        // Both General requests go on the stack without a warning, while the second Option request
        // is warned of. All four still count, which makes the stack 4 deep.
        for (var i = 0; i < 2; i++) framework.SetPause(true, Framework.PauseType.General);
        for (var i = 0; i < 2; i++) framework.SetPause(true, Framework.PauseType.Option);
        Assert.Equal(4, framework.PauseStackCount);
        Assert.Equal(["未設定ポーズの解除が要求されている: Debug", "多重ポーズが要求されている: Option = 1"],
            game.Log.Where(m => m.Level == LogLevel.Warning).Skip(warnings).Select(m => m.Text));
    }

    public static TheoryData<Color, Color> Fades => new()
    {
        { Color.Black, Color.Clear },
        { Color.White, Color.Clear },
        { Color.Black, Color.Hex("#B8352A") },
        { Color.Hex("#3ED6B5"), Color.Hex("#F2B134") },
    };

    [Theory]
    [MemberData(nameof(Fades))]
    public void A_fade_takes_its_time_and_ends_on_its_colour(Color from, Color to)
    {
        using var game = Begin();
        // A fade of zero length is done within the call. It sets the colour that the timed fade
        // starts from.
        ScreenFade.Play(from, 0, 0);
        Assert.False(ScreenFade.IsPlaying());
        ScreenFade.Play(to, 1, 0);
        game.Step(58);
        Assert.True(ScreenFade.IsPlaying());
        game.Step(3);
        Assert.False(ScreenFade.IsPlaying());
        Assert.Equal(to, ScreenFade.Instance.CurrentColor);
    }

    [Fact]
    public void A_curve_ends_its_fade_with_its_last_key_and_a_lock_keeps_others_out()
    {
        using var game = Begin();
        game.RunUntil(() => !ScreenFade.IsPlaying());
        // The curve ends at 0.5 s with a value of only 0.2, yet the fade must finish there and
        // land on full black. That is why it still plays after 29 steps and is over after 31.
        ScreenFade.Play(Color.Black, Curve.Linear(0, 0, 0.5f, 0.2f), 0);
        game.Step(29);
        Assert.True(ScreenFade.IsPlaying());
        game.Step(2);
        Assert.Equal((false, Color.Black), (ScreenFade.IsPlaying(), ScreenFade.Instance.CurrentColor));

        Assert.True(ScreenFade.TryObtainExclusiveLockHandle(out var owner));
        Assert.False(ScreenFade.TryObtainExclusiveLockHandle(out var other));
        // The handle from the refused attempt must be powerless: playing with it leaves the screen
        // black, and releasing it does not cost the owner the right to play.
        ScreenFade.Play(Color.White, 0, other);
        ScreenFade.ReleaseExclusiveLockHandle(other);
        Assert.Equal(Color.Black, ScreenFade.Instance.CurrentColor);
        ScreenFade.Play(Color.White, 0, owner);
        Assert.Equal(Color.White, ScreenFade.Instance.CurrentColor);
    }

    /// <summary>
    /// The fade needs 30 steps of running time. It gets 10 before the pause and 25 after it, 35 in
    /// all. Had the 100 paused steps counted, the machine would have left "Fall" before the first
    /// check.
    /// </summary>
    [Fact]
    public void A_state_machine_waits_for_its_fade_through_a_pause()
    {
        using var game = Begin();
        // The boot's own fade has to be over, or it would overlap with the one under test.
        game.RunUntil(() => !ScreenFade.IsPlaying());
        var machine = SceneObject.Create("Curtain", o => o.Add<StateMachine>(m =>
        {
            m.State("Fall", new PlayFade { FadeDuration = 0.5f, WaitFade = true }).Then("Down");
            m.State("Down");
        })).Get<StateMachine>()!;
        game.Step(10);
        Framework.Instance.SetPause(true, Framework.PauseType.General);
        game.Step(100);
        Framework.Instance.SetPause(false, Framework.PauseType.General);
        Assert.Equal("Fall", machine.ActiveState);
        game.Step(25);
        Assert.Equal("Down", machine.ActiveState);
    }

    /// <summary>
    /// The limit lies between 4 and 6 seconds without the headset on. A long break must recenter
    /// exactly once, not on each step after the return.
    /// </summary>
    [Theory]
    [InlineData(4, false)]
    [InlineData(6, true)]
    public void Only_a_long_break_recenters_the_view(float seconds, bool recenters)
    {
        using var game = Begin();
        var count = 0;
        Devices.Recentered += () => count++;
        Devices.SetMounted(false);
        game.Run(seconds);
        Devices.SetMounted(true);
        game.Step(3);
        Assert.Equal(recenters ? 1 : 0, count);
    }

    [Fact]
    public void A_map_is_drawn_twice_before_it_is_shown()
    {
        using var game = Begin();
        var distance = RenderSettings.Current.ShadowDistance;
        var camera = SceneObject.Create("Prewarm", o =>
        {
            o.Add(new ShaderVariantPrewarmCamera { _Camera = o.Add(new Camera { IsMain = false }) });
            // The object is inactive before the prewarm starts and must be inactive again when the
            // callback comes.
            o.SetActive(false);
        }).Get<ShaderVariantPrewarmCamera>()!;
        var done = false;
        var frames = 0;
        camera.PrewarmShaderVariants(() => done = true);
        // The callback ends the loop, so frames holds the number of steps it took, including the
        // one in which it came.
        for (; !done; frames++)
        {
            game.Step();
            // The view that the player sees in between has its own shadows.
            Assert.Equal(distance, RenderSettings.Current.ShadowDistance);
        }
        Assert.Equal((2, false), (frames, camera.Object.Active));
    }

    [Fact]
    public void A_request_changes_only_what_it_was_asked_to()
    {
        using var game = Begin();
        var options = new SystemData { ResolutionScale = 80 };
        var request = new VRManager.SettingRequest();
        request.SetRequest(options);
        // The result is not awaited, so the checks below cover what the call does before it
        // returns.
        VRManager.Instance.ApplySettingAsync(request);
        var now = RenderSettings.Current;
        Assert.Equal((0.8f, 2), (now.RenderScale, now.AntiAliasing));

        request = new VRManager.SettingRequest();
        request.SetAntiAliasing(4);
        VRManager.Instance.ApplySettingAsync(request);
        // A change of anti-aliasing lowers the render scale for one frame, here from 0.8 to 0.72,
        // and the next step restores it. The object in now shows these later values because the
        // settings are changed in place.
        Assert.Equal((0.8f * 0.9f, 4), (now.RenderScale, now.AntiAliasing));
        game.Step();
        Assert.Equal(0.8f, now.RenderScale);
    }

    [Fact]
    public void The_older_headset_disables_high_quality_renderers()
    {
        using var game = Begin();
        foreach (var isNewer in new[] { false, true })
        {
            // Must come before the object is created: the switcher acts during creation, as no
            // step runs before the check. The null entry in its list has to be skipped.
            PlatformUtils.SetQuest2(isNewer);
            var dust = SceneObject.Create("Dust", o => o.Add(new QualitySwitcher
            {
                _Renderers = [o.Add<MeshRenderer>(), null],
                _Particles = [o.Add<ParticleSystem>()],
            }));
            Assert.All(dust.GetAll<Renderer>(), r => Assert.Equal(isNewer, r.Enabled));
        }
    }
}
