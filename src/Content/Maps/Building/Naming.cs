namespace Content;

public static class Naming
{
    /// <summary>Names a piece, so that a walkthrough can tell it from others of its kind.</summary>
    public static SceneObject Named(this SceneObject piece, string name)
    {
        piece.Name = name;
        return piece;
    }
}
