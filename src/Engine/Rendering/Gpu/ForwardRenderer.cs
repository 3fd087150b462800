using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Renders a frame: shadow map, opaque geometry, sky, transparent geometry, then the menu and overlay passes.</summary>
sealed unsafe class ForwardRenderer : IDisposable
{
    static readonly Material Smooth = new("Smooth", Color.White) { Shader = "Smooth" };
    static readonly int SunDirection = ShaderValue.Id("SunDirection");

    readonly GL _gl;
    readonly bool _isSoftware;
    readonly ShaderCache _shaders;
    readonly GpuTextures _textures;
    readonly GpuMeshes _meshes;
    readonly ShadowMap _shadow;
    readonly BoneList _bones = new();
    readonly DrawList[] _passes;
    readonly DrawList _casters;
    readonly ValueStore _view = new();
    readonly uint _buffer, _boneBuffer, _boneTexture;
    Instance[] _instances = new Instance[256];
    int _stamp, _blank, _samples;
    ShaderUse _use;
    RenderTarget? _target, _resolved;

    /// <summary>Draw calls in the last frame, including shadows.</summary>
    public int Calls { get; private set; }
    public int Triangles { get; private set; }

    /// <summary>The number of textures and meshes in GPU memory.</summary>
    public int Kept => _textures.Count + _meshes.Count;

    public ForwardRenderer(GL gl, bool isSoftware)
    {
        _gl = gl;
        _isSoftware = isSoftware;
        _shaders = new ShaderCache(gl);
        _textures = new GpuTextures(gl);
        _meshes = new GpuMeshes(gl);
        _shadow = new ShadowMap(gl);
        _passes = [new(_bones), new(_bones), new(_bones), new(_bones)];
        _casters = new(_bones, isForShadows: true);
        _buffer = gl.GenBuffer();
        _boneBuffer = gl.GenBuffer();
        _boneTexture = gl.GenTexture();
        gl.BindBuffer(BufferTargetARB.TextureBuffer, _boneBuffer);
        gl.ActiveTexture(TextureUnit.Texture0 + GpuTextures.BoneUnit);
        gl.BindTexture(TextureTarget.TextureBuffer, _boneTexture);
        gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, _boneBuffer);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Enable(EnableCap.DepthTest);
        _view.Set("Paper", Texture.Paper);
        _view.Set("Ridges", Texture.Ridges);
    }

    /// <summary>
    /// Renders off-screen. 0 samples selects post-process anti-aliasing, which in software takes a fifth of MSAA's time.
    /// </summary>
    public void Paint(int width, int height, float scale, int samples, float blend, Vector2 turn)
    {
        Calls = 0;
        Triangles = 0;
        _textures.NextPicture();
        _meshes.NextPicture();
        var settings = RenderSettings.Current;
        PrepareTargets((int)(width * scale), (int)(height * scale), samples);

        var camera = Camera.Main;
        var view = new ViewPoint(camera, (float)width / height, blend, turn);
        var sunny = ValueStore.Global.TryGet(SunDirection, out Vector4 sun) && settings.Shadows;
        if (sunny) _shadow.Aim(view.Eye, new Vector3(sun.X, sun.Y, sun.Z), settings.ShadowDistance);
        Collect(view, sunny);
        SetView(view, sunny);

        if (sunny)
        {
            Begin(_shadow.Projection, Pass.World);
            _shadow.Use();
            for (var i = 0; i < _casters.FirstTransparent; i++) Draw(_casters.Calls[i], ShaderUse.Depth);
        }
        _target!.Use();
        _gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        DrawPass(Pass.World, view);
        if (samples == 0) AntiAlias();
        for (var pass = Pass.Menus; pass <= Pass.OnBlack; pass++) DrawPass(pass, view);
        if (samples > 1) _target.CopyTo(_resolved!.Id, _target.Width, _target.Height);
    }

    /// <summary>Blits the frame to the window.</summary>
    public void Show(int width, int height) => _resolved?.CopyTo(0, width, height);

    public Image Read()
    {
        if (_resolved == null) return new Image(0, 0, []);
        var (width, height) = (_resolved.Width, _resolved.Height);
        var (pixels, turned) = (new byte[width * height * 4], new byte[width * height * 4]);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _resolved.Id);
        fixed (byte* to = turned) _gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, to);
        for (var y = 0; y < height; y++) turned.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
        for (var i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
        return new Image(width, height, pixels);
    }

    public void Dispose()
    {
        _shaders.Dispose();
        _textures.Dispose();
        _meshes.Dispose();
        _shadow.Dispose();
        _gl.DeleteBuffer(_buffer);
        _gl.DeleteBuffer(_boneBuffer);
        _gl.DeleteTexture(_boneTexture);
        DropTargets();
    }

    void Collect(in ViewPoint view, bool shadows)
    {
        foreach (var list in _passes) list.Begin();
        _casters.Begin();
        _bones.Clear();
        foreach (var renderer in Renderer.All)
        {
            if (renderer.ForcedOff) continue;
            var bounds = renderer.WorldBounds;
            if (renderer.Pass == Pass.World && view.IsTooSmallToDraw(bounds.Nearest(view.Eye.Position), bounds.Size.Length())) continue;
            if (renderer.Pass == Pass.Overlay || view.Frustum.Sees(bounds)) renderer.Draw(_passes[(int)renderer.Pass], view);
            if (shadows && renderer.CastsShadow && renderer.Pass == Pass.World && _shadow.Frustum.Sees(bounds)) renderer.Draw(_casters, view);
        }
        ImmediateDraw.Draw(_passes[0], view);

        var count = 0;
        foreach (var list in _passes) list.Finish(ref _instances, ref count);
        _casters.Finish(ref _instances, ref count);

        // Full-screen draws need no transform, but instanced drawing needs one dummy instance.
        if (count == _instances.Length) Array.Resize(ref _instances, count + 1);
        _instances[_blank = count] = default;
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        _gl.BufferData<Instance>(BufferTargetARB.ArrayBuffer, _instances.AsSpan(0, count + 1), BufferUsageARB.StreamDraw);
        _gl.BindBuffer(BufferTargetARB.TextureBuffer, _boneBuffer);
        _gl.BufferData(BufferTargetARB.TextureBuffer, _bones.All, BufferUsageARB.StreamDraw);
    }

    void SetView(in ViewPoint view, bool shadows)
    {
        _use = Grading.IsNeutral ? default : ShaderUse.Graded;
        var (eye, height) = (view.Eye, MathF.Tan(view.FieldOfView / 2 * Maths.Rad));
        _view.Set("Eye", new Vector4(eye.Position, 0));
        _view.Set("EyeRight", new Vector4(eye.Rotation.Rotate(Vector3.UnitX) * height * view.Aspect, 0));
        _view.Set("EyeUp", new Vector4(eye.Rotation.Rotate(Vector3.UnitY) * height, 0));
        _view.Set("EyeForward", new Vector4(eye.Forward, 0));
        _view.Set("ToShadow", shadows ? _shadow.Projection : Matrix4x4.Identity);
        _view.Set("Shadows", shadows ? 1 : 0);
        _view.Set("Time", Clock.Now + (view.Blend - 1) * Clock.Delta);
    }

    void DrawPass(Pass pass, in ViewPoint view)
    {
        var list = _passes[(int)pass];
        if (pass != Pass.World && list.Calls.Count == 0) return;

        Begin(view.Projection, pass);
        if (pass != Pass.World) _gl.Clear(ClearBufferMask.DepthBufferBit);
        if (pass == Pass.World && _isSoftware) DrawDepth(list);
        for (var i = 0; i < list.FirstTransparent; i++) Draw(list.Calls[i]);
        if (pass == Pass.World) Draw(new DrawCall { Mesh = Mesh.FullView, Material = Weather.Sky, First = _blank, Count = 1 });
        for (var i = list.FirstTransparent; i < list.Calls.Count; i++) Draw(list.Calls[i]);
        _gl.DepthMask(true);
    }

    /// <summary>
    /// Depth pre-pass. Software rendering spends most of its time on overdraw, and this halves the frame time. Large batches of small
    /// objects occlude too little to be worth including.
    /// </summary>
    void DrawDepth(DrawList list)
    {
        var effort = (Calls, Triangles);
        _gl.ColorMask(false, false, false, false);
        for (var i = 0; i < list.FirstTransparent; i++)
            if (list.Calls[i].Count <= 32) Draw(list.Calls[i], ShaderUse.Depth);
        _gl.ColorMask(true, true, true, true);
        (Calls, Triangles) = effort;
    }

    void AntiAlias()
    {
        _target!.CopyTo(_resolved!.Id, _target.Width, _target.Height);
        _target.BindAsTexture();
        _resolved.Use();
        _gl.Clear(ClearBufferMask.DepthBufferBit);
        Draw(new DrawCall { Mesh = Mesh.FullView, Material = Smooth, First = _blank, Count = 1 });
    }

    /// <summary>Starts a pass. The new stamp makes every shader re-read the per-pass uniforms.</summary>
    void Begin(in Matrix4x4 projection, Pass pass)
    {
        _stamp++;
        _view.Set("ViewProjection", projection);
        _view.Set("Pass", (int)pass);
    }

    void Draw(in DrawCall call, ShaderUse use = default)
    {
        var material = call.Material;
        var part = call.Part == DrawCall.Whole ? new MeshPart(0, call.Mesh.IndexCount) : call.Mesh.Parts[call.Part];
        use |= call.Mesh.HasBones ? _use | ShaderUse.Bones : _use;
        if (part.Count == 0 || _shaders.Find(material.Shader, use) is not { } shader) return;

        Switch(EnableCap.CullFace, !material.TwoSided);
        Switch(EnableCap.Blend, material.Blend != Blend.Opaque);
        _gl.DepthMask(material.Blend == Blend.Opaque);
        _gl.BlendFunc(BlendingFactor.One, material.Blend == Blend.Additive ? BlendingFactor.One : BlendingFactor.OneMinusSrcAlpha);

        shader.Use(_stamp, _view);
        shader.Write(_textures, call.Slot, call.Own, material.Values);
        _meshes.Bind(call.Mesh, _buffer, call.First * Instance.Size);
        Calls++;
        Triangles += part.Count / 3 * call.Count;
        _gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)part.Count, DrawElementsType.UnsignedInt, (void*)(part.First * sizeof(int)), (uint)call.Count);
    }

    void Switch(EnableCap what, bool on)
    {
        if (on) _gl.Enable(what);
        else _gl.Disable(what);
    }

    void PrepareTargets(int width, int height, int samples)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        if (_target?.Width == width && _target.Height == height && _samples == samples) return;

        DropTargets();
        _samples = samples;
        _target = new RenderTarget(_gl, width, height, Math.Max(samples, 1));
        _resolved = samples != 1 ? new RenderTarget(_gl, width, height, 1) : _target;
    }

    void DropTargets()
    {
        _target?.Dispose();
        if (_resolved != _target) _resolved?.Dispose();
    }
}
