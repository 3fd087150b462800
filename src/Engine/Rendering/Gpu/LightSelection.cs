namespace Engine;

/// <summary>
/// Chooses a frame's point lights and packs them into shader values, one light in each vector component. Most of a map lies beyond their
/// reach or beyond the shaded area, and is drawn by a cheaper shader.
/// </summary>
sealed class LightSelection(ShadowMap shadow, bool isSoftware)
{
    const int MaxLights = 4;
    const float MaxDistanceMetres = 45;

    /// <summary>From here on, neither the paper's grain nor the soft edges of shadows can be seen.</summary>
    const float DistantMetres = 15;

    /// <summary>A light fades over this distance before another replaces it, so that it does not pop.</summary>
    const float FadeMetres = 3;

    /// <summary>The shader values, in the order in which a light's data is written.</summary>
    static readonly int[] Values =
        [.. new[] { "LightX", "LightY", "LightZ", "LightFalloff", "LightRed", "LightGreen", "LightBlue" }.Select(ShaderValue.Id)];

    readonly List<PointLight> _chosen = [];
    Vector3 _eye;

    /// <summary>In software, surfaces that are matt, distant or free of fog are worth draw calls of their own.</summary>
    bool _savesPixelWork;

    /// <summary>The light and fog that reach any of the surfaces in a box, and how closely they are seen.</summary>
    public ShaderVariant LightOn(in Bounds bounds, float distance, bool isMatt)
    {
        var variant = shadow.Shades(bounds) ? ShaderVariant.Shadows : ShaderVariant.Distant;
        if (_savesPixelWork && isMatt) variant |= ShaderVariant.Matt;
        if (_savesPixelWork && distance > DistantMetres) variant |= ShaderVariant.Distant;
        if (!_savesPixelWork || variant.HasFlag(ShaderVariant.Distant) || FogAndGrading.Normal.Reaches(bounds, _eye))
            variant |= ShaderVariant.Fogged | ShaderVariant.ThickFog;
        foreach (var light in _chosen)
        {
            var position = light.Transform.Position;
            if (Vector3.DistanceSquared(bounds.ClosestPoint(position), position) < light.Range * light.Range)
                return variant | ShaderVariant.Lamps;
        }
        return variant;
    }

    /// <summary>Everything that <see cref="LightOn"/> can return.</summary>
    public IEnumerable<ShaderVariant> AllLight()
    {
        const ShaderVariant Fog = ShaderVariant.Fogged | ShaderVariant.ThickFog;
        ShaderVariant[] sight = [ShaderVariant.Shadows | Fog, ShaderVariant.Distant | Fog], surface = [default, ShaderVariant.Lamps];
        if (_savesPixelWork)
        {
            sight = [.. sight, ShaderVariant.Shadows, ShaderVariant.Shadows | ShaderVariant.Distant | Fog];
            surface = [.. surface, ShaderVariant.Matt, ShaderVariant.Matt | ShaderVariant.Lamps];
        }
        return sight.SelectMany(_ => surface, (a, b) => a | b);
    }

    /// <summary>Chooses the lights for a view.</summary>
    public void Write(ValueStore values, in ViewPoint view)
    {
        _chosen.Clear();
        _eye = view.Eye.Position;
        _savesPixelWork = isSoftware && RenderSettings.Current.ShaderLevel > 0;
        // The runner-up is kept too: it sets the distance at which the others fade.
        Span<(float Distance, int Index)> nearest = stackalloc (float, int)[MaxLights + 1];
        nearest.Fill((MaxDistanceMetres, -1));
        var lights = PointLight.All;
        for (var i = 0; i < lights.Count; i++)
        {
            if (lights[i].Intensity <= 0) continue;
            var entry = (Distance: Rank(lights[i], view), i);
            for (var slot = 0; slot < nearest.Length; slot++)
                if (entry.Distance < nearest[slot].Distance) (nearest[slot], entry) = (entry, nearest[slot]);
        }

        Span<Vector4> packed = stackalloc Vector4[Values.Length];
        packed.Clear();
        for (var slot = 0; slot < MaxLights && nearest[slot].Index >= 0; slot++)
        {
            var light = lights[nearest[slot].Index];
            _chosen.Add(light);
            var fade = Maths.SmoothStep((nearest[MaxLights].Distance - nearest[slot].Distance) / FadeMetres);
            var position = new Vector4(light.Transform.Position, 1 / MathF.Max(light.Range * light.Range, 0.01f));
            Vector4 color = light.Color * (light.Intensity * fade);
            for (var i = 0; i < 4; i++) packed[i][slot] = position[i];
            for (var i = 0; i < 3; i++) packed[4 + i][slot] = color[i];
        }
        for (var i = 0; i < packed.Length; i++) values.Set(Values[i], packed[i]);
    }

    /// <summary>Distance from the eye to the lit sphere. Lights behind the player count as further away, gradually.</summary>
    static float Rank(PointLight light, in ViewPoint view)
    {
        var offset = light.Transform.Position - view.Eye.Position;
        var behind = MathF.Max(-Vector3.Dot(offset, view.Eye.Forward), 0);
        return offset.Length() - light.Range + 2 * behind;
    }
}
