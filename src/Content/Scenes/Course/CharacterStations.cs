using static Content.Kit;

namespace Content;

/// <summary>Stations of the test course about looking, holding hands, fright and the cure.</summary>
static class CharacterStations
{
    /// <summary>A keeper waves to a visitor on the plate, glancing at her pinwheel. The lever sends a gust that startles her.</summary>
    public static void Greeter(Kit kit)
    {
        var keeper = kit.Keeper(new(0, 0, 6), 180, PartnerAnimator.Controller, name: "Greeter");
        var model = keeper.GetInChildren<Animator>(inactive: true)!.Object;
        Animator[] pinwheels = [kit.Pinwheel(new(-1.8f, 0, 5)), kit.Pinwheel(new(-2.6f, 0, 5.6f), height: 2.1f)];
        var wheel = pinwheels[0].Bones[0];
        var gust = kit.Root.Add(new AnimatorSetTriggers
        {
            _AnimatorTriggerList =
                [.. pinwheels.Select(p => new AnimatorSetTriggers.AnimatorTrigger { _Animator = p, _TriggerName = "Gust" })],
        });
        var visitor = kit.Put("Visitor", new(0, 1.5f, 3.4f));

        kit.Plate(new(0, 0, 3.4f), mass: 0, kit.Graph(m =>
        {
            m.State("Alone", new SetBaseLayerLookAt { ID = "Visitor", LookAtOwner = keeper, Enable = false }, Wave(false))
                .On(Activate, "Greet");
            m.State("Greet", new SetBaseLayerLookAt { ID = "Visitor", LookAtOwner = keeper, Target = visitor }, Wave(true),
                new Call(() => model.Get<IKManager>()!.SetSubLookAtTarget(wheel, Vector3.Zero, rate: 0.05f, continueTime: 0)))
                .On(Deactivate, "Alone");
        }, "Greeting"));

        kit.Lever(new(2.4f, 0, 2.6f), yaw: 15, kit.Graph(m =>
        {
            m.State("Calm", LookAtWheel(false)).On(Activate, "Gust").On(Deactivate, "Gust");
            m.State("Gust", new Call(gust.SetAllTriggers), LookAtWheel(true), new WaitTime { Seconds = 3 }, new AdvancedSetAnimatorTrigger
            {
                _ResolveType = FsmReferenceAction.Type.FsmOwnerOrTarget,
                _FsmOwnerOrTarget = model,
                Trigger = "Face_Surprised",
            }).Then("Calm");
        }, "Wind"));

        AdvancedSetAnimatorBool Wave(bool waves) => new()
        {
            _ResolveType = FsmReferenceAction.Type.FsmOwnerOrTarget,
            _FsmOwnerOrTarget = model,
            ParamName = "VoAction_Wave",
            Value = waves,
        };

        SetLookAtTargetByLayer LookAtWheel(bool looks) => new()
        {
            ID = "Gust",
            LookAtOwner = keeper,
            LookAtLayer = SetLookAtTargetByLayer.Layer.Interest,
            Target = wheel.Object,
            Enable = looks,
        };
    }

    /// <summary>A goal that a lever unlocks. Unlike a map's, it leaves the fetters free, and it can be finished once.</summary>
    public static void Goal(Kit kit)
    {
        var stage = kit.Goal(new(0, 0, 6), isLocked: true);
        stage._LockFettersOnFitted = false;
        kit.Lever(new(2.6f, 0, 2.4f), yaw: 15, stage.Object);
        var lamp = kit.Lamp(new(-2.4f, 0, 5));
        var flag = kit.Flag(new(3.2f, 0, 7));
        var graph = kit.Graph(m =>
        {
            m.State("Apart", SendEventTo(Deactivate, lamp), new IsHoldingHand { YesEvent = "HELD", EveryFrame = true })
                .On("HELD", "Together");
            m.State("Together", SendEventTo(Activate, lamp), new IsHoldingHand { NoEvent = "FREE", EveryFrame = true }).On("FREE", "Apart");
            m.State("Done", SendEventTo(Activate, flag), new ForbidHoldHand { HoldHandStageObject = stage.Object });
            m.On("BEGIN", "Done");
        }).Get<StateMachine>()!;
        stage._BeginHoldHandEvent = () => graph.Send("BEGIN");
    }

    /// <summary>
    /// Thorns to get hurt in, and a lamp that burns while she heals. One lever makes her hesitate first; the other raises a mask that
    /// frightens her too much to heal.
    /// </summary>
    public static void Cure(Kit kit)
    {
        kit.Thorns(new(-3, 0, 6), width: 1.6f, depth: 1.6f).Get<DamageArea>()!.Damage = 20;
        var lamp = kit.Lamp(new(0, 0, 8));
        var flag = kit.Flag(new(1.6f, 0, 8.4f));
        kit.Graph(m =>
        {
            m.State("Hurt", SendEventTo(Deactivate, lamp), new WaitJoinHandCureState { StartEvent = "HEALING" }).On("HEALING", "Healing");
            m.State("Healing", SendEventTo(Activate, lamp, flag), new WaitJoinHandCureState { StopEvent = "OVER" }).On("OVER", "Hurt");
        });

        kit.Lever(new(-3.4f, 0, 2.6f), yaw: -15, kit.Graph(m =>
        {
            m.State("Usual").On(Activate, "Slow");
            m.State("Slow", new SetJoinHandInitialCureWaitTime { InitialCureWaitTime = 3 }, new SetJoinHandCureVoices
            {
                Curing = new(SetJoinHandCureVoices.SetValue.Override, [new(0, "VO_P0001_CureBegin_[01-02]")]),
            }).On(Deactivate, "Quick");
            m.State("Quick", new SetJoinHandInitialCureWaitTime { RevertToDefault = true },
                new SetJoinHandCureVoices { Curing = new(SetJoinHandCureVoices.SetValue.Default) }).On(Activate, "Slow");
        }, "Pace"));

        kit.Lever(new(3, 0, 2.6f), yaw: 15, kit.Bogey(new(3.4f, 0, 6), yaw: 30), kit.Graph(m =>
        {
            m.State("Usual").On(Activate, "Afraid");
            m.State("Afraid", new SetPartnerJoinCureEnabled { IsEnabled = false }).On(Deactivate, "Calm");
            m.State("Calm", new SetPartnerJoinCureEnabled { IsEnabled = true }).On(Activate, "Afraid");
        }, "Fright"));
    }
}
