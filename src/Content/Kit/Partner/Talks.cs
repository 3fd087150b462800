using static Content.Kit;

namespace Content;

public static class TalkPieces
{
    const float RetrySeconds = 3;

    /// <summary>The condition of a hint whose advice holds for as long as the puzzle is unsolved, which activates the hint.</summary>
    public static bool UntilSolved() => true;

    /// <summary>
    /// The partner says a talk once, when the player has been in a box, centred on the position, while any condition held. Its text
    /// disappears when the condition ends, or when the area has been cleared. For <paramref name="about"/>, see
    /// <see cref="PartnerLines.Say"/>.
    /// </summary>
    public static SceneObject Talk(
        this Kit kit, Vector3 at, Vector3 size, string talkId, Func<bool> when, float afterSeconds = 1, string? about = null) =>
        kit.Put("Talk", at, 0, o =>
        {
            var area = kit.Root.GetInParents<Area>();
            var text = PartnerLines.Advice(() => area?.IsCleared != true && when());
            o.Add<StateMachine>(m =>
            {
                m.State("Wait", new WaitForPlayerInBox { Size = size, Seconds = afterSeconds, Text = text }).Then("Say");
                m.State("Say", PartnerLines.Say(talkId, text.When, failedEvent: "BUSY", about)).On("BUSY", "Retry").Then("Said");
                m.State("Retry", new WaitTime { Seconds = RetrySeconds }).Then("Wait");
                m.State("Said");
            });
        });

    /// <summary>
    /// The partner says a talk once, as soon as the player in a box, centred on the position, pulls at a block too heavy for one hand.
    /// </summary>
    public static SceneObject TalkOfHeavyBlocks(
        this Kit kit, Vector3 at, Vector3 size, string talkId, Func<bool> when, string? about = null)
    {
        var hasPulled = false;
        return kit.Talk(at, size, talkId, IsNeeded, afterSeconds: 0.6f, about);

        bool IsNeeded()
        {
            if (Player.Instance.IsHoldingHand() || !when()) return false;
            return hasPulled |= Array.Exists(Player.Instance.Hands, static hand => hand.HoldGrabbable.Alive() is { IsLv2Grabbable: true });
        }
    }

    /// <summary>
    /// The partner gives a hint each time the player has spent some more seconds in a box, centred on the position, but ever less often.
    /// Activating the hint ends it: list it among the targets of the gimmick that solves the puzzle. With <paramref name="when"/>, only
    /// the time counts during which that is true, so each stage of a puzzle can have a hint of its own. Its text disappears with the
    /// condition. For <paramref name="about"/>, see <see cref="PartnerLines.Say"/>.
    /// </summary>
    public static SceneObject Hint(
        this Kit kit, Vector3 at, Vector3 size, string talkId, float afterSeconds, Func<bool> when, string? about = null) =>
        kit.Put("Hint", at, 0, o => o.Add<StateMachine>(m =>
        {
            var text = PartnerLines.Advice(() => m.ActiveState != "Solved" && when());
            // The count starts again when she gives the same advice for another reason, such as a shot at the wrong thing.
            var quietSeconds = 1f;
            var due = PartnerLines.Advice(() => text.IsTrue && !PartnerLines.HasSaid(talkId, quietSeconds));
            m.State("Wait", new WaitForPlayerInBox { Size = size, Seconds = afterSeconds, Text = due, EndsInside = true, IsPatient = true })
                .Then("Say");
            m.State("Say", PartnerLines.Say(talkId, text.When, failedEvent: "BUSY", about)).On("BUSY", "Retry").Then("Said");
            m.State("Said", new Call(() => quietSeconds += PartnerLines.BackOffSeconds)).Then("Wait");
            m.State("Retry", new WaitForPlayerInBox { Size = size, Seconds = RetrySeconds, Text = text, EndsInside = true }).Then("Say");
            m.State("Solved");
            m.On(Activate, "Solved");
        }));
}

/// <summary>
/// Finishes when the player has spent some seconds, in total, in a box around the owner, and has read what else is up.
/// </summary>
sealed class WaitForPlayerInBox : FsmAction
{
    /// <summary>How long a hint that is due lets a busy player carry on.</summary>
    const float PatienceSeconds = 8;

    const float CarryingMetresPerSecond = 0.8f;

    public Vector3 Size;
    public float Seconds;

    /// <summary>The count starts again whenever this text is untrue.</summary>
    public ScreenText Text = ScreenText.Line;

    /// <summary>Waits for the player to come back if he has left the box meanwhile, so that advice isn't given somewhere else.</summary>
    public bool EndsInside;

    /// <summary>Waits while the player is about to shoot, or carries something: he may be doing already what the text advises.</summary>
    public bool IsPatient;

    float _time;

    public override void Enter() => _time = 0;

    public override void Step()
    {
        if (GameManager.Instance.IsLoading) return;
        var offset = Vector3.Abs(Owner.Transform.PointToLocal(Player.Instance.Transform.Position));
        var isInside = Vector3.LessThanAll(offset, Size / 2);
        if (!Text.When()) _time = 0;
        else if (isInside) _time += Clock.Delta;
        if (_time < Seconds || EndsInside && !isInside) return;
        if (IsPatient && _time < Seconds + PatienceSeconds && IsPlayerBusy()) return;
        if (ScreenTexts.Instance.IsRead && ScreenTexts.Instance.CanShow(Text)) Finish();
    }

    static bool IsPlayerBusy()
    {
        foreach (var hand in Player.Instance.Hands)
        {
            var carried = hand.HoldGrabbable.Alive()?.Rigidbody;
            if (hand.HoldSpirit != null || carried?.Velocity.Length() > CarryingMetresPerSecond) return true;
        }
        return false;
    }
}
