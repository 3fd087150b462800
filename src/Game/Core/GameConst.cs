namespace Game;

/// <summary>Constants for combat, floors and navigation.</summary>
public static partial class GameConst
{
    public enum FloorMaterial { Stone }

    /// <summary>The value is movement type × 100 + attack type.</summary>
    public enum MobType
    {
        StationaryShootNormal = 0, StationaryShootFast, StationaryShootLarge, StationaryMelee,
        WalkShootNormal = 100, WalkShootFast, WalkShootLarge, WalkMelee,
        DriveShootNormal = 200, DriveShootFast, DriveShootLarge, DriveMelee,
        FlyShootNormal = 300, FlyShootFast, FlyShootLarge, FlyMelee,
    }

    public const FloorMaterial DefaultFloorMaterial = FloorMaterial.Stone;

    /// <summary>Agent type IDs that navigation meshes are built for.</summary>
    public const int PartnerNavMeshAgentID = 0;
    public const int FlyingMobNavMeshAgentID = -334000983;
}
