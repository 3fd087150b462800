using Content;
using Game;

namespace Bench;

/// <summary>The last and busiest phase of every boss fight, reached by the boss's tactic and then watched without fighting back.</summary>
static class BossBenchmarks
{
    const int PhaseFrames = 3000, FramesBetweenViews = 100;

    public static void Run()
    {
        foreach (var recipe in MapRecipes.All.Where(r => r.IsBossMap)) Measure(recipe);
    }

    static void Measure(MapRecipe recipe)
    {
        using var game = GameDriver.Enter(recipe.Id);
        var tactic = BossTactic.For(recipe).Join(game);
        game.Health.SetInvincibleMode(true);
        tactic.Fight(until: () => tactic.IsInLastPhase);
        // Unopposed, the gravity ball would swallow the partner and leave nothing to measure.
        if (tactic.Boss is BossKirin kirin) kirin.GetCurrentPhaseParam().AttackRoutineLimitCount = -1;

        var drawCalls = 0;
        var triangles = 0;
        var frameMs = 0.0;
        for (var frame = 0; frame < PhaseFrames; frame += FramesBetweenViews)
        {
            frameMs += Report.Time(() => game.Step(), FramesBetweenViews) * FramesBetweenViews / PhaseFrames;
            var toBoss = Devices.ToTrackingSpace(tactic.Boss.Transform.Position) - Devices.Head.Position;
            game.Head.MoveTo(Devices.Head.Position, Maths.LookRotation(toBoss));
            game.Step().Look(320, 180);
            drawCalls = Math.Max(drawCalls, game.Cost.DrawCalls);
            triangles = Math.Max(triangles, game.Cost.Triangles);
        }
        Report.Ratio($"a frame of the boss fight in {recipe.Id}, against real time", goal: 0.05, frameMs, Clock.Step * 1000);
        Report.Bytes($"allocated by a frame of the boss fight in {recipe.Id}", () => game.Step());
        Report.Count($"draw calls of the boss fight in {recipe.Id}", goal: 150, drawCalls);
        Report.Count($"triangles of the boss fight in {recipe.Id}", goal: 300_000, triangles);
    }
}
