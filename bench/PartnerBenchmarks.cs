using Content;
using Engine;
using Game;

namespace Bench;

/// <summary>What the partner adds to a frame of a real map.</summary>
static class PartnerBenchmarks
{
    const string MapId = "Ch1_Map2";

    /// <summary>She has set off and is well into her line by then.</summary>
    const float WarmUpSeconds = 1;

    static GameDriver? _game;

    public static void Run()
    {
        Report.Ratio("a frame with the partner walking, looking and talking, against none", goal: 2, Busy, SwitchedOff, frames: 90,
            rounds: 20);
        Report.ExplainMisses("The frame without her is short: she takes less than 1 % of the time that a frame has.");
        var frame = Busy();
        Report.Bytes("allocated by a frame with the partner walking, looking and talking", frame, frames: 45);
        _game?.Dispose();
    }

    static GameDriver Enter()
    {
        _game?.Dispose();
        _game = GameDriver.Enter(MapId);
        // The map's opening talk would take the place of the measured line.
        _game.Object("Area1/Talk").SetActive(false);
        return _game;
    }

    static Action Busy()
    {
        var game = Enter();
        var partner = Partner.Instance;
        partner.AI.PushChain("Walk", new PartnerCommandGeneric
        {
            MoveTarget = SceneObject.Create("Goal", o => o.Transform.Position = new Vector3(0, 0, 11)).Transform,
            GoalRadius = 0.2f,
            LookType = PartnerCommandGeneric.ActionLookType.Object,
            ExtraLookTarget = ReferenceResolver.Type.Player,
            ContinueTalk = true,
        });
        game.Run(WarmUpSeconds);
        if (!PartnerLines.SayInBackground("VO_P0001_HintHiddenGong",
            PartnerLines.Advice(ScreenText.Always))) throw new InvalidOperationException("The partner doesn't talk.");
        game.Step(10);
        return () => game.Step();
    }

    static Action SwitchedOff()
    {
        var game = Enter();
        Partner.Instance.Object.SetActive(false);
        Partner.Instance.Fetters._ChainRoot.Object.SetActive(false);
        game.Run(WarmUpSeconds);
        return () => game.Step();
    }
}
