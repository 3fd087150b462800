namespace Content;

/// <summary>The state machine of a map: clears and saves each area as the player enters the next, and changes map at the goal.</summary>
static class MapFlow
{
    public static void Build(StateMachine m, MapRecipe recipe, AreaBuilder[] areas, SceneObject goal)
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
            m.State(Playing(current), PlayerEnters(next.EntryTrigger)).On("HERE", Cleared(current));
            m.State(Cleared(current), new ClearArea { AreaObject = current.Object }, new AreaStartAction { AreaOwner = next.Object })
                .Then(Playing(next));
        }

        m.State(Playing(areas[^1]), PlayerEnters(goal)).On("HERE", "Alive?");
        m.State("Alive?", new IsAlive { YesEvent = "YES" }).On("YES", "Leave");
        var nextMap = MapRecipes.NextMapId(recipe);
        if (recipe.IsFirstHalf)
            m.State("Leave", new ClearArea { AreaObject = areas[^1].Object },
                new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.NextArea, MapName = nextMap });
        else
            m.State("Leave", new PauseClearTime { IsPause = true }, new DetermineMapClearScoreAndRank(),
                new ChangeMap { MapName = nextMap });
    }

    static string Playing(AreaBuilder area) => $"Area{area.Area.ID}";
    static string Resumed(AreaBuilder area) => $"Resumed{area.Area.ID}?";
    static string Cleared(AreaBuilder area) => $"Clear{area.Area.ID}";

    static AdvancedTriggerEvent PlayerEnters(SceneObject trigger) =>
        new() { ColliderOwnerObject = trigger, OnlyPlayer = true, SendEvent = "HERE" };
}
