namespace Tests;

public sealed class AudioTests : Yard
{
    readonly AudioDevice _device = AudioDevice.OpenLoopback();

    public override void Dispose()
    {
        base.Dispose();
        _device.Dispose();
    }

    static AudioClip Tone(float seconds) => new("Tone", seconds, () =>
        [.. Enumerable.Range(0, (int)(seconds * AudioClip.Rate)).Select(i => 0.5f * MathF.Sin(i * 440 * MathF.Tau / AudioClip.Rate))]);

    static AudioSource Play(bool loop = false, Vector3? at = null)
    {
        var source = new AudioSource { Clip = Tone(1), Loop = loop };
        if (at is { } place)
        {
            source.Spatialize = true;
            source.RollOff = new RollOff(1, 50);
            source.Pose = new Pose(place, Quaternion.Identity);
        }
        source.Play();
        return source;
    }

    /// <summary>The RMS level of each ear over 0.1 s, after letting the output settle.</summary>
    (float Left, float Right) Hear()
    {
        Loop.Step();
        _device.Render(0.1f);
        var heard = _device.Render(0.1f);
        return (Ear(0), Ear(1));

        float Ear(int side) => MathF.Sqrt(heard.Where((_, i) => i % 2 == side).Average(v => v * v));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_sound_comes_from_its_side_and_fades_with_distance(bool surroundsHead)
    {
        Audio.SurroundsHead = surroundsHead;
        var head = SceneObject.Create("Head", o => o.Add<Camera>());
        var source = Play(loop: true, at: new Vector3(4, 0, 0));
        var near = Hear();
        Assert.True(near.Right > near.Left * 1.5f, $"{near}");

        head.Transform.Euler = new Vector3(0, 180, 0);
        var turned = Hear();
        Assert.True(turned.Left > turned.Right * 1.5f, $"{turned}");

        source.Pose = source.Pose with { Position = new Vector3(16, 0, 0) };
        Assert.InRange(Hear().Left / turned.Left, 0.1f, 0.4f);
        source.Pose = source.Pose with { Position = new Vector3(60, 0, 0) };
        Assert.InRange(Hear().Left, 0, 0.001f);
    }

    [Fact]
    public void Groups_pauses_and_stops_are_heard()
    {
        var source = Play(loop: true);
        source.Group = new AudioMixerGroup("Music");
        var full = Hear().Left;
        Assert.InRange(full, 0.1f, 0.5f);

        source.Group.Decibels = -20;
        Assert.Equal(full / 10, Hear().Left, 0.005f);
        source.Group.Decibels = 0;
        source.Pause();
        Assert.Equal(0, Hear().Left, 0.001f);
        source.UnPause();
        Assert.Equal(full, Hear().Left, 0.02f);
        source.Stop();
        Assert.Equal(0, Hear().Left, 0.001f);
    }

    [Fact]
    public void A_room_answers_until_its_echo_has_gone()
    {
        var source = Play(loop: true, at: new Vector3(0, 0, 3));
        Audio.ChangeEcho(new RoomEcho(0.3f, 2, 0.7f), 0);
        Hear();
        _device.Render(0.5f);
        source.Stop();
        Assert.InRange(Hear().Left, 0.002f, 0.2f);
        Audio.ChangeEcho(default, 0.1f);
        for (var i = 0; i < 10; i++) Loop.Step();
        _device.Render(3);
        Assert.Equal(0, Hear().Left, 0.001f);
    }

    [Fact]
    public void The_end_of_a_sound_is_counted_by_the_frame_also_while_time_stands_still()
    {
        Clock.Scale = 0;
        AudioSource once = Play(), loop = Play(loop: true), paused = Play();
        paused.Pause();
        for (var i = 0; i < 59; i++) Loop.Step();
        Assert.True(once.IsPlaying);
        Loop.Step();
        Assert.Equal((false, true, false, true), (once.IsPlaying, loop.IsPlaying, paused.IsPlaying, paused.IsPaused));
        Assert.Equal(0, loop.Time, 0.001f);
        paused.UnPause();
        Assert.True(paused.IsPlaying);
    }
}
