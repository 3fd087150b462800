namespace Content;

/// <summary>
/// A skippable cut-scene with forced subtitles. Behind a fade it puts the player on its spot, facing the spot's yaw, and plays a script:
/// <code>
/// StoryScene.OnRing(kit.Put("Shard", new(0, 0, 12)), s => s.Say("VO_SHARD_Dropped_01", pose: "VoAction_Sad").Activate(door));
/// </code>
/// </summary>
public sealed class StoryScene
{
    readonly StoryScript _script;
    int _nextChange;

    StoryScene(SceneObject o, Action<StoryScript> write, bool hasRing)
    {
        _script = new StoryScript(o);
        write(_script);
        foreach (var (at, _) in _script.Changes) _script.Sequence.Signal(at, ApplyNextChange);
        _script.Finish();

        Spot = hasRing ? EventSpotBuilder.Build(o, BuildGraph) : EventSpotBuilder.BuildWithoutRing(o, BuildGraph);
        Spot._OnStart = PlacePartner;
        Spot._OnEnd = _ => End();
        Spot._OnSkip = () =>
        {
            // A scene can be skipped during its opening fade, before it has begun.
            if (_nextChange == 0) PlacePartner();
            SoundManager.Instance.EndDucking();
            End();
        };
    }

    public EventSpot Spot { get; }

    /// <summary>Raised when the scene has ended or was skipped.</summary>
    public event Action? Finished;

    /// <summary>A scene that plays once, when the player walks or warps onto its glowing ring.</summary>
    public static StoryScene OnRing(SceneObject spot, Action<StoryScript> write) => new(spot, write, hasRing: true);

    /// <summary>Starts the scene also for a player who has walked past its ring, in a box that begins behind it.</summary>
    public StoryScene AlsoPastRing(float width, float depth)
    {
        const float GapMetres = 1.5f;
        Kit.AddTriggerBox(Spot._FreeMoveTrigger!.Object, new(0, 1, GapMetres + depth / 2), new(width, 2, depth));
        return this;
    }

    /// <summary>A scene that a state machine starts with <see cref="Play"/>.</summary>
    public static StoryScene OnCue(SceneObject spot, Action<StoryScript> write) => new(spot, write, hasRing: false);

    /// <summary>The actions of a state that plays the scene and sends an event once it has ended or was skipped.</summary>
    public FsmAction[] Play(string finishedEvent) =>
    [
        new EventSpotStartEvent { EventSpot = Spot },
        new EventSpotIsRunning { EventSpot = Spot, NoEvent = finishedEvent, EveryFrame = true },
    ];

    void BuildGraph(StateMachine m, EventSpot spot)
    {
        // Below the event's state machine, so that a skip stops it.
        var timeline = m.Object.Child("Timeline", t => t.Add(new Director { Sequence = _script.Sequence }));
        m.State("Play",
            new SubtitleSetForcedEnabled { IsEnabled = true },
            new PlayTimeline { TimelineObject = timeline, ActivateOnEnter = true },
            new WaitTimeline { TimelineObject = timeline }).Then("End");
        m.State("End", new EventSpotEndEvent { EventSpot = spot });
    }

    void PlacePartner()
    {
        if (_script.Placement is not var (position, fetters)) return;
        var spot = Spot.Transform;
        var facing = spot.Rotation * Maths.LookRotation(-position.Flat());
        Partner.Instance.Teleport(spot.PointToWorld(position), facing, spot.PointToWorld(fetters), facing);
    }

    void ApplyNextChange() => _script.Changes[_nextChange++].Change();

    void End()
    {
        while (_nextChange < _script.Changes.Count) ApplyNextChange();
        _nextChange = 0;
        GameManager.Instance.SubtitleController.SetForcedEnabled(false);
        Finished?.Invoke();
    }
}
