using static Game.BossKirinSpot;

namespace Tests;

/// <summary>
/// The two pulls of the Kirin's fight, played as their key hints show them: with the mouse alone, or with the gamepad alone.
/// </summary>
public sealed class KirinPullTests : IDisposable
{
    public enum Device { Mouse, Gamepad }

    readonly GameDriver _game = GameDriver.Enter(Chapter3Map5.Recipe.Id).FailOnWarnings();
    readonly Controls _controls;
    readonly BossKirin _kirin;
    Device _device;

    public KirinPullTests()
    {
        _controls = _game.UseDesktopControls();
        KeyNames.Use(_controls, _ => "");
        _kirin = (BossKirin)new KirinTactic().Join(_game).Boss;
        _kirin.Hold();
        // The key hints wait until the partner's opening line has been read.
        _game.Run(seconds: 1).RunUntil(() => ScreenTexts.Instance.Current == null).Run(seconds: 1);
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("Swing", Device.Mouse, 18)]
    [InlineData("Swing", Device.Gamepad, -18)]
    [InlineData("Swing", Device.Gamepad, 120)]
    [InlineData("Swing", Device.Gamepad, 0)]
    [InlineData("Throw", Device.Mouse, -18)]
    [InlineData("Throw", Device.Gamepad, 18)]
    public void A_caught_block_slows_down_and_a_yank_tears_it_loose(string attack, Device device, float yankDegrees)
    {
        _device = device;
        var spot = CatchBlock(attack);
        Assert.Equal(_kirin.SpotAttackParam.SpotMinSpeed, spot.LastBulletSpeed);
        AssertHint("yank aside");

        TurnAside(yankDegrees);
        _game.Run(seconds: 0.5f);
        var yanks = yankDegrees != 0;
        Assert.Equal(yanks, !spot.CanUnlink);
        _controls.ReleaseAll();
        _game.RunUntil(() => !spot.IsFlying).Step(2);
        Assert.Equal(yanks ? State.Lost : State.Free, spot.CurrentState);
        Assert.Equal(yanks, _game.Sounds.Contains("VO_KIRIN_Torn_01"));
    }

    [Fact]
    public void A_pause_does_not_prolong_a_yank()
    {
        var spot = CatchBlock("Throw");
        TurnAside(degrees: 6);
        _game.PauseFor(frames: 60);
        Assert.True(spot.CanUnlink);
    }

    [Theory]
    [InlineData(Device.Mouse, 25)]
    [InlineData(Device.Mouse, -25)]
    [InlineData(Device.Gamepad, 25)]
    [InlineData(Device.Gamepad, -120)]
    [InlineData(Device.Gamepad, 0)]
    public void Holding_on_and_turning_away_frees_her_from_the_gravity_ball(Device device, float turnDegrees)
    {
        const float ReadingSeconds = 2;
        _device = device;
        _kirin.BossFsm.SetState("Absorb");
        var fetters = Partner.Instance.Fetters;
        Follow(_kirin.LeftCore.Object, until: () => fetters.IsBeingAbsorbed, seconds: 10);
        _game.Run(ReadingSeconds);
        Catch(fetters.Grabbable);
        AssertHint("turn away");

        TurnAside(turnDegrees);
        if (turnDegrees == 0) Follow(fetters.Grabbable.Object, until: () => !_game.Health.IsAlive(), seconds: 40);
        else _game.RunUntil(() => !fetters.IsBeingAbsorbed, seconds: 4).RunUntil(() => _kirin.BossFsm.ActiveState == "Move");
        Assert.Equal(turnDegrees != 0, _game.Health.IsAlive());
    }

    BossKirinSpot CatchBlock(string attack)
    {
        _kirin.BossFsm.SetState(attack);
        var spots = _kirin.SpotList._Spots;
        Follow(_kirin.LeftCore.Object, until: () => Array.Exists(spots, s => s.IsFlying), seconds: 10);
        var spot = spots.Single(s => s.IsFlying);
        Catch(spot.Grabbable);
        _game.Run(seconds: 0.8f);
        return spot;
    }

    void AssertHint(string move)
    {
        var control = LanguageManager.Instance.GetCaption(_device == Device.Mouse ? "Key.Mouse" : "Key.PadRightX");
        Assert.Contains(_game.Texts, text => text.Contains($"{move}: {control}"));
    }

    void Catch(Grabbable target)
    {
        _game.Run(HumanSenses.ReactionSeconds);
        Follow(target.Object, until: () => target.PointingCount > 0, seconds: 2);
        if (_device == Device.Mouse) _controls.Set(KeyCode.MouseLeft, true);
        else _controls.Set(PadAxis.RightTrigger, 1);
        Follow(target.Object, until: () => target.IsBeingGrabbed, seconds: 0.3f);
    }

    void Follow(SceneObject target, Func<bool> until, float seconds)
    {
        const float AimGain = 10;
        for (var end = Clock.Now + seconds; !until();)
        {
            Assert.True(Clock.Now < end, $"Followed {target.Name} in vain.");
            Turn(HumanSenses.Eyes.AnglesTo(target.GetInChildren<Collider>()!.Bounds.Center) * AimGain);
        }
    }

    void TurnAside(float degrees)
    {
        const float DegreesPerSecond = 140;
        for (var left = MathF.Abs(degrees); left > 0; left -= DegreesPerSecond * Clock.Step)
            Turn(new Vector2(MathF.CopySign(DegreesPerSecond, degrees), 0));
    }

    /// <summary>Plays one frame. The stick's speed grows with the square of its deflection, to about 200 degrees a second.</summary>
    void Turn(Vector2 degreesPerSecond)
    {
        var deflection = MathF.Min(0.15f + 0.8f * MathF.Sqrt(degreesPerSecond.Length() / 200), 1);
        if (_device == Device.Mouse) _controls.MoveMouse(degreesPerSecond * Clock.Step / DesktopPlayer.MouseDegreesPerCount);
        else SetStick(degreesPerSecond * deflection / MathF.Max(degreesPerSecond.Length(), 0.001f));
        _game.Step();
        SetStick(Vector2.Zero);

        void SetStick(Vector2 stick)
        {
            _controls.Set(PadAxis.RightX, stick.X);
            _controls.Set(PadAxis.RightY, stick.Y);
        }
    }
}
