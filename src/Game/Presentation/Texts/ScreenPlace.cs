namespace Game;

/// <summary>
/// Where subtitles and key hints stand in a desktop player's view: always at the lower edge, between the forearms. What the player looks
/// at, carries or is offered is higher up, so no text ever has to move.
/// </summary>
static class ScreenPlace
{
    /// <summary>The lower edge of every plate, as a fraction of the way from the centre of the view to its edge.</summary>
    const float Edge = 0.96f;

    /// <summary>Camera-space position for the centre of a plate, at a distance from the eyes.</summary>
    public static Vector3 Offset(float distance, float plateHeight)
    {
        var viewEdge = MathF.Tan((Camera.Main?.FieldOfView ?? Camera.DefaultFieldOfView) / 2 * Maths.DegToRad);
        return new Vector3(0, plateHeight / 2 - Edge * viewEdge * distance, distance);
    }
}
