namespace Content;

/// <summary>
/// The shapes of the pieces that every chapter has. This class holds those of the first chapter, and each later one overrides them.
/// Only the look changes: a piece keeps its colliders, so a shape should fill about the same space.
/// </summary>
public class ChapterStyle
{
    /// <summary>A wall along x, 0.36 m thick.</summary>
    public virtual void AddWall(MeshBuilder m, Palette palette, float width, float height) => WallPiece.AddWall(m, palette, width, height);

    /// <summary>An open gateway whose posts are <paramref name="width"/> apart.</summary>
    public virtual void AddGate(MeshBuilder m, Palette palette, float width, float height) => GatePiece.AddGate(m, palette, width, height);

    /// <summary>The frame of a sliding door, with a wing on each side that hides the open leaf.</summary>
    public virtual void AddDoorway(MeshBuilder m, Palette palette, float width, float height) =>
        DoorPiece.AddDoorway(m, palette, width, height);

    /// <summary>The slab of a shutter: about 0.3 m thick, and the same from both sides.</summary>
    public virtual void AddShutter(MeshBuilder m, Palette palette, float width, float height) =>
        ShutterPiece.AddShutter(m, palette, width, height);

    public virtual void AddTree(MeshBuilder m, Palette palette, float height) => TreePiece.AddTree(m, palette, height);
    public virtual void AddLantern(MeshBuilder m, Palette palette, float height) => LanternPiece.AddLantern(m, palette, height);

    /// <summary>The top of a floor, at height 0.</summary>
    public virtual void AddPaving(MeshBuilder m, Palette palette, float width, float depth) =>
        Stonework.AddPaving(m, palette, width, depth, size: 1.1f);

    /// <summary>A building on a distant isle. <paramref name="variant"/> counts from 0 to 3.</summary>
    public virtual void AddLandmark(MeshBuilder m, Palette palette, float width, int variant) =>
        PagodaPiece.AddPagoda(m, palette, width, floors: 2 + variant);
}
