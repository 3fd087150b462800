using Content;

namespace Tests;

public sealed class GrabTests : IDisposable
{
    readonly MagnetYard _yard = new();

    public void Dispose() => _yard.Dispose();

    float Vibration => Devices.Hand(Hand.Right).Amplitude;
    bool IsLoopPlaying => _yard.Hand._SoundAgent.IsPlaying();

    [Fact]
    public void A_grab_loops_sound_and_vibration_until_released()
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 5)));
        var body = crate._Rigidbody;
        Assert.Equal((1, Freeze.Rotation, 1), (Vibration, body.Freeze, body.Drag));
        _yard.Game.Step(40);
        Assert.Equal((0.25f, true), (Vibration, IsLoopPlaying));

        var other = _yard.Crate(new(-2, 0, 5));
        _yard.Take(other, _yard.Game.LeftHand);
        Assert.False(other.IsBeingGrabbed);

        _yard.LetGo();
        Assert.Equal((0.5f, false), (Vibration, IsLoopPlaying));
        Assert.Equal((false, Freeze.None, 0), (crate.IsBeingGrabbed, body.Freeze, body.Drag));
        _yard.Game.Step(20);
        Assert.Equal(0, Vibration);
        Assert.Contains("SE_PLY_MAGNET_END", _yard.Game.Sounds);
    }

    [Theory]
    [InlineData("destroyed")]
    [InlineData("back in its pool")]
    [InlineData("disabled")]
    [InlineData("too high")]
    [InlineData("pressed from above")]
    [InlineData("pulled too far")]
    public void However_a_grab_breaks_the_next_one_works(string how)
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 5)));
        _yard.Swing(crate, -5, 0);
        _yard.Watch(crate, 1);
        switch (how)
        {
            case "destroyed": crate.Object.Destroy(); break;
            case "back in its pool": crate.Object.SetActive(false); break;
            case "disabled": crate.IsEnabled = false; break;
            case "too high": _yard.Hand.SetMagnetHeightLimit(0.5f); break;
            case "pressed from above":
                MagnetYard.Box(crate.Transform.Position + Vector3.UnitY * 1.5f, new(0.4f)).Add(new Body { Mass = 20 });
                break;
            case "pulled too far":
                crate._Rigidbody.IsKinematic = true;
                Player.Instance.Transform.Position -= Vector3.UnitZ * 400;
                break;
        }
        _yard.Game.Step(60);
        Assert.True(!_yard.Hand.IsGrabbing(null) && Vibration == 0 && !IsLoopPlaying, how);
        Assert.Contains("SE_PLY_MAGNET_BREAK", _yard.Game.Sounds);
        Assert.False(_yard.Hand._ControlAction!._MagnetConnectionEffect.Object.Active);

        _yard.LetGo();
        _yard.Hand.SetMagnetHeightLimit(0);
        var next = _yard.Take(_yard.Crate(Player.Instance.Transform.Position + new Vector3(-2, 0, 5)));
        _yard.Swing(next, -10, 0);
        Assert.True(next.IsBeingGrabbed && _yard.Watch(next, 2).End.Y > 1, how);
    }

    [Fact]
    public void When_both_joints_break_in_the_same_step_the_grab_ends_once()
    {
        var crate = _yard.Crate(new(0.3f, 0, 5));
        crate._TetherOnGrabParams.HandBreakForce = crate._TetherOnGrabParams.TargetBreakForce = 1;
        var ends = 0;
        crate.OnEndGrab += () => ends++;
        _yard.Take(crate);
        Player.Instance.SetTetherUnbreakable(crate);
        _yard.Swing(crate, -10, 0);
        Assert.True(crate.IsBeingGrabbed);
        Player.Instance.ResetDefaultTetherParams(crate);
        _yard.Game.Step(2);
        Assert.Equal((false, 1), (crate.IsBeingGrabbed, ends));
    }

    [Fact]
    public void A_grab_that_its_listener_ends_at_once_leaves_the_object_as_it_was()
    {
        var crate = _yard.Crate(new(0.3f, 0, 5));
        crate._RigidbodyOnGrabParams.MassScale = 2;
        crate.OnBeginGrab += () => Player.Instance.ForcedEndGrab(crate, playSE: true, vibrate: true, forceResetPointer: false);
        _yard.Take(crate);
        var body = crate._Rigidbody;
        Assert.Equal((false, 10, Freeze.None, 0), (crate.IsBeingGrabbed, body.Mass, body.Freeze, body.Drag));
    }

    [Fact]
    public void The_mass_scale_does_not_accumulate_over_repeated_grabs()
    {
        var crate = _yard.Crate(new(0.3f, 0, 5));
        crate._RigidbodyOnGrabParams.MassScale = 2;
        crate.SetLockConstraints(true);
        for (var i = 0; i < 3; i++)
        {
            _yard.Take(crate);
            Assert.Equal((20, Freeze.None), (crate._Rigidbody.Mass, crate._Rigidbody.Freeze));
            _yard.LetGo();
        }
    }

    [Fact]
    public void A_block_made_light_during_a_grab_is_carried_and_loses_its_constraints()
    {
        var block = _yard.Take(_yard.Block(new(0.3f, 0, 5)));
        _yard.Swing(block, -15, 0);
        _yard.Watch(block, 1);
        Assert.Equal(Freeze.All, block._Rigidbody.Freeze);
        block.ChangeGrabbableLv(false);
        var light = _yard.Watch(block, 3);
        Assert.True(light.End.Y > 1, $"{light}");
        _yard.LetGo();
        Assert.Equal(Freeze.None, block._Rigidbody.Freeze);
    }

    [Fact]
    public void An_unbreakable_tether_holds_until_its_defaults_are_restored()
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 5)));
        Player.Instance.SetTetherUnbreakable(crate);
        crate._Rigidbody.IsKinematic = true;
        _yard.Game.Step(20);
        Player.Instance.Transform.Position -= Vector3.UnitZ * 400;
        _yard.Game.Step(60);
        Assert.True(crate.IsBeingGrabbed);
        Player.Instance.ResetDefaultTetherParams(crate);
        _yard.Game.Step(60);
        Assert.False(crate.IsBeingGrabbed);
    }

    [Fact]
    public void A_held_crate_aligns_with_a_tagged_wall()
    {
        MagnetYard.Box(new(0, 2, 8), new(10, 4, 0.5f), Const.TagGrabbableRotateWall);
        var crate = _yard.Crate(new(0.3f, 0, 5));
        crate.Transform.Rotation = Maths.Euler(0, 30, 0);
        _yard.Take(crate);
        _yard.Swing(crate, 0, 0);
        _yard.Game.RightHand.Hold(Button.Two);
        _yard.Game.Run(seconds: 2);
        Assert.Equal(0, Maths.DeltaAngle(0, crate.Transform.Euler.Y * 4) / 4, 0.5f);
    }

    [Fact]
    public void A_crate_glows_when_aimed_at_and_brighter_when_held()
    {
        var crate = _yard.Crate(new(0.3f, 0, 5));
        _yard.Game.RightHand.AimAt(crate.Object);
        _yard.Game.Step(5);
        Assert.Equal(0.5f, Glow());
        _yard.Game.RightHand.Hold(Button.Trigger);
        _yard.Game.Step(2);
        Assert.Equal(1, Glow());
        _yard.LetGo(5);
        Assert.Equal(0.5f, Glow());
        _yard.Game.RightHand.MoveTo(Vector3.UnitY, Maths.Euler(-80, 0, 0));
        _yard.Game.Step(5);
        Assert.Equal(0, Glow());

        float Glow() => crate._EmitRenderers[0].Values.Float("_EmissionScale");
    }

    [Fact]
    public void State_machines_can_detect_a_grab_and_end_it()
    {
        var crate = _yard.Crate(new(0.3f, 0, 5));
        var machine = SceneObject.Create("Machine").Add<StateMachine>(m =>
        {
            m.State("Wait", new IsGrabbing { TargetGrabbable = crate.Object, EveryFrame = true, YesEvent = "HELD" }).On("HELD", "Take");
            m.State("Take", new WaitTime { Seconds = 0.5f }, new ForcedEndGrab { Grabbable = crate.Object })
                .On(StateMachine.Finished, "Done");
            m.State("Done", new IsGrabbing { YesEvent = "HELD", NoEvent = "FREE" }).On("FREE", "End");
            m.State("End");
        });
        _yard.Game.Step(30);
        Assert.Equal("Wait", machine.ActiveState);
        _yard.Take(crate);
        _yard.Game.Step(40);
        Assert.Equal(("End", false), (machine.ActiveState, crate.IsBeingGrabbed));
    }
}
