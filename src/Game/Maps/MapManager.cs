/*
 * Finds a map's row by its ID, logging an error and returning null for an unknown one, and lists
 * the rows whose ChapterNo is above 0.
 */
namespace Game;

/// <summary>Looks up rows of the map table.</summary>
public sealed class MapManager : Component
{
    public MapSO _MapSO = null!;

    public MapSO.Data? GetMapDataByID(string mapID)
    {
        if (_MapSO.TryGet(mapID, out var map)) return map;
        Log.Error($"Map ID {mapID} が見つからなかった");
        return null;
    }

    public List<MapSO.Data> DebugGetIngameMapDataList() => _MapSO.List.FindAll(static map => map.IsIngameMap());
}
