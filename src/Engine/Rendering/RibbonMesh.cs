namespace Engine;

/// <summary>The camera-facing strip of a line or trail, rebuilt every frame.</summary>
sealed class RibbonMesh(string name)
{
    readonly Mesh _mesh = new(name, [], []);
    Vertex[] _vertices = [];
    int[] _indices = [];
    int _count;
    float _length;
    Vector3 _eye, _last;

    public void Begin(int count, Vector3 eye)
    {
        if (_vertices.Length < count * 2)
        {
            _vertices = new Vertex[Math.Max(count * 2, _vertices.Length * 2)];
            _indices = new int[_vertices.Length * 3];
            for (var i = 0; i + 1 < _vertices.Length / 2; i++)
            {
                _indices[i * 6] = i * 2;
                _indices[i * 6 + 1] = i * 2 + 1;
                _indices[i * 6 + 2] = i * 2 + 2;
                _indices[i * 6 + 3] = i * 2 + 2;
                _indices[i * 6 + 4] = i * 2 + 1;
                _indices[i * 6 + 5] = i * 2 + 3;
            }
        }
        _count = 0;
        _length = 0;
        _eye = eye;
    }

    public void Add(Vector3 position)
    {
        if (_count > 0) _length += Vector3.Distance(_last, position);
        _last = position;
        _vertices[_count++ * 2] = new Vertex(position, default, new Vector2(_length, 0), default);
    }

    /// <summary>Builds the strip. Widths and colours are sampled over 0 to 1 along its length.</summary>
    public Mesh Finish(
        float width, Curve? widths, Gradient? colors, float minWidthPerMetre = 0, float maxWidthPerMetre = float.PositiveInfinity)
    {
        var bounds = Bounds.Empty;
        var side = Vector3.UnitX;
        for (var i = 0; i < _count; i++)
        {
            var position = _vertices[i * 2].Position;
            var along = _length > 0 ? _vertices[i * 2].Uv.X / _length : 0;
            var after = i + 1 < _count ? _vertices[i * 2 + 2].Position : position;
            var before = i > 0 ? _last : position;
            var across = Vector3.Cross(after - before, _eye - position).Normalized();
            if (across != Vector3.Zero) side = across;

            var distance = Vector3.Distance(_eye, position);
            var halfWidth = side
                * (Math.Clamp(width * (widths?.At(along) ?? 1), minWidthPerMetre * distance, maxWidthPerMetre * distance) / 2);
            var color = colors?.At(along) ?? Color.White;
            var normal = (_eye - position).Normalized();
            _last = position;
            _vertices[i * 2] = new Vertex(position - halfWidth, normal, new Vector2(along, 0), color);
            _vertices[i * 2 + 1] = new Vertex(position + halfWidth, normal, new Vector2(along, 1), color);
            bounds = bounds.With(position);
        }
        _mesh.Set(_vertices, _count * 2, _indices, Math.Max(_count - 1, 0) * 6, bounds);
        return _mesh;
    }
}
