namespace Game;

/// <summary>Room for what floats before the player's eyes.</summary>
static class BeforeTheEyes
{
    const float PartnerDistance = 0.2f, SmallestScale = 0.2f;

    /// <summary>Comes nearer and becomes smaller, so that it isn't lost behind the partner's face.</summary>
    public static (float Distance, float Scale) Fit(Transform eyes, float distance)
    {
        if (!Partner.IsExists || Partner.Instance.NeckTransform is not { } neck) return (distance, 1);
        var room = MathF.Max(0, Vector3.Distance(eyes.Position, neck.Position) - PartnerDistance);
        return room < distance ? (room, MathF.Max(SmallestScale, room / distance)) : (distance, 1);
    }
}
