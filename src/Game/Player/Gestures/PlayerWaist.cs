namespace Game;

/// <summary>Where the player's belt is.</summary>
public sealed class PlayerWaist : Component
{
    public void Sync(bool syncPos, bool syncRot) { }
}
