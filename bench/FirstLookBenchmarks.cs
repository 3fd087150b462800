using System.Diagnostics;
using System.Runtime.InteropServices;
using Content;
using Game;

namespace Bench;

/// <summary>
/// Looks for stutter in the window of a software renderer: frames that take long when something is first seen, because a shader must be
/// compiled or a mesh uploaded, and not when they are rendered again.
/// </summary>
static partial class FirstLookBenchmarks
{
    const double NoticeableMs = 50;
    const float FightSeconds = 10;
    const int DegreesPerFrame = 12, StepsPerFrame = 2;

    static readonly string[]
        MapsToLookRound = ["Ch1_Map1", "Ch2_Map1", "Ch3_Map2", "Ch4_Map2", "Ch5_Map2", "Ch6_Map2"],
        MapsWithFights = ["Ch1_Map2", "Ch2_Map2", "Ch3_Map3", "Ch4_Map4", "Ch5_Map4", "Ch6_Map3"];

    public static void Run()
    {
        foreach (var map in MapsToLookRound[..2]) MeasureLoading(map);

        if (!OperatingSystem.IsLinux()) return;
        Console.WriteLine("  From here on without the driver's shader cache (MESA_SHADER_CACHE_DISABLE=true), as when the game is new.");
        _ = setenv("MESA_SHADER_CACHE_DISABLE", "true", overwrite: 1);
        foreach (var map in MapsToLookRound) LookRound(map);
        foreach (var map in MapsToLookRound[..2]) LookRound(map, changesGraphics: true);
        foreach (var map in MapsWithFights) Fight(map);
        foreach (var recipe in MapRecipes.All.Where(r => r.IsBossMap)) FightBoss(recipe);
        Report.ExplainMisses("The elapsed times are meant for eight idle cores.");
    }

    /// <summary>What the map's prewarm camera adds to the time until the first frame once the driver has cached the shaders.</summary>
    static void MeasureLoading(string map)
    {
        const int Rounds = 3;
        var best = new[] { double.MaxValue, double.MaxValue };
        for (var i = -1; i < Rounds * 2; i++)
        {
            var prewarms = i % 2 != 0;
            using var view = new View(prewarms) { IsDrawing = false };
            var start = Stopwatch.GetTimestamp();
            view.Game.GoTo(map);
            view.Draw();
            ref var ms = ref best[prewarms ? 1 : 0];
            if (i >= 0) ms = Math.Min(ms, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Report.Milliseconds($"prewarming {map}, of {best[1] / 1000:0.0} s in all", goal: 500, best[1] - best[0]);
    }

    /// <summary>Turns round twice at the start of each area.</summary>
    static void LookRound(string map, bool changesGraphics = false)
    {
        using var view = new View();
        view.Game.GoTo(map).Run(seconds: 1);
        if (changesGraphics) ApplyOtherGraphics(view.Game);
        view.IsDrawing = false;
        var shaders = view.Screen.ShaderCount;
        var rounds = new[] { new List<double>(), new List<double>() };
        foreach (var times in rounds)
            foreach (var start in Map.Current!._Areas.Select(a => a._PlayerStartPoint).OfType<Transform>())
                for (var yaw = 0; yaw < 360; yaw += DegreesPerFrame)
                {
                    Player.Instance.Transform.SetPose(start.Position, Maths.Euler(0, yaw, 0));
                    times.Add(view.Draw());
                }
        var options = changesGraphics ? " with new graphics options" : "";
        Print($"looking round in {map}{options}", rounds[0].Zip(rounds[1]), view.Screen.ShaderCount - shaders);
    }

    /// <summary>Chooses other graphics options in the middle of a map.</summary>
    static void ApplyOtherGraphics(GameDriver game)
    {
        var menu = Player.Instance._PlayerOption;
        Player.Instance.OpenPlayerOption();
        game.Run(seconds: 0.5f);
        menu.OptionModeChange((int)PlayerOption.OptionMode.GraphicsOption);
        menu._PlayerOptionGraphics.OnClickTextureSelect(-1);
        menu._PlayerOptionGraphics.OnClickShaderSelect(-1);
        menu._PlayerOptionGraphics.ApplySettings();
        game.RunUntil(() => !menu._PlayerOptionGraphics.IsApplying);
        menu.Close(forcedClose: true);
        game.RunUntil(() => !menu.IsOpen());
    }

    /// <summary>Plays the start of the map's first fight.</summary>
    static void Fight(string map)
    {
        using var view = new View();
        view.Game.GoTo(map);
        var area = view.Game.All<MobSpawner>()[0].Object.GetInParents<Area>()!;
        Map.Current!.JumpTo(Array.IndexOf(Map.Current._Areas, area));
        Watch(view, $"a fight in {map}", until => new HumanPlayer(view.Game).Fight(until));
    }

    static void FightBoss(MapRecipe recipe)
    {
        using var view = new View();
        view.Game.GoTo(recipe.Id);
        var tactic = BossTactic.For(recipe).Join(view.Game);
        Watch(view, $"the boss fight in {recipe.Id}", until => tactic.Fight(until));
    }

    /// <summary>Renders every frame twice while the first seconds of a fight are played.</summary>
    static void Watch(View view, string name, Action<Func<bool>> play)
    {
        var frames = new List<(double, double)>();
        var shaders = view.Screen.ShaderCount;
        var end = Clock.Now + FightSeconds;
        view.Drawn = firstMs => frames.Add((firstMs, view.Draw()));
        play(() => Clock.Now >= end);
        Print(name, frames, view.Screen.ShaderCount - shaders);
    }

    static void Print(string name, IEnumerable<(double First, double Again)> frames, int shaders) =>
        Report.Count($"slow first looks in {name} ({shaders} shaders compiled)", goal: 0,
            frames.Count(f => f.First > NoticeableMs && f.First > 2 * f.Again));

    /// <summary>A game with mouse and keyboard that is rendered as in the window while it runs.</summary>
    sealed class View : IDisposable
    {
        int _steps;

        public View(bool prewarms = true)
        {
            Game = GameDriver.Boot();
            Game.UseDesktopControls();
            Game.Stepped += () =>
            {
                if (!prewarms) foreach (var settings in Game.All<MapSettings>()) settings.ShaderVariantPrewarmCamera = null;
                RenderSettings.Current.AntiAliasing = 0;
                if (!IsDrawing || _steps++ % StepsPerFrame != 0) return;
                var ms = Draw();
                Drawn?.Invoke(ms);
            };
        }

        public GameDriver Game { get; }
        public Engine.Screen Screen { get; } = Engine.Screen.OffScreen(1280, 720, isPrewarmed: true);
        public bool IsDrawing { get; set; } = true;

        /// <summary>Called with the milliseconds that each frame of the running game took.</summary>
        public Action<double>? Drawn { get; set; }

        public double Draw()
        {
            var start = Stopwatch.GetTimestamp();
            Screen.Draw();
            Screen.Finish();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        public void Dispose()
        {
            Game.Dispose();
            Screen.Dispose();
        }
    }

    /// <summary>Unlike .NET's own method, this also changes what the graphics driver reads.</summary>
    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int setenv(string name, string value, int overwrite);
}
