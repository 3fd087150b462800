namespace Game;

/// <summary>Moves its object to the player's eye height whenever it is enabled.</summary>
public sealed class PositionToEyeLevel : Component
{
    /// <summary>Metres above the eyes.</summary>
    public float _OffsetY;

    protected override void OnEnable()
    {
        if (Player.Instance.FaceTransform is { } face)
            Transform.Position = Transform.Position with { Y = face.Position.Y + _OffsetY };
    }
}
