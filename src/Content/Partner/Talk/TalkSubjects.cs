namespace Content;

/// <summary>
/// Finds the objects that the partner speaks of. She turns to them like to the player, and this component has her point as well, if she has
/// a hand free.
/// </summary>
sealed class TalkSubjects : Component
{
    const float MaxMetres = 30;
    const float PointSeconds = 2.5f;
    const string PointEvent = "POINT";

    SceneObject _subject = null!;
    StateMachine _pointing = null!;
    VoiceActionSO.Setting? _lineShown;

    static PartnerTalkController Talk => Partner.Instance.BackgroundTalkController;

    protected override void Wake()
    {
        _subject = SceneObject.Create("TalkSubject", scene: Object.Scene);
        _pointing = Object.Child("Pointing").Add<StateMachine>(m =>
        {
            m.State("Idle").On(PointEvent, "Point");
            m.State("Point", new RequestPartnerAimAction
            {
                ActionName = "PointOut",
                Priority = Partner.CommandPriority.TalkAction + 1,
                AimTarget = _subject,
                TimeoutSec = PointSeconds,
                ContinueTalk = true,
            }).Then("Idle");
        });
        Get<PartnerTalkController>()!._FindSubject = Find;
    }

    protected override void Step()
    {
        var line = Talk.LookTarget == _subject.Transform ? Talk.CurrentVoiceActionSetting : null;
        if (line == null) _lineShown = null;
        // She speaks in the foreground only while she is free, and first turns round.
        if (line == _lineShown || Partner.Instance is not { AI.CurrentCommand: PartnerCommandTalk, LocoAgent.Agent.Enabled: false }) return;
        _lineShown = line;
        _pointing.Send(PointEvent);
    }

    /// <summary>Returns a transform at the centre of the nearest object of that name, or null if there is none near.</summary>
    Transform? Find(string name)
    {
        SceneObject? found = null;
        var nearest = MaxMetres;
        if (Map.Current is { } map) Search(map.Transform);
        if (found == null) return null;
        _subject.Transform.Position = found.GetInChildren<Collider>()?.Bounds.Center ?? found.Transform.Position;
        return _subject.Transform;

        void Search(Transform parent)
        {
            foreach (var child in parent.Children)
            {
                if (!child.Object.Active) continue;
                var distance = Vector3.Distance(child.Position, Transform.Position);
                if (distance < nearest && child.Object.Name == name) (nearest, found) = (distance, child.Object);
                Search(child);
            }
        }
    }
}
