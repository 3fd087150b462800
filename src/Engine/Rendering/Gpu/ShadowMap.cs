using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The sun's shadow map, covering the area in front of the camera.</summary>
sealed unsafe class ShadowMap : IDisposable
{
    readonly GL _gl;
    readonly uint _framebuffer, _texture;
    int _size;
    Vector3 _longestShadow;

    public ShadowMap(GL gl)
    {
        _gl = gl;
        _texture = gl.GenTexture();
        Resize(RenderSettings.Current.ShadowMapSize);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);

        _framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, _texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
    }

    public Matrix4x4 Projection { get; private set; }
    public Frustum Frustum { get; private set; }

    public void Resize(int size)
    {
        if (size == _size) return;
        _size = size;
        _gl.ActiveTexture(TextureUnit.Texture0 + GpuTextures.ShadowUnit);
        _gl.BindTexture(TextureTarget.Texture2D, _texture);
        _gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
    }

    public void Aim(in Pose eye, Vector3 toSun, float distance)
    {
        distance = Math.Clamp(distance, 5, 150);
        var half = distance / 2;
        var rotation = Maths.LookRotation(-toSun);
        var center = eye.Position + eye.Forward.Flat().Normalized() * half * 0.8f;

        // Snap to whole texels, or shadow edges shimmer as the camera moves.
        var texel = distance / _size;
        var inLightSpace = rotation.Inverse().Rotate(center);
        inLightSpace.X = MathF.Round(inLightSpace.X / texel) * texel;
        inLightSpace.Y = MathF.Round(inLightSpace.Y / texel) * texel;
        center = rotation.Rotate(inLightSpace);

        var pose = new Pose(center, rotation);
        var extents = new Vector3(half, half, half * 2);
        _longestShadow = -toSun * distance;
        Frustum = new Frustum(pose, extents);
        Projection = ViewPoint.WorldToLocal(pose) * Matrix4x4.CreateScale(Vector3.One / extents);
    }

    /// <summary>Whether a caster is inside the map, and its shadow can reach the camera's view.</summary>
    public bool CanShade(in Bounds caster, in Frustum view) =>
        Frustum.Intersects(caster) && view.Intersects(caster.With(new Bounds(caster.Min + _longestShadow, caster.Max + _longestShadow)));

    public void BindAndClear()
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, _framebuffer);
        _gl.Viewport(0, 0, (uint)_size, (uint)_size);
        _gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    public void Dispose()
    {
        _gl.DeleteTexture(_texture);
        _gl.DeleteFramebuffer(_framebuffer);
    }
}
