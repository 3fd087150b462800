namespace Game;

/// <summary>Gets the cut-scenes of its scene ready while nobody looks.</summary>
public sealed class TimelineInitializer : Component
{
    public IEnumerator<Wait> InitTimelines()
    {
        yield break;
    }
}
