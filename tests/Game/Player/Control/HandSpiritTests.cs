using static Game.Spirit;

namespace Tests;

public sealed class HandSpiritTests : IDisposable
{
    readonly HandRoom _room = new();
    readonly List<string> _events = [];

    public HandSpiritTests()
    {
        _room.Right.AddSpiritAbsorbedListener((element, isLevelUp) => _events.Add($"{element} {(isLevelUp ? 2 : 1)}"));
        _room.Right.AddHoldSpiritChangedListener(() => _events.Add("changed"));
    }

    public void Dispose() => _room.Dispose();

    Spirit? Held => _room.Right.HoldSpirit;

    void Press() => _room.Game.RightHand.Press(Button.Trigger);

    [Fact]
    public void A_spirit_is_absorbed_levelled_up_and_shot()
    {
        var first = _room.PutCharger(SpiritType.Fire, x: -1);
        var second = _room.PutCharger(SpiritType.Fire, x: 1);
        _room.Press(first.Object);
        Assert.Equal(["Fire 1", "changed"], _events);
        Assert.True(Held is { Type: SpiritType.Fire, IsLevelUp: false });
        Assert.Contains("SE_PLY_SPIRIT_READY_LV1", _room.Game.Sounds);

        var weak = Held!;
        _room.Press(second.Object);
        Assert.True(Held is { IsLevelUp: true } && Held != weak && !weak.Object.Active && weak.IsCharge());
        Assert.False(first.IsEnabled || second.IsEnabled);

        var strong = Held!;
        _events.Clear();
        _room.Game.RightHand.AimAt(_room.Put(8, "Default"));
        _room.Game.Step(2);
        Press();
        Assert.Equal((null, State.Bullet), (Held, strong.CurrentState));
        Assert.Equal(["changed"], _events);
        Assert.Contains("SE_PLY_SPIRIT_SHOT_FIRE_LV2", _room.Game.Sounds);
        Assert.True(first.IsEnabled);
    }

    [Fact]
    public void The_device_glows_in_the_colour_of_its_spirit()
    {
        var lamp = _room.Right.Object.GetAll<Renderer>().Single(part => part.Name == "Lamp");
        var colors = new HashSet<Vector4>();
        foreach (var element in Enum.GetValues<SpiritType>())
        {
            _room.Press(_room.PutCharger(element, x: (int)element - 1).Object);
            _room.Game.Run(seconds: 2);
            Assert.True(Held!.Type == element && lamp.Values.TryGet(ShaderValue.Id("_Color"), out Vector4 color)
                && colors.Add(Vector4.Round(color * 10)));
        }
    }

    [Fact]
    public void Another_element_replaces_the_held_spirit()
    {
        _room.Press(_room.PutCharger(SpiritType.Fire, x: -1).Object);
        var fire = Held;
        _room.Press(_room.PutCharger(SpiritType.Wind, x: 1).Object);
        Assert.True(Held is { Type: SpiritType.Wind, IsLevelUp: false });
        Assert.Equal(State.Inactive, fire!.CurrentState);
    }

    /// <summary>The charger of the other element stands straight ahead.</summary>
    [Theory]
    [InlineData("nothing", true)]
    [InlineData("a target beside it", false)]
    [InlineData("a target behind it", false)]
    [InlineData("a target far aside", true)]
    [InlineData("the partner before it", false)]
    public void A_strong_spirit_is_not_exchanged_by_a_press_that_may_be_a_shot(string other, bool isExchanged)
    {
        _room.Press(_room.PutCharger(SpiritType.Fire, x: -2).Object);
        _room.Press(_room.PutCharger(SpiritType.Fire, x: 2).Object);
        Assert.True(Held is { IsLevelUp: true });

        var charger = _room.PutCharger(SpiritType.Wind, x: 0.3f);
        if (other == "the partner before it") Partner.Instance.Teleport(new(0.3f, 0, 2), Quaternion.Identity);
        else if (other != "nothing")
        {
            var isBehind = other == "a target behind it";
            var x = isBehind ? 0.3f : other == "a target beside it" ? 0.85f : 1.6f;
            _room.Put(isBehind ? 7 : 4, "Mob", x, build: o =>
            {
                var body = o.Add(new Body { IsKinematic = true });
                o.Add(new SpiritCollisionController { _Rigidbody = body });
            });
        }
        _room.Press(charger.Object);
        Assert.Equal(isExchanged ? SpiritType.Wind : null, Held?.Type);
    }

    [Fact]
    public void The_absorb_vibration_starts_when_the_spirit_arrives()
    {
        var charger = _room.PutCharger(SpiritType.Earth, x: 0.3f);
        charger._WeakReactionCondition._NoSpirit = true;
        charger._WeakReactionSettings._Vibration = PointReactionSettings.VibrationType.WeakOnce;
        _room.Game.Run(seconds: 0.3f);
        _room.Game.RightHand.Hold(Button.Trigger);
        var frames = 0;
        for (; Devices.Hand(Hand.Right).Amplitude == 0 && frames < 60; frames++) _room.Game.Step();
        Assert.InRange(frames, 27, 29);
        Assert.Equal(0, charger.PointingCount);
    }

    [Fact]
    public void A_held_spirit_survives_a_press_inside_a_wall_and_releasing_the_grip()
    {
        _room.Press(_room.PutCharger(SpiritType.Fire, x: 0.3f).Object);
        var wall = _room.Put(-0.1f, "Default", x: 0.15f);
        Press();
        Assert.NotNull(Held);
        wall.Destroy();

        _room.Game.RightHand.Release(Button.Grip);
        _room.Game.Step(3);
        Assert.True(_room.Right.IsHoldingDevice);
        Press();
        Assert.Null(Held);
    }

    [Fact]
    public void A_hand_whose_spirit_was_destroyed_can_absorb_another()
    {
        var charger = _room.PutCharger(SpiritType.Fire, x: 0.3f);
        _room.Press(charger.Object);
        Held!.Disperse();
        _room.Game.Step(2);
        Assert.Equal("changed", _events[^1]);
        Assert.DoesNotContain("Absorb", _room.Right.Pointer.CurrentPointer!.Name);
        _room.Press(charger.Object);
        Assert.NotNull(Held);
    }

    [Fact]
    public void Removing_the_spirit_function_releases_the_held_spirit()
    {
        _room.Press(_room.PutCharger(SpiritType.Fire, x: 0.3f).Object);
        _room.Right.SetFunctionMask(HandDevice.Functions.Magnet);
        Assert.Null(Held);
        _room.Game.Step(60);
        Assert.Equal(0, Devices.Hand(Hand.Right).Amplitude);
    }

    [Theory]
    [InlineData(SpiritType.Fire, false, true)]
    [InlineData(SpiritType.Fire, true, false)]
    [InlineData(SpiritType.Wind, false, false)]
    public void The_wide_charger_collider_is_hit_only_when_a_level_up_is_possible(SpiritType held, bool isCovered, bool isCaught)
    {
        _room.Press(_room.PutCharger(held, x: -1).Object);
        _room.Game.RightHand.MoveTo(new Vector3(0.3f, 1.3f, 0.3f), Quaternion.Identity);
        var charger = _room.PutCharger(SpiritType.Fire, x: 1);
        charger._Lv2Collider = charger.Object.Child("Wide", o => o.Layer = Const.LayerChargerLv2).Add(new BoxCollider
        {
            Size = new Vector3(2, 0.5f, 0.4f),
        });
        var behind = _room.Put<Pointable>(6);
        if (isCovered) _room.Put(3.9f, "Default", x: 0.62f).Transform.LocalScale = new Vector3(0.1f, 1, 3);
        _room.Game.Step(3);
        Assert.Same(isCaught ? charger : behind, _room.Aimed);
    }
}
