/*
 * Cuts obstacle shapes out of a finished navigation mesh and undoes those cuts when the obstacles
 * change. A new list of holes is first compared with the cutouts of the last carve, and nothing
 * happens if they still match. Otherwise the backed-up polygons are restored, the holes clip the
 * polygons they overlap into convex pieces, and a final pass links the pieces to each other and to
 * intact neighbours. Original polygons and vertices stay at the front of their lists, so an index
 * comparison tells them from additions. A clipped polygon stays in its list without vertices,
 * which keeps the other indices valid.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The upright cylinder that an obstacle carves out of the mesh.</summary>
readonly record struct NavHole(Vector3 Position, float Radius, float Height);

/// <summary>Obstacle carving: polygons under a hole are clipped in place, and restored before the holes are carved again.</summary>
sealed partial class NavMeshData
{
    const int RimSides = 8;

    readonly int _originalPolygonCount, _originalVertexCount;
    readonly List<Cutout> _cutouts = [];

    /// <summary>Backups of the original polygons that carving has changed.</summary>
    readonly List<(int Index, NavPolygon Before)> _backups = [];

    /// <summary>Polygons whose neighbour links must be rebuilt.</summary>
    readonly List<int> _unlinked = [];
    readonly Stack<NavPolygon> _polygonPool = new();
    /// <summary>
    /// Maps a directed side to its polygon. Polygons share one winding, so the polygon across a
    /// side has the same two vertices in reverse order.
    /// </summary>
    readonly Dictionary<(int From, int To), int> _unlinkedSides = [];
    readonly List<int> _remainder = [], _inside = [];
    readonly Vector2[] _rim = new Vector2[RimSides];

    /// <summary>Vertices added by carving that lie within the bounds of the current polygon.</summary>
    readonly List<int> _nearbyVertices = [];

    /// <summary>
    /// A carved hole and the range of heights in which it gives the same result, so a rising door is not recarved every frame.
    /// </summary>
    struct Cutout(NavHole hole)
    {
        /// <summary>
        /// Until a height is tested the range is unbounded, so a hole that overlaps no polygon in
        /// XZ matches at any height.
        /// </summary>
        float _lowest = float.NegativeInfinity, _highest = float.PositiveInfinity;

        /// <summary>
        /// The lower bound is exclusive and the upper inclusive, mirroring the &lt;= in IsUnder.
        /// Apart from the height, the holes must be exactly equal.
        /// </summary>
        public readonly bool Matches(in NavHole other) =>
            other.Position.Y > _lowest && other.Position.Y <= _highest
            && other with { Position = other.Position with { Y = hole.Position.Y } } == hole;

        /// <summary>Whether the hole affects ground at this height. Narrows the valid height range as a side effect.</summary>
        public bool Reaches(float ground, float stepHeight) => IsUnder(ground + stepHeight) && !IsUnder(ground - hole.Height);

        /// <summary>
        /// Each test moves one bound to the height at which its answer would flip. With the hole at
        /// Y 0, ground 0, step height 0.4 and hole height 2, the tests at 0.4 and -2 leave the
        /// range (-2, 0.4].
        /// </summary>
        bool IsUnder(float height)
        {
            var isUnder = hole.Position.Y <= height;
            if (isUnder) _highest = MathF.Min(_highest, height);
            else _lowest = MathF.Max(_lowest, height);
            return isUnder;
        }
    }

    public void Carve(List<NavHole> holes)
    {
        if (AreCarved(holes)) return;

        Restore();
        _cutouts.Clear();
        foreach (var hole in holes) _cutouts.Add(Carve(hole));
        Relink();
        // No longer equal to the mask of the last labelling, so the next FindIslands for areas
        // present in the mesh floods again instead of returning early.
        _islandAreas = 0;
    }

    /// <summary>
    /// Compares by position in the list, so the same holes in another order are carved again.
    /// </summary>
    bool AreCarved(List<NavHole> holes)
    {
        if (holes.Count != _cutouts.Count) return false;
        for (var i = 0; i < holes.Count; i++)
            if (!_cutouts[i].Matches(holes[i])) return false;
        return true;
    }

    /// <summary>
    /// Originals are copied back before the lists are cut to their original lengths, because
    /// clipping and relinking may have left them empty or referring to added vertices and polygons.
    /// </summary>
    void Restore()
    {
        foreach (var (index, before) in _backups)
        {
            _polygons[index].CopyFrom(before);
            _polygonPool.Push(before);
        }
        _backups.Clear();
        for (var i = _originalPolygonCount; i < _polygons.Count; i++) _polygonPool.Push(_polygons[i]);
        _polygons.RemoveRange(_originalPolygonCount, _polygons.Count - _originalPolygonCount);
        _vertices.RemoveRange(_originalVertexCount, _vertices.Count - _originalVertexCount);
        _isTurningPoint.RemoveRange(_originalVertexCount, _isTurningPoint.Count - _originalVertexCount);
    }

    Cutout Carve(in NavHole hole)
    {
        var cutout = new Cutout(hole);
        var center = new Vector2(hole.Position.X, hole.Position.Z);
        // Circumscribed polygon: even the middle of each side keeps the full distance.
        var reach = (hole.Radius + Type.Radius) / MathF.Cos(MathF.PI / RimSides);
        for (var i = 0; i < RimSides; i++)
        {
            // The half step puts the first corner at 22.5° and makes four sides axis-aligned.
            // Corners run counter-clockwise in XZ, so the inside of the rim is on the left of each
            // side, as the clipping expects.
            var (sin, cos) = MathF.SinCos((i + 0.5f) * 2 * MathF.PI / RimSides);
            _rim[i] = center + new Vector2(cos, sin) * reach;
        }
        // The count is fixed first: pieces cut by this hole lie outside its rim and need no visit,
        // while pieces of earlier holes are below the count and can be clipped again.
        var count = _polygons.Count;
        for (var i = 0; i < count; i++)
        {
            var polygon = _polygons[i];
            if (center.X + reach < polygon.Min.X || center.X - reach > polygon.Max.X) continue;
            if (center.Y + reach < polygon.Min.Z || center.Y - reach > polygon.Max.Z) continue;
            if (polygon.Vertices.Count == 0 || !OverlapsRim(polygon)) continue;
            // Reaches also narrows the cutout's height range, so it must run for each overlapping
            // polygon before the cutout is returned and stored.
            if (cutout.Reaches(OnGround(ClosestPointXZ(center, polygon), polygon).Y, Type.StepHeight)) Carve(i);
        }
        return cutout;
    }

    /// <summary>
    /// Separating axis test for two convex shapes: they are apart if one side of either has the
    /// whole other shape on its right. Overlaps thinner than the epsilon count as apart, so
    /// polygons that merely touch the rim are not clipped.
    /// </summary>
    bool OverlapsRim(NavPolygon polygon)
    {
        for (var side = 0; side < polygon.Vertices.Count; side++)
        {
            Vector2 a = VertexXZ(polygon.Vertices[side]), b = VertexXZ(polygon.Vertices[polygon.NextSide(side)]);
            var isSeparated = true;
            foreach (var point in _rim) isSeparated &= SignedDistance(a, b, point) < EpsilonMetres;
            if (isSeparated) return false;
        }
        for (var i = 0; i < RimSides; i++)
        {
            var isSeparated = true;
            foreach (var vertex in polygon.Vertices)
                isSeparated &= SignedDistance(_rim[i], _rim[(i + 1) % RimSides], VertexXZ(vertex)) < EpsilonMetres;
            if (isSeparated) return false;
        }
        return true;
    }

    /// <summary>Signed distance from a point to the line a-b; positive on the left.</summary>
    static float SignedDistance(Vector2 a, Vector2 b, Vector2 point) => Cross(b - a, point - a) / Vector2.Distance(a, b);

    /// <summary>Clips a polygon against each side of the hole's rim and replaces it with the pieces outside.</summary>
    void Carve(int index)
    {
        var polygon = _polygons[index];
        if (index < _originalPolygonCount) BackUp(index);
        FindNearbyVertices(polygon);

        _remainder.Clear();
        _remainder.AddRange(polygon.Vertices);
        // Each rim side splits off what lies on its right as a finished piece and passes the rest
        // on. Whatever is left after the last side is under the hole and is dropped.
        for (var i = 0; i < RimSides && _remainder.Count > 0; i++)
        {
            Vector2 a = _rim[i], b = _rim[(i + 1) % RimSides];
            var piece = TakeFromPool();
            piece.Region = polygon.Region;
            piece.Area = polygon.Area;
            piece.UncarvedIsland = polygon.UncarvedIsland;
            piece.Vertices.Clear();
            piece.Neighbours.Clear();
            _inside.Clear();

            bool anyOutside = false, anyInside = false;
            var last = _remainder[^1];
            var lastLeft = SignedDistance(a, b, VertexXZ(last));
            foreach (var vertex in _remainder)
            {
                var left = SignedDistance(a, b, VertexXZ(vertex));
                // Only a clear change of side creates a crossing; a vertex within the epsilon of
                // the line goes to both parts instead. For distances 0.3 and then -0.1, the
                // fraction is 0.3 / 0.4 = 0.75 of the way from the last vertex.
                if ((left > EpsilonMetres && lastLeft < -EpsilonMetres) || (left < -EpsilonMetres && lastLeft > EpsilonMetres))
                {
                    var crossing = VertexBetween(last, vertex, lastLeft / (lastLeft - left), polygon);
                    Append(piece.Vertices, crossing);
                    Append(_inside, crossing);
                }
                if (left <= EpsilonMetres) Append(piece.Vertices, vertex);
                if (left >= -EpsilonMetres) Append(_inside, vertex);
                anyOutside |= left < -EpsilonMetres;
                anyInside |= left > EpsilonMetres;
                last = vertex;
                lastLeft = left;
            }
            // Welding can collapse a sliver to fewer than three vertices. The remainder is then
            // left whole for the next rim side.
            if (!anyOutside || piece.Vertices.Count < 3)
            {
                _polygonPool.Push(piece);
                continue;
            }
            piece.FindBounds(_vertices);
            _unlinked.Add(_polygons.Count);
            _polygons.Add(piece);
            _remainder.Clear();
            if (anyInside) _remainder.AddRange(_inside);
        }
        polygon.Vertices.Clear();
        polygon.Neighbours.Clear();
    }

    /// <summary>Skips duplicates, which occur when nearly coincident points are welded to one vertex.</summary>
    static void Append(List<int> vertices, int vertex)
    {
        if (!vertices.Contains(vertex)) vertices.Add(vertex);
    }

    NavPolygon TakeFromPool() => _polygonPool.TryPop(out var pooled) ? pooled : new NavPolygon();

    /// <summary>Backs up an original polygon before its first change.</summary>
    void BackUp(int index)
    {
        foreach (var (known, _) in _backups)
            if (known == index) return;
        var before = TakeFromPool();
        before.CopyFrom(_polygons[index]);
        _backups.Add((index, before));
    }

    /// <summary>
    /// Reuses an added vertex within the epsilon on the same storey. Polygons on both sides of a
    /// cut edge thus get the same index, which Relink needs to match their sides.
    /// </summary>
    int VertexBetween(int from, int to, float t, NavPolygon polygon)
    {
        var flat = Vector2.Lerp(VertexXZ(from), VertexXZ(to), t);
        foreach (var known in _nearbyVertices)
            if (Vector2.DistanceSquared(VertexXZ(known), flat) < EpsilonMetres * EpsilonMetres && IsOnSameStorey(known, polygon))
                return known;
        _nearbyVertices.Add(_vertices.Count);
        _vertices.Add(OnGround(flat, polygon));
        // Keeps this list as long as the vertex list, since both are read with the same index.
        _isTurningPoint.Add(true);
        return _vertices.Count - 1;
    }

    void FindNearbyVertices(NavPolygon polygon)
    {
        _nearbyVertices.Clear();
        // The span views the list's own storage, so no vertex may be added while it is in use.
        var cut = CollectionsMarshal.AsSpan(_vertices)[_originalVertexCount..];
        Vector3 min = polygon.Min - new Vector3(EpsilonMetres), max = polygon.Max + new Vector3(EpsilonMetres);
        for (var i = 0; i < cut.Length; i++)
            if (cut[i].X >= min.X && cut[i].X <= max.X && cut[i].Z >= min.Z && cut[i].Z <= max.Z)
                _nearbyVertices.Add(_originalVertexCount + i);
    }

    /// <summary>Whether a vertex is on the same storey as a polygon.</summary>
    bool IsOnSameStorey(int vertex, NavPolygon polygon) =>
        MathF.Abs(_vertices[vertex].Y - OnGround(VertexXZ(vertex), polygon).Y) < Type.Height / 2;

    /// <summary>
    /// Runs after all holes are carved. The first pass splits and registers the sides of all
    /// affected polygons, and only then does the second look up neighbours, since a match may come
    /// later in the list.
    /// </summary>
    void Relink()
    {
        // Intact neighbours of a clipped polygon must be relinked to its pieces.
        for (var i = _backups.Count - 1; i >= 0; i--)
            foreach (var neighbour in _backups[i].Before.Neighbours)
                if (neighbour != NavPolygon.Wall && _polygons[neighbour].Vertices.Count > 0 && !_unlinked.Contains(neighbour))
                {
                    // Appends to the list being walked; going backwards keeps these new entries
                    // from being visited, so only direct neighbours of clipped polygons are added.
                    BackUp(neighbour);
                    _unlinked.Add(neighbour);
                }

        _unlinkedSides.Clear();
        foreach (var index in _unlinked)
        {
            var polygon = _polygons[index];
            FindNearbyVertices(polygon);
            for (var side = 0; side < polygon.Vertices.Count; side++)
            {
                if (index >= _originalPolygonCount) polygon.Neighbours.Add(NavPolygon.Wall);
                // Each insertion shortens this side, and the outer loop reaches the rest later.
                // With vertices at 3 and 7 on a side from 0 to 10, finding 7 first gives 0-7, then
                // 0-3, and later 3-7 and 7-10.
                while (FindTJunction(polygon, side) is >= 0 and var vertex)
                {
                    polygon.Vertices.Insert(side + 1, vertex);
                    // Both halves keep the old link, and the neighbour list stays parallel to the
                    // vertices. Pieces instead gain one wall entry per side as the loop reaches
                    // it.
                    if (index < _originalPolygonCount) polygon.Neighbours.Insert(side + 1, polygon.Neighbours[side]);
                }
                _unlinkedSides[(polygon.Vertices[side], polygon.Vertices[polygon.NextSide(side)])] = index;
            }
        }
        foreach (var index in _unlinked)
        {
            var polygon = _polygons[index];
            for (var side = 0; side < polygon.Vertices.Count; side++)
            {
                var neighbour = polygon.Neighbours[side];
                if (neighbour != NavPolygon.Wall && _polygons[neighbour].Vertices.Count > 0) continue;
                // A wall of an original polygon was the mesh boundary before carving and stays
                // one. A piece starts with walls only, so its sides are looked up; those without a
                // match border a hole.
                if (neighbour == NavPolygon.Wall && index < _originalPolygonCount) continue;
                var reversed = (polygon.Vertices[polygon.NextSide(side)], polygon.Vertices[side]);
                polygon.Neighbours[side] = _unlinkedSides.GetValueOrDefault(reversed, NavPolygon.Wall);
            }
        }
        _unlinked.Clear();
    }

    /// <summary>Finds a T-junction: a vertex added by carving that lies inside a side. Returns -1 if there is none.</summary>
    int FindTJunction(NavPolygon polygon, int side)
    {
        var (a, line) = SideOf(polygon, side);
        var length = line.Length();
        line /= length;
        foreach (var i in _nearbyVertices)
        {
            // Skips the side's own ends and vertices already inserted, which lets the caller's
            // loop end.
            if (polygon.Vertices.Contains(i)) continue;
            var delta = VertexXZ(i) - a;
            var along = Vector2.Dot(delta, line);
            // The line has unit length here, so both measures are in metres: more than 1 mm from
            // either end, and at most 0.1 mm off the line.
            if (along <= EpsilonMetres || along >= length - EpsilonMetres || MathF.Abs(Cross(line, delta)) > EpsilonMetres / 10) continue;
            if (IsOnSameStorey(i, polygon)) return i;
        }
        return -1;
    }
}
