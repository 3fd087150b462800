/*
 * Tests the sound manager, its agents, reverb areas and shuffled ids on a running loop, reading
 * volumes and times from the audio sources instead of listening. The constructor sets up a
 * framework and a manager with four channels and four sounds, steps once and then makes everything
 * audible. Play starts a sound and hands out its source, and Run moves time forward, so a test can
 * compare a fade or a pause with the figures expected at that moment.
 */
namespace Tests;

public sealed class SoundTests : IDisposable
{
    readonly SoundManager _manager;
    readonly Framework _framework;

    public SoundTests()
    {
        Loop.Begin();
        _framework = SceneObject.Create("Framework", o => o.Add<Framework>()).Get<Framework>()!;
        _manager = SceneObject.Create("Sound", o =>
        {
            o.Add<GlobalGroupId>();
            o.Add<SoundManager>(m =>
            {
                m._ChannelCount = 4;
                m._SourceTemplates = [.. m._SourceTemplates, new("Far", new RollOff(20, 200))];
                // Music and HIT are ducking targets, JINGLE and VOICE are not. The tests rely on
                // the lengths in seconds to know when a sound has ended.
                m._PreloadResources = [Table(
                    Row("BGM", Const.SoundGroup.BGM, 60, Const.SoundFunctions.DuckingTarget),
                    Row("HIT", Const.SoundGroup.SE, 1, Const.SoundFunctions.DuckingTarget),
                    Row("JINGLE", Const.SoundGroup.SE, 2),
                    Row("VOICE", Const.SoundGroup.Voice, 1))];
            });
        }).Get<SoundManager>()!;
        Loop.Step();
        // Steps once first so that the manager has started. Sounds outside the UI then have to be
        // enabled and the fade ended before a test can hear them.
        _manager.SetEnableNonUISounds(true);
        _manager.EndFade();
    }

    public void Dispose() => Loop.End();

    /// <summary>
    /// The first clip serves Japanese, the second English, and their names tell them apart. The
    /// clips hold no samples, since length is all that matters here.
    /// </summary>
    static SoundResourceSO.Data Row(string id, Const.SoundGroup group, float length, Const.SoundFunctions functions = 0) => new()
    {
        Id = id,
        Group = group,
        Functions = functions,
        AudioClips = [new AudioClip(id, length, () => []), new AudioClip(id + " en", length, () => [])],
    };

    static SoundResourceSO Table(params SoundResourceSO.Data[] rows) => new() { _List = [.. rows] };

    static void Run(float seconds)
    {
        // Taking off half a step guards against rounding: 0.1 seconds is 6 steps, and a product
        // slightly above 6 would otherwise add a seventh.
        for (var i = 0; i < seconds * 60 - 0.5f; i++) Loop.Step();
    }

    /// <summary>Plays a sound and returns its handle and audio source.</summary>
    (SoundManager.Handle Handle, AudioSource Source) Play(
        string id, float volume = 1, bool isLoop = false, float fadeIn = -1, bool ui = false)
    {
        // The source is handed out through the callback alone, which runs before Play3D returns.
        AudioSource? source = null;
        var handle = _manager.Play3D(id, Pose.Identity, volume, isLoop, fadeIn, (_, _, s) => source = s, ui);
        // A refused sound has no handle and throws here, so tests that expect a refusal call the
        // manager directly.
        return (handle!.Value, source!);
    }

    [Fact]
    public void Channels_are_used_round_robin_and_a_handle_is_valid_until_the_next_sound_on_its_channel()
    {
        var handles = Enumerable.Range(0, 4).Select(_ => Play("HIT").Handle).ToList();
        // The search begins behind channel 0, which therefore comes last.
        Assert.Equal([1, 2, 3, 0], handles.Select(h => h.Index));
        // With all four channels busy, a new sound is refused and none is cut off.
        Assert.Null(_manager.Play2D("HIT"));
        Assert.All(handles, h => Assert.True(_manager.IsPlaying(h)));

        _manager.Stop(handles[0]);
        var next = Play("HIT").Handle;
        Assert.Equal(1, next.Index);
        // Channel 1 now belongs to another sound, so the old handle must neither stop nor mute it.
        _manager.Stop(handles[0]);
        _manager.SetVolume(handles[0], 0);
        Assert.Equal((false, true), (_manager.IsPlaying(handles[0]), _manager.IsPlaying(next)));
    }

    [Fact]
    public void While_a_map_changes_only_UI_sounds_play()
    {
        _manager.SetEnableNonUISounds(false);
        Assert.Null(_manager.Play3D("HIT", Pose.Identity));
        Assert.Null(_manager.Play2D("HIT"));
        Assert.True(_manager.IsPlaying(Play("HIT", ui: true).Handle));
    }

    [Fact]
    public void Sounds_fade_in_and_out_and_a_fade_never_reaches_the_next_sound()
    {
        var (handle, source) = Play("HIT", volume: 0.8f, fadeIn: 0.5f);
        Assert.Equal(0, source.Volume);
        Run(0.25f);
        // Halfway through the fade, half of the target 0.8 is reached.
        Assert.Equal(0.4f, source.Volume, 0.01f);

        // Fading out starts from the volume of the moment, 0.4, so half the time leaves 0.2. At
        // zero the sound also stops and frees its channel.
        _manager.Stop(handle, 0.2f);
        Run(0.1f);
        Assert.Equal(0.2f, source.Volume, 0.01f);
        Run(0.1f);
        Assert.False(_manager.IsPlaying(handle));

        // Stops a sound in the middle of its fade, then fills all four channels so that one new
        // sound is sure to take its place. A fade left over there would show in the volume.
        _manager.Stop(Play("HIT", fadeIn: 1).Handle);
        var loud = Enumerable.Range(0, 4).Select(_ => Play("HIT").Source).ToList();
        Run(0.5f);
        Assert.All(loud, s => Assert.Equal(1, s.Volume));
    }

    [Fact]
    public void Ducking_follows_its_jingle_down_and_up_again()
    {
        var music = Play("BGM", isLoop: true).Source;
        var (jingle, jingleSource) = Play("JINGLE");
        _manager.StartDucking(0, 0.4f, jingle);
        Run(0.2f);
        // Half of the 0.4 seconds brings the music halfway from 1 to 0.
        Assert.Equal(0.5f, music.Volume, 0.05f);
        Assert.Equal(0, Play("HIT").Source.Volume, 0.5f);
        Run(0.3f);
        Assert.Equal((0, 1), (music.Volume, jingleSource.Volume));
        // The jingle lasts 2 seconds and 0.5 have passed, so it ends during this run. The music
        // must come back without a call to end the ducking.
        Run(2);
        Assert.Equal(1, music.Volume);

        // Ducking to 1 changes nothing and does not block the next ducking.
        _manager.StartDucking(1, 0.4f);
        // A duration of zero applies the volume at once, without a step.
        _manager.StartDucking(0.2f, 0);
        Assert.Equal(0.2f, music.Volume);
        _manager.EndDucking();
        Run(0.1f);
        Assert.Equal(1, music.Volume);
    }

    [Fact]
    public void A_fade_also_silences_what_begins_later_and_an_event_fade_spares_the_music()
    {
        AudioSource music = Play("BGM").Source, voice = Play("VOICE").Source;
        _manager.StartFade(0.5f, eventFade: true);
        Run(0.6f);
        // The last sound starts after the fade has finished and must be silent too. Music is
        // exempt from an event fade.
        Assert.Equal((1, 0, 0), (music.Volume, voice.Volume, Play("HIT").Source.Volume));
        // The two kinds of fade are independent, so ending the ordinary one leaves the event fade
        // in force.
        _manager.EndFade();
        Assert.Equal(0, voice.Volume);
        _manager.EndFade(eventFade: true);
        Assert.Equal(1, voice.Volume);

        // An ordinary fade takes the music as well, and without a duration it works at once.
        _manager.StartFade();
        Assert.Equal((0, 0), (music.Volume, voice.Volume));
        _manager.EndFade();
        Assert.Equal((1, 1), (music.Volume, voice.Volume));
    }

    [Fact]
    public void Pausing_mutes_loops_and_holds_one_shots()
    {
        AudioSource loop = Play("BGM", isLoop: true).Source, once = Play("HIT").Source;
        // Brings the one-shot to the middle of its single second, where the pause has to hold it.
        Run(0.5f);
        _framework.SetPause(true, Framework.PauseType.Option);
        var late = Play("HIT").Source;
        var menu = Play("HIT", ui: true).Source;
        Run(2);
        // The loop runs on unheard, whereas the one-shots stand still: one at 0.5, the one started
        // during the pause at 0. The menu sound has played out in the 2 seconds.
        Assert.Equal((0, true), (loop.Volume, loop.IsPlaying));
        Assert.Equal((0.5f, 0, false), (once.Time, late.Time, menu.IsPlaying), new Close());

        _framework.SetPause(false, Framework.PauseType.Option);
        // The held sound needs 0.5 seconds to finish and the late one a full second, so after 0.6
        // only the late one still plays.
        Run(0.6f);
        Assert.Equal((1, false, true), (loop.Volume, once.IsPlaying, late.IsPlaying));
    }

    /// <summary>
    /// Compares times within 0.02 seconds, slightly more than one step of a sixtieth.
    /// </summary>
    sealed class Close : IEqualityComparer<(float A, float B, bool C)>
    {
        public bool Equals((float A, float B, bool C) a, (float A, float B, bool C) b) =>
            MathF.Abs(a.A - b.A) < 0.02f && MathF.Abs(a.B - b.B) < 0.02f && a.C == b.C;
        /// <summary>
        /// Values that count as equal must share a hash, and with a tolerance a constant is the
        /// simple way to ensure it.
        /// </summary>
        public int GetHashCode((float A, float B, bool C) it) => 0;
    }

    [Fact]
    public void Removing_a_sound_table_stops_only_its_sounds()
    {
        // The returned value identifies the table when it is removed. HIT comes from the preloaded
        // table and has to survive.
        var set = _manager.AddSoundResource(Table(Row("ONLY_HERE", Const.SoundGroup.SE, 9)));
        var (own, _) = Play("ONLY_HERE");
        var (common, _) = Play("HIT");
        _manager.RemoveSoundResource(set);
        Assert.Equal((false, true), (_manager.IsPlaying(own), _manager.IsPlaying(common)));
        Assert.Null(_manager.Play2D("ONLY_HERE"));
    }

    [Fact]
    public void A_voice_keeps_the_language_in_which_it_began()
    {
        _manager.SetLanguage(Const.VoiceLanguage.en);
        var (voice, source) = Play("VOICE");
        _manager.SetLanguage(Const.VoiceLanguage.ja);
        Assert.True(_manager.GetChannelLanguage(voice, out var language));
        Assert.Equal(("VOICE en", Const.VoiceLanguage.en), (source.Clip!.Name, language));
        // Once the voice has ended after its one second, the call returns false and gives the
        // current language instead.
        Run(1.1f);
        Assert.False(_manager.GetChannelLanguage(voice, out language));
        Assert.Equal(Const.VoiceLanguage.ja, language);
    }

    [Fact]
    public void An_agent_has_one_sound_that_follows_it_and_stops_with_it()
    {
        var agent = SceneObject.Create("Bird", o => o.Add<SoundAgent>()).Get<SoundAgent>()!;
        AudioSource source = null!;
        Assert.True(agent.Play3D("HIT"));
        var first = agent.Handle;
        // A second sound on the same agent replaces the first.
        Assert.True(agent.Play3D("BGM", isLoop: true, callbackOnPlaying: (_, _, s) => source = s));
        Assert.False(_manager.IsPlaying(first));
        // The old handle no longer names the agent's sound, so this stop does nothing.
        agent.Stop(0, first);
        Assert.True(agent.IsPlaying());

        agent.Transform.Position = new Vector3(1, 2, 3);
        // The prey differs from the bird in x alone, so the sound must face exactly along x.
        agent.SetTowardsTarget(SceneObject.Create("Prey", o => o.Transform.Position = new Vector3(9, 2, 3)).Transform);
        Loop.Step();
        Assert.Equal(new Vector3(1, 2, 3), source.Pose.Position);
        Assert.Equal(1, source.Pose.Forward.X, 0.001f);

        // Deactivating stops the loop, but the one-shot below plays on and ends when the object is
        // destroyed. Destruction shows after the next step.
        agent.Object.SetActive(false);
        Assert.False(source.IsPlaying);
        agent.Object.SetActive(true);
        agent.Play3D("HIT", (_, _, s) => source = s);
        agent.Object.SetActive(false);
        Assert.True(source.IsPlaying);
        agent.Object.Destroy();
        Loop.Step();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_cave_echoes_while_the_player_is_in_it()
    {
        Layers.Define(9, "Player");
        SceneObject.Create("Cave", o =>
        {
            o.Add(new BoxCollider { IsTrigger = true });
            o.Add(new SoundEnvironment { _Environment = Const.SoundEnvironment.IndoorStrongReverb });
        });
        var player = SceneObject.Create("Player", o =>
        {
            o.Layer = 9;
            o.Transform.Position = new Vector3(5, 0, 0);
            o.Add<Player>();
            o.Add(new Body { IsKinematic = true });
            o.Add<SphereCollider>();
        });
        Run(0.1f);
        Assert.Equal(0, Audio.Reverb.Gain);
        player.Transform.Position = Vector3.Zero;
        // The reverb blends over, and 0.6 seconds is enough for it to arrive at the cave's values,
        // and later to fade out again.
        Run(0.6f);
        Assert.Equal(_manager._Snapshots["IndoorStrongReverb"], Audio.Reverb);
        player.Transform.Position = new Vector3(5, 0, 0);
        Run(0.6f);
        Assert.Equal(0, Audio.Reverb.Gain);
    }

    /// <summary>
    /// Bounds may come in either order, and the ids ascend. In these cases leading zeros are kept
    /// when both bounds have the same length. Of two ranges, the last is expanded and the first
    /// stays plain text.
    /// </summary>
    [Theory]
    [InlineData("STEP_[1-10]", "STEP_1", "STEP_10", 10)]
    [InlineData("STEP_[10-01]_A", "STEP_01_A", "STEP_10_A", 10)]
    [InlineData("STEP_[001-10]", "STEP_1", "STEP_10", 10)]
    [InlineData("[1-2]STEP_[2-2]", "[1-2]STEP_2", "[1-2]STEP_2", 1)]
    public void A_range_is_a_shuffle_bag(string text, string first, string last, int count)
    {
        var group = new GroupId(text);
        var ids = group.GetIds()!;
        Assert.Equal((first, last, count), (ids[0], ids[^1], ids.Length));

        string? before = null;
        for (var pass = 0; pass < 20; pass++)
        {
            var dealt = ids.Select(_ => group.Get()).ToList();
            // As many draws as there are ids must deal each one once.
            Assert.Equal(count, dealt.Distinct().Count());
            // The first id of a pass must differ from the last of the pass before. A bag with one
            // id cannot avoid repeating.
            if (count > 1) Assert.NotEqual(before, dealt[0]);
            before = dealt[^1];
        }
    }

    [Fact]
    public void Callers_of_the_same_range_share_one_shuffle_bag()
    {
        var all = GlobalGroupId.Instance;
        // Two ids drawn from one bag of two must differ, whereas separate bags could deal the same
        // one.
        Assert.NotEqual(all.GetId("STEP_[1-2]"), all.GetId("STEP_[1-2]"));
        Assert.Equal("PLAIN", all.GetId("PLAIN"));
    }

    [Fact]
    public void Stopping_by_tag_spares_the_other_sounds()
    {
        // The tag is set on the table row before playing, and the stop has to find the sound by
        // it.
        _manager._PreloadResources[0].Get("JINGLE").Tags = [7];
        var tagged = _manager.Play3D("JINGLE", Pose.Identity);
        var other = _manager.Play3D("HIT", Pose.Identity);
        _manager.StopByTag(7);
        Loop.Step();
        Assert.Equal((false, true), (_manager.IsPlaying(tagged), _manager.IsPlaying(other)));
    }
}
