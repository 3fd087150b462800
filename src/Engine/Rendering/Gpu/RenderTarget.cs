using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A framebuffer with colour and depth attachments, optionally multisampled.</summary>
sealed class RenderTarget : IDisposable
{
    readonly GL _gl;
    readonly uint _color, _depth;

    public unsafe RenderTarget(GL gl, int width, int height, int samples)
    {
        _gl = gl;
        Width = width;
        Height = height;
        Id = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Id);

        var target = samples > 1 ? TextureTarget.Texture2DMultisample : TextureTarget.Texture2D;
        _color = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0 + GpuTextures.FrameUnit);
        gl.BindTexture(target, _color);
        if (samples > 1) gl.TexImage2DMultisample(target, (uint)samples, InternalFormat.Rgba8, (uint)width, (uint)height, true);
        else gl.TexImage2D(target, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        if (samples == 1) gl.TexParameter(target, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, target, _color, 0);

        _depth = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, _depth);
        gl.RenderbufferStorageMultisample(
            RenderbufferTarget.Renderbuffer, samples > 1 ? (uint)samples : 0, InternalFormat.DepthComponent24, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(
            FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, _depth);
    }

    public uint Id { get; }
    public int Width { get; }
    public int Height { get; }

    public void Bind()
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, Id);
        _gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    /// <summary>Binds the colour attachment to the "Frame" sampler.</summary>
    public void BindAsTexture()
    {
        _gl.ActiveTexture(TextureUnit.Texture0 + GpuTextures.FrameUnit);
        _gl.BindTexture(TextureTarget.Texture2D, _color);
    }

    /// <summary>Blits the colour to another framebuffer, filtered if the sizes differ.</summary>
    public void CopyTo(uint target, int width, int height)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Id);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        _gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, width, height, ClearBufferMask.ColorBufferBit,
            width == Width && height == Height ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    public void Dispose()
    {
        _gl.DeleteTexture(_color);
        _gl.DeleteRenderbuffer(_depth);
        _gl.DeleteFramebuffer(Id);
    }
}
