using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tests;

public sealed unsafe class GamepadTests : IDisposable
{
    /// <summary>A gamepad of SDL's own, which the test operates.</summary>
    sealed class VirtualGamepad
    {
        readonly SDL_JoystickID _id;
        readonly SDL_Joystick* _joystick;

        public VirtualGamepad(ushort vendor, ushort product)
        {
            var description = new SDL_VirtualJoystickDesc
            {
                version = (uint)sizeof(SDL_VirtualJoystickDesc),
                type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
                vendor_id = vendor,
                product_id = product,
                naxes = 6,
                nbuttons = 15,
                Rumble = &Rumble,
            };
            _id = SDL_AttachVirtualJoystick(&description);
            _joystick = SDL_OpenJoystick(_id);
        }

        public void Press(KeyCode button, bool down = true) => SDL_SetJoystickVirtualButton(_joystick, button - KeyCode.PadSouth, down);
        public void Push(PadAxis axis, float value) => SDL_SetJoystickVirtualAxis(_joystick, (int)axis, (short)(value * short.MaxValue));

        public void Unplug()
        {
            SDL_DetachVirtualJoystick(_id);
            SDL_CloseJoystick(_joystick);
        }

        [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
        static SDLBool Rumble(nint user, ushort heavy, ushort light)
        {
            Motors = (heavy / (float)ushort.MaxValue, light / (float)ushort.MaxValue);
            return true;
        }
    }

    static (float Heavy, float Light) Motors;

    readonly Controls _controls = new();
    readonly Gamepads _gamepads;

    public GamepadTests()
    {
        // The windows of other tests have the focus.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"u8);
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        _gamepads = new Gamepads(_controls);
    }

    public void Dispose() => SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);

    [Fact]
    public void A_gamepad_takes_over_by_being_used_while_nothing_is_held_on_the_other()
    {
        var first = Attach(0x045e, 0x0b12);
        var second = Attach(0x057e, 0x2009);
        first.Press(KeyCode.PadEast);
        first.Push(PadAxis.LeftX, 1);
        second.Push(PadAxis.LeftY, 0.2f);
        Step();
        second.Press(KeyCode.PadSouth);
        Step();
        Assert.Equal(("B", 1), (_gamepads.LabelOf(KeyCode.PadEast), _controls.LeftStick.X));
        Assert.True(_controls.Held(KeyCode.PadEast) && !_controls.Held(KeyCode.PadSouth));

        first.Press(KeyCode.PadEast, down: false);
        Step();
        second.Push(PadAxis.RightX, 0.4f);
        Step();
        Assert.Equal(("A", 0), (_gamepads.LabelOf(KeyCode.PadEast), _controls.LeftStick.X));
        Assert.True(_controls.LeftStick.Y < 0 && _controls.RightStick.X > 0);
        first.Unplug();
        second.Unplug();
    }

    [Fact]
    public void Nothing_stays_pressed_on_a_gamepad_that_is_unplugged_and_the_next_one_answers_at_once()
    {
        var waiting = Attach(0x057e, 0x2009);
        var used = Attach(0x045e, 0x0b12);
        _controls.Set(KeyCode.W, true);
        used.Press(KeyCode.PadWest);
        used.Push(PadAxis.LeftX, 1);
        Step();
        Assert.True(_controls.Held(KeyCode.PadWest) && _controls.IsGamepadActive);

        used.Unplug();
        Step();
        Assert.False(_controls.Held(KeyCode.PadWest) || _controls.IsGamepadActive);
        Assert.Equal((true, 0), (_controls.Held(KeyCode.W), _controls.LeftStick.X));

        waiting.Push(PadAxis.LeftX, 0.2f);
        Step();
        Assert.True(_controls.LeftStick.X > 0);
        waiting.Unplug();
    }

    [Fact]
    public void Each_motor_has_a_strength_of_its_own()
    {
        var gamepad = Attach(0x045e, 0x0b12);
        gamepad.Push(PadAxis.LeftX, 1);
        Step();
        foreach (var strength in ((float, float)[])[(0, 1), (1, 1), (0, 0)])
            Assert.Equal(strength, MotorsAt(strength));
        gamepad.Unplug();
    }

    [Fact]
    public void The_motors_rest_while_the_mouse_is_used()
    {
        var gamepad = Attach(0x045e, 0x0b12);
        Assert.Equal((0, 0), MotorsAt((1, 1)));
        gamepad.Press(KeyCode.PadSouth);
        Step();
        Assert.Equal((1, 1), MotorsAt((1, 1)));
        _controls.MoveMouse(Vector2.UnitX);
        Assert.Equal((0, 0), MotorsAt((1, 1)));
        gamepad.Push(PadAxis.LeftX, 1);
        Step();
        Assert.Equal((1, 1), MotorsAt((1, 1)));
        gamepad.Unplug();
    }

    (float Heavy, float Light) MotorsAt((float, float) strength)
    {
        _gamepads.Rumble(strength, 0.02);
        return Motors;
    }

    VirtualGamepad Attach(ushort vendor, ushort product)
    {
        var gamepad = new VirtualGamepad(vendor, product);
        Step();
        return gamepad;
    }

    void Step()
    {
        SDL_UpdateGamepads();
        SDL_Event e;
        while (SDL_PeepEvents(&e, 1, SDL_EventAction.SDL_GETEVENT,
            (uint)SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION, (uint)SDL_EventType.SDL_EVENT_GAMEPAD_REMAPPED) > 0)
            _gamepads.Handle(e);
        _controls.NextStep();
    }
}
