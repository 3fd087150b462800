namespace Tests;

public sealed class SubtitleTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public SubtitleTests() => GameManager.Instance.SubtitleController.SetEnabled(true);

    public void Dispose() => _game.Dispose();

    static VocalizationController Voice => Partner.Instance.VocalizationController!;
    static SubtitleController Subtitles => GameManager.Instance.SubtitleController;
    string? Shown => Subtitles._SubtitleObject is { _TextMesh.IsShown: true } panel ? panel.CurrentText : null;

    [Fact]
    public void A_subtitle_follows_the_gaze_and_fades_after_its_voice()
    {
        Voice.PlayVoice("VO_P0001_BadOperationMovre01_02");
        _game.Step(2);
        Assert.Equal("Not that way", Shown);
        var length = SoundManager.Instance.GetSoundResource("VO_P0001_BadOperationMovre01_02")!.AudioClips[0].Length;

        // A small head turn leaves the text in place; a large one makes it follow.
        var eyes = Camera.Main!.Transform;
        foreach (var (yaw, time, min, max) in (ReadOnlySpan<(float, float, float, float)>)[(15, 0.2f, 14, 16), (60, length, 0, 4)])
        {
            _game.Head.Turn(yaw);
            _game.Run(seconds: time);
            Assert.InRange(Maths.Angle((Subtitles._SubtitleObject.Transform.Position - eyes.Position).Flat(), eyes.Forward.Flat()), min,
                max);
        }
        Assert.NotNull(Shown);
        _game.Run(seconds: 1.5f);
        Assert.Null(Shown);
    }

    [Fact]
    public void Higher_priority_voices_interrupt_and_each_callback_runs_once()
    {
        var ends = "";
        bool Say(string id, string end) => Voice.PlayVoice(id, onFinished: () => ends += end);

        Assert.True(Say("VO_P0001_BadOperationMovre01_01", "a"));
        Assert.True(Say("VO_P0001_damage01_02", "b"));
        Assert.False(Say("VO_P0001_BadOperationMovre01_01", "c"));
        Assert.Equal(("a", "Stop it!"), (ends, Shown));
        _game.Run(seconds: 3);
        Assert.Equal("ab", ends);

        var list = VoicePlayListSO.CreatePlayListSO(
            ["VO_P0001_damage01_01", null, "VO_P0001_BadOperationMovre01_04"], intervalTime: 0.5f, startTime: 0);
        Partner.Instance.Object.Add(new VoicePlayListPlayer { _VocalizationController = Voice }).Play(list);
        Assert.Equal("Ah!", Shown);
        _game.RunUntil(() => Shown == "Over here!", seconds: 3);
    }
}
