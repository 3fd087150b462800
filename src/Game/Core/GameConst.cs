namespace Game;

/// <summary>Constants for combat, floors and navigation.</summary>
public static partial class GameConst
{
    public enum FloorMaterial { Stone }

    public const FloorMaterial DefaultFloorMaterial = FloorMaterial.Stone;

    /// <summary>Agent type IDs that navigation meshes are built for.</summary>
    public const int PartnerNavMeshAgentID = 0;
    public const int FlyingMobNavMeshAgentID = -334000983;
}
