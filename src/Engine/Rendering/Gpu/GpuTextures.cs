using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Uploads textures to the GPU and caches them.</summary>
sealed class GpuTextures(GL gl) : IDisposable
{
    /// <summary>The highest texture units are reserved for the shadow map, the bone matrices and the rendered frame.</summary>
    public const int ShadowUnit = 15, BoneUnit = 14, FrameUnit = 13;

    readonly GpuCache<Texture, uint> _copies = new(gl.GenTexture, gl.DeleteTexture);

    public void Bind(Texture texture, int unit, bool cube)
    {
        if (cube && !texture.IsCube) texture = Texture.BlackCube;
        var target = texture.IsCube ? TextureTarget.TextureCubeMap : TextureTarget.Texture2D;
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(target, _copies.Of(texture, texture.Version, out var isOld));
        if (isOld) Write(texture, target);
    }

    public int Count => _copies.Count;
    public void NextPicture() => _copies.NextPicture();
    public void Dispose() => _copies.Dispose();

    void Write(Texture texture, TextureTarget target)
    {
        for (var i = 0; i < texture.Faces.Length; i++)
        {
            var face = texture.Faces[i];
            gl.TexImage2D<byte>(texture.IsCube ? TextureTarget.TextureCubeMapPositiveX + i : target, 0, InternalFormat.Rgba8,
                (uint)face.Width, (uint)face.Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, face.Pixels);
        }
        gl.GenerateMipmap(target);

        var plain = texture.Width * texture.Height == 1;
        var edge = (int)(texture.Repeats ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        gl.TexParameter(target, TextureParameterName.TextureMinFilter,
            (int)(plain ? TextureMinFilter.Nearest : texture.Repeats ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.LinearMipmapLinear));
        gl.TexParameter(target, TextureParameterName.TextureMagFilter, (int)(plain ? TextureMagFilter.Nearest : TextureMagFilter.Linear));
        gl.TexParameter(target, TextureParameterName.TextureWrapS, edge);
        gl.TexParameter(target, TextureParameterName.TextureWrapT, edge);
    }
}
