namespace Engine;

/// <summary>Chooses a frame's point lights and packs them into shader values, one light in each vector component.</summary>
static class LightSelection
{
    const int MaxLights = 4;
    const float MaxDistanceMetres = 45;

    /// <summary>A light fades over this distance before another replaces it, so that it does not pop.</summary>
    const float FadeMetres = 3;

    static readonly int Positions = ShaderValue.Id("LightPositions"), Colors = ShaderValue.Id("LightColors");

    /// <summary>Returns whether any light is in view.</summary>
    public static bool Write(ValueStore values, in ViewPoint view)
    {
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

        Matrix4x4 positions = default, colors = default;
        for (var slot = 0; slot < MaxLights && nearest[slot].Index >= 0; slot++)
        {
            var light = lights[nearest[slot].Index];
            var fade = Maths.SmoothStep((nearest[MaxLights].Distance - nearest[slot].Distance) / FadeMetres);
            var position = new Vector4(light.Transform.Position, 1 / MathF.Max(light.Range * light.Range, 0.01f));
            Vector4 color = light.Color * (light.Intensity * fade);
            for (var row = 0; row < 4; row++)
            {
                positions[row, slot] = position[row];
                colors[row, slot] = color[row];
            }
        }
        values.Set(Positions, positions);
        values.Set(Colors, colors);
        return nearest[0].Index >= 0;
    }

    /// <summary>Distance from the eye to the lit sphere. Lights behind the player count as further away, gradually.</summary>
    static float Rank(PointLight light, in ViewPoint view)
    {
        var offset = light.Transform.Position - view.Eye.Position;
        var behind = MathF.Max(-Vector3.Dot(offset, view.Eye.Forward), 0);
        return offset.Length() - light.Range + 2 * behind;
    }
}
