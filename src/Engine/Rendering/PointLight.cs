namespace Engine;

/// <summary>A light that shines in all directions and casts no shadow. The four that matter most to the view are rendered.</summary>
public sealed class PointLight : Component
{
    static readonly PerGame<List<PointLight>> EnabledLights = new(() => []);

    public Color Color = Color.White;
    public float Intensity = 1;

    /// <summary>The distance in metres at which the light has faded to nothing.</summary>
    public float Range = 6;

    internal static List<PointLight> All => EnabledLights.Value;

    protected override void OnEnable() => All.Add(this);
    protected override void OnDisable() => All.Remove(this);
}
