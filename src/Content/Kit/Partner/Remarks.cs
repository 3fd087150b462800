using static Content.Kit;

namespace Content;

public static class RemarkPieces
{
    const float RetrySeconds = 3;

    /// <summary>The partner says a talk once, when the player is in a box, centred on the position, and any condition holds.</summary>
    public static SceneObject Remark(this Kit kit, Vector3 at, Vector3 size, string talkId, Func<bool>? when = null) =>
        kit.Put("Remark", at, 0, o => o.Add<StateMachine>(m =>
        {
            m.State("Wait", new WaitForPlayerInBox { Size = size, Seconds = 1, When = when }).Then("Say");
            m.State("Say", PartnerLines.Say(talkId, failedEvent: "BUSY")).On("BUSY", "Retry").Then("Said");
            m.State("Retry", new WaitTime { Seconds = RetrySeconds }).Then("Wait");
            m.State("Said");
        }));

    /// <summary>
    /// The partner gives a hint each time the player has spent some more seconds in a box, centred on the position. Activating the hint
    /// ends it: list it among the targets of the gimmick that solves the puzzle. With <paramref name="when"/>, only the time counts
    /// during which that is true, so each stage of a puzzle can have a hint of its own.
    /// </summary>
    public static SceneObject Hint(
        this Kit kit, Vector3 at, Vector3 size, string talkId, float afterSeconds = 50, Func<bool>? when = null) =>
        kit.Put("Hint", at, 0, o => o.Add<StateMachine>(m =>
        {
            m.State("Wait", new WaitForPlayerInBox { Size = size, Seconds = afterSeconds, When = when }).Then("Say");
            m.State("Say", PartnerLines.Say(talkId, failedEvent: "BUSY")).On("BUSY", "Retry").Then("Wait");
            m.State("Retry", new WaitForPlayerInBox { Size = size, Seconds = RetrySeconds, When = when }).Then("Say");
            m.State("Solved");
            m.On(Activate, "Solved");
        }));
}

/// <summary>Finishes when the player has spent some seconds, in total, in a box around the owner.</summary>
sealed class WaitForPlayerInBox : FsmAction
{
    public Vector3 Size;
    public float Seconds;

    /// <summary>The count starts again whenever this is false.</summary>
    public Func<bool>? When;

    float _time;

    public override void Enter() => _time = 0;

    public override void Step()
    {
        if (!Player.IsExists || GameManager.Instance.IsLoading) return;
        var offset = Vector3.Abs(Owner.Transform.PointToLocal(Player.Instance.Transform.Position));
        if (When?.Invoke() == false) _time = 0;
        else if (Vector3.LessThanAll(offset, Size / 2)) _time += Clock.Delta;
        if (_time >= Seconds) Finish();
    }
}
