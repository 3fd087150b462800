namespace Tests;

public sealed class SoundTableTests : EngineFixture
{
    static List<SoundResourceSO.Data> Rows()
    {
        var manager = new SoundManager();
        SoundTables.SetUp(manager);
        return [.. manager._PreloadResources.SelectMany(t => t.List)];
    }

    /// <summary>Stereo sounds are slow to synthesise, so a short run checks only one piece of music and one ambience.</summary>
    static bool IsCheckedInThisRun(AudioClip clip) => !clip.Stereo || clip.Name is "BGM_RESULT" or "SE_ENV_CH4" || RunLength.IsLong;

    [Fact]
    public void Every_sound_is_clean_and_as_long_as_it_says()
    {
        var faults = Rows().SelectMany(r => r.AudioClips.Select(c => (Row: r, Clip: c))).Where(x => IsCheckedInThisRun(x.Clip)).AsParallel()
            .SelectMany(x => Faults(x.Clip).Select(fault => $"{x.Clip}: {fault}")).ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static IEnumerable<string> Faults(AudioClip clip)
    {
        var samples = clip.Render();
        var channels = clip.Stereo ? 2 : 1;
        if (samples.Length != (int)(clip.Length * AudioClip.SampleRate) * channels)
            yield return $"{samples.Length} samples for {clip.Length} s";
        if (samples.Any(v => !float.IsFinite(v) || MathF.Abs(v) > 0.99f)) yield return "too loud";
        if (samples.All(v => MathF.Abs(v) < 0.02f)) yield return "silent";

        // A click comes from a sound that is cut off, or from a discontinuity at a loop's seam.
        var largestStep = 0f;
        for (var i = channels; i < samples.Length; i++) largestStep = MathF.Max(largestStep, MathF.Abs(samples[i] - samples[i - channels]));
        var seam = MathF.Abs(samples[0] - samples[^channels]);
        if (seam > largestStep * 1.05f) yield return $"a click of {seam} at the loop seam";
        var fadesAway = MathF.Abs(samples[^1]) < 0.005f && MathF.Abs(samples[0]) < 0.005f;
        if (!fadesAway && !clip.Name.StartsWith("BGM_") && !IsLoop(clip.Name)) yield return $"cut off: {samples[0]}, {samples[^1]}";

        if (IsLoop(clip.Name) && LevelAtSeam(samples, channels) < 0.3f) yield return "falls silent at the loop seam";
    }

    /// <summary>The RMS level of the 0.2 s around a loop's seam, as a fraction of the whole clip's.</summary>
    static float LevelAtSeam(float[] samples, int channels)
    {
        var half = AudioClip.SampleRate / 10 * channels;
        return Rms([.. samples[^half..], .. samples[..half]]) / Rms(samples);

        static float Rms(float[] part) => MathF.Sqrt(part.Average(v => v * v));
    }

    /// <summary>The sounds that the game plays as loops.</summary>
    static bool IsLoop(string id) => id.Contains("_LOOP") || id.StartsWith("SE_ENV_")
        || id is "SE_BLACKHOLE_PULL" or "SE_MOB_FOOTSTEPS_WHEEL"
        or "SE_MOB_FOOTSTEPS_HELI" or "SE_BOSS_06_MOTION_HOVER" or "SE_BOSS_03_BLOCK_THROW" or "SE_BOSS_05_RESTRAINT_FINISH"
        or "SE_BOSS_05_RESTRAINT_PARTNER_SPIRIT_COLOR";

    /// <summary>The standard's reference signal, and a quiet half that the gate must ignore.</summary>
    [Fact]
    public void A_full_scale_tone_in_one_channel_measures_3_LUFS_below_zero()
    {
        var tone = new float[10 * AudioClip.SampleRate];
        for (var i = 0; i < tone.Length; i++)
            tone[i] = MathF.Sin(i * 997 * MathF.Tau / AudioClip.SampleRate) * (i < tone.Length / 2 ? 1 : 0.01f);
        Assert.Equal(-3.01f, LoudnessMeter.Measure(tone, new float[tone.Length]), 0.25f);
    }

    [Fact]
    public void No_sound_is_named_twice_and_jingles_do_not_silence_themselves()
    {
        var rows = Rows();
        Assert.Empty(rows.GroupBy(r => r.Id).Where(g => g.Count() > 1).Select(g => g.Key));
        Assert.All(rows.Where(r => r.Id.EndsWith("JINGLE")), r => Assert.False(r.Functions.HasFlag(Const.SoundFunctions.DuckingTarget)));
    }

    [Theory]
    [InlineData("string 0.1: D4 F4", "F4")]
    [InlineData("trumpet 0.1: D4", "trumpet")]
    [InlineData("string: D4", "string: D4")]
    public void A_line_that_cannot_be_played_is_named(string line, string named)
    {
        var error = Assert.Throws<InvalidDataException>(() => new SoundRecipe("SE_WRONG", [line], loop: false, stereo: false));
        Assert.Contains("SE_WRONG", error.Message);
        Assert.Contains(named, error.Message);
    }

    [Fact]
    public void A_loop_whose_tracks_differ_in_length_is_refused()
    {
        string[] tracks = ["air 1: E4", "wood 0.4: E6 . ."];
        var error = Assert.Throws<InvalidDataException>(() => new SoundRecipe("SE_WRONG", tracks, loop: true, stereo: false));
        Assert.Contains(tracks[1], error.Message);
    }

    [Fact]
    public void Strings_and_wood_are_in_tune()
    {
        foreach (var instrument in new[] { "string", "wire", "wood", "bowl", "flute" })
            foreach (var (note, hz) in new[] { ("D3", 146.83f), ("A4", 440f), ("E5", 659.26f) })
            {
                var samples = new SoundRecipe("TUNE", [$"{instrument} 1: {note}"], loop: false, stereo: false).Render(-20);
                float right = Magnitude(samples, hz), flat = Magnitude(samples, hz * 0.98f), sharp = Magnitude(samples, hz * 1.02f);
                Assert.True(right > flat * 2 && right > sharp * 2, $"{instrument} {note}: {flat} {right} {sharp}");
            }

        // The magnitude of one frequency over half a second (a Hann-windowed DFT bin).
        static float Magnitude(float[] samples, float hz)
        {
            var sum = Complex.Zero;
            for (var i = 2000; i < 24000; i++)
            {
                var window = 0.5 - 0.5 * Math.Cos((i - 2000) * Math.Tau / 22000);
                sum += samples[i] * window * Complex.FromPolarCoordinates(1, i * hz * Math.Tau / AudioClip.SampleRate);
            }
            return (float)sum.Magnitude;
        }
    }
}
