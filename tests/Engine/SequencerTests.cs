namespace Tests;

public sealed class SequencerTests : IDisposable
{
    readonly List<string> _heard = [];

    public SequencerTests() => Loop.Begin();
    public void Dispose() => Loop.End();

    sealed class Note(List<string> heard, string name) : Clip<NotePlayer>
    {
        public void Say(string what) => heard.Add($"{name} {what}");
    }

    sealed class NotePlayer : ClipBehaviour<Note>
    {
        public override void OnBuild(Director director) => Clip.Say("built");
        public override void OnStart(ClipFrame frame) => Clip.Say("starts");
        public override void OnStop(ClipFrame frame, StopReason why) => Clip.Say($"{why}{(frame.Director.IsPlaying ? "" : " still")}");
    }

    sealed class NoteTrack : Track<Note>;

    Director Make(Action<Director>? set = null) => SceneObject.Create("Stage", o => o.Add<Director>(d =>
    {
        d.Sequence = new Sequence().Signal(0.5f, () => _heard.Add("signal"));
        d.Sequence.Track<NoteTrack>().At(0, 0.5f, new(_heard, "A")).At(0.5f, 0.5f, new(_heard, "B"));
        d.Stopped += () => _heard.Add("stopped");
        set?.Invoke(d);
    })).Get<Director>()!;

    static void Steps(int count)
    {
        for (var i = 0; i < count; i++) Loop.Step();
    }

    [Fact]
    public void Play_begins_with_the_frame_and_a_long_frame_leaves_nothing_out()
    {
        var director = Make();
        director.Play();
        Assert.True(director.IsPlaying);
        Assert.Empty(_heard);
        Steps(1);
        Assert.Equal(["A built", "B built", "A starts"], _heard);

        _heard.Clear();
        Clock.Scale = 1000;
        Steps(1);
        Assert.Equal(["A Exit", "B starts", "signal", "B End still", "stopped"], _heard);
        Assert.Equal((false, 0f), (director.IsPlaying, director.Time));
    }

    [Fact]
    public void A_pause_keeps_the_behaviours_and_a_stop_ends_them()
    {
        var director = Make();
        director.Play();
        Steps(10);
        director.Pause();
        Steps(100);
        director.Play();
        Steps(1);
        director.Stop();
        director.Stop();
        Assert.Equal(["A built", "B built", "A starts", "A Pause still", "A starts", "A Abort still", "stopped"], _heard);
        director.Play();
        Steps(1);
        Assert.Equal(["A built", "B built", "A starts"], _heard[^3..]);
    }
}
