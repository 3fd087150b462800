using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The graphics card's copies of textures. What no picture has used for some seconds goes.</summary>
sealed class TextureCache(GL gl) : IDisposable
{
    public const int ShadowUnit = 15, BoneUnit = 14, FrameUnit = 13;
    const int Patience = 600;

    sealed class Copy
    {
        public uint Id;
        public int Version = -1, Used;
    }

    readonly Dictionary<Texture, Copy> _copies = [];
    int _picture;

    public void Bind(Texture texture, int unit, bool cube)
    {
        if (cube && !texture.IsCube) texture = Texture.BlackCube;
        if (!_copies.TryGetValue(texture, out var copy)) _copies[texture] = copy = new Copy { Id = gl.GenTexture() };
        copy.Used = _picture;
        var target = texture.IsCube ? TextureTarget.TextureCubeMap : TextureTarget.Texture2D;
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(target, copy.Id);
        if (copy.Version == texture.Version) return;

        copy.Version = texture.Version;
        for (var i = 0; i < texture.Faces.Length; i++)
        {
            var face = texture.Faces[i];
            gl.TexImage2D<byte>(texture.IsCube ? TextureTarget.TextureCubeMapPositiveX + i : target, 0, InternalFormat.Rgba8,
                (uint)face.Width, (uint)face.Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, face.Pixels);
        }
        gl.GenerateMipmap(target);
        var plain = texture.Width * texture.Height == 1;
        gl.TexParameter(target, TextureParameterName.TextureMinFilter,
            (int)(plain ? TextureMinFilter.Nearest : texture.Repeats ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.LinearMipmapLinear));
        gl.TexParameter(target, TextureParameterName.TextureMagFilter, (int)(plain ? TextureMagFilter.Nearest : TextureMagFilter.Linear));
        var edge = (int)(texture.Repeats ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        gl.TexParameter(target, TextureParameterName.TextureWrapS, edge);
        gl.TexParameter(target, TextureParameterName.TextureWrapT, edge);
    }

    public void NextPicture()
    {
        if (++_picture % Patience != 0) return;
        foreach (var (texture, copy) in _copies)
        {
            if (_picture - copy.Used < Patience) continue;
            gl.DeleteTexture(copy.Id);
            _copies.Remove(texture);
        }
    }

    public void Dispose()
    {
        foreach (var copy in _copies.Values) gl.DeleteTexture(copy.Id);
    }
}
