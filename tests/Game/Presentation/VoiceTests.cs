/*
 * Checks a voice controller on a speaker put together by hand, with lip sync, facial expression
 * and playlists attached. The constructor gives both lip players the same animator, so the mouth
 * can be read from its parameters whichever of them moves it. A listener writes down the voices in
 * the order they start, whether a test plays them directly or through the list player.
 */
namespace Tests;

public sealed class VoiceTests : IDisposable
{
    const string Short = "VO_MEETING_CarryMe_01", Long = "VO_MEETING_Chained_01", Sad = "VO_MEETING_Nobody_01";

    readonly GameDriver _game = GameDriver.Boot();
    readonly VocalizationController _voice;
    readonly VoicePlayListPlayer _lists;
    readonly Animator _animator;
    readonly List<string> _spoken = [];

    public VoiceTests()
    {
        var o = SceneObject.Create("Speaker");
        _animator = o.Add(new Animator { Controller = new AnimatorController("Lips").Floats([.. "AIUEO".Select(v => $"Common_Lip_{v}")]) });
        _voice = o.Add(new VocalizationController { SoundAgent = o.Add<SoundAgent>() });
        _voice.SetLipMotionPlayer(o.Add(new LipMotionPlayer { _Animator = _animator }));
        _voice.SetRandomLipSync(o.Add(new RandomLipSync { _Animator = _animator }));
        _voice.PlayVoiceListener += (id, _) => _spoken.Add(id);
        _lists = o.Add(new VoicePlayListPlayer { _VocalizationController = _voice });
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The widest of the lip parameters, so 0 means that none of them holds the mouth open.
    /// </summary>
    float MouthOpening => RandomLipSync.ParamsLipWeightHash.Max(_animator.GetFloat);

    [Fact]
    public void A_finish_callback_may_start_the_next_voice_unless_its_own_was_interrupted()
    {
        var isSecondFinished = false;
        _voice.PlayVoice(Short, ScreenText.Line, onFinished: () =>
            _voice.PlayVoice(Sad, ScreenText.Line, onFinished: () => isSecondFinished = true));
        _game.RunUntil(() => isSecondFinished);

        bool? wasAccepted = null;
        // The callback runs while Long is taking over, so its request for Sad is refused. A null
        // would fail the check below as well, so the callback must have run before PlayVoice
        // returned.
        _voice.PlayVoice(Short, ScreenText.Line, onFinished: () => wasAccepted = _voice.PlayVoice(Sad, ScreenText.Line));
        _voice.PlayVoice(Long, ScreenText.Line);
        Assert.False(wasAccepted);
        Assert.Equal([Short, Sad, Short, Long], _spoken);
    }

    [Fact]
    public void Lips_and_face_follow_the_voice_and_relax_when_it_is_cut()
    {
        var lips = _voice.LipMotionPlayer!;
        _voice.PlayVoice(Sad, ScreenText.Line);
        _game.RunUntil(() => _animator.GetFloat("Common_Lip_O") == 1, seconds: 0.2f);
        _game.Run(seconds: 0.5f);
        Assert.Equal(0.8f, lips.GetEmotionWeight("Sad"), 2);

        var expression = new FacialExpression();
        // Start and end are fractions of the voice. The given expression replaces the voice's own,
        // so at 0.45 Sad no longer shows and Angry has not begun; it must reach full weight soon
        // after 0.5.
        expression.AddEmotionData("Angry", 1, startTime: 0.5f, endTime: 1, blendInTime: 0.1f, blendOutTime: -0.1f);
        _voice.PlayVoice(Sad, ScreenText.Line, facialExpression: expression);
        _game.Run(SoundTables.LengthOf(Sad) * 0.45f);
        Assert.Equal((0, 0), (lips.GetEmotionWeight("Sad"), lips.GetEmotionWeight("Angry")));
        _game.RunUntil(() => lips.GetEmotionWeight("Angry") == 1, seconds: 0.6f);

        // Mouth and face have to be at rest after 0.3 seconds, without waiting for the one-second
        // fade to finish.
        _voice.StopVoice(fadeTime: 1);
        _game.Run(seconds: 0.3f);
        Assert.Equal((false, 0, 0), (lips.IsPlaying, MouthOpening, lips.GetEmotionWeight("Angry")));
    }

    [Fact]
    public void A_cry_moves_the_mouth_at_random_until_it_ends()
    {
        // The flag belongs to the sound resource, so it is set before the voice is played; the lip
        // motion player then stays idle.
        SoundManager.Instance.GetSoundResource(Short)!.Functions = Const.SoundFunctions.RandomLipSync;
        _voice.PlayVoice(Short, ScreenText.Line);
        _game.RunUntil(() => MouthOpening > 0.9f, seconds: 0.3f);
        Assert.False(_voice.LipMotionPlayer!.IsPlaying);
        _game.Run(SoundTables.LengthOf(Short) + 0.5f);
        Assert.Equal(0, MouthOpening);
    }

    [Fact]
    public void A_later_entry_drops_the_rest_of_the_earlier_one_and_a_list_can_be_stopped_between_entries()
    {
        var list = new VoicePlayListSO();
        // The entry at 1 second drops the second Long, which is therefore never spoken. Sad is not
        // due until 5, so the stop at 4 falls between two entries.
        list.SetList(
        [
            new() { StartTime = 0, Requests = [new(0, Long), new(0, Long)] },
            new() { StartTime = 1, Requests = [new(0, Short)] },
            new() { StartTime = 5, Requests = [new(0, Sad)] },
        ]);
        _lists.Play(list);
        // Stopping a list other than the current one must leave the current one in place.
        _lists.Stop(new VoicePlayListSO());
        _game.Run(seconds: 4);
        Assert.Same(list, _lists.CurrentPlayListSO);

        _lists.Stop(list);
        // Two more seconds lead past the 5-second mark, where Sad would have been heard had the
        // list gone on.
        _game.Run(seconds: 2);
        Assert.Equal([Long, Short], _spoken);
        Assert.False(_lists.IsPlaying());
    }
}
