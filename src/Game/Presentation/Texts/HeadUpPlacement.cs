namespace Game;

/// <summary>Placement of UI that floats in front of the player's eyes.</summary>
static class HeadUpPlacement
{
    const float PartnerMarginMetres = 0.2f;
    const float MinScale = 0.2f;

    /// <summary>Moves the UI closer and scales it down, so that the partner's face doesn't hide it.</summary>
    public static (float Distance, float Scale) Fit(Transform eyes, float distance)
    {
        if (Partner.Instance.NeckTransform is not { } neck) return (distance, 1);
        var clearance = MathF.Max(0, Vector3.Distance(eyes.Position, neck.Position) - PartnerMarginMetres);
        return clearance < distance ? (clearance, MathF.Max(MinScale, clearance / distance)) : (distance, 1);
    }
}
