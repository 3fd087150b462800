namespace Content;

/// <summary>The state machine of a map: clears and saves each area as the player enters the next, and changes map at the end.</summary>
static class MapFlow
{
    /// <summary>How long the two hold hands before the screen fades.</summary>
    const float FarewellSeconds = 1.5f;

    public static void Build(StateMachine m, MapRecipe recipe, AreaBuilder[] areas)
    {
        m.Title = "MapFlow";
        m.State("Enter", new IsMapState { YesEvent = "READY" }).On("READY", areas.Length > 1 ? Resumed(areas[^1]) : Playing(areas[0]));
        // A saved game resumes in its area; the map has already moved player and partner there.
        for (var i = areas.Length - 1; i > 0; i--)
            m.State(Resumed(areas[i]), new IsAreaProgress { AreaID = areas[i].Area.ID, TrueEvent = "YES", FalseEvent = "NO" })
                .On("YES", Playing(areas[i])).On("NO", i > 1 ? Resumed(areas[i - 1]) : Playing(areas[0]));

        for (var i = 0; i < areas.Length - 1; i++)
        {
            var current = areas[i];
            var next = areas[i + 1];
            m.State(Playing(current), PlayerEnters(next.EntryTrigger),
                new PlayerPassedEntry(next, earlier: areas[..(i + 1)]) { YesEvent = "HERE", EveryFrame = true })
                    .On("HERE", Cleared(current));
            m.State(Cleared(current), new ClearArea { AreaObject = current.Object }, new AreaStartAction { AreaOwner = next.Object })
                .Then(Playing(next));
        }

        var nextMap = MapRecipes.NextMapId(recipe);
        if (recipe.IsFirstHalf) AddExitGate(m, areas[^1], next: MapRecipes.Next(recipe)!);
        else AddGoal(m, areas[^1]);
        m.State("Alive?", new IsAlive { YesEvent = "YES" }).On("YES", "Leave");
        if (recipe.IsFirstHalf)
            m.State("Leave", new ClearArea { AreaObject = areas[^1].Object },
                new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.NextArea, MapName = nextMap });
        else
            m.State("Leave", new DetermineMapClearScoreAndRank(), new ChangeMap { MapName = nextMap });
    }

    static void AddExitGate(StateMachine m, AreaBuilder last, MapRecipe next)
    {
        var gate = last.Kit.ExitGate(last.End.LocalPosition, last.End.LocalEuler.Y, beyond: MapBuilder.WeatherOf(next));
        m.State(Playing(last), PlayerEnters(gate)).On("HERE", "Alive?");
    }

    static void AddGoal(StateMachine m, AreaBuilder last)
    {
        var stage = last.Goal ?? throw new InvalidOperationException($"{last.Object} is a map's last area, but doesn't call EndAtGoal.");
        stage._BeginHoldHandEvent += () => m.Send("JOINED");
        m.State(Playing(last)).On("JOINED", "Farewell");
        m.State("Farewell", new PauseClearTime { IsPause = true }, new WaitTime { Seconds = FarewellSeconds }).Then("Alive?");
    }

    static string Playing(AreaBuilder area) => $"Area{area.Area.ID}";
    static string Resumed(AreaBuilder area) => $"Resumed{area.Area.ID}?";
    static string Cleared(AreaBuilder area) => $"Clear{area.Area.ID}";

    static AdvancedTriggerEvent PlayerEnters(SceneObject trigger) =>
        new() { ColliderOwnerObject = trigger, OnlyPlayer = true, SendEvent = "HERE" };
}
