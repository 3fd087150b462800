namespace Game;

/// <summary>Prepares the scene's cut-scenes during loading.</summary>
public sealed class TimelineInitializer : Component
{
    public IEnumerator<Wait> InitTimelines()
    {
        yield break;
    }
}
