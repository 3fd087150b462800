/*
 * Keeps one convex shape and its box in at most one broad-phase tree, so Bounds must be current
 * before SetTree runs.
 */
namespace Engine;

/// <summary>One convex piece of a collider.</summary>
sealed class ColliderPart(Collider owner)
{
    public readonly Collider Owner = owner;
    public Shape Shape;
    public Bounds Bounds;

    AabbTree<ColliderPart>? _tree;
    int _leaf;

    public void SetTree(AabbTree<ColliderPart>? tree)
    {
        if (_tree == tree)
        {
            // Same tree: only the box can have changed.
            tree?.Move(_leaf, Bounds);
            return;
        }
        _tree?.Remove(_leaf);
        _tree = tree;
        if (tree != null) _leaf = tree.Add(this, Bounds);
    }
}
