namespace Game;

/// <summary>Tells footsteps what a floor is made of.</summary>
public sealed class FloorProperty : Component
{
    public GameConst.FloorMaterial _FloorMaterial = GameConst.DefaultFloorMaterial;

    public GameConst.FloorMaterial FloorMaterial => _FloorMaterial;
}
