namespace Game;

/// <summary>An elemental bullet: it sits in a hand until it is shot.</summary>
public sealed class Spirit : Component
{
    public enum SpiritType { Fire, Earth, Wind }

    [Flags]
    public enum SpiritTypeFlags { Fire = 1, Earth = 2, Wind = 4 }

    public SpiritType _Type;

    bool _isCharged;

    public SpiritType Type => _Type;
    public bool IsLevelUp { get; set; }

    public void Charge() => _isCharged = true;
    public bool IsCharge() => _isCharged;
    public void LevelUp() => IsLevelUp = true;
    public void Shoot(Vector3 dir, float speed) => Destroy();
    public void Disperse() => Destroy();
}
