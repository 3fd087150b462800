using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Uploads textures to the GPU and caches them.</summary>
sealed class GpuTextures(GL gl) : IDisposable
{
    /// <summary>The highest texture units are reserved for the shadow map, the bone matrices and the rendered frame.</summary>
    public const int ShadowUnit = 15;
    public const int BoneUnit = 14;
    public const int FrameUnit = 13;

    readonly GpuCache<Texture, uint> _cache = new(gl.GenTexture, gl.DeleteTexture);

    public void Bind(Texture texture, int unit, bool cube)
    {
        if (cube && !texture.IsCube) texture = Texture.BlackCube;
        var target = texture.IsCube ? TextureTarget.TextureCubeMap : TextureTarget.Texture2D;
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(target, _cache.Get(texture, texture.Version, out var needsUpload));
        if (needsUpload) Upload(texture, target);
    }

    public int Count => _cache.Count;
    public void NextFrame() => _cache.NextFrame();
    public void Dispose() => _cache.Dispose();

    void Upload(Texture texture, TextureTarget target)
    {
        for (var i = 0; i < texture.Faces.Length; i++)
        {
            var face = texture.Faces[i];
            gl.TexImage2D<byte>(texture.IsCube ? TextureTarget.TextureCubeMapPositiveX + i : target, 0, InternalFormat.Rgba8,
                (uint)face.Width, (uint)face.Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, face.Pixels);
        }
        gl.GenerateMipmap(target);

        var isSinglePixel = texture.Width * texture.Height == 1;
        var mipFilter = texture.Repeats ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.LinearMipmapLinear;
        var wrap = (int)(texture.Repeats ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        gl.TexParameter(target, TextureParameterName.TextureMinFilter,
            (int)(isSinglePixel ? TextureMinFilter.Nearest : mipFilter));
        gl.TexParameter(target, TextureParameterName.TextureMagFilter,
            (int)(isSinglePixel ? TextureMagFilter.Nearest : TextureMagFilter.Linear));
        gl.TexParameter(target, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(target, TextureParameterName.TextureWrapT, wrap);
    }
}
