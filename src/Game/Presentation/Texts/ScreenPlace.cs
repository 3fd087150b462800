namespace Game;

/// <summary>
/// Where subtitles and key hints stand in a desktop player's view: at the lower edge, between the hands and above the marker for an
/// attacker behind. While something important is seen there, the upper edge takes its place, unless that is taken too.
/// </summary>
public static class ScreenPlace
{
    /// <summary>The outer edge of every plate, as a fraction of the way from the centre of the view to its edge.</summary>
    const float Edge = 0.85f;

    /// <summary>The area that a plate may cover, in the same unit: half its width, and its end towards the centre.</summary>
    const float HalfWidth = 0.65f, Inner = 0.62f;

    static readonly PerGame<int> EnemyLayers = new(() => Layers.Mask("Boss", "Mob"));

    /// <summary>Camera-space position for the centre of a plate, at a distance from the eyes.</summary>
    public static Vector3 Offset(float distance, float plateHeight)
    {
        var fromCentre = Edge * ViewEdge * distance - plateHeight / 2;
        return new Vector3(0, ScreenTexts.Instance.IsRaised ? fromCentre : -fromCentre, distance);
    }

    /// <summary>Whether a text at the upper or the lower edge would cover a part of that box.</summary>
    public static bool IsUnderText(Bounds box, bool isUpper)
    {
        const float NearMetres = 0.05f;
        if (box.IsEmpty || Camera.Main is not { } camera || camera.Transform.PointToLocal(box.Center).Z <= 0) return false;

        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        for (var corner = 0; corner < 8; corner++)
        {
            var local = camera.Transform.PointToLocal(box.Min + box.Size * new Vector3(corner & 1, corner >> 1 & 1, corner >> 2));
            var onScreen = new Vector2(local.X, isUpper ? local.Y : -local.Y) / (MathF.Max(local.Z, NearMetres) * ViewEdge);
            min = Vector2.Min(min, onScreen);
            max = Vector2.Max(max, onScreen);
        }
        return min.X < HalfWidth && max.X > -HalfWidth && min.Y < Edge && max.Y > Inner;
    }

    /// <summary>Whether a text at the upper edge would cover a boss or a mob.</summary>
    public static bool IsEnemyUnderUpperText()
    {
        const float MaxMetres = 60;
        if (Camera.Main?.Transform is not { } eyes) return false;
        for (var x = -1; x <= 1; x++)
        {
            var direction = eyes.DirectionToWorld(new Vector3(x * HalfWidth / 2, (Inner + Edge) / 2, 1 / ViewEdge).Normalized());
            if (Physics.Ray(eyes.Position, direction, out _, MaxMetres, EnemyLayers.Value)) return true;
        }
        return false;
    }

    /// <summary>Half the height of the view, one metre ahead.</summary>
    static float ViewEdge => MathF.Tan((Camera.Main?.FieldOfView ?? Camera.DefaultFieldOfView) / 2 * Maths.DegToRad);
}
