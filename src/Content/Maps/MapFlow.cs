namespace Content;

/// <summary>The course of a map: from area to area as the player comes to them, saving on the way, and through the goal into the next map.</summary>
static class MapFlow
{
    public static void Build(StateMachine m, MapRecipe recipe, Site[] areas, SceneObject goal)
    {
        m.Title = "MapFlow";
        m.State("Enter", new IsMapState { YesEvent = "READY" }).On("READY", areas.Length > 1 ? Resumed(areas[^1]) : Playing(areas[0]));
        // A saved game goes on in its area, where the map has put everybody.
        for (var i = areas.Length - 1; i > 0; i--)
            m.State(Resumed(areas[i]), new IsAreaProgress { AreaID = areas[i].Area.ID, TrueEvent = "YES", FalseEvent = "NO" })
                .On("YES", Playing(areas[i])).On("NO", i > 1 ? Resumed(areas[i - 1]) : Playing(areas[0]));

        for (var i = 0; i < areas.Length - 1; i++)
        {
            var (here, next) = (areas[i], areas[i + 1]);
            m.State(Playing(here), Arrival(next.Entry)).On("HERE", Cleared(here));
            m.State(Cleared(here), new ClearArea { AreaObject = here.Object }, new AreaStartAction { AreaOwner = next.Object }).Then(Playing(next));
        }

        m.State(Playing(areas[^1]), Arrival(goal)).On("HERE", "Alive?");
        m.State("Alive?", new IsAlive { YesEvent = "YES" }).On("YES", "Leave");
        if (recipe.IsFirstHalf)
            m.State("Leave", new ClearArea { AreaObject = areas[^1].Object }, new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.NextArea, MapName = recipe.Next });
        else
            m.State("Leave", new PauseClearTime { IsPause = true }, new DetermineMapClearScoreAndRank(), new ChangeMap { MapName = recipe.Next });
    }

    static string Playing(Site area) => $"Area{area.Area.ID}";
    static string Resumed(Site area) => $"Resumed{area.Area.ID}?";
    static string Cleared(Site area) => $"Clear{area.Area.ID}";

    static AdvancedTriggerEvent Arrival(SceneObject place) => new() { ColliderOwnerObject = place, OnlyPlayer = true, SendEvent = "HERE" };
}
