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

        _color = Attach(FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8, PixelFormat.Rgba, TextureMinFilter.Linear);
        _depth = Attach(
            FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent24, PixelFormat.DepthComponent, TextureMinFilter.Nearest);

        uint Attach(FramebufferAttachment attachment, InternalFormat format, PixelFormat pixels, TextureMinFilter filter)
        {
            var target = samples > 1 ? TextureTarget.Texture2DMultisample : TextureTarget.Texture2D;
            var texture = gl.GenTexture();
            gl.ActiveTexture(TextureUnit.Texture0 + GpuTextures.FrameUnit);
            gl.BindTexture(target, texture);
            if (samples > 1) gl.TexImage2DMultisample(target, (uint)samples, format, (uint)width, (uint)height, true);
            else gl.TexImage2D(target, 0, format, (uint)width, (uint)height, 0, pixels, PixelType.UnsignedByte, null);
            if (samples == 1) gl.TexParameter(target, TextureParameterName.TextureMinFilter, (int)filter);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, attachment, target, texture, 0);
            gl.BindTexture(target, 0);
            return texture;
        }
    }

    public uint Id { get; }
    public int Width { get; }
    public int Height { get; }

    public void Bind()
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, Id);
        _gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    /// <summary>Binds the colour or the depth attachment to the "Frame" sampler.</summary>
    public void BindAsTexture(bool depth = false)
    {
        _gl.ActiveTexture(TextureUnit.Texture0 + GpuTextures.FrameUnit);
        _gl.BindTexture(TextureTarget.Texture2D, depth ? _depth : _color);
    }

    /// <summary>Blits the depth to a target of the same size.</summary>
    public void CopyDepthTo(RenderTarget target)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Id);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target.Id);
        _gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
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
        _gl.DeleteTexture(_depth);
        _gl.DeleteFramebuffer(Id);
    }
}
