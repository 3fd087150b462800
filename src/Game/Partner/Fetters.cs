namespace Game;

/// <summary>The weight that the partner is chained to. The player carries it with the magnet, and her on it.</summary>
public sealed class Fetters : Component
{
    public enum ChainSoundType { Normal, Event }

    public Body? Rigidbody;
    public IReadOnlyList<Body> Chains = [];

    /// <summary>They have come to lie on a place made for them.</summary>
    public bool StayOnFitLocator { get; private set; }
    public bool IsMountedPartner { get; private set; }
    public bool IsPointable { get; private set; } = true;
    public ChainSoundType ChainSound { get; private set; }

    /// <summary>Brings the chain back to them.</summary>
    public void ResetChains()
    {
        foreach (var link in Chains) link.Transform.Pose = Transform.Pose;
    }

    public void DisablePointable(bool blackMode) => IsPointable = false;
    public void EnablePointable(bool blackMode) => IsPointable = true;
    public void ChangeChainSoundSetting(ChainSoundType type) => ChainSound = type;

    public void SetVisible(bool visible)
    {
        foreach (var renderer in Object.GetAll<Renderer>()) renderer.ForcedOff = !visible;
    }

    /// <summary>Asks her to sit on them; none when she can't.</summary>
    public PartnerCommandChain? RequestMountCommand(string ownerName, bool acceptPhysics, Transform? lookAtTarget, Action? onMounted) => null;

    /// <summary>Lets something draw her towards it; none when she can't be drawn.</summary>
    public PartnerCommandChain? RequestAbsorptionCommand(string ownerName, Action? onAbsorbed, Action? onCancelled,
        Transform target, float radius, float speed, float grabbedSpeed) => null;
}
