using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The sun's shadow map, covering the area in front of the camera. Static casters are rendered once into a map of their own, which
/// scrolls along with the camera; each frame copies from it what moving casters covered in the last one, and adds the moving casters.
/// </summary>
sealed unsafe class ShadowMap : IDisposable
{
    /// <summary>The map scrolls in steps of this fraction of its width, and is wider by two steps than the shaded area.</summary>
    const int ScrollSteps = 12;
    const float Margin = ScrollSteps / (ScrollSteps - 2f);

    /// <summary>The map is restored in tiles, this many along each edge.</summary>
    const int Tiles = 16;

    readonly GL _gl;

    /// <summary>Whether moving casters cover a tile, in this frame and in the last one.</summary>
    bool[] _coveredTiles = new bool[Tiles * Tiles], _coveredBefore = new bool[Tiles * Tiles];
    Layer _static, _all;
    int _size;

    // The aim. X and Y are in scroll steps, in the sun's space.
    Quaternion _rotation;
    float _distance, _depth;
    int _x, _y;
    long _staticCasters;

    /// <summary>The map's content moves by this many texels, and then lacks the static casters in these texels.</summary>
    (int X, int Y) _scroll;
    (int X, int Y, int Width, int Height) _missing;
    Vector3 _longestShadow;

    readonly record struct Layer(uint Framebuffer, uint Texture);

    public ShadowMap(GL gl)
    {
        _gl = gl;
        _static = CreateLayer();
        _all = CreateLayer();
    }

    public Matrix4x4 Projection { get; private set; }
    public Frustum Frustum { get; private set; }

    /// <summary>The middle of the shaded area and the inverse of its size, in the map's space from -1 to 1.</summary>
    public Vector4 ShadedArea { get; private set; }

    /// <summary>The size of a texel, where the map's is 1.</summary>
    public float Texel => 1f / _size;

    /// <summary>Whether static casters have to be rendered in this frame, and where.</summary>
    public bool LacksStaticCasters => _missing.Width > 0;
    public Frustum MissingFrustum { get; private set; }

    public void Resize(int size)
    {
        if (size == _size) return;
        _size = size;
        _distance = 0;
        foreach (var layer in (ReadOnlySpan<Layer>)[_static, _all])
        {
            BindTexture(layer);
            // In software, 24-bit depths would have to be converted for every lookup.
            _gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent32f, (uint)size, (uint)size, 0,
                PixelFormat.DepthComponent, PixelType.Float, null);
        }
    }

    /// <summary>Aims the map. The static casters are identified by a hash, which changes when one of them does.</summary>
    public void Aim(in Pose eye, Vector3 toSun, float distance, long staticCasters)
    {
        (_coveredTiles, _coveredBefore) = (_coveredBefore, _coveredTiles);
        Array.Clear(_coveredTiles);
        distance = Math.Clamp(distance, 5, 150);
        var rotation = Maths.LookRotation(-toSun);
        var half = distance * Margin / 2;
        var maxDepthOffset = distance / 6;
        var stepTexels = _size / ScrollSteps;
        var stepMetres = 2 * half * stepTexels / _size;
        var center = rotation.Inverse().Rotate(eye.Position + eye.Forward.Flat().Normalized() * distance * 0.4f);
        int x = (int)MathF.Round(center.X / stepMetres), y = (int)MathF.Round(center.Y / stepMetres);

        if (rotation != _rotation || distance != _distance || staticCasters != _staticCasters
            || MathF.Abs(center.Z - _depth) > maxDepthOffset || Math.Abs(x - _x) + Math.Abs(y - _y) > ScrollSteps / 2)
        {
            (_rotation, _distance, _staticCasters, _depth, _x, _y) = (rotation, distance, staticCasters, center.Z, x, y);
            _scroll = default;
            _missing = (0, 0, _size, _size);
        }
        else
        {
            // Scroll along one axis in a frame, so that only a strip is missing.
            if (Math.Abs(x - _x) >= Math.Abs(y - _y)) y = _y;
            else x = _x;
            _scroll = ((_x - x) * stepTexels, (_y - y) * stepTexels);
            (_x, _y) = (x, y);
            _missing = _scroll.X != 0 ? (_scroll.X < 0 ? _size + _scroll.X : 0, 0, Math.Abs(_scroll.X), _size)
                : _scroll.Y != 0 ? (0, _scroll.Y < 0 ? _size + _scroll.Y : 0, _size, Math.Abs(_scroll.Y))
                : default;
        }

        var middle = new Vector3(_x * stepMetres, _y * stepMetres, _depth);
        var extents = new Vector3(half, half, distance);
        Projection = ViewPoint.WorldToLocal(new Pose(rotation.Rotate(middle), rotation)) * Matrix4x4.CreateScale(Vector3.One / extents);
        Frustum = FrustumOf(0, 0, _size, _size);
        MissingFrustum = FrustumOf(_missing.X, _missing.Y, _missing.Width, _missing.Height);
        ShadedArea = new Vector4((center.X - middle.X) / half, (center.Y - middle.Y) / half, 2 * half / distance, 0);
        _longestShadow = -toSun * distance;

        Frustum FrustumOf(int left, int bottom, int width, int height)
        {
            var texel = 2 * half / _size;
            var offset = new Vector3(left + width / 2f - _size / 2f, bottom + height / 2f - _size / 2f, 0) * texel;
            var size = extents with { X = width * texel / 2, Y = height * texel / 2 };
            return new Frustum(new Pose(rotation.Rotate(middle + offset), rotation), size);
        }
    }

    /// <summary>Whether any shadow can fall into a box.</summary>
    public bool Shades(in Bounds bounds)
    {
        var map = bounds.Transformed(Projection);
        var toMiddle = Vector3.Abs(map.ClosestPoint(ShadedArea.AsVector3()) - ShadedArea.AsVector3()) * ShadedArea.Z;
        return MathF.Max(toMiddle.X, toMiddle.Y) < 1;
    }

    /// <summary>Whether a caster is inside the map, and its shadow can reach the camera's view.</summary>
    public bool CanShade(in Bounds caster, in Frustum view) =>
        Frustum.Intersects(caster) && view.Intersects(caster.With(new Bounds(caster.Min + _longestShadow, caster.Max + _longestShadow)));

    /// <summary>Scrolls the static casters' map and clears the part that has to be rendered.</summary>
    public void BeginStaticCasters()
    {
        if (_scroll != default)
        {
            var (x, y) = _scroll;
            Copy(_static, _all, Math.Max(-x, 0), Math.Max(-y, 0), Math.Max(x, 0), Math.Max(y, 0), _size - Math.Abs(x), _size - Math.Abs(y));
            (_static, _all) = (_all, _static);
        }
        Bind(_static);
        _gl.Enable(EnableCap.ScissorTest);
        _gl.Scissor(_missing.X, _missing.Y, (uint)_missing.Width, (uint)_missing.Height);
        _gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    public void EndStaticCasters()
    {
        _gl.Disable(EnableCap.ScissorTest);
        Copy(_static, _all, 0, 0, 0, 0, _size, _size);
        Array.Clear(_coveredBefore);
    }

    /// <summary>Restores the static casters where moving ones were in the last frame.</summary>
    public void BeginMovingCasters()
    {
        var tile = _size / Tiles;
        for (var y = 0; y < Tiles; y++)
            for (var x = 0; x < Tiles; x++)
            {
                var first = x;
                while (x < Tiles && _coveredBefore[y * Tiles + x]) x++;
                if (x > first) Copy(_static, _all, first * tile, y * tile, first * tile, y * tile, (x - first) * tile, tile);
            }
        Bind(_all);
        BindTexture(_all);
    }

    /// <summary>Makes the map the render target.</summary>
    public void Bind() => Bind(_all);

    /// <summary>Notes where a moving caster is, for the next frame.</summary>
    public void Cover(in Bounds caster)
    {
        var bounds = caster.Expanded(0.2f).Transformed(Projection);
        int left = TileAt(bounds.Min.X), right = TileAt(bounds.Max.X), top = TileAt(bounds.Max.Y);
        for (var y = TileAt(bounds.Min.Y); y <= top; y++)
            for (var x = left; x <= right; x++) _coveredTiles[y * Tiles + x] = true;

        static int TileAt(float position) => Math.Clamp((int)((position + 1) / 2 * Tiles), 0, Tiles - 1);
    }

    public void Dispose()
    {
        foreach (var layer in (ReadOnlySpan<Layer>)[_static, _all])
        {
            _gl.DeleteTexture(layer.Texture);
            _gl.DeleteFramebuffer(layer.Framebuffer);
        }
    }

    Layer CreateLayer()
    {
        var layer = new Layer(_gl.GenFramebuffer(), _gl.GenTexture());
        BindTexture(layer);
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);

        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, layer.Framebuffer);
        _gl.FramebufferTexture2D(
            FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, layer.Texture, 0);
        // Before OpenGL 4.1, a framebuffer is incomplete if it draws to or reads from colours that it doesn't have.
        _gl.DrawBuffer(DrawBufferMode.None);
        _gl.ReadBuffer(ReadBufferMode.None);
        return layer;
    }

    void BindTexture(Layer layer)
    {
        _gl.ActiveTexture(TextureUnit.Texture0 + GpuTextures.ShadowUnit);
        _gl.BindTexture(TextureTarget.Texture2D, layer.Texture);
    }

    void Bind(Layer layer)
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, layer.Framebuffer);
        _gl.Viewport(0, 0, (uint)_size, (uint)_size);
    }

    void Copy(Layer from, Layer to, int fromX, int fromY, int toX, int toY, int width, int height)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from.Framebuffer);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to.Framebuffer);
        _gl.BlitFramebuffer(fromX, fromY, fromX + width, fromY + height, toX, toY, toX + width, toY + height,
            ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
    }
}
