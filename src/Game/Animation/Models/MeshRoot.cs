/*
 * Collects a model's renderers into two dictionaries keyed by name and one list of them all.
 * Lookups use the dictionaries, while visibility and shader values are applied to the list.
 * RendererCacheProcess fills all three and must run before the Find, Add and Remove methods, which
 * otherwise log a warning and do nothing; Wake runs it unless that has already happened.
 */
namespace Game;

/// <summary>Indexes the renderers of a model by object name, and switches them together.</summary>
public sealed class MeshRoot : Component
{
    /// <summary>
    /// Read while indexing, so a later change counts only for the next RendererCacheProcess.
    /// </summary>
    public bool _IncludeInactiveObject;

    readonly Dictionary<string, ModelRenderer> _skinnedMeshes = [];
    readonly Dictionary<string, MeshRenderer> _meshes = [];

    /// <summary>Also holds renderers that share a name, and those of other kinds.</summary>
    readonly List<Renderer> _all = [];
    bool _isReady;

    /// <summary>The renderers whose parts follow bones.</summary>
    public IReadOnlyCollection<ModelRenderer> SkinnedMeshes => _skinnedMeshes.Values;
    public IReadOnlyCollection<MeshRenderer> Meshes => _meshes.Values;
    public IReadOnlyList<Renderer> Renderers => _all;

    /// <summary>Indexes the renderers that exist now. Of two with the same name, the later is found.</summary>
    public void RendererCacheProcess()
    {
        foreach (var renderer in Object.GetAll<Renderer>())
        {
            // The root's own state is ignored, so switching off the whole model does not exclude
            // its renderers.
            if (!_IncludeInactiveObject && !IsActiveBelowRoot(renderer.Transform)) continue;
            if (renderer is ModelRenderer skinned) _skinnedMeshes[renderer.Name] = skinned;
            else if (renderer is MeshRenderer mesh) _meshes[renderer.Name] = mesh;
            // A repeated call must not list a renderer twice.
            if (!_all.Contains(renderer)) _all.Add(renderer);
        }
        _isReady = true;
    }

    public ModelRenderer? FindSkinnedMeshRenderer(string name) => CheckReady() ? _skinnedMeshes.GetValueOrDefault(name) : null;
    public MeshRenderer? FindMeshRenderer(string name) => CheckReady() ? _meshes.GetValueOrDefault(name) : null;
    public bool ContainsSkinnedMeshRenderer(string name) => FindSkinnedMeshRenderer(name) != null;
    public bool ContainsMeshRenderer(string name) => FindMeshRenderer(name) != null;
    public void AddSkinnedMeshRenderer(string name, ModelRenderer renderer) => Add(_skinnedMeshes, name, renderer);
    public void AddMeshRenderer(string name, MeshRenderer renderer) => Add(_meshes, name, renderer);
    public void RemoveSkinnedMeshRenderer(string name) => Remove(_skinnedMeshes, name);
    public void RemoveMeshRenderer(string name) => Remove(_meshes, name);

    /// <summary>Replaces the shader values of every renderer.</summary>
    public void SetShaderProperties(ShaderProperties shaderProperties)
    {
        // Otherwise values that the new set lacks could linger.
        ClearShaderProperties();
        foreach (var renderer in _all) shaderProperties.ApplyTo(renderer.Values);
    }

    public void ClearShaderProperties()
    {
        foreach (var renderer in _all) renderer.Values.Clear();
    }

    public void SetRenderersVisible(bool visible)
    {
        foreach (var renderer in _all) renderer.ForcedOff = !visible;
    }

    protected override void Wake()
    {
        if (!_isReady) RendererCacheProcess();
    }

    void Add<T>(Dictionary<string, T> index, string name, T renderer) where T : Renderer
    {
        // Unlike in RendererCacheProcess, a name already taken keeps its renderer and the new one
        // is ignored.
        if (CheckReady() && index.TryAdd(name, renderer)) _all.Add(renderer);
    }

    void Remove<T>(Dictionary<string, T> index, string name) where T : Renderer
    {
        // If two renderers shared the name, the other one stays in the list and is still switched,
        // but cannot be found.
        if (CheckReady() && index.Remove(name, out var renderer)) _all.Remove(renderer);
    }

    /// <summary>
    /// Climbs the parents up to this component's transform, so the argument must lie at or below
    /// it.
    /// </summary>
    bool IsActiveBelowRoot(Transform transform) =>
        transform == Transform || (transform.Object.ActiveSelf && IsActiveBelowRoot(transform.Parent!));

    bool CheckReady()
    {
        if (!_isReady) Log.Warning("MeshRootの準備が出来ていません");
        return _isReady;
    }
}
