/*
 * Checks how a Director plays a Sequence of clips, signals and curves through playing, pausing,
 * seeking, stopping and looping. Make builds a stage one second long, and its Note clips write
 * each build, start and stop to _log, which the tests compare in exact order. Play, and setting
 * Time, take effect with the next frame or Evaluate, so a test steps before it reads the log. A
 * frame lasts 1/60 s, and the first frame after a fresh Play stands at the start time.
 */
namespace Tests;

public sealed class SequencerTests : EngineFixture
{
    readonly List<string> _log = [];

    /// <summary>
    /// Carries the list and a name for its log lines. Word reads "built" until a reference named
    /// "Word" is set on the director, so the line written by OnBuild shows which value was
    /// resolved.
    /// </summary>
    sealed class Note(List<string> log, string name) : Clip<NotePlayer>
    {
        public Exposed<string> Word = new("Word", "built");
        public Action<Director>? AtStart;

        public void Say(string what) => log.Add($"{name} {what}");
    }

    sealed class NotePlayer : ClipBehaviour<Note>
    {
        public override void OnBuild(Director director) => Clip.Say(Clip.Word.Resolve(director)!);

        public override void OnStart(ClipFrame frame)
        {
            Clip.Say("starts");
            Clip.AtStart?.Invoke(frame.Director);
        }

        /// <summary>
        /// The time is the clip's own, rounded to one decimal: B starts at 0.5, so it ends at 0.5
        /// when the sequence reaches 1.
        /// </summary>
        public override void OnStop(ClipFrame frame, StopReason why) => Clip.Say($"{why} at {frame.Time:F1}");
    }

    sealed class NoteTrack : Track<Note>;

    /// <summary>A plays for half a second, then B to the end; a signal fires where they meet.</summary>
    Director Make(Action<Director>? set = null, Action<Director>? atB = null) => SceneObject.Create("Stage", o => o.Add<Director>(d =>
    {
        d.Sequence = new Sequence().Signal(0.5f, () => _log.Add("signal"));
        d.Sequence.Track<NoteTrack>("Notes").At(0, 0.5f, new(_log, "A")).At(0.5f, 0.5f, new(_log, "B") { AtStart = atB });
        d.Stopped += () => _log.Add("stopped");
        // Runs last, so a test can add tracks and signals to the finished sequence or change the
        // director's settings.
        set?.Invoke(d);
    })).Get<Director>()!;

    [Fact]
    public void Play_begins_with_the_frame_and_a_long_frame_skips_no_clip_or_signal()
    {
        var director = Make();
        director.Play();
        Assert.True(director.IsPlaying);
        Assert.Empty(_log);
        Steps(1);
        // All clips are built before the first one starts, including those that play later.
        Assert.Equal(["A built", "B built", "A starts"], _log);

        _log.Clear();
        // One frame now covers more than the whole sequence, yet each event must still come, in
        // order of time.
        Clock.Scale = 1000;
        Steps(1);
        // A leaves with Exit because the sequence goes on, B with End because the sequence is
        // over. Where they meet, the clips change before the signal fires.
        Assert.Equal(["A Exit at 0.5", "B starts", "signal", "B End at 0.5", "stopped"], _log);
        Assert.Equal((false, 0f), (director.IsPlaying, director.Time));
    }

    [Fact]
    public void A_clip_may_seek_its_own_sequence_backwards_wherever_it_starts()
    {
        // B seeks back to 0.2 from within its own start. Play begins at 0.6, so A is first reached
        // by that seek, and B stops at about 0.1 of its own time.
        var director = Make(atB: d => d.Time = 0.2f);
        director.Time = 0.6f;
        director.Play();
        Steps(2);
        Assert.Equal(["A built", "B built", "B starts", "B Exit at 0.1", "A starts"], _log);
    }

    [Fact]
    public void After_a_stop_in_the_middle_of_a_jump_the_next_play_begins_at_the_beginning()
    {
        var director = Make(d => d.Sequence!.Signal(0, () => _log.Add("first")), atB: d => d.Stop());
        director.Play();
        Steps(2);
        director.Time = 0.6f;
        Steps(1);
        Assert.False(director.IsPlaying);

        _log.Clear();
        // Were the target of 0.6 still pending, this play would jump over the signal at 0.
        director.Play();
        Steps(1);
        Assert.Contains("first", _log);
    }

    [Fact]
    public void A_clip_that_pauses_at_its_last_moment_is_over_when_the_sequence_resumes()
    {
        var last = 0f;
        // Declared first because the curve's callback captures it; the callback runs only during
        // play, when it has been assigned.
        Director director = null!;
        director = Make(d => d.Sequence!.Track<CurveTrack>().At(0, 0.2f, new(Curve.Ease(0, 0, 1, 1), at =>
        {
            last = at;
            // Frames fall on multiples of 1/60 s: the last before the end is at 0.183 and the next
            // at 0.2, so the pause comes at the clip's end.
            if (director.Time > 0.19f) director.Pause();
        })));
        director.Play();
        Steps(20);
        Assert.False(director.IsPlaying);

        var atPause = last;
        director.Play();
        Steps(10);
        // The resumed sequence is past the clip and must not write to it again.
        Assert.Equal(atPause, last);
    }

    [Fact]
    public void A_jump_to_the_end_of_a_clip_leaves_it_for_good()
    {
        var writes = 0;
        var director = Make(d => d.Sequence!.Track<CurveTrack>().At(0, 0.5f, new(Curve.Ease(0, 0, 1, 1), _ => writes++)));
        director.Play();
        Steps(2);
        director.Time = 0.5f;
        Steps(2);
        // The two writes come from the two frames before the jump. A clip's end no longer belongs
        // to it, so a seek to 0.5 leaves the clip without another write, unlike playing up to its
        // end.
        Assert.Equal(2, writes);
    }

    [Fact]
    public void A_pause_keeps_the_behaviours_and_a_stop_ends_them_once()
    {
        var director = Make();
        director.Play();
        Steps(7);
        director.Pause();
        Steps(100);
        director.Play();
        Steps(1);
        director.Stop();
        director.Stop();
        // Resuming starts A again without building it, since a pause keeps the behaviours. The
        // second Stop finds nothing playing and adds no line.
        Assert.Equal(["A built", "B built", "A starts", "A Pause at 0.1", "A starts", "A Abort at 0.1", "stopped"], _log);
        director.Play();
        Steps(1);
        // A stop discards the behaviours, so the next play builds them anew.
        Assert.Equal(["A built", "B built", "A starts"], _log[^3..]);

        Loop.End();
        // Ending the loop aborts the active clip but does not raise Stopped, or that would be the
        // last line.
        Assert.Equal("A Abort at 0.0", _log[^1]);
    }

    [Fact]
    public void Prebuilt_behaviours_are_rebuilt_when_a_reference_has_changed()
    {
        var director = Make();
        director.Build();
        director.Play();
        Steps(1);
        // The single pair of built lines comes from Build; Play reuses the result.
        Assert.Equal(["A built", "B built", "A starts"], _log);

        director.Stop();
        director.Build();
        _log.Clear();
        director.Play();
        // Changed after both Build and Play but before the frame, so what was built is out of date
        // and the frame has to build again.
        director.SetReference("Word", "renewed");
        Steps(1);
        Assert.Equal(["A renewed", "B renewed", "A starts"], _log);
    }

    [Fact]
    public void Looping_restarts_the_clips_and_holding_keeps_the_last_one_active()
    {
        var director = Make(d => d.Wrap = WrapMode.Loop);
        director.Play();
        Steps(62);
        // At the wrap B leaves with Exit, not End, and A starts without being rebuilt or Stopped
        // being raised.
        Assert.Equal(["B Exit at 0.5", "A starts"], _log[^2..]);

        director.Stop();
        director.Wrap = WrapMode.Hold;
        director.Play();
        Steps(100);
        // With the signal as the last line, B has not been stopped: the director holds it at time
        // 1 and still counts as playing.
        Assert.Equal(("signal", 1f, true), (_log[^1], director.Time, director.IsPlaying));
        director.Object.SetActive(false);
        Assert.Equal(["B Abort at 0.5", "stopped"], _log[^2..]);
    }

    [Fact]
    public void Manual_time_advances_only_when_set_and_only_a_seek_skips_clips()
    {
        var director = Make(d =>
        {
            d.PlayOnActivate = true;
            d.IsManual = true;
        });
        // In manual mode frames do not move the time, so A is still at its start after 100 of
        // them.
        Steps(100);
        Assert.Equal("A starts", _log[^1]);
        director.Time = 0.8f;
        director.Evaluate();
        // A manual change of time counts as playing through: the signal at 0.5 fires on the way to
        // 0.8.
        Assert.Equal(["A Exit at 0.5", "B starts", "signal"], _log[^3..]);

        director.IsManual = false;
        director.Time = 0.2f;
        Steps(1);
        director.Time = 0.7f;
        Steps(1);
        // Outside manual mode, setting Time is a seek: going from 0.2 to 0.7 changes the clips but
        // fires no signal.
        Assert.Equal(["B Exit at 0.3", "A starts", "A Exit at 0.2", "B starts"], _log[^4..]);
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("off")]
    [InlineData("pause")]
    public void A_clip_may_end_its_own_sequence(string how)
    {
        var director = Make(atB: d =>
        {
            if (how == "stop") d.Stop();
            else if (how == "off") d.Object.SetActive(false);
            else d.Pause();
        });
        director.Play();
        Steps(100);
        Assert.False(director.IsPlaying);
        // A pause keeps the clip and raises no Stopped, while the other two abort it. Either way
        // the signal at 0.5, due right after B starts, must not appear.
        string[] expected = how == "pause" ? ["B starts", "B Pause at 0.0"] : ["B starts", "B Abort at 0.0", "stopped"];
        Assert.Equal(expected, _log[^expected.Length..]);
    }

    [Fact]
    public void A_control_clip_pauses_its_directors_with_its_own_and_rewinds_them_when_that_seeks_backwards()
    {
        var led = Make();
        var director = SceneObject.Create("Scene").Add<Director>(d =>
        {
            d.Sequence = new Sequence();
            d.Sequence.Track<ControlTrack>().At(0, 1, new ControlClip { Source = led.Object });
        });
        director.Play();
        // The first frame is at 0, so 37 frames reach 0.6, which is 0.1 into the led director's B.
        Steps(37);
        _log.Clear();
        director.Pause();
        Steps(1);
        Assert.Equal(["B Pause at 0.1"], _log);
        director.Play();
        Steps(1);
        _log.Clear();
        director.Time = 0.1f;
        Steps(1);
        // The led director follows the seek back to 0.1 as a seek of its own, so B leaves and A
        // starts again.
        Assert.Equal(["B Exit at 0.1", "A starts"], _log);
    }

    [Fact]
    public void A_control_clip_plays_other_directors_in_sync_and_curves_reach_their_last_value()
    {
        var angle = 0f;
        var gesture = SceneObject.Create("Gesture", o => o.Add<Director>(d =>
        {
            d.Sequence = new Sequence();
            d.Sequence.Track<CurveTrack>().At(0, 1, new CurveClip(Curve.Linear(0, 0, 1, 90), v => angle = v));
        })).Get<Director>()!;
        var director = SceneObject.Create("Scene", o => o.Add<Director>(d =>
        {
            d.Sequence = new Sequence();
            d.Sequence.Track<ControlTrack>().At(1, 0.5f, new ControlClip { Source = "Who" });
            d.SetReference("Who", gesture.Object);
        })).Get<Director>()!;
        director.Play();
        Steps(1 + 75);
        // After the first frame, 75 more make 1.25 s. The clip began at 1, so the gesture is at
        // 0.25 of its second and the angle at a quarter of 90.
        Assert.Equal(22.5f, angle, 1);
        Steps(60);
        // The control clip lasts 0.5 s, so the gesture is cut off halfway. It must still write its
        // value at that very moment, 45, and not stay at that of the frame before.
        Assert.Equal(45, angle, 1);
        Assert.False(gesture.IsPlaying || director.IsPlaying);
    }
}
