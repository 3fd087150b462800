namespace Game;

/// <summary>Prebuilds a scene's directors behind the loading screen.</summary>
public sealed class TimelineInitializer : Component
{
    const int DirectorsPerFrame = 100;

    public List<Director?> _Timelines = [];

    /// <summary>Lists every director of the scene, inactive ones included. A scene's builder calls this last.</summary>
    public void CollectTimelines(Scene scene) => _Timelines = [.. scene.RootObjects.SelectMany(root => root.GetAll<Director>())];

    public IEnumerator<Wait> InitTimelines()
    {
        var built = 0;
        foreach (var listed in _Timelines)
        {
            if (listed.Alive() is not { } director) continue;
            director.Build();
            if (++built % DirectorsPerFrame == 0) yield return Wait.Frame;
        }
    }
}
