/*
 * Listens to the real audio mix through a loopback device that hands back the rendered samples.
 * Play starts a test tone, Loop.Step brings the sources up to date, and _device.Render returns the
 * next stretch of interleaved stereo sound. MeasureLevels joins these steps into one loudness per
 * ear, which many of the tests compare before and after a change.
 */
namespace Tests;

public sealed class AudioTests : EngineFixture
{
    readonly AudioDevice _device = AudioDevice.OpenLoopback();

    public override void Dispose()
    {
        base.Dispose();
        _device.Dispose();
    }

    /// <summary>
    /// A sine of 440 Hz at amplitude 0.5. A whole second holds a whole number of waves, so the loop
    /// has no jump of its own where it starts again.
    /// </summary>
    static AudioClip Tone(float seconds) => new("Tone", seconds, () =>
        [.. Enumerable.Range(0, (int)(seconds * AudioClip.SampleRate))
            .Select(i => 0.5f * MathF.Sin(i * 440 * MathF.Tau / AudioClip.SampleRate))]);

    static AudioSource Play(bool loop = false, Vector3? at = null)
    {
        var source = new AudioSource { Clip = Tone(1), Loop = loop };
        // Only a source given a position is spatial; without one, direction and distance play no
        // part.
        if (at is { } position)
        {
            source.Spatialize = true;
            source.RollOff = new RollOff(1, 50);
            source.Pose = new Pose(position, Quaternion.Identity);
        }
        source.Play();
        return source;
    }

    /// <summary>The RMS level of each ear over 0.1 s, after letting the output settle.</summary>
    (float Left, float Right) MeasureLevels()
    {
        Loop.Step();
        _device.Render(0.1f);
        var heard = _device.Render(0.1f);
        return (Ear(0), Ear(1));

        // Even samples belong to the left ear and odd ones to the right. A tenth of a second holds
        // 44 full waves, so the level does not depend on where in a wave the measuring starts.
        float Ear(int side) => MathF.Sqrt(heard.Where((_, i) => i % 2 == side).Average(v => v * v));
    }

    [Fact]
    public void Old_music_is_released_unless_it_is_playing()
    {
        var renders = new int[5];
        var music = renders.Select((_, i) => new AudioClip("Music", 60, () =>
        {
            renders[i]++;
            return Tone(1).Render();
        })).ToArray();
        // Keeps playing throughout, so its samples must stay although four other pieces come and
        // go.
        new AudioSource { Clip = music[0], Loop = true }.Play();
        var source = new AudioSource();
        foreach (var i in new[] { 1, 2, 3, 4, 3, 1, 0 })
        {
            source.Clip = music[i];
            source.Play();
            Loop.Step();
        }
        // Counts how often each piece was rendered. Piece 3 is still there when it returns right
        // after 4, but piece 1 has been released by then and is rendered again; piece 0 never
        // stopped.
        Assert.Equal([1, 2, 1, 1, 1], renders);
    }

    [Fact]
    public void Music_that_began_without_an_output_joins_in_where_it_is_by_now()
    {
        // The fixture disposes this device again at the end of the test, so disposing it twice has
        // to work.
        _device.Dispose();
        var music = new AudioClip("Music", 2, () => [.. new float[AudioClip.SampleRate], .. Tone(1).Render()]);
        new AudioSource { Clip = music, Loop = true }.Play();
        // The piece is one second of silence and one of tone. 3.5 s into the loop is 1.5 s into
        // the piece, within the tone; starting from the beginning would give silence.
        Run(3.5f);
        using var plugged = AudioDevice.OpenLoopback();
        Loop.Step();
        Assert.InRange(plugged.Render(0.1f).Max(), 0.2f, 0.5f);
    }

    [Fact]
    public void A_loop_that_is_cut_off_does_not_click()
    {
        var source = Play(loop: true);
        Loop.Step();
        var playing = LargestStep(_device.Render(0.5f));
        source.Stop();
        Loop.Step();
        Assert.InRange(LargestStep(_device.Render(0.1f)), 0, playing * 1.1f);

        // Compares each sample with the one two places on, which is the next for the same ear. A
        // sound cut off in mid-wave would show a far larger step than the tone itself has.
        static float LargestStep(float[] stereo) => stereo.Zip(stereo.Skip(2), (a, b) => MathF.Abs(b - a)).Max();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_sound_comes_from_its_side_and_fades_with_distance(bool binaural)
    {
        Audio.Binaural = binaural;
        var head = SceneObject.Create("Head", o => o.Add<Camera>());
        var source = Play(loop: true, at: new Vector3(4, 0, 0));
        var near = MeasureLevels();
        Assert.True(near.Right > near.Left * 1.5f, $"{near}");

        head.Transform.Euler = new Vector3(0, 180, 0);
        var turned = MeasureLevels();
        Assert.True(turned.Left > turned.Right * 1.5f, $"{turned}");

        source.Pose = source.Pose with { Position = new Vector3(0, 0, 4) };
        // Looking along +X, the head has +Z on its left.
        head.Transform.Euler = new Vector3(0, 90, 0);
        var ahead = MeasureLevels();
        Assert.True(ahead.Left > ahead.Right * 1.5f, $"{ahead}");
        head.Transform.Euler = new Vector3(0, 180, 0);

        source.Pose = source.Pose with { Position = new Vector3(16, 0, 0) };
        // The distance grows from 4 to 16, so the level should fall to around a quarter.
        Assert.InRange(MeasureLevels().Left / turned.Left, 0.1f, 0.4f);
        // Beyond the roll-off's far limit of 50, where nothing may be heard.
        source.Pose = source.Pose with { Position = new Vector3(60, 0, 0) };
        Assert.InRange(MeasureLevels().Left, 0, 0.001f);
    }

    [Fact]
    public void Groups_pauses_and_stops_are_heard()
    {
        var source = Play(loop: true);
        source.Group = new AudioMixerGroup("Music");
        var full = MeasureLevels().Left;
        Assert.InRange(full, 0.1f, 0.5f);

        source.Group.Decibels = -20;
        // Minus 20 decibels is a tenth of the amplitude.
        Assert.Equal(full / 10, MeasureLevels().Left, 0.005f);
        source.Group.Decibels = 0;
        source.Pause();
        Assert.Equal(0, MeasureLevels().Left, 0.001f);
        source.UnPause();
        Assert.Equal(full, MeasureLevels().Left, 0.02f);
        source.Stop();
        Assert.Equal(0, MeasureLevels().Left, 0.001f);
    }

    [Fact]
    public void Reverb_outlasts_its_source_and_can_be_turned_off()
    {
        var source = Play(loop: true, at: new Vector3(0, 0, 3));
        Audio.ChangeReverb(new ReverbSettings(0.3f, 2, 0.7f), 0);
        MeasureLevels();
        _device.Render(0.5f);
        source.Stop();
        // The measurement throws away the first tenth of a second after the stop, so what remains
        // is the reverb's tail and not the source fading out.
        Assert.InRange(MeasureLevels().Left, 0.002f, 0.2f);
        Audio.ChangeReverb(default, 0.1f);
        // Ten steps last longer than the change of 0.1 s, and the 3 s rendered next let the old
        // tail die away.
        for (var i = 0; i < 10; i++) Loop.Step();
        _device.Render(3);
        Assert.Equal(0, MeasureLevels().Left, 0.001f);
    }

    [Fact]
    public void Playback_time_advances_per_step_even_at_time_scale_zero()
    {
        Clock.Scale = 0;
        AudioSource once = Play(), loop = Play(loop: true), paused = Play();
        paused.Pause();
        // The tone lasts 60 steps, so it still plays after 59 and ends with the next one, while
        // the loop is back at time zero.
        for (var i = 0; i < 59; i++) Loop.Step();
        Assert.True(once.IsPlaying);
        Loop.Step();
        Assert.Equal((false, true, false, true), (once.IsPlaying, loop.IsPlaying, paused.IsPlaying, paused.IsPaused));
        Assert.Equal(0, loop.Time, 0.001f);
        paused.UnPause();
        Assert.True(paused.IsPlaying);
    }
}
