namespace Game;

/// <summary>A map's entry points and its per-map managers.</summary>
public sealed class MapSettings : Component
{
    /// <summary>Without their own entry point the fetters are placed in front of the partner.</summary>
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

    /// <summary>Gone once the map has woken: the viewer removes itself.</summary>
    public DebugEventViewerManager? _EventViewerManager;

    /// <summary>Deactivated when the map is exited.</summary>
    public SceneObject[] _LightObjects = [];
}
