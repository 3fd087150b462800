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
    int _passStamp = -1;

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
    public void Use(int passStamp, ValueStore passValues, ValueStore fogValues)
    {
        _gl.UseProgram(_program);
        if (_passStamp == passStamp) return;
        _passStamp = passStamp;
        foreach (var uniform in _uniforms)
        {
            uniform.Common = uniform.Default;
            uniform.CommonMatrix = Matrix4x4.Identity;
            uniform.CommonTexture = null;
            if (!TryRead(ValueStore.Global, uniform, ref uniform.Common, ref uniform.CommonMatrix, ref uniform.CommonTexture))
                if (!TryRead(passValues, uniform, ref uniform.Common, ref uniform.CommonMatrix, ref uniform.CommonTexture))
                    TryRead(fogValues, uniform, ref uniform.Common, ref uniform.CommonMatrix, ref uniform.CommonTexture);
        }
    }

    public void SetUniforms(GpuTextures textures, ValueStore? slot, ValueStore? renderer, ValueStore? material)
    {
        foreach (var uniform in _uniforms)
        {
            var vector = uniform.Common;
            var matrix = uniform.CommonMatrix;
            var texture = uniform.CommonTexture;
            if (!TryRead(slot, uniform, ref vector, ref matrix, ref texture)
                && !TryRead(renderer, uniform, ref vector, ref matrix, ref texture))
                TryRead(material, uniform, ref vector, ref matrix, ref texture);

            if (uniform.Unit >= 0) textures.Bind(texture ?? Texture.White, uniform.Unit, uniform.Type == UniformType.SamplerCube);
            else if (uniform.Type == UniformType.FloatMat4) Upload(uniform, matrix);
            else if (vector != uniform.Last) Upload(uniform, vector);
        }
    }

    public void Dispose() => _gl.DeleteProgram(_program);

    static bool TryRead(ValueStore? store, Uniform uniform, ref Vector4 vector, ref Matrix4x4 matrix, ref Texture? texture)
    {
        if (store == null || store.Count == 0) return false;
        if (uniform.Unit >= 0)
        {
            if (!store.TryGet(uniform.Id, out Texture? found)) return false;
            texture = found;
            return true;
        }
        if (uniform.Type != UniformType.FloatMat4)
        {
            if (!store.TryGet(uniform.Id, out Vector4 value)) return false;
            vector = value;
            return true;
        }
        if (!store.TryGet(uniform.Id, out Matrix4x4 own)) return false;
        matrix = own;
        return true;
    }

    void Upload(Uniform uniform, Vector4 value)
    {
        uniform.Last = value;
        switch (uniform.Type)
        {
            case UniformType.Float: _gl.Uniform1(uniform.Location, value.X); break;
            case UniformType.FloatVec2: _gl.Uniform2(uniform.Location, value.X, value.Y); break;
            case UniformType.FloatVec3: _gl.Uniform3(uniform.Location, value.X, value.Y, value.Z); break;
            default: _gl.Uniform4(uniform.Location, value); break;
        }
    }

    unsafe void Upload(Uniform uniform, in Matrix4x4 value)
    {
        if (value == uniform.LastMatrix) return;
        uniform.LastMatrix = value;
        fixed (Matrix4x4* at = &value) _gl.UniformMatrix4(uniform.Location, 1, false, (float*)at);
    }

    void FindUniforms()
    {
        _gl.UseProgram(_program);
        var units = 0;
        for (uint i = 0; i < _gl.GetProgram(_program, ProgramPropertyARB.ActiveUniforms); i++)
        {
            var name = _gl.GetActiveUniform(_program, i, out _, out var type);
            var uniform = new Uniform { Id = ShaderValue.Id(name), Location = _gl.GetUniformLocation(_program, name), Type = type };
            var fixedUnit = name switch
            {
                "ShadowMap" => GpuTextures.ShadowUnit,
                "Bones" => GpuTextures.BoneUnit,
                "Frame" => GpuTextures.FrameUnit,
                _ => -1,
            };
            if (fixedUnit >= 0)
            {
                _gl.Uniform1(uniform.Location, fixedUnit);
                continue;
            }
            if (type is UniformType.Sampler2D or UniformType.SamplerCube) _gl.Uniform1(uniform.Location, uniform.Unit = units++);
            else if (type != UniformType.FloatMat4) uniform.Last = uniform.Default = ReadDefault(uniform);
            _uniforms.Add(uniform);
        }
    }

    Vector4 ReadDefault(Uniform uniform)
    {
        Span<float> value = stackalloc float[4];
        _gl.GetUniform(_program, uniform.Location, value);
        return new Vector4(value);
    }

    uint Compile(ShaderType type, string source)
    {
        var shader = _gl.CreateShader(type);
        _gl.ShaderSource(shader, source);
        _gl.CompileShader(shader);
        if (_gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidDataException($"{type}: {_gl.GetShaderInfoLog(shader)}");
        return shader;
    }
}
