namespace Game;

/// <summary>A map's entry points and the services that belong to it alone.</summary>
public sealed class MapSettings : Component
{
    public Transform? PlayerEntryPoint, PartnerEntryPoint, FettersEntryPoint;
    public ShaderVariantPrewarmCamera? ShaderVariantPrewarmCamera;
    public TimelineInitializer? TimelineInitializer;

    /// <summary>Switched off when the map is left.</summary>
    public SceneObject[] _LightObjects = [];
}
