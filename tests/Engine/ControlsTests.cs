/*
 * Checks how input that arrives between frames is spread over fixed steps, and how many steps a
 * frame gets. Controls collects key and mouse events; BeginFrame says how many steps will follow,
 * and NextStep moves on to what a single step sees. FixedTimestep turns the measured length of a
 * frame into a number of steps.
 */
namespace Tests;

public class ControlsTests
{
    [Theory]
    [InlineData(1, 1, 1, 1)]
    [InlineData(0, 0, 1, 0, 1)]
    [InlineData(4, 4)]
    [InlineData(2, 0, 3)]
    public void A_double_click_between_two_frames_is_two_clicks_however_many_steps_the_frames_run(params int[] frames)
    {
        var controls = new Controls();
        foreach (var down in new[] { true, false, true, false }) controls.Set(KeyCode.MouseLeft, down);
        controls.MoveMouse(new Vector2(12, -7));

        var seen = "";
        var travel = Vector2.Zero;
        // The extra frame of four steps leaves room for the whole double click. Frames without a
        // step must keep the input for later ones.
        foreach (var steps in frames.Append(4))
        {
            controls.BeginFrame(steps);
            for (var i = 0; i < steps; i++)
            {
                controls.NextStep();
                // Writes one character per step: v for a press, _ for a key held on, and a dot for
                // a key that is up. Each of the four changes needs its own step, hence v.v.
                // without any _.
                seen += controls.Down(KeyCode.MouseLeft) ? 'v' : controls.Held(KeyCode.MouseLeft) ? '_' : '.';
                travel += controls.Mouse;
            }
        }
        Assert.StartsWith("v.v..", seen + "..");
        Assert.Equal(new Vector2(12, -7), travel, (a, b) => Vector2.Distance(a, b) < 1e-4f);
    }

    [Fact]
    public void The_mouse_turns_evenly_over_the_steps_of_a_slow_frame()
    {
        var controls = new Controls();
        controls.MoveMouse(new Vector2(8, 0));
        controls.BeginFrame(4);
        for (var i = 0; i < 4; i++)
        {
            controls.NextStep();
            Assert.Equal(2, controls.Mouse.X, 4);
        }
    }

    [Fact]
    public void A_click_in_a_slow_frame_acts_where_the_mouse_pointed()
    {
        var controls = new Controls();
        controls.MoveMouse(new Vector2(8, 0));
        controls.Set(KeyCode.MouseLeft, true);
        controls.MoveMouse(new Vector2(4, 0));
        controls.BeginFrame(4);
        var travel = new float[4];
        for (var i = 0; i < 4; i++)
        {
            controls.NextStep();
            travel[i] = controls.Mouse.X;
        }
        // The first step gets the 8 moved before the click, so that the click hits where the mouse
        // was, plus its share 4 / 4 = 1 of the later movement; the others get 1 each.
        Assert.Equal([9, 1, 1, 1], travel);
    }

    [Fact]
    public void Losing_focus_releases_all_keys_and_sticks()
    {
        var controls = new Controls();
        controls.Set(KeyCode.W, true);
        controls.Set(PadAxis.LeftY, -1);
        controls.NextStep();
        // Pushing the axis to -1 reads as +1 on the stick, so the sign is turned over on the way.
        Assert.True(controls.Held(KeyCode.W) && controls.LeftStick.Y > 0.99f);

        controls.ReleaseAll();
        controls.NextStep();
        Assert.False(controls.Held(KeyCode.W) || controls.LeftStick != Vector2.Zero);
    }

    /// <summary>Frames per second, and the expected number of steps in ten seconds.</summary>
    [Theory]
    [InlineData(60, 600)]
    [InlineData(59.94, 599)]
    [InlineData(144, 600)]
    [InlineData(30, 600)]
    [InlineData(5, 200)]
    public void The_game_keeps_up_with_the_clock_and_slows_down_only_on_a_very_slow_machine(double rate, int expected)
    {
        var timestep = new FixedTimestep();
        var noise = new Random(3);
        int steps = 0, uneven = 0;
        for (var i = 0; i < rate * 10; i++)
        {
            // Each frame is up to a millisecond too long or too short; the fixed seed makes every
            // run use the same noise.
            var now = timestep.StepsFor(1 / rate + (noise.NextDouble() - 0.5) * 0.002);
            steps += now;
            if (now != 1) uneven++;
        }
        // At 5 frames a second the clock would ask for 12 steps a frame, but 200 steps in 50
        // frames means that at most about 4 are run and the game slows down.
        Assert.InRange(steps, expected - 2, expected + 2);
        // Close to 60 frames a second the noise must not make frames alternate between no step and
        // two.
        if (Math.Abs(rate - 60) < 1) Assert.True(uneven <= 1, $"{uneven} frames did not run exactly one step");
    }
}
