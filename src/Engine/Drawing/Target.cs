using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Memory that a picture is drawn into, with depth and perhaps several samples for each pixel.</summary>
sealed class Target : IDisposable
{
    readonly GL _gl;
    readonly uint _color, _depth;

    public Target(GL gl, int width, int height, int samples)
    {
        (_gl, Width, Height, Samples) = (gl, width, height, samples);
        Id = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Id);
        _color = Storage(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        _depth = Storage(InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);

        uint Storage(InternalFormat format, FramebufferAttachment at)
        {
            var id = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, id);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples > 1 ? (uint)samples : 0, format, (uint)width, (uint)height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, at, RenderbufferTarget.Renderbuffer, id);
            return id;
        }
    }

    public uint Id { get; }
    public int Width { get; }
    public int Height { get; }
    public int Samples { get; }

    public void Use()
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, Id);
        _gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    /// <summary>Copies the picture to another place, smoothed where the sizes differ.</summary>
    public void CopyTo(uint target, int width, int height)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Id);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        _gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, width, height, ClearBufferMask.ColorBufferBit,
            width == Width && height == Height ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    public void Dispose()
    {
        _gl.DeleteRenderbuffer(_color);
        _gl.DeleteRenderbuffer(_depth);
        _gl.DeleteFramebuffer(Id);
    }
}
