namespace Tests;

public sealed class SubtitleTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public SubtitleTests() => GameManager.Instance.SubtitleController.SetEnabled(true);

    public void Dispose() => _game.Dispose();

    static VocalizationController Voice => Partner.Instance.VocalizationController!;
    static SubtitleController Subtitles => GameManager.Instance.SubtitleController;
    string? Shown => Subtitles._Text is { IsShown: true } text ? text.Text : null;

    [Fact]
    public void Words_stand_before_the_eyes_as_long_as_they_are_said_and_a_moment_more()
    {
        Voice.PlayVoice("VO_P0001_BadOperationMovre01_02");
        _game.Step(2);
        Assert.Equal("Not that way", Shown);
        var length = SoundManager.Instance.GetSoundResource("VO_P0001_BadOperationMovre01_02")!.AudioClips[0].Length;

        // A glance aside leaves them where they are; whoever turns away takes them along.
        var eyes = Camera.Main!.Transform;
        foreach (var (yaw, time, least, most) in (ReadOnlySpan<(float, float, float, float)>)[(15, 0.2f, 14, 16), (60, length, 0, 4)])
        {
            _game.Head.Turn(yaw);
            _game.Run(seconds: time);
            Assert.InRange(Maths.Angle((Subtitles._Text.Transform.Position - eyes.Position).Flat(), eyes.Forward.Flat()), least, most);
        }
        Assert.NotNull(Shown);
        _game.Run(seconds: 1.5f);
        Assert.Null(Shown);
    }

    [Fact]
    public void What_matters_more_breaks_in_and_each_end_is_told_once()
    {
        var ends = "";
        bool Say(string id, string end) => Voice.PlayVoice(id, onFinished: () => ends += end);

        Assert.True(Say("VO_P0001_BadOperationMovre01_01", "a"));
        Assert.True(Say("VO_P0001_damage01_02", "b"));
        Assert.False(Say("VO_P0001_BadOperationMovre01_01", "c"));
        Assert.Equal(("a", "Stop it!"), (ends, Shown));
        _game.Run(seconds: 3);
        Assert.Equal("ab", ends);

        var list = VoicePlayListSO.CreatePlayListSO(["VO_P0001_damage01_01", null, "VO_P0001_BadOperationMovre01_04"], intervalTime: 0.5f, startTime: 0);
        Partner.Instance.Object.Add(new VoicePlayListPlayer { _VocalizationController = Voice }).Play(list);
        Assert.Equal("Ah!", Shown);
        _game.RunUntil(() => Shown == "Over here!", seconds: 3);
        Assert.Empty(_game.Errors);
    }
}
