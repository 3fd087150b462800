namespace Engine;

/// <summary>A map's sun, sky, fog and wind. <see cref="Apply"/> writes sun and sky to the global shader values.</summary>
public sealed record Weather
{
    static readonly PerGame<Material> SkyMaterial = new(() => new Material("Sky", Color.White) { Shader = "Sky" });

    /// <summary>The sky's material.</summary>
    public static Material Sky { get => SkyMaterial.Value; set => SkyMaterial.Value = value; }

    public Color SkyTop { get; init; } = Color.Hex("#8FC9E8");
    public Color SkyHorizon { get; init; } = Color.Hex("#FCE9C9");

    public Skyline Skyline { get; init; } = Skyline.Hills;

    /// <summary>The sun's elevation in degrees; <see cref="SunYaw"/> is its azimuth.</summary>
    public float SunElevation { get; init; } = 42;
    public float SunYaw { get; init; } = 35;
    public Color SunColor { get; init; } = Color.Hex("#FFE7C4");

    /// <summary>Fog starts at this distance and is full <see cref="FogLength"/> metres further on.</summary>
    public float FogDistance { get; init; } = 35;
    public float FogLength { get; init; } = 160;

    /// <summary>Distance fog colour; alpha is its maximum density.</summary>
    public Color Fog { get; init; } = Color.Hex("#F3E4CCE0");

    /// <summary>Height fog: starts below <see cref="MistHeight"/> and is full <see cref="MistDepth"/> metres further down.</summary>
    public Color Mist { get; init; } = Color.Hex("#F6E9D6");
    public float MistHeight { get; init; } = -2;
    public float MistDepth { get; init; } = 14;

    /// <summary>The direction in which the wind blows, in degrees, and its strength; 1 is a breeze.</summary>
    public float WindYaw { get; init; } = 55;
    public float WindForce { get; init; } = 1;

    Vector3 SunDirection => Maths.Euler(-SunElevation, SunYaw, 0).Forward();

    public void Apply()
    {
        var values = ValueStore.Global;
        values.Set("SkyTop", SkyTop);
        values.Set("SkyHorizon", SkyHorizon);
        values.Set("SunDirection", new Vector4(SunDirection, 0));
        values.Set("SunColor", SunColor);
        // Not exactly opposite the sun, or two of a box's shaded sides would get the same tone.
        values.Set("FillDirection", new Vector4(Maths.Euler(-18, SunYaw + 200, 0).Forward(), 0));
        values.Set("FillColor", Ambient(SkyTop, 1.1f));
        // Lamps carry the dark chapters and hardly show in daylight.
        values.Set("LampStrength", Maths.Lerp(1.25f, 0.14f, Maths.InverseLerp(0.3f, 0.85f, Brightness(SkyHorizon))));
        values.Set("LightAbove", Ambient(Color.Lerp(SkyTop, SkyHorizon, 0.2f), 0.52f));
        values.Set("LightBelow", Ambient(SkyHorizon, 0.44f));
        values.Set("Ridges", Skyline.Heights);
        values.Set("SkyRoofed", Skyline.IsRoofed ? 1 : 0);
        Sky.Values.Set("_Rotation", 0);
        Sky.Values.Set("_CubeMap", Texture.Cube("Sky", 16, direction => Color.Lerp(SkyHorizon, SkyTop, direction.Y * 2.5f)));
    }

    /// <summary>
    /// Paints the sky into a cube map, for a view into another scene. Follows the sky's shader, without the roof of a cave.
    /// </summary>
    public Texture PaintSky(string name, int size)
    {
        var light = SunDirection;
        var sun = Vector3.Normalize(light with { Y = 0.3f * light.Flat().Length() });
        var hills = Color.Lerp(SkyHorizon, SkyTop * 0.75f, 0.5f);
        return Texture.Cube(name, size, direction =>
        {
            var slope = direction.Y / MathF.Max(direction.Flat().Length(), 0.001f);
            // Below the mist, whose edge lies no lower than -0.03, with a margin for its softness.
            if (slope < -0.05f) return SkyHorizon;
            var edge = Skyline.HeightsAt(MathF.Atan2(direction.X, direction.Z));
            var swell = edge.A * 0.3f - 0.15f;
            var color = SkyTop;
            Cover(slope - 1.35f - swell, Color.Lerp(SkyTop, SkyHorizon, 0.2f));
            Cover(slope - 0.34f + swell * 0.5f, Color.Lerp(SkyTop, SkyHorizon, 0.4f));
            Cover(slope - 0.15f - swell * 0.33f, Color.Lerp(SkyTop, SkyHorizon, 0.6f));
            var fromSun = Vector3.Distance(direction, sun);
            color = (Color)((Vector4)color + (Vector4)SunColor * (0.1f * MathF.Max(0, 1 - fromSun * 1.6f)));
            Cover(fromSun - 0.125f, Color.Lerp(SkyHorizon, Color.White, 0.6f), shadow: 0);
            Cover(slope - 0.02f - 0.16f * edge.R, Color.Lerp(SkyHorizon, hills, 0.6f));
            Cover(slope + 0.01f - 0.09f * edge.G, Color.Lerp(SkyHorizon, hills, 0.3f));
            Cover(slope + 0.03f - 0.024f * edge.B, SkyHorizon);
            return color;

            // Composites an anti-aliased layer, which lies where the distance from its edge is negative.
            void Cover(float distance, Color layer, float shadow = 0.09f) => color =
                Color.Lerp(layer, color * (1 - shadow * MathF.Max(0, 1 - distance * 28)), distance * size / 2 + 0.5f);
        });
    }

    static float Brightness(Color color) => 0.3f * color.R + 0.59f * color.G + 0.11f * color.B;

    /// <summary>Ambient light tinted by the sky. A dark sky dims it only so far that characters still stand out.</summary>
    static Color Ambient(Color sky, float strength)
    {
        var brightness = MathF.Max(Brightness(sky), 0.02f);
        strength *= 0.72f + 0.35f * brightness;
        var light = Color.Lerp(sky * (strength / brightness), Color.White * strength, 0.35f + 0.35f * (1 - brightness));
        // Tint the shadows slightly violet.
        return new Color(light.R * 1.03f, light.G * 0.95f, light.B * 1.12f);
    }
}
