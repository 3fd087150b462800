using static Content.Kit;
using static Content.PartnerSteps;

namespace Content;

public static class BowStandPiece
{
    const string ChainName = "BowStand";

    /// <summary>From the socket towards the target.</summary>
    const float SpotDistanceMetres = 1.1f;

    /// <summary>
    /// A seal from which the partner shoots at an <see cref="ArrowTargetPiece.ArrowTarget"/> until she has hit it. While something blocks
    /// her line of fire she says so and waits. Lifting the fetters or hurting her interrupts the shot.
    /// </summary>
    public static SceneObject BowStand(this Kit kit, Vector3 at, ArrowTarget target)
    {
        var graph = kit.Put("BowStand", at);
        var position = graph.Transform.Position;
        var facing = MathUtils.LookRotationXZ(target.Transform.Position - position);
        var spot = graph.Child("Spot", o => o.Transform.SetPose(position + facing.Forward() * SpotDistanceMetres, facing));
        kit.AddStaticMesh(spot, m => AddPointer(m, kit.Palette));
        var shot = BowShot.Build(graph.Child("Shot"), target.Transform);
        graph.Add<StateMachine>(m => BuildGraph(m, spot, shot, target));
        GimmickParts.MakeSpiritTarget(target.Object);
        kit.Graph(m => AnswerSpirits(m, target, () => graph.IsIn("Empty") && !target.IsHit.Value));
        return kit.Seal(at, graph).Named("BowSeal");
    }

    static void BuildGraph(StateMachine m, SceneObject spot, SceneObject shot, ArrowTarget target)
    {
        m.State("Empty", new CancelPartnerChainAction { ChainName = ChainName }).On(Activate, "Laid");
        m.State("Laid", IfHit()).On("HIT", "Done").Then("Settle");
        m.CheckPoint("Settle").Then("Walk");
        m.State("Walk", new ShowPartnerBowAndArrow { IsShow = true }, Perform(ChainName, WalkTo(spot))).On(Done, "Look");
        m.State("Look", new CheckLineOfFire { Target = target, NoEvent = "BLOCKED" }).On("BLOCKED", "Blocked").Then("Ready");
        m.State("Blocked", PartnerLines.Say("VO_P0001_BowBlocked", () => m.ActiveState is "Blocked" or "Wait")).Then("Wait");
        m.State("Wait", new CheckLineOfFire { Target = target, YesEvent = "CLEAR", EveryFrame = true }).On("CLEAR", "Settle");
        m.State("Ready", new EventModeOn { CallEvent = "INTERRUPTED" }).Then("Shoot");
        m.State("Shoot",
                [new SetPartnerGimmickControlSettings(), .. BowShot.Play(shot, target.Object), new WaitTimeline { TimelineObject = shot }])
            .Then("Lower").On("INTERRUPTED", "Lower").On(Deactivate, "Abandon");

        // Both ways out of the shot undo it exactly once and then leave event mode.
        m.State("Lower", UndoShot()).On(Done, "Release");
        m.State("Release", new EventModeOff { WaitIdleMotion = false }).Then("Hit?").On(Deactivate, "Lifted");
        m.State("Abandon", UndoShot()).On(Done, "Lifted");
        m.State("Lifted", new EventModeOff { WaitIdleMotion = false }).Then("Empty");

        m.State("Hit?", IfHit()).On("HIT", "Cheer").Then("Settle");
        m.State("Cheer", new SayInBackground { TalkId = "VO_P0001_BowHit", When = ScreenText.Always }).Then("Done");
        m.State("Done");
        m.On(Deactivate, "Empty");

        IsEqual<bool> IfHit() => new() { Value = target.IsHit, To = true, YesEvent = "HIT" };
        FsmAction[] UndoShot() => [new SetPartnerGimmickControlSettings { EnableSettings = false }, .. BowShot.Undo(shot)];
    }

    /// <summary>When the player shoots at the target, the partner says how it can be hit.</summary>
    static void AnswerSpirits(StateMachine m, ArrowTarget target, Func<bool> isWaitingForHer)
    {
        m.State("Wait", OnSpiritHit(_ => "SHOT", target.Object)).On("SHOT", "Waiting?");
        m.State("Waiting?", new Check(isWaitingForHer) { YesEvent = "YES" }).On("YES", "Answer").Then("Wait");
        var answer = new SayInBackground
        {
            TalkId = "VO_P0001_HintBowStand",
            When = isWaitingForHer,
            Level = ScreenText.Urgency.Prompt,
            Subject = "BowStand",
            CooldownSeconds = 15,
        };
        m.State("Answer", answer).Then("Wait");
    }

    /// <summary>A golden arrow inlaid in the ground, which tells the stand from other seals and leads the eye to the target.</summary>
    static void AddPointer(MeshBuilder m, Palette palette)
    {
        m.Paper(palette.Stone * 0.8f).At(0, 0, 0.9f).Box(new Vector3(0.8f, 0.07f, 2), 0.02f);
        m.Lacquer(Palette.Gold, 0.25f).At(0, 0.03f, 0.85f).Box(new Vector3(0.07f, 0.03f, 1.1f), 0.01f);
        m.At(0, 0.02f, 1.5f).Face(new(-0.22f, 0.025f, -0.12f), new(0, 0.025f, 0.3f), new(0.22f, 0.025f, -0.12f));
        foreach (var side in Sides)
            foreach (var z in (ReadOnlySpan<float>)[0.3f, 0.46f])
                m.At(side * 0.1f, 0.03f, z, new Vector3(0, side * -40, 0)).Box(new Vector3(0.05f, 0.03f, 0.26f), 0.01f);
    }
}

/// <summary>Tests whether an arrow from the partner's shoulder would reach the target.</summary>
sealed class CheckLineOfFire : TestAction
{
    public ArrowTarget Target = null!;

    protected override bool Test() =>
        !ArrowImpact.Cast(Partner.Instance.NeckTransform!.Position, Target.Transform.Position, out var hit)
            || hit.Collider!.Object == Target.Object;
}
