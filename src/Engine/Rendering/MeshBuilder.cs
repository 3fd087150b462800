namespace Engine;

/// <summary>
/// Builds flat-shaded low-poly meshes from primitives. Colour and transform apply to the shapes that follow:
/// <c>new MeshBuilder().Paint(red).At(0, 1, 0).Box(new(1, 2, 1), bevel: 0.1f).Build("Post")</c>.
/// </summary>
public sealed partial class MeshBuilder(uint seed = 1)
{
    /// <summary>The previous builder's vertex list, reused for its capacity. Threads share one, so that only one stays allocated.</summary>
    static List<Vertex>? _spare;

    readonly VisualRng _random = new(seed);
    readonly List<LoftedShape> _shapes = [];
    List<Vertex> _vertices = Interlocked.Exchange(ref _spare, null) ?? [];
    List<List<int>> _parts = [[]];
    int _material;
    Matrix4x4 _transform = Matrix4x4.Identity, _origin = Matrix4x4.Identity;
    Color _color = Color.White;
    Vector4 _joint;
    bool _isJointOnSides;
    float _glow, _gloss, _variation, _brightness = 1;

    /// <summary>Sets the vertex colour, emission (0 to 1) and gloss of the following shapes.</summary>
    public MeshBuilder Paint(Color color, float glow = 0, float gloss = 0)
    {
        _color = color;
        _glow = glow;
        _gloss = gloss;
        _joint = default;
        return this;
    }

    /// <summary>
    /// For what is seen through the joints of a floor, until the next <see cref="Paint"/>: where the joints get thinner than a pixel, its
    /// upper faces take the floor's colour. The floor casts no shadow on them if they lie at most two widths below it.
    /// </summary>
    /// <param name="onSides">Marks the sides instead of the upper faces, for the floor's own stones.</param>
    public MeshBuilder UnderJoints(Color floor, float width, bool onSides = false) =>
        WithJoint(new Vector4(floor.R, floor.G, floor.B, width), onSides);

    /// <summary>The same for the joints of a wall.</summary>
    public MeshBuilder BehindJoints(Color wall, float width) => WithJoint(new Vector4(wall.R, wall.G, wall.B, -width), onSides: true);

    /// <summary>Sets <see cref="Vertex.Joint"/>, on upper faces or on sides.</summary>
    internal MeshBuilder WithJoint(Vector4 joint, bool onSides)
    {
        _joint = joint;
        _isJointOnSides = onSides;
        return this;
    }

    /// <summary>Randomises the brightness of each following shape by up to this fraction, and of each face by a quarter of it.</summary>
    public MeshBuilder Vary(float fraction)
    {
        _variation = fraction;
        return this;
    }

    /// <summary>Sets the position, Euler rotation and scale of the following shapes.</summary>
    public MeshBuilder At(Vector3 position, Vector3 rotation = default, float size = 1)
    {
        _transform = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(Maths.Euler(rotation));
        _transform.Translation = position;
        _transform *= _origin;
        return this;
    }

    public MeshBuilder At(float x, float y, float z, Vector3 rotation = default, float size = 1) => At(new(x, y, z), rotation, size);

    /// <summary>Moves the origin of <c>At</c>, so that a compound shape can be placed as a whole.</summary>
    public MeshBuilder From(Vector3 origin, Vector3 rotation = default)
    {
        _origin = Matrix4x4.CreateFromQuaternion(Maths.Euler(rotation)) * Matrix4x4.CreateTranslation(origin);
        return At(0, 0, 0);
    }

    /// <summary>Selects the material slot (submesh) of the following shapes.</summary>
    public MeshBuilder UseSlot(int material)
    {
        while (_parts.Count <= material) _parts.Add([]);
        _material = material;
        return this;
    }

    public MeshBuilder With(Action<MeshBuilder> shape)
    {
        shape(this);
        return this;
    }

    /// <summary>Appends a transformed copy of one submesh.</summary>
    public MeshBuilder Add(Mesh mesh, int part, in Matrix4x4 matrix) => Add(mesh, mesh.Parts[part], matrix);

    /// <summary>Appends a transformed copy of some of a mesh's triangles.</summary>
    public MeshBuilder Add(Mesh mesh, MeshPart triangles, in Matrix4x4 matrix)
    {
        var indices = mesh.Indices.AsSpan(triangles.First, triangles.Count);
        if (indices.IsEmpty) return this;
        int lowest = int.MaxValue, highest = 0;
        foreach (var index in indices) (lowest, highest) = (Math.Min(lowest, index), Math.Max(highest, index));

        var copies = new int[highest - lowest + 1];
        foreach (var index in indices)
        {
            ref var copy = ref copies[index - lowest];
            if (copy == 0)
            {
                var v = mesh.Vertices[index];
                var normal = Vector3.TransformNormal(v.Normal, matrix).Normalized();
                _vertices.Add(v with
                {
                    Position = Vector3.Transform(v.Position, matrix),
                    Normal = normal,
                    Outward = Vector3.TransformNormal(v.Outward, matrix),
                });
                copy = _vertices.Count;
            }
            _parts[_material].Add(copy - 1);
        }
        return this;
    }

    /// <summary>Returns the mesh and empties the builder.</summary>
    public Mesh Build(string name)
    {
        var parts = new MeshPart[_parts.Count];
        var indices = new int[_parts.Sum(p => p.Count)];
        var first = 0;
        for (var i = 0; i < parts.Length; i++)
        {
            _parts[i].CopyTo(indices, first);
            parts[i] = new MeshPart(first, _parts[i].Count);
            first += _parts[i].Count;
        }
        var mesh = new Mesh(name, [.. _vertices], indices, parts) { Shapes = [.. _shapes] };
        _shapes.Clear();
        _vertices.Clear();
        _spare = _vertices;
        _vertices = [];
        _parts = [[]];
        return mesh;
    }

    /// <summary>A flat convex polygon, wound clockwise as seen from the front.</summary>
    public MeshBuilder Face(params ReadOnlySpan<Vector3> corners) => Face(corners, middles: []);

    /// <summary>A face of a thin shape also takes the point of the shape's middle line next to each corner.</summary>
    MeshBuilder Face(ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector3> middles)
    {
        var normal = Vector3.Zero;
        for (var i = 2; i < corners.Length; i++) normal += Vector3.Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
        if (normal.LengthSquared() < 1e-14f) return this;

        normal = Vector3.TransformNormal(normal, _transform).Normalized();
        var color = _color * (_brightness + RandomRange(-_variation, _variation) / 4);
        var first = _vertices.Count;
        for (var i = 0; i < corners.Length; i++)
        {
            var corner = corners[i];
            var position = Vector3.Transform(corner, _transform);
            _vertices.Add(new Vertex(position, normal, new Vector2(corner.X, corner.Z), color, _glow, Gloss: _gloss)
            {
                Outward = middles.IsEmpty ? default : Vector3.TransformNormal(corner - middles[i], _transform),
                Joint = normal.Y > 0.9f != _isJointOnSides ? _joint : default,
            });
        }
        for (var i = 2; i < corners.Length; i++) _parts[_material].AddRange([first, first + i - 1, first + i]);
        return this;
    }

    /// <summary>
    /// Connects rings with equal vertex counts, and caps both ends unless the loft is closed into a loop. Rings are wound clockwise as
    /// seen looking from the first towards the last.
    /// </summary>
    public MeshBuilder Loft(IReadOnlyList<Vector3[]> rings, bool closed = false)
    {
        NextBrightness();
        var first = _vertices.Count;
        var count = rings[0].Length;
        var middles = MiddleLineIfThin(rings);
        for (var i = 0; i < (closed ? rings.Count : rings.Count - 1); i++)
        {
            var after = (i + 1) % rings.Count;
            var near = rings[i];
            var far = rings[after];
            for (var k = 0; k < count; k++)
            {
                var next = (k + 1) % count;
                Quad([near[k], far[k], far[next], near[next]],
                    middles == null ? [] : [middles[i], middles[after], middles[after], middles[i]]);
            }
        }
        if (!closed)
        {
            Face(rings[0]);
            var end = rings[^1].ToArray();
            Array.Reverse(end);
            Face(end);
        }
        _shapes.Add(new LoftedShape(rings, closed, _transform, first, _vertices.Count - first));
        return this;
    }

    /// <summary>The middle of each ring, if the shape is so thin that from afar it would break into dashes.</summary>
    Vector3[]? MiddleLineIfThin(IReadOnlyList<Vector3[]> rings)
    {
        const float MaxRadius = 0.08f, MinLengthPerRadius = 8;
        var scale = Vector3.TransformNormal(Vector3.UnitY, _transform).Length();
        var middles = new Vector3[rings.Count];
        var length = 0f;
        var thickest = 0f;
        for (var i = 0; i < middles.Length; i++)
        {
            foreach (var point in rings[i]) middles[i] += point / rings[i].Length;
            foreach (var point in rings[i]) thickest = MathF.Max(thickest, Vector3.Distance(point, middles[i]));
            if (thickest * scale > MaxRadius) return null;
            if (i > 0) length += Vector3.Distance(middles[i], middles[i - 1]);
        }
        return length > thickest * MinLengthPerRadius ? middles : null;
    }

    /// <summary>One face, or two triangles if the quad is not planar.</summary>
    void Quad(ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector3> middles)
    {
        Vector3 a = corners[0], b = corners[1], c = corners[2], d = corners[3];
        var normal = Vector3.Cross(c - a, d - b).Normalized();
        var bent = MathF.Abs(Vector3.Dot(normal, b - a)) > 0.02f * MathF.Max((c - a).Length(), (d - b).Length());
        if (!bent)
        {
            Face(corners, middles);
            return;
        }
        Face(corners[..3], middles.IsEmpty ? [] : middles[..3]);
        Face([a, c, d], middles.IsEmpty ? [] : [middles[0], middles[2], middles[3]]);
    }

    void NextBrightness() => _brightness = 1 + RandomRange(-_variation, _variation);

    /// <summary>A random number from the builder's own seeded generator.</summary>
    public float RandomRange(float from, float to) => _random.Range(from, to);
}
