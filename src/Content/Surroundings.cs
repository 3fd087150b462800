namespace Content;

/// <summary>Applies a scene's sky, light and fog whenever it is enabled.</summary>
sealed class Surroundings : Component
{
    public Weather Weather = new();

    protected override void OnEnable() => Weather.Apply();
}
