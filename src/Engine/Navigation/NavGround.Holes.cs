/*
 * Cuts round holes out of a finished navigation mesh and undoes them again without rebuilding it.
 * When the wanted holes differ from those last cut, Mend first restores the whole mesh, then the
 * polygons under each hole's eight-sided rim are clipped, and ConnectLoose runs once after the
 * last hole. Clipping gives new pieces no neighbours and only lists them in _loose, so the links
 * are incomplete until that final step. What a cut creates is appended behind the whole mesh, so
 * Mend can drop it by shortening the lists. The steps share scratch lists held in fields, so cuts
 * on one instance must not overlap.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A round piece that is cut out of the mesh.</summary>
readonly record struct NavHole(Vector3 Position, float Radius, float Height);

/// <summary>Holes are cut into the polygons where they lie, and those polygons are put back before the next cut.</summary>
sealed partial class NavGround
{
    const int RimSides = 8;

    /// <summary>
    /// Polygons and vertices from these indexes on belong to cuts. Those below them must survive a
    /// cut, so a polygon there is copied with Keep before it changes.
    /// </summary>
    readonly int _wholePolygons, _wholeVertices;
    readonly List<Cutout> _cutouts = [];

    /// <summary>Polygons that a cut has changed, as they were before.</summary>
    readonly List<(int Index, NavPolygon Before)> _changed = [];

    /// <summary>Polygons whose neighbours have to be found again.</summary>
    readonly List<int> _loose = [];
    /// <summary>
    /// Polygon objects for reuse. They still hold their old contents, so whoever pops one has to
    /// clear or overwrite it.
    /// </summary>
    readonly Stack<NavPolygon> _spare = new();
    readonly Dictionary<(int From, int To), int> _looseSides = [];
    readonly List<int> _rest = [], _inside = [];
    readonly Vector2[] _rim = new Vector2[RimSides];

    /// <summary>Vertices of this cut on or in the polygon that is being worked on.</summary>
    readonly List<int> _near = [];

    /// <summary>A hole as it was cut. Between two heights it is the same one, so a slab may slide upwards for free.</summary>
    struct Cutout(NavHole hole)
    {
        float _lowest = float.NegativeInfinity, _highest = float.PositiveInfinity;

        /// <summary>
        /// Height is compared by range only; the copy takes this hole's height so that record
        /// equality tests just the other values.
        /// </summary>
        public readonly bool Serves(in NavHole other) =>
            other.Position.Y > _lowest && other.Position.Y <= _highest && other with { Position = other.Position with { Y = hole.Position.Y } } == hole;

        /// <summary>Whether the hole reaches ground of that height, which then bounds how far it may rise or sink.</summary>
        public bool Reaches(float ground, float stepHeight) => IsUnder(ground + stepHeight) && !IsUnder(ground - hole.Height);

        /// <summary>
        /// Each answer narrows the range of hole heights for which all answers so far stay the
        /// same. With ground at 0, a step height of 0.4 and a hole of height 1 at Y 0.2, Reaches
        /// asks about 0.4 (under) and -1 (not under), so the cutout serves any Y above -1 and up to
        /// 0.4.
        /// </summary>
        bool IsUnder(float height)
        {
            var isUnder = hole.Position.Y <= height;
            if (isUnder) _highest = MathF.Min(_highest, height);
            else _lowest = MathF.Max(_lowest, height);
            return isUnder;
        }
    }

    public void Cut(List<NavHole> holes)
    {
        if (AreCut(holes)) return;

        Mend();
        _cutouts.Clear();
        foreach (var hole in holes) _cutouts.Add(Cut(hole));
        ConnectLoose();
        _islandAreas = 0;
    }

    /// <summary>
    /// Holes are compared by position in the list, so the same holes in another order are cut anew.
    /// </summary>
    bool AreCut(List<NavHole> holes)
    {
        if (holes.Count != _cutouts.Count) return false;
        for (var i = 0; i < holes.Count; i++)
            if (!_cutouts[i].Serves(holes[i])) return false;
        return true;
    }

    void Mend()
    {
        // Restoring by index works because a cut empties a whole polygon but leaves it in its
        // place.
        foreach (var (index, before) in _changed)
        {
            _polygons[index].CopyFrom(before);
            _spare.Push(before);
        }
        _changed.Clear();
        for (var i = _wholePolygons; i < _polygons.Count; i++) _spare.Push(_polygons[i]);
        _polygons.RemoveRange(_wholePolygons, _polygons.Count - _wholePolygons);
        _vertices.RemoveRange(_wholeVertices, _vertices.Count - _wholeVertices);
        // _bends has one entry per vertex, so both lists must shrink and grow together.
        _bends.RemoveRange(_wholeVertices, _bends.Count - _wholeVertices);
    }

    Cutout Cut(in NavHole hole)
    {
        var cutout = new Cutout(hole);
        var center = new Vector2(hole.Position.X, hole.Position.Z);
        // The flat sides keep the full distance.
        var reach = (hole.Radius + Type.Radius) / MathF.Cos(MathF.PI / RimSides);
        for (var i = 0; i < RimSides; i++)
        {
            // The half step turns flat sides towards the axes, and the corners run so that the
            // inside is to the left of each side. With radii of 0.5 and 0.25 the corners lie 0.75
            // / cos 22.5° = 0.81 from the centre and the flat sides 0.75.
            var (sin, cos) = MathF.SinCos((i + 0.5f) * 2 * MathF.PI / RimSides);
            _rim[i] = center + new Vector2(cos, sin) * reach;
        }
        // The count is taken before cutting: pieces of earlier holes are visited, but those this
        // hole adds already lie outside its rim.
        var count = _polygons.Count;
        for (var i = 0; i < count; i++)
        {
            var polygon = _polygons[i];
            if (center.X + reach < polygon.Min.X || center.X - reach > polygon.Max.X || center.Y + reach < polygon.Min.Z || center.Y - reach > polygon.Max.Z) continue;
            if (polygon.Vertices.Count == 0 || !IsUnderRim(polygon)) continue;
            // The height is tested last because the test narrows the cutout's range, which
            // polygons elsewhere should not do.
            if (cutout.Reaches(Rise(Clamp(center, polygon), polygon).Y, Type.StepHeight)) Cut(i);
        }
        return cutout;
    }

    /// <summary>
    /// Two convex shapes are apart if a side of either has the whole other shape on its outer side.
    /// Overlap of less than Touch counts as apart.
    /// </summary>
    bool IsUnderRim(NavPolygon polygon)
    {
        for (var side = 0; side < polygon.Vertices.Count; side++)
        {
            Vector2 a = Flat(polygon.Vertices[side]), b = Flat(polygon.Vertices[polygon.After(side)]);
            var apart = true;
            foreach (var point in _rim) apart &= Left(a, b, point) < Touch;
            if (apart) return false;
        }
        for (var i = 0; i < RimSides; i++)
        {
            var apart = true;
            foreach (var vertex in polygon.Vertices) apart &= Left(_rim[i], _rim[(i + 1) % RimSides], Flat(vertex)) < Touch;
            if (apart) return false;
        }
        return true;
    }

    /// <summary>How far a point lies to the left of a line.</summary>
    static float Left(Vector2 a, Vector2 b, Vector2 point) => Cross(b - a, point - a) / Vector2.Distance(a, b);

    /// <summary>Puts the pieces of a polygon that lie outside the rim in its place, one for each side of the rim.</summary>
    void Cut(int index)
    {
        var polygon = _polygons[index];
        if (index < _wholePolygons) Keep(index);
        FindNear(polygon);

        _rest.Clear();
        _rest.AddRange(polygon.Vertices);
        // Each rim side splits off what lies outside it as a convex piece and passes the remainder
        // to the next side. What is left after the last side is the hole and is dropped. A large
        // polygon around the whole rim gives eight pieces, one entirely inside gives none.
        for (var i = 0; i < RimSides && _rest.Count > 0; i++)
        {
            Vector2 a = _rim[i], b = _rim[(i + 1) % RimSides];
            var piece = _spare.Count > 0 ? _spare.Pop() : new NavPolygon();
            piece.Region = polygon.Region;
            piece.Area = polygon.Area;
            piece.Vertices.Clear();
            piece.Neighbours.Clear();
            _inside.Clear();

            bool anyOutside = false, anyInside = false;
            var last = _rest[^1];
            var lastLeft = Left(a, b, Flat(last));
            foreach (var vertex in _rest)
            {
                var left = Left(a, b, Flat(vertex));
                // Only a clear change of side makes a new vertex; a corner within Touch of the
                // line goes to both parts instead. With distances 0.3 and -0.1 the crossing lies
                // at 0.3 / 0.4 = 0.75 of the way.
                if ((left > Touch && lastLeft < -Touch) || (left < -Touch && lastLeft > Touch))
                {
                    var crossing = VertexBetween(last, vertex, lastLeft / (lastLeft - left), polygon);
                    Append(piece.Vertices, crossing);
                    Append(_inside, crossing);
                }
                if (left <= Touch) Append(piece.Vertices, vertex);
                if (left >= -Touch) Append(_inside, vertex);
                anyOutside |= left < -Touch;
                anyInside |= left > Touch;
                last = vertex;
                lastLeft = left;
            }
            // Nothing usable lies outside this side, so _rest goes on unchanged.
            if (!anyOutside || piece.Vertices.Count < 3)
            {
                _spare.Push(piece);
                continue;
            }
            piece.FindBounds(_vertices);
            _loose.Add(_polygons.Count);
            _polygons.Add(piece);
            _rest.Clear();
            if (anyInside) _rest.AddRange(_inside);
        }
        // An empty vertex list marks the polygon as cut away; removing it would shift the indexes
        // that neighbours refer to.
        polygon.Vertices.Clear();
        polygon.Neighbours.Clear();
    }

    /// <summary>Corners that nearly touch share a vertex, which counts once.</summary>
    static void Append(List<int> vertices, int vertex)
    {
        if (!vertices.Contains(vertex)) vertices.Add(vertex);
    }

    /// <summary>Remembers a polygon of the whole mesh before it changes.</summary>
    void Keep(int index)
    {
        foreach (var (known, _) in _changed)
            if (known == index) return;
        var before = _spare.Count > 0 ? _spare.Pop() : new NavPolygon();
        before.CopyFrom(_polygons[index]);
        _changed.Add((index, before));
    }

    int VertexBetween(int from, int to, float t, NavPolygon polygon)
    {
        var flat = Vector2.Lerp(Flat(from), Flat(to), t);
        // Reusing a vertex gives polygons on both sides of an edge the same index there, which
        // ConnectLoose needs to match their sides.
        foreach (var known in _near)
            if (Vector2.DistanceSquared(Flat(known), flat) < Touch * Touch && IsLevel(known, polygon)) return known;
        _near.Add(_vertices.Count);
        _vertices.Add(Rise(flat, polygon));
        _bends.Add(true);
        return _vertices.Count - 1;
    }

    void FindNear(NavPolygon polygon)
    {
        _near.Clear();
        // The span is valid only while no vertex is added to the list.
        var cut = CollectionsMarshal.AsSpan(_vertices)[_wholeVertices..];
        Vector3 min = polygon.Min - new Vector3(Touch), max = polygon.Max + new Vector3(Touch);
        for (var i = 0; i < cut.Length; i++)
            if (cut[i].X >= min.X && cut[i].X <= max.X && cut[i].Z >= min.Z && cut[i].Z <= max.Z) _near.Add(_wholeVertices + i);
    }

    /// <summary>Whether a vertex lies on the storey of a polygon.</summary>
    bool IsLevel(int vertex, NavPolygon polygon) => MathF.Abs(_vertices[vertex].Y - Rise(Flat(vertex), polygon).Y) < Type.Height / 2;

    void ConnectLoose()
    {
        // The whole polygons around a cut one lose it as a neighbour and gain its pieces.
        for (var i = _changed.Count - 1; i >= 0; i--)
            foreach (var neighbour in _changed[i].Before.Neighbours)
                if (neighbour != NavPolygon.Wall && _polygons[neighbour].Vertices.Count > 0 && !_loose.Contains(neighbour))
                {
                    // Keep appends to _changed; the loop counts down from the old end and so does
                    // not visit the new entries.
                    Keep(neighbour);
                    _loose.Add(neighbour);
                }

        _looseSides.Clear();
        foreach (var index in _loose)
        {
            var polygon = _polygons[index];
            FindNear(polygon);
            for (var side = 0; side < polygon.Vertices.Count; side++)
            {
                // A piece gets one entry per side as the loop reaches it, while a whole polygon
                // already has its entries.
                if (index >= _wholePolygons) polygon.Neighbours.Add(NavPolygon.Wall);
                while (NewVertexOn(polygon, side) is >= 0 and var vertex)
                {
                    // Splits the side where another polygon has a corner, since only sides with
                    // equal ends can match. The shortened side is tested again, and its other half
                    // gets its turn as the next side.
                    polygon.Vertices.Insert(side + 1, vertex);
                    if (index < _wholePolygons) polygon.Neighbours.Insert(side + 1, polygon.Neighbours[side]);
                }
                _looseSides[(polygon.Vertices[side], polygon.Vertices[polygon.After(side)])] = index;
            }
        }
        // This needs a second pass, because a side may match one of a polygon that comes later in
        // _loose.
        foreach (var index in _loose)
        {
            var polygon = _polygons[index];
            for (var side = 0; side < polygon.Vertices.Count; side++)
            {
                var neighbour = polygon.Neighbours[side];
                if (neighbour != NavPolygon.Wall && _polygons[neighbour].Vertices.Count > 0) continue;
                // A wall of the whole mesh stays a wall.
                if (neighbour == NavPolygon.Wall && index < _wholePolygons) continue;
                // Neighbours run along their common side in opposite directions, so side (12, 57)
                // looks for (57, 12). Without a match the side borders a hole or the mesh's edge.
                polygon.Neighbours[side] = _looseSides.GetValueOrDefault((polygon.Vertices[polygon.After(side)], polygon.Vertices[side]), NavPolygon.Wall);
            }
        }
        _loose.Clear();
    }

    /// <summary>A vertex of a cut that lies within a side, -1 when there is none.</summary>
    int NewVertexOn(NavPolygon polygon, int side)
    {
        // Relies on FindNear having filled _near for this same polygon.
        Vector2 a = Flat(polygon.Vertices[side]), line = Flat(polygon.Vertices[polygon.After(side)]) - a;
        var length = line.Length();
        line /= length;
        foreach (var i in _near)
        {
            if (polygon.Vertices.Contains(i)) continue;
            var way = Flat(i) - a;
            var along = Vector2.Dot(way, line);
            // Vertices within Touch of either end are left out, so a split makes no tiny sides.
            if (along <= Touch || along >= length - Touch || MathF.Abs(Cross(line, way)) > Touch / 10) continue;
            if (IsLevel(i, polygon)) return i;
        }
        return -1;
    }
}
