/*
 * Stores items with their boxes in a binary tree held in one array, so that an overlap or sweep
 * query can skip whole branches whose box it misses. Leaves carry an item; inner nodes carry two
 * children and the union of their boxes. Add returns an array index that serves as the handle for
 * Move and Remove. Insert and Detach relink nodes, then Refit restores the boxes up to the root,
 * and both Find methods walk the links through Next.
 */
namespace Engine;

/// <summary>A dynamic AABB tree for broad-phase queries. Leaf boxes are enlarged by a margin, so small moves need no reinsertion.</summary>
sealed class AabbTree<T> where T : class
{
    const float MarginMetres = 0.1f;
    const int None = -1;

    struct Node
    {
        public Bounds Box;
        public int Parent, Left, Right;
        public T? Item;
    }

    Node[] _nodes = new Node[64];
    /// <summary>
    /// _count is the number of slots handed out so far, freed ones included. _free heads a chain of
    /// freed slots linked through Parent.
    /// </summary>
    int _count, _root = None, _free = None;

    public int Add(T item, in Bounds box)
    {
        var leaf = AllocateNode();
        _nodes[leaf] = new Node { Item = item, Box = box.Expanded(MarginMetres), Left = None, Right = None, Parent = None };
        Insert(leaf);
        return leaf;
    }

    public void Move(int leaf, in Bounds box)
    {
        ref var node = ref _nodes[leaf];
        // A box still within the enlarged one changes nothing, even if it has shrunk. Otherwise
        // the leaf is relinked under the same index, so the handle stays valid.
        if (node.Box.With(box) == node.Box) return;
        Detach(leaf);
        _nodes[leaf].Box = box.Expanded(MarginMetres);
        Insert(leaf);
    }

    public void Remove(int leaf)
    {
        Detach(leaf);
        FreeNode(leaf);
    }

    public void Find(in Bounds box, List<T> found)
    {
        for (var at = _root; at != None;)
        {
            ref var node = ref _nodes[at];
            var inside = node.Box.Overlaps(box);
            if (inside && node.Item != null) found.Add(node.Item);
            at = Next(at, inside);
        }
    }

    /// <summary>Finds the items whose boxes are hit by a box swept along a displacement (slab test).</summary>
    public void Find(Vector3 from, Vector3 displacement, Vector3 halfSize, List<T> found)
    {
        // A huge number in place of infinity keeps the products from becoming NaN.
        var inverse = new Vector3(Invert(displacement.X), Invert(displacement.Y), Invert(displacement.Z));
        for (var at = _root; at != None;)
        {
            ref var node = ref _nodes[at];
            // Entry and exit per axis, as fractions of the displacement: from x = 0 moving 10 with
            // half size 0.5, a box from 4 to 6 gives 0.35 and 0.65. It is a hit if the latest
            // entry does not come after the earliest exit, within 0 to 1.
            Vector3 a = (node.Box.Min - halfSize - from) * inverse, b = (node.Box.Max + halfSize - from) * inverse;
            Vector3 enter = Vector3.Min(a, b), leave = Vector3.Max(a, b);
            var first = MathF.Max(MathF.Max(enter.X, enter.Y), MathF.Max(enter.Z, 0));
            var last = MathF.Min(MathF.Min(leave.X, leave.Y), MathF.Min(leave.Z, 1));
            if (first <= last && node.Item != null) found.Add(node.Item);
            at = Next(at, first <= last);
        }

        static float Invert(float v) => MathF.Abs(v) > 1e-15f ? 1 / v : 1e15f;
    }

    /// <summary>The next node in a stackless depth-first traversal, optionally skipping this node's children.</summary>
    int Next(int at, bool descend)
    {
        if (descend && _nodes[at].Item == null) return _nodes[at].Left;
        // Climbs out of finished right branches until it stands on a left child, whose sibling
        // comes next. Reaching the root ends the walk.
        while (at != _root)
        {
            ref var parent = ref _nodes[_nodes[at].Parent];
            if (parent.Left == at) return parent.Right;
            at = _nodes[at].Parent;
        }
        return None;
    }

    void Insert(int leaf)
    {
        if (_root == None)
        {
            _root = leaf;
            return;
        }
        var box = _nodes[leaf].Box;
        var at = _root;
        while (_nodes[at].Item == null)
        {
            ref var node = ref _nodes[at];
            var here = HalfSurfaceArea(node.Box.With(box));
            var growth = here - HalfSurfaceArea(node.Box);
            // Stopping here costs the area of a new parent, descending costs this node's growth
            // plus the child's cost. If the area grows from 10 to 12 and the children cost 3 and
            // 8, that is 5 and 10 against 12, so the search goes left.
            float left = growth + Cost(node.Left), right = growth + Cost(node.Right);
            if (here < left && here < right) break;
            at = left <= right ? node.Left : node.Right;
        }

        // Allocating may replace the array, so no ref into _nodes may be held across this call.
        var parent = AllocateNode();
        var above = _nodes[at].Parent;
        _nodes[parent] = new Node { Left = at, Right = leaf, Parent = above };
        _nodes[at].Parent = _nodes[leaf].Parent = parent;
        Replace(above, at, parent);
        Refit(parent);

        float Cost(int child)
        {
            ref var node = ref _nodes[child];
            // A leaf child would need a new parent around both boxes, so the full area counts; an
            // inner child counts only its growth.
            return HalfSurfaceArea(node.Box.With(box)) - (node.Item == null ? HalfSurfaceArea(node.Box) : 0);
        }
    }

    void Detach(int leaf)
    {
        if (leaf == _root)
        {
            _root = None;
            return;
        }
        var parent = _nodes[leaf].Parent;
        var above = _nodes[parent].Parent;
        var other = _nodes[parent].Left == leaf ? _nodes[parent].Right : _nodes[parent].Left;
        _nodes[other].Parent = above;
        Replace(above, parent, other);
        FreeNode(parent);
        Refit(above);
    }

    void Replace(int above, int child, int replacement)
    {
        if (above == None) _root = replacement;
        else if (_nodes[above].Left == child) _nodes[above].Left = replacement;
        else _nodes[above].Right = replacement;
    }

    void Refit(int at)
    {
        for (; at != None; at = _nodes[at].Parent)
        {
            ref var node = ref _nodes[at];
            node.Box = _nodes[node.Left].Box.With(_nodes[node.Right].Box);
        }
    }

    int AllocateNode()
    {
        if (_free == None)
        {
            if (_count == _nodes.Length) Array.Resize(ref _nodes, _count * 2);
            return _count++;
        }
        var node = _free;
        _free = _nodes[node].Parent;
        return node;
    }

    void FreeNode(int node)
    {
        // Overwriting the slot also drops the reference to the item, so the tree does not keep it
        // alive.
        _nodes[node] = new Node { Parent = _free };
        _free = node;
    }

    static float HalfSurfaceArea(in Bounds box)
    {
        var size = box.Size;
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }
}
