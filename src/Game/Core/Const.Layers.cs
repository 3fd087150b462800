namespace Game;

public static partial class Const
{
    public static int LayerDefault => Layers.IndexOf("Default");
    public static int LayerPointable => Layers.IndexOf("Pointable");
    public static int LayerChargerLv2 => Layers.IndexOf("ChargerLv2");
    public static int LayerPlayer => Layers.IndexOf("Player");
    public static int LayerPlayerCamera => Layers.IndexOf("PlayerCamera");
    public static int LayerPlayerDiveInControl => Layers.IndexOf("PlayerDiveInControl");
    public static int LayerPlayerMoveable => Layers.IndexOf("PlayerMoveable");
    public static int LayerPartner => Layers.IndexOf("Partner");
    public static int LayerFetters => Layers.IndexOf("Fetters");
    public static int LayerSpirit => Layers.IndexOf("Spirit");
    public static int LayerSpiritObject => Layers.IndexOf("SpiritObject");
    public static int LayerBoss => Layers.IndexOf("Boss");
    public static int LayerPartnerHitTrigger => Layers.IndexOf("PartnerHitTrigger");
    public static int LayerUI => Layers.IndexOf("UI");
    public static int LayerEventSpotSnap => Layers.IndexOf("EventSpotSnap");
    public static int LayerBossBullet => Layers.IndexOf("BossBullet");
    public static int LayerPointableBullet => Layers.IndexOf("PointableBullet");
    public static int LayerShieldGimmick => Layers.IndexOf("ShieldGimmick");
    public static int LayerBossGimmick => Layers.IndexOf("BossGimmick");
    public static int LayerMob => Layers.IndexOf("Mob");
    public static int LayerEnemyAttack => Layers.IndexOf("EnemyAttack");

    public const string TagStun = "Stun";
    public const string TagBulletUnhittable = "BulletUnhittable";
    public const string TagBossKirinMagnetNoCollision = "BossKirinMagnetNoCollision";
    public const string TagPointable = "Pointable";
    public const string TagPointerBlocker = "PointerBlocker";
    public const string TagGrabbableRotateWall = "GrabbableRotateWall";
    public const string TagGround = "Ground";
    public const string TagShieldWall = "ShieldWall";
}
