namespace Content;

/// <summary>Brings the sky, light and mist of a place whenever it is switched on.</summary>
sealed class Surroundings : Component
{
    public Weather Weather = new();

    protected override void OnEnable() => Weather.Apply();
}
