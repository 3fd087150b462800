namespace Game;

/// <summary>
/// Where subtitles and key hints stand in a desktop player's view: at the lower edge, between the hands and above the marker for an
/// attacker behind. While something important is seen there, the upper edge takes its place.
/// </summary>
public static class ScreenPlace
{
    /// <summary>The outer edge of every plate, as a fraction of the way from the centre of the view to its edge.</summary>
    const float Edge = 0.85f;

    /// <summary>The area that a plate may cover at the lower edge, in the same unit: half its width, and its upper end.</summary>
    const float HalfWidth = 0.65f, Inner = 0.62f;

    /// <summary>Camera-space position for the centre of a plate, at a distance from the eyes.</summary>
    public static Vector3 Offset(float distance, float plateHeight)
    {
        var fromCentre = Edge * ViewEdge * distance - plateHeight / 2;
        return new Vector3(0, ScreenTexts.Instance.IsRaised ? fromCentre : -fromCentre, distance);
    }

    /// <summary>Whether a text at the lower edge would cover that point.</summary>
    public static bool IsUnderText(Vector3 point)
    {
        if (Camera.Main is not { } camera) return false;
        var local = camera.Transform.PointToLocal(point);
        if (local.Z <= 0) return false;
        var (x, y) = (local.X / (local.Z * ViewEdge), local.Y / (local.Z * ViewEdge));
        return MathF.Abs(x) < HalfWidth && y is < -Inner and > -Edge;
    }

    /// <summary>Half the height of the view, one metre ahead.</summary>
    static float ViewEdge => MathF.Tan((Camera.Main?.FieldOfView ?? Camera.DefaultFieldOfView) / 2 * Maths.DegToRad);
}
