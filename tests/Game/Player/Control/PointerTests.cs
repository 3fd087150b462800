using Game.Effect;
using static Game.HandDevice;

namespace Tests;

public sealed class PointerTests : IDisposable
{
    readonly HandRoom _room = new();

    HandDeviceControlAction Control => _room.Right._ControlAction!;
    float LineLength => Control._AimLineRenderer.Length;

    public void Dispose() => _room.Dispose();

    [Fact]
    public void The_pointer_targets_the_nearest_object_until_it_is_disabled()
    {
        Assert.Equal(40, LineLength);
        var near = _room.Put<Pointable>(3);
        _room.Put<Pointable>(5);
        _room.Game.Step();
        Assert.Same(near, _room.Aimed);
        Assert.InRange(LineLength, 2.6f, 3);

        near.IsEnabled = false;
        _room.Game.Step();
        Assert.Null(_room.Aimed);
        Assert.Equal(0, near.PointingCount);

        near.IsEnabled = true;
        _room.Game.Step();
        near.Object.Destroy();
        _room.Game.Step();
        Assert.Equal(5, _room.Aimed!.Transform.Position.Z - 0.3f, 0.01f);
    }

    [Theory]
    [InlineData("Default", "", true)]
    [InlineData("Partner", "", true)]
    [InlineData("Pointable", "", false)]
    [InlineData("Default", Const.TagPointerBlocker, false)]
    public void The_fetters_are_found_behind_walls_and_the_partner(string cover, string tag, bool isFound)
    {
        _room.Put(2, cover, tag: tag, build: o => o.Add(new Pointable { _IsEnabled = false }));
        var fetters = _room.Put<Pointable>(4, "Fetters");
        _room.Game.Step(2);
        Assert.Equal(isFound ? fetters : null, _room.Aimed);
        Assert.InRange(LineLength, isFound ? 3.6f : 1.6f, isFound ? 4 : 2);
    }

    [Fact]
    public void A_blocker_hides_the_fetters_behind_a_wall()
    {
        _room.Put(2, "Default");
        _room.Put(3, "Default", tag: Const.TagPointerBlocker);
        _room.Put<Pointable>(4, "Fetters");
        _room.Game.Step(2);
        Assert.Null(_room.Aimed);
    }

    [Fact]
    public void Only_what_the_hand_may_use_can_be_aimed_at()
    {
        (Type Type, Functions Needed)[] kinds =
            [(typeof(Charger), Functions.Spirit), (typeof(Grabbable), Functions.Magnet), (typeof(WarpStone), Functions.WarpStone)];
        foreach (var (type, needed) in kinds)
        {
            var it = _room.Put(3, build: o =>
            {
                if (type == typeof(Charger)) o.Add<Charger>();
                else if (type == typeof(Grabbable)) o.Add(new Grabbable { _Rigidbody = o.Add(new Body { IsKinematic = true }) });
                else o.Add<WarpStone>();
            });
            foreach (var allowed in kinds.Select(k => k.Needed))
            {
                Player.Instance.SetPlayerFunctionMask(allowed);
                _room.Game.Step(3);
                Assert.Equal(allowed == needed, _room.Aimed != null);
            }
            it.Destroy();
            _room.Game.Step();
        }
    }

    [Fact]
    public void A_hand_in_a_wall_has_no_target_until_the_cooldown_ends()
    {
        _room.Put<Pointable>(3);
        var wall = _room.Put(-0.1f, "Default", x: 0.15f);
        _room.Game.Step(2);
        Assert.Equal((null, 0), (_room.Aimed, LineLength));
        wall.Destroy();
        _room.Game.Step(3);
        Assert.Null(_room.Aimed);
        _room.Game.Step(6);
        Assert.NotNull(_room.Aimed);
    }

    [Fact]
    public void A_hand_inside_a_large_loose_object_can_catch_it()
    {
        var thing = _room.Put(-0.1f, x: 0.15f, build: o => o.Add(new Grabbable { _Rigidbody = o.Add(new Body { IsKinematic = true }) }));
        _room.Game.Step(2);
        Assert.Same(thing, _room.Aimed?.Object);
        _room.Game.RightHand.Hold(Button.Trigger);
        _room.Game.Step(5);
        Assert.True(thing.Get<Grabbable>()!.IsBeingGrabbed);
    }

    [Fact]
    public void A_press_activates_once_and_not_while_the_device_is_put_down_or_the_game_paused()
    {
        _room.Game.RightHand.Press(Button.One).Press(Button.Two);
        Assert.DoesNotContain("SE_PLY_DEVICE_TRIGGER", _room.Game.Sounds);

        var calls = 0;
        var stone = _room.Put<WarpStone>(3, set: s =>
        {
            s._PlayerLocator = Player.Instance.Transform;
            s._OnActivate = () => calls++;
        });
        _room.Game.RightHand.Press(Button.Trigger);
        Assert.Equal(1, calls);
        Assert.Contains("SE_PLY_DEVICE_TRIGGER", _room.Game.Sounds);

        _room.Pause(true);
        _room.Game.RightHand.Press(Button.Trigger);
        _room.Pause(false);
        _room.Game.Step(3);
        Assert.Equal(1, calls);

        _room.Game.RightHand.Release(Button.Grip).Press(Button.Trigger);
        _room.Game.RightHand.Hold(Button.Grip);
        _room.Game.Step(3);
        Assert.Equal(1, calls);
        Assert.Same(stone, _room.Aimed);
    }

    [Fact]
    public void Quickly_aiming_back_at_a_target_restores_the_aim_line_mode()
    {
        _room.PutCharger(Spirit.SpiritType.Fire, x: 0.3f);
        foreach (var (yaw, frames) in ((float, int)[])[(40, 30), (0, 3), (40, 3), (0, 40)])
        {
            _room.Game.RightHand.MoveTo(new Vector3(0.3f, 1.3f, 0.3f), Maths.Euler(0, yaw, 0));
            _room.Game.Step(frames);
        }
        Assert.True(Control._AimLineRenderer._LineRenderer!.Materials[0].Values.IsKeywordOn("CHARGER_ON"));
    }

    [Fact]
    public void A_short_aim_line_is_clipped_and_its_modes_cross_fade()
    {
        _room.Put<Pointable>(0.5f);
        _room.Game.Step(2);
        var line = Control._AimLineRenderer;
        var drawn = line._LineRenderer!;
        Assert.InRange(line.Length, 0.2f, 0.3f);
        Assert.Equal(0.51f, drawn.Points[^1].Z, 3);
        Assert.Equal(line.Length / 0.51f, drawn.Values.Float("_StartCutOffInU"), 3);

        line.SetMode((int)HandDeviceAimLineRenderer.Mode.Magnet);
        _room.Game.Step(15);
        var look = drawn.Materials[0].Values;
        Assert.True(look.IsKeywordOn("DEFAULT_ON") && look.IsKeywordOn("MAGNET_ON"));
        _room.Game.Step(16);
        Assert.False(look.IsKeywordOn("DEFAULT_ON"));
    }

    [Fact]
    public void A_hidden_aim_line_leaves_no_trace()
    {
        var line = Control._AimLineRenderer;
        var withLine = _room.Game.Look(640, 360).Pixels;
        line.SetMode((int)HandDeviceAimLineRenderer.Mode.Hide);
        _room.Game.Run(seconds: 1);
        var hidden = _room.Game.Look(640, 360).Pixels;
        line._LineRenderer!.Enabled = false;
        var without = _room.Game.Look(640, 360).Pixels;
        Assert.Equal(without, hidden);
        Assert.NotEqual(without, withLine);
    }
}
