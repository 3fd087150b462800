namespace Game;

/// <summary>Names and numbers of fights and floors.</summary>
public static partial class GameConst
{
    public enum FloorMaterial { Stone }

    /// <summary>How a mob moves, times 100, plus how it attacks.</summary>
    public enum MobType
    {
        StationaryShootNormal = 0, StationaryShootFast, StationaryShootLarge, StationaryMelee,
        WalkShootNormal = 100, WalkShootFast, WalkShootLarge, WalkMelee,
        DriveShootNormal = 200, DriveShootFast, DriveShootLarge, DriveMelee,
        FlyShootNormal = 300, FlyShootFast, FlyShootLarge, FlyMelee,
    }

    public const FloorMaterial DefaultFloorMaterial = FloorMaterial.Stone;

    /// <summary>The kinds of agents that the navigation meshes are built for.</summary>
    public const int PartnerNavMeshAgentID = 0, FlyingMobNavMeshAgentID = -334000983;
}
