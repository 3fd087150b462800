namespace Game;

/// <summary>A map's entry points and the services that belong to it alone.</summary>
public sealed class MapSettings : Component
{
    /// <summary>Without a place of their own the fetters lie in front of the partner.</summary>
    public Transform? PlayerEntryPoint, PartnerEntryPoint, FettersEntryPoint;
    public EventSpotManager? EventSpotManager;
    public SpiritPoolManager? SpiritPoolManager;
    public SpawnObjectManager? SpawnObjectManager;
    public ChargerPoolManager? ChargerPoolManager;
    public EnemyBulletManager? EnemyBulletManager;
    public BarrierPoolManager? BarrierPoolManager;
    public MobPoolManager? MobPoolManager;
    public MobFlavorListener? MobFlavorListener;
    public ShaderVariantPrewarmCamera? ShaderVariantPrewarmCamera;
    public TimelineInitializer? TimelineInitializer;

    /// <summary>Switched off when the map is left.</summary>
    public SceneObject[] _LightObjects = [];
}
