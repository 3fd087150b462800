namespace Game;

public static partial class Const
{
    public static int LayerDefault => Layers.Named("Default");
    public static int LayerPointable => Layers.Named("Pointable");
    public static int LayerChargerLv2 => Layers.Named("ChargerLv2");
    public static int LayerPlayer => Layers.Named("Player");
    public static int LayerPlayerCamera => Layers.Named("PlayerCamera");
    public static int LayerPlayerDiveInControl => Layers.Named("PlayerDiveInControl");
    public static int LayerPlayerMoveable => Layers.Named("PlayerMoveable");
    public static int LayerPartner => Layers.Named("Partner");
    public static int LayerFetters => Layers.Named("Fetters");
    public static int LayerSpirit => Layers.Named("Spirit");
    public static int LayerSpiritObject => Layers.Named("SpiritObject");
    public static int LayerBoss => Layers.Named("Boss");
    public static int LayerPartnerHitTrigger => Layers.Named("PartnerHitTrigger");
    public static int LayerUI => Layers.Named("UI");
    public static int LayerEventSpotSnap => Layers.Named("EventSpotSnap");
    public static int LayerBossBullet => Layers.Named("BossBullet");
    public static int LayerPointableBullet => Layers.Named("PointableBullet");
    public static int LayerShieldGimmick => Layers.Named("ShieldGimmick");
    public static int LayerBossGimmick => Layers.Named("BossGimmick");

    public const string TagStun = "Stun";
    public const string TagBulletUnhittable = "BulletUnhittable";
    public const string TagBossKirinMagnetNoCollision = "BossKirinMagnetNoCollision";
    public const string TagPointable = "Pointable";
    public const string TagPointerBlocker = "PointerBlocker";
    public const string TagGrabbableRotateWall = "GrabbableRotateWall";
    public const string TagGround = "Ground";
    public const string TagShieldWall = "ShieldWall";
}
