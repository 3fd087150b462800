using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Renders a frame: shadow map, opaque geometry, sky, transparent geometry, then the menu and overlay passes.</summary>
sealed unsafe class ForwardRenderer : IDisposable
{
    /// <summary>
    /// A software driver fills pixels on other threads, but only begins when it is flushed. They work on these triangles while this thread
    /// transforms the next ones.
    /// </summary>
    const int TrianglesPerFlush = 8_000;

    /// <summary>No powers of two: for textures of such a size, the software driver compiles shaders of their own.</summary>
    const int PrewarmWidth = 60, PrewarmHeight = 36;

    static readonly Material
        EvenAreasMaterial = new("EvenAreas", Color.White) { Shader = "EvenAreas" },
        AntiAliasMaterial = new("AntiAlias", Color.White) { Shader = "AntiAlias" };
    static readonly int SunDirection = ShaderValue.Id("SunDirection"), MainTexture = ShaderValue.Id("_MainTex");

    readonly GL _gl;
    readonly bool _isSoftware;
    readonly ShaderCache _shaders;
    readonly GpuTextures _textures;
    readonly GpuMeshes _meshes;
    readonly ShadowMap _shadow;
    readonly BoneList _bones = new();
    readonly OcclusionMap _occlusion = new();
    readonly LightSelection _lights;
    readonly DrawList[] _passes;
    readonly DrawList _staticCasters, _movingCasters;

    /// <summary>The world's text while the resolution is reduced; it is drawn after upscaling.</summary>
    readonly DrawList _sharpText;
    readonly ValueStore _passValues = new();
    readonly uint _instanceBuffer, _boneBuffer, _boneTexture;
    Instance[] _instances = new Instance[256];
    int _passStamp, _dummyInstance, _samples, _unflushedTriangles;
    Pass _pass;
    (int Width, int Height, float Scale) _targetKey;
    ShaderVariant _variant, _gimmickVariant;

    /// <summary>Whether any scene has had a point light, even an unlit one. Moving things have used its shaders since then.</summary>
    bool _hasLamps;

    RenderTarget? _target, _resolved;

    /// <summary>The full-size frame; exists only while the world is rendered at a reduced resolution.</summary>
    RenderTarget? _upscaled;

    RenderTarget? Output => _upscaled ?? _resolved;

    /// <summary>Draw calls in the last frame, including shadows.</summary>
    public int DrawCalls { get; private set; }
    public int Triangles { get; private set; }

    public int ShaderCount => _shaders.Count;

    /// <summary>The number of textures and meshes in GPU memory.</summary>
    public int GpuResourceCount => _textures.Count + _meshes.Count;

    public ForwardRenderer(GL gl, bool isSoftware)
    {
        _gl = gl;
        _isSoftware = isSoftware;
        _shaders = new ShaderCache(gl, isSoftware);
        _textures = new GpuTextures(gl);
        _meshes = new GpuMeshes(gl);
        _shadow = new ShadowMap(gl);
        _lights = new LightSelection(_shadow, isSoftware);
        _passes = [new(_bones) { Occlusion = _occlusion, Lights = _lights }, new(_bones), new(_bones), new(_bones)];
        _staticCasters = new(_bones, isForShadows: true);
        _movingCasters = new(_bones, isForShadows: true);
        _sharpText = new(_bones);
        _instanceBuffer = gl.GenBuffer();
        _boneBuffer = gl.GenBuffer();
        _boneTexture = gl.GenTexture();
        gl.BindBuffer(BufferTargetARB.TextureBuffer, _boneBuffer);
        gl.ActiveTexture(TextureUnit.Texture0 + GpuTextures.BoneUnit);
        gl.BindTexture(TextureTarget.TextureBuffer, _boneTexture);
        gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, _boneBuffer);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Enable(EnableCap.DepthTest);
        _passValues.Set("Paper", Texture.Paper);
    }

    /// <summary>
    /// Renders off-screen. 0 samples selects post-process anti-aliasing, which in software takes a fifth of MSAA's time.
    /// </summary>
    public void Render(
        Camera? camera, int width, int height, float scale, int samples, float blend = 1, Vector2 pendingLook = default,
        float minAspect = 0)
    {
        DrawCalls = 0;
        Triangles = 0;
        _textures.NextFrame();
        _meshes.NextFrame();
        var settings = RenderSettings.Current;
        PrepareTargets(width, height, scale, samples);

        var view = new ViewPoint(camera, (float)width / height, minAspect, blend, pendingLook);
        var hasShadows = ValueStore.Global.TryGet(SunDirection, out Vector4 sun) && settings.Shadows;
        _shadow.Resize(settings.GraphicsTier > 1 ? settings.ShadowMapSize * 2 : settings.ShadowMapSize);
        if (hasShadows) _shadow.Aim(view.Eye, new Vector3(sun.X, sun.Y, sun.Z), settings.ShadowDistance, HashStaticCasters());
        _lights.Write(_passValues, view);
        SetView(view, hasShadows);
        Collect(view, hasShadows);

        if (hasShadows) DrawShadows();
        _target!.Bind();
        // The sky covers what nothing else does. A GPU is faster if it needn't keep the old colours.
        _gl.Clear(_isSoftware ? ClearBufferMask.DepthBufferBit : ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        DrawPass(Pass.World, view);
        if (samples == 0 && settings.ShaderLevel > 0) AntiAlias();
        else if (samples == 0) Resolve();
        if (_upscaled != null) Upscale(view);
        for (var pass = Pass.Menus; pass <= Pass.OnBlack; pass++) DrawPass(pass, view);
        if (samples > 1 && _upscaled == null) Resolve();
    }

    /// <summary>
    /// Uploads every mesh of the loaded scenes and draws a triangle of no size with each of their materials, in every light. Drivers only
    /// compile a shader when it is first drawn with some render state.
    /// </summary>
    public void Prewarm(Camera camera, int samples)
    {
        _hasLamps |= Scenes.All.Any(s => s.GetAll<PointLight>().Count > 0);
        // Text has shaders of its own at a reduced resolution.
        Render(camera, PrewarmWidth, PrewarmHeight, scale: 0.5f, samples);
        _meshes.ReleaseKept();
        var calls = new PrewarmCalls(_lights.AllLight(), fadesNear: Camera.Main?.FadeDistance > 0, _dummyInstance);
        foreach (var scene in Scenes.All)
            foreach (var renderer in scene.GetAll<Renderer>())
            {
                foreach (var mesh in renderer.Meshes) _meshes.Upload(mesh, keep: true);
                calls.Add(renderer);
            }

        _target!.Bind();
        for (var pass = Pass.World; pass <= Pass.OnBlack; pass++) DrawAll(calls.In(pass), pass);
        DrawUpscaledText(calls.WorldText, Matrix4x4.Identity);
        _shadow.Bind();
        DrawAll(calls.Casters, Pass.World, ShaderVariant.Depth);
        _gl.DepthMask(true);
        _gl.Finish();

        void DrawAll(List<DrawCall> some, Pass pass, ShaderVariant variant = default)
        {
            BeginPass(Matrix4x4.Identity, pass);
            foreach (var call in some) Draw(call, variant);
        }
    }

    /// <summary>Blits the frame to the window.</summary>
    public void Present(int width, int height) => Output?.CopyTo(0, width, height);

    public Image Read()
    {
        if (Output is not { Width: var width, Height: var height } output) return new Image(0, 0, []);
        var pixels = new byte[width * height * 4];
        var bottomUp = new byte[width * height * 4];
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, output.Id);
        fixed (byte* to = bottomUp) _gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, to);
        for (var y = 0; y < height; y++) bottomUp.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
        for (var i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
        return new Image(width, height, pixels);
    }

    public void Dispose()
    {
        _shaders.Dispose();
        _textures.Dispose();
        _meshes.Dispose();
        _shadow.Dispose();
        _gl.DeleteBuffer(_instanceBuffer);
        _gl.DeleteBuffer(_boneBuffer);
        _gl.DeleteTexture(_boneTexture);
        DisposeTargets();
    }

    /// <summary>Changes whenever a static shadow caster appears, disappears or moves.</summary>
    static long HashStaticCasters()
    {
        var hash = 0L;
        foreach (var renderer in Renderer.All)
            if (renderer.CastsStaticShadow) hash += RuntimeHelpers.GetHashCode(renderer) * (1L + renderer.Transform.Version);
        return hash;
    }

    void Collect(in ViewPoint view, bool shadows)
    {
        foreach (var list in _passes) list.Begin();
        _passes[0].Frustum = view.Frustum;
        _occlusion.Begin(view);
        foreach (var renderer in Renderer.All) renderer.AddTo(_occlusion, view.Frustum);
        _staticCasters.Frustum = _shadow.MissingFrustum;
        _movingCasters.Frustum = _shadow.Frustum;
        _staticCasters.Begin();
        _movingCasters.Begin();
        _sharpText.Begin();
        _bones.Clear();
        foreach (var renderer in Renderer.All)
            if (!renderer.ForcedOff) Collect(renderer, view, shadows);
        _passes[0].FadesNear = false;
        ImmediateDraw.Draw(_passes[0], view);
        UploadInstances();
    }

    void Collect(Renderer renderer, in ViewPoint view, bool shadows)
    {
        var bounds = renderer.WorldBounds;
        if (renderer.Pass != Pass.World)
        {
            if (renderer.Pass == Pass.Overlay || view.Frustum.Intersects(bounds)) renderer.Draw(_passes[(int)renderer.Pass], view);
            return;
        }
        if (shadows && renderer.CastsStaticShadow && _shadow.LacksStaticCasters && _shadow.MissingFrustum.Intersects(bounds))
            renderer.Draw(_staticCasters, view);
        var detail = view.DetailOf(bounds);
        if (detail == Detail.Hidden) return;
        _passes[0].FadesNear = renderer.FadesNearCamera && view.IsInFadeDistance(bounds);
        if (view.Frustum.Intersects(bounds)) renderer.Draw(_upscaled != null && renderer is TextMesh ? _sharpText : _passes[0], view);
        if (!shadows || detail != Detail.Full || !renderer.CastsShadow || renderer.CastsStaticShadow
            || !_shadow.CanShade(bounds, view.Frustum)) return;
        renderer.Draw(_movingCasters, view);
        _shadow.Cover(bounds);
    }

    void UploadInstances()
    {
        var count = 0;
        foreach (var list in _passes) list.Finish(ref _instances, ref count);
        _staticCasters.Finish(ref _instances, ref count);
        _movingCasters.Finish(ref _instances, ref count);
        _sharpText.Finish(ref _instances, ref count);

        // Full-screen draws need no transform, but instanced drawing needs one dummy instance.
        if (count == _instances.Length) Array.Resize(ref _instances, count + 1);
        _instances[_dummyInstance = count] = default;
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _instanceBuffer);
        _gl.BufferData<Instance>(BufferTargetARB.ArrayBuffer, _instances.AsSpan(0, count + 1), BufferUsageARB.StreamDraw);
        _gl.BindBuffer(BufferTargetARB.TextureBuffer, _boneBuffer);
        _gl.BufferData(BufferTargetARB.TextureBuffer, _bones.All, BufferUsageARB.StreamDraw);
    }

    void SetView(in ViewPoint view, bool shadows)
    {
        var settings = RenderSettings.Current;
        _hasLamps |= PointLight.All.Count > 0;
        var quality = _hasLamps ? ShaderVariant.Lamps : ShaderVariant.Plain;
        if (settings.TextureLimit > 0) quality |= ShaderVariant.Grainless;
        if (settings.ShaderLevel == 0) quality |= ShaderVariant.PlainLight;
        if (settings.ShaderLevel > 1) quality |= ShaderVariant.FineLight;
        if (shadows) quality |= ShaderVariant.Shadows;
        _variant = FogAndGrading.Normal.Update() | quality;
        _gimmickVariant = FogAndGrading.Gimmick.Update() | ShaderVariant.Gimmick | quality;
        var eye = view.Eye;
        var height = MathF.Tan(view.FieldOfView / 2 * Maths.DegToRad);
        _passValues.Set("Eye", new Vector4(eye.Position, 0));
        _passValues.Set("FadeDistance", view.FadeDistance);
        _passValues.Set("EyeRight", new Vector4(eye.Rotation.Rotate(Vector3.UnitX) * height * view.Aspect, 0));
        _passValues.Set("EyeUp", new Vector4(eye.Rotation.Rotate(Vector3.UnitY) * height, 0));
        _passValues.Set("EyeForward", new Vector4(eye.Forward, 0));
        _passValues.Set("ToShadow", shadows ? _shadow.Projection : Matrix4x4.Identity);
        _passValues.Set("ShadedArea", _shadow.ShadedArea);
        _passValues.Set("ShadowBias", settings.ShadowBias);
        _passValues.Set("ShadowTexel", _shadow.Texel);
        _passValues.Set("Time", Clock.Now + (view.Blend - 1) * Clock.Delta);
    }

    void DrawShadows()
    {
        BeginPass(_shadow.Projection, Pass.World);
        if (_shadow.LacksStaticCasters)
        {
            _shadow.BeginStaticCasters();
            DrawCasters(_staticCasters);
            _shadow.EndStaticCasters();
        }
        _shadow.BeginMovingCasters();
        DrawCasters(_movingCasters);
        // The software driver finishes everything in flight before it reads a texture that it has rendered. So far that isn't much.
        if (_isSoftware) _gl.Finish();

        void DrawCasters(DrawList casters)
        {
            for (var i = 0; i < casters.FirstTransparent; i++) Draw(casters.Calls[i], ShaderVariant.Depth);
        }
    }

    void DrawPass(Pass pass, in ViewPoint view)
    {
        var list = _passes[(int)pass];
        if (pass != Pass.World && list.Calls.Count == 0) return;

        BeginPass(view.Projection, pass, pass == Pass.World ? view.HeightPerMetre / _target!.Height : 0);
        if (pass != Pass.World) _gl.Clear(ClearBufferMask.DepthBufferBit);
        for (var i = 0; i < list.FirstTransparent; i++) Draw(list.Calls[i]);
        if (pass == Pass.World) DrawFullView(Weather.Sky);
        for (var i = list.FirstTransparent; i < list.Calls.Count; i++) Draw(list.Calls[i]);
        _gl.DepthMask(true);
    }

    void AntiAlias()
    {
        Resolve();
        _target!.BindAsTexture();
        _resolved!.Bind();
        _gl.Clear(ClearBufferMask.DepthBufferBit);
        _gl.ColorMask(false, false, false, false);
        DrawFullView(EvenAreasMaterial);
        _gl.ColorMask(true, true, true, true);
        DrawFullView(AntiAliasMaterial);
    }

    void Resolve() => _target!.CopyTo(_resolved!.Id, _target.Width, _target.Height);

    /// <summary>
    /// Stretches the world to the full resolution and adds its text, which tests against the world's depth in its shader.
    /// </summary>
    void Upscale(in ViewPoint view)
    {
        if (_samples > 1)
        {
            Resolve();
            _target!.CopyDepthTo(_resolved!);
        }
        _resolved!.CopyTo(_upscaled!.Id, _upscaled.Width, _upscaled.Height);
        DrawUpscaledText(_sharpText.Calls, view.Projection);
    }

    void DrawUpscaledText(List<DrawCall> calls, in Matrix4x4 projection)
    {
        (_samples > 1 ? _resolved! : _target!).BindAsTexture(depth: true);
        _upscaled!.Bind();
        _passValues.Set("SceneDepthScale", new Vector4(1f / _upscaled.Width, 1f / _upscaled.Height, 0, 0));
        BeginPass(projection, Pass.World);
        _gl.Disable(EnableCap.DepthTest);
        foreach (var call in calls) Draw(call);
        _gl.Enable(EnableCap.DepthTest);
        _gl.DepthMask(true);
        _passValues.Set("SceneDepthScale", Vector4.Zero);
    }

    /// <summary>Starts a pass. The new stamp makes every shader re-read the per-pass uniforms.</summary>
    void BeginPass(in Matrix4x4 projection, Pass pass, float pixelSize = 0)
    {
        _passStamp++;
        _passValues.Set("PixelSize", pixelSize);
        _passValues.Set("ViewProjection", projection);
        _pass = pass;
    }

    void DrawFullView(Material material) =>
        Draw(new DrawCall { Mesh = Mesh.FullView, Material = material, First = _dummyInstance, Count = 1 });

    void Draw(in DrawCall call, ShaderVariant variant = default)
    {
        var material = call.Material;
        var part = call.Part == DrawCall.AllParts ? new MeshPart(0, call.Mesh.IndexCount) : call.Mesh.Parts[call.Part];
        if (variant != ShaderVariant.Depth)
        {
            variant |= material.IsGimmick ? _gimmickVariant : _variant;
            if (_pass != Pass.World) variant &= ~ShaderVariant.PostEffects;
            if (HasTexture(call.SlotValues) || HasTexture(call.RendererValues) || HasTexture(material.Values))
                variant |= ShaderVariant.Textured;
            if (call.Ranges is { Light: var light })
            {
                variant &= light | ~ShaderVariant.Local;
                variant |= light & (ShaderVariant.Matt | ShaderVariant.Distant);
                if (light.HasFlag(ShaderVariant.Distant)) variant |= ShaderVariant.Grainless;
            }
        }
        if (call.Mesh.HasBones) variant |= ShaderVariant.Bones;
        if (call.FadesNear) variant |= ShaderVariant.FadesNear;
        if (part.Count == 0 || _shaders.Find(material.Shader, variant) is not { } shader) return;

        SetEnabled(EnableCap.CullFace, !material.TwoSided);
        SetEnabled(EnableCap.Blend, material.Blend != Blend.Opaque);
        _gl.DepthMask(material.Blend == Blend.Opaque);
        _gl.BlendFunc(BlendingFactor.One, material.Blend == Blend.Additive ? BlendingFactor.One : BlendingFactor.OneMinusSrcAlpha);

        shader.Use(_passStamp, _passValues, (material.IsGimmick ? FogAndGrading.Gimmick : FogAndGrading.Normal).Values);
        shader.SetUniforms(_textures, call.SlotValues, call.RendererValues, material.Values);
        _meshes.Bind(call.Mesh, _instanceBuffer, call.First * Instance.Size);
        DrawCalls++;
        var triangles = call.Ranges?.Triangles ?? part.Count / 3 * call.Count;
        Triangles += triangles;
        if (call.Ranges is { } ranges)
        {
            fixed (uint* lengths = ranges.Lengths)
            fixed (nint* offsets = ranges.Offsets)
                _gl.MultiDrawElements(PrimitiveType.Triangles, lengths, DrawElementsType.UnsignedInt, (void**)offsets, (uint)ranges.Count);
        }
        else
        {
            var indexOffset = (void*)(part.First * sizeof(int));
            _gl.DrawElementsInstanced(
                PrimitiveType.Triangles, (uint)part.Count, DrawElementsType.UnsignedInt, indexOffset, (uint)call.Count);
        }
        if (!_isSoftware || (_unflushedTriangles += triangles) < TrianglesPerFlush) return;
        _gl.Flush();
        _unflushedTriangles = 0;
    }

    static bool HasTexture(ValueStore? values) => values != null && values.TryGet(MainTexture, out Texture? _);

    void SetEnabled(EnableCap capability, bool on)
    {
        if (on) _gl.Enable(capability);
        else _gl.Disable(capability);
    }

    void PrepareTargets(int width, int height, float scale, int samples)
    {
        if (_target != null && _targetKey == (width, height, scale) && _samples == samples) return;

        DisposeTargets();
        _targetKey = (width, height, scale);
        _samples = samples;
        int scaledWidth = Math.Max((int)(width * scale), 1), scaledHeight = Math.Max((int)(height * scale), 1);
        _target = new RenderTarget(_gl, scaledWidth, scaledHeight, Math.Max(samples, 1));
        _resolved = samples != 1 ? new RenderTarget(_gl, scaledWidth, scaledHeight, 1) : _target;
        _upscaled = scaledWidth < width ? new RenderTarget(_gl, width, height, 1) : null;
        // Text would be compiled anew if its sampler had no texture in the first frame.
        if (samples == 0) _target.BindAsTexture();
    }

    void DisposeTargets()
    {
        _target?.Dispose();
        _upscaled?.Dispose();
        if (_resolved != _target) _resolved?.Dispose();
    }
}
