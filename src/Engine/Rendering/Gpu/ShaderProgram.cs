using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// A linked shader program and its uniforms, which are resolved by name for every draw. Precedence: material slot, renderer, material,
/// global values, per-pass values, the shader's own default.
/// </summary>
sealed class ShaderProgram : IDisposable
{
    sealed class Uniform
    {
        public int Id, Location, Unit = -1;
        public UniformType Type;
        public Vector4 Default, Common, Last;
        public Matrix4x4 CommonMatrix, LastMatrix;
        public Texture? CommonTexture;
    }

    readonly GL _gl;
    readonly uint _program;
    readonly List<Uniform> _uniforms = [];
    int _picture = -1;

    public ShaderProgram(GL gl, string vertex, string fragment)
    {
        _gl = gl;
        _program = gl.CreateProgram();
        uint[] stages = [Compile(ShaderType.VertexShader, vertex), Compile(ShaderType.FragmentShader, fragment)];
        foreach (var stage in stages) gl.AttachShader(_program, stage);
        gl.LinkProgram(_program);
        foreach (var stage in stages) gl.DeleteShader(stage);
        if (gl.GetProgram(_program, ProgramPropertyARB.LinkStatus) == 0) throw new InvalidDataException(gl.GetProgramInfoLog(_program));
        FindUniforms();
    }

    /// <summary>Binds the program and, once per pass, caches the global and per-pass values.</summary>
    public void Use(int picture, ValueStore view)
    {
        _gl.UseProgram(_program);
        if (_picture == picture) return;
        _picture = picture;
        foreach (var it in _uniforms)
        {
            it.Common = it.Default;
            it.CommonMatrix = Matrix4x4.Identity;
            it.CommonTexture = null;
            if (!Take(ValueStore.Global, it, ref it.Common, ref it.CommonMatrix, ref it.CommonTexture))
                Take(view, it, ref it.Common, ref it.CommonMatrix, ref it.CommonTexture);
        }
    }

    public void Write(GpuTextures textures, ValueStore? slot, ValueStore? renderer, ValueStore? material)
    {
        foreach (var it in _uniforms)
        {
            var (vector, matrix, texture) = (it.Common, it.CommonMatrix, it.CommonTexture);
            if (!Take(slot, it, ref vector, ref matrix, ref texture) && !Take(renderer, it, ref vector, ref matrix, ref texture))
                Take(material, it, ref vector, ref matrix, ref texture);

            if (it.Unit >= 0) textures.Bind(texture ?? Texture.White, it.Unit, it.Type == UniformType.SamplerCube);
            else if (it.Type == UniformType.FloatMat4) Upload(it, matrix);
            else if (vector != it.Last) Upload(it, vector);
        }
    }

    public void Dispose() => _gl.DeleteProgram(_program);

    static bool Take(ValueStore? store, Uniform it, ref Vector4 vector, ref Matrix4x4 matrix, ref Texture? texture)
    {
        if (store == null || store.Count == 0) return false;
        if (it.Unit >= 0)
        {
            if (!store.TryGet(it.Id, out Texture? found)) return false;
            texture = found;
            return true;
        }
        if (it.Type != UniformType.FloatMat4)
        {
            if (!store.TryGet(it.Id, out Vector4 value)) return false;
            vector = value;
            return true;
        }
        if (!store.TryGet(it.Id, out Matrix4x4 own)) return false;
        matrix = own;
        return true;
    }

    void Upload(Uniform it, Vector4 value)
    {
        it.Last = value;
        switch (it.Type)
        {
            case UniformType.Float: _gl.Uniform1(it.Location, value.X); break;
            case UniformType.FloatVec2: _gl.Uniform2(it.Location, value.X, value.Y); break;
            case UniformType.FloatVec3: _gl.Uniform3(it.Location, value.X, value.Y, value.Z); break;
            default: _gl.Uniform4(it.Location, value); break;
        }
    }

    unsafe void Upload(Uniform it, in Matrix4x4 value)
    {
        if (value == it.LastMatrix) return;
        it.LastMatrix = value;
        fixed (Matrix4x4* at = &value) _gl.UniformMatrix4(it.Location, 1, false, (float*)at);
    }

    void FindUniforms()
    {
        _gl.UseProgram(_program);
        var units = 0;
        for (uint i = 0; i < _gl.GetProgram(_program, ProgramPropertyARB.ActiveUniforms); i++)
        {
            var name = _gl.GetActiveUniform(_program, i, out _, out var type);
            var it = new Uniform { Id = ShaderValue.Id(name), Location = _gl.GetUniformLocation(_program, name), Type = type };
            var fixedUnit = name switch { "ShadowMap" => GpuTextures.ShadowUnit, "Bones" => GpuTextures.BoneUnit, "Frame" => GpuTextures.FrameUnit, _ => -1 };
            if (fixedUnit >= 0)
            {
                _gl.Uniform1(it.Location, fixedUnit);
                continue;
            }
            if (type is UniformType.Sampler2D or UniformType.SamplerCube) _gl.Uniform1(it.Location, it.Unit = units++);
            else if (type != UniformType.FloatMat4) it.Last = it.Default = Initial(it);
            _uniforms.Add(it);
        }
    }

    Vector4 Initial(Uniform it)
    {
        Span<float> value = stackalloc float[4];
        _gl.GetUniform(_program, it.Location, value);
        return new Vector4(value);
    }

    uint Compile(ShaderType type, string source)
    {
        var shader = _gl.CreateShader(type);
        _gl.ShaderSource(shader, source);
        _gl.CompileShader(shader);
        if (_gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0) throw new InvalidDataException($"{type}: {_gl.GetShaderInfoLog(shader)}");
        return shader;
    }
}
