using static Content.Kit;
using static Content.PartnerSteps;

namespace Content;

/// <summary>What an answer does: she replies with a voice, and the targets are activated.</summary>
public sealed record Answer(params SceneObject[] Opens)
{
    public string? VoiceId { get; init; }
}

/// <summary>What the player must do before she asks. She says the talk, and repeats it until that is done.</summary>
public sealed record Errand(string TalkId, Func<bool> IsDone);

public static class QuestionPiece
{
    const string ChainName = "Question";
    const float SpotDistanceMetres = 1.1f, TalkingMetres = 8;
    const float AskAgainSeconds = 1, RemindSeconds = 30, AnswerSeconds = 10;

    /// <summary>
    /// A seal at which the partner points at a subject and asks a yes/no question, until she gets an answer. Setting her down on it
    /// again asks again; a changed answer deactivates the targets of the earlier one.
    /// </summary>
    public static SceneObject Question(
        this Kit kit, Vector3 at, string voiceId, Vector3 subject, Answer yes, Answer no, Errand? errand = null)
    {
        var target = kit.Put("QuestionSubject", subject);
        var spots = Array.ConvertAll(Sides, side => kit.Put("QuestionSpot", at + Vector3.UnitX * side * SpotDistanceMetres)
            .Add(new DialogActionLocator { _AimTarget = target.Transform }));
        return kit.Seal(at, kit.Graph(m =>
        {
            var spot = m.Var<SceneObject?>("Spot");
            var isLeftAlone = m.Var<bool>("IsLeftAlone");
            m.State("Empty").On(Activate, "Settle");
            m.CheckPoint("Settle").Then(errand == null ? "Choose spot" : "Errand");
            if (errand != null) AddErrand(m, errand, then: "Choose spot");
            m.State("Choose spot",
                new SelectDialogActionLocator { Locators = spots, StoreLocator = spot, PlayerOutOfRangeVoiceId = "VO_P0001_ComeCloser_01" })
                .Then("Found?");
            m.State("Found?", new IsEqual<SceneObject?> { Value = spot, To = (SceneObject?)null, YesEvent = "NONE" })
                .On("NONE", "Turn").Then("Walk");
            m.State("Walk", Perform(ChainName, WalkTo(spot))).On(Done, "Ask");
            m.State("Turn", Perform(ChainName, FacePlayer())).On(Done, "Ask");
            m.State("Ask", new RequestPartnerDialogAction
            {
                ActionName = ChainName,
                // No hint may interrupt it.
                Priority = Partner.CommandPriority.TalkAction + 1,
                AimTarget = target,
                TimeoutSec = 0,
                CancelFlag = isLeftAlone,
                StartVoiceId = voiceId,
                YesVoiceId = yes.VoiceId ?? "VO_P0001_AnswerYes_01",
                NoVoiceId = no.VoiceId ?? "VO_P0001_AnswerNo_01",
                CancelVoiceId = "VO_P0001_NoAnswer_01",
                YesEvent = "YES",
                NoEvent = "NO",
                CancelEvent = "NO_ANSWER",
            }, new RepeatQuestion { VoiceIds = ["VO_P0001_NoAnswer_01", voiceId], Spots = spots, IsLeftAlone = isLeftAlone })
                .On("YES", "Yes").On("NO", "No").On("NO_ANSWER", "Pause");
            m.State("Pause", new WaitTime { Seconds = AskAgainSeconds }).Then("Settle");
            m.State("Yes", Apply(yes, other: no));
            m.State("No", Apply(no, other: yes));
            m.State("Lifted", new CancelPartnerChainAction { ChainName = ChainName }).Then("Empty").On(Activate, "Settle");
            m.On(Deactivate, "Lifted");
        }, "Question")).Named("QuestionSeal");

        static FsmAction[] Apply(Answer answer, Answer other) =>
            [SendEventTo(Deactivate, [.. other.Opens.Except(answer.Opens)]), SendEventTo(Activate, answer.Opens)];
    }

    static void AddErrand(StateMachine m, Errand errand, string then)
    {
        // With the errand done, a player who stays away is called over by the question itself.
        m.State("Errand", new Check(errand.IsDone) { YesEvent = "READY" }).On("READY", then).Then("Send");
        m.State("Send", PartnerLines.Say(errand.TalkId, () => !errand.IsDone(), failedEvent: "BUSY")).On("BUSY", "Pause").Then("Await");
        m.State("Await", new Check(IsBack) { YesEvent = "READY", EveryFrame = true },
            new WaitTime { Seconds = RemindSeconds, FinishEvent = "REMIND" }).On("READY", then).On("REMIND", "Errand");

        bool IsBack() => errand.IsDone() && Partner.Instance.IsPlayerWithin(TalkingMetres);
    }

    /// <summary>
    /// While she waits for an answer, says the voices in turn. The question stays open meanwhile, so that a nod to a reminder counts, until
    /// the player has left.
    /// </summary>
    sealed class RepeatQuestion : FsmAction
    {
        [Names(Named.Voice)] public string[] VoiceIds = [];
        public DialogActionLocator[] Spots = [];
        public Var<bool> IsLeftAlone;

        readonly ScreenText _text =
            PartnerLines.Advice(static () => Partner.Instance.AI.CurrentCommand is PartnerCommandDialog { IsOpen: true });
        float _secondsLeft;
        int _count;

        public override bool NeverFinishes => true;

        public override void Enter()
        {
            _secondsLeft = AnswerSeconds;
            _count = 0;
        }

        public override void Step()
        {
            IsLeftAlone.Value = !Array.Exists(Spots, static spot => spot.IsPlayerWithinRange());
            var speaker = Partner.Instance.VocalizationController;
            if (!_text.IsTrue || speaker.IsPlaying()) _secondsLeft = AnswerSeconds;
            else if ((_secondsLeft -= Clock.Delta) <= 0 && speaker.PlayVoice(VoiceIds[_count % VoiceIds.Length], _text)) _count++;
        }
    }
}
