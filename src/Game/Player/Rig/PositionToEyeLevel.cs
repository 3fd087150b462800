namespace Game;

/// <summary>Comes to the height of the player's eyes each time it is switched on.</summary>
public sealed class PositionToEyeLevel : Component
{
    /// <summary>Metres above them.</summary>
    public float _OffsetY;

    protected override void OnEnable()
    {
        if (Player.IsExists && Player.Instance.FaceTransform is { } face)
            Transform.Position = Transform.Position with { Y = face.Position.Y + _OffsetY };
    }
}
