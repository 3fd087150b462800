using System.Text;

namespace Game;

/// <summary>A panel that lists the active scene's mesh renderers by initial, shows their details and finds those without a mesh.</summary>
public sealed class DebugCheckMissingMesh : Component
{
    /// <summary>The groups of the list: letters, then digits, then everything else.</summary>
    public const string GroupKeys = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0#";

    const int ChecksPerFrame = 100;

    static readonly int VertexAttributeCount = typeof(Vertex).GetProperties().Length;

    public TextMesh _TextInfo = null!, _TextPage = null!;
    public VRUIButton[] _ObjectListButtons = [];
    public SceneObject _StaticMeshOnlyCheckboxOn = null!, _StaticMeshOnlyCheckboxOff = null!;

    Dictionary<char, List<MeshRenderer>> _groups = [];
    List<MeshRenderer>? _list;

    /// <summary>The index of the first visible row.</summary>
    public int ListIndex { get; private set; }
    public bool IsStaticOnly { get; private set; } = true;

    public void OnStaticMeshOnlyCheckbox() => InitObjectList(!IsStaticOnly);

    public void OnObjectListIndexButton(string key)
    {
        if (key != "") ShowList(_groups.GetValueOrDefault(key[0]), 0);
    }

    public void OnObjectListPageButton(bool left)
    {
        var index = ListIndex + (left ? -1 : 1) * _ObjectListButtons.Length;
        if (index >= 0 && index < _list?.Count) ShowList(_list, index);
    }

    public void OnObjectInfoButton(int index)
    {
        if (_list?.ElementAtOrDefault(ListIndex + index) is not { } renderer) return;
        _TextInfo.Text = string.Join('\n', Describe(renderer));
        Log.Info(_TextInfo.Text);
    }

    public void OnCheckButton()
    {
        StopRoutines();
        Run(FindMissingMeshes());
    }

    protected override void OnEnable()
    {
        InitObjectList(isStaticOnly: true);
        _TextInfo.Text = "";
    }

    static char GroupKeyOf(MeshRenderer renderer) => char.ToUpperInvariant(renderer.Name.FirstOrDefault()) switch
    {
        >= 'A' and <= 'Z' and var letter => letter,
        >= '0' and <= '9' => '0',
        _ => '#',
    };

    void InitObjectList(bool isStaticOnly)
    {
        IsStaticOnly = isStaticOnly;
        MenuWidgets.ShowToggle(_StaticMeshOnlyCheckboxOn, _StaticMeshOnlyCheckboxOff, isStaticOnly);
        _groups = Scenes.Active.GetAll<MeshRenderer>()
            .Where(renderer => renderer.IsPartOfStaticBatch || !isStaticOnly)
            .OrderBy(renderer => renderer.Name, StringComparer.CurrentCultureIgnoreCase)
            .GroupBy(GroupKeyOf)
            .ToDictionary(group => group.Key, group => group.ToList());
        ShowList(_groups.GetValueOrDefault(GroupKeys.FirstOrDefault(_groups.ContainsKey)), 0);
    }

    void ShowList(List<MeshRenderer>? list, int firstRow)
    {
        _list = list;
        ListIndex = firstRow;
        for (var i = 0; i < _ObjectListButtons.Length; i++)
        {
            var entry = list?.ElementAtOrDefault(firstRow + i);
            _ObjectListButtons[i].SetCaption(entry?.Name ?? "---");
            _ObjectListButtons[i].SetInteractable(entry != null);
        }
        _TextPage.Text = list == null ? "--/--" : $"{firstRow + 1}/{list.Count}";
    }

    static IEnumerable<string> Describe(MeshRenderer renderer)
    {
        yield return (renderer.IsPartOfStaticBatch ? "[Static] " : "") + renderer.Object.Path;
        yield return $"Materials ({renderer.Materials.Length}):";
        foreach (var (i, material) in renderer.Materials.Index())
        {
            material.Values.TryGet(ShaderValue.Id("_MainTex"), out Texture? texture);
            yield return $"  [{i}]: {material.Name} (Tex {texture?.Name})";
        }
        yield return "SubMesh Index: 0";
        yield return $"Mesh: {renderer.Mesh?.Name ?? "(null)"}";
        if (renderer.Mesh is not { } mesh) yield break;

        // Every mesh of this engine is readable, has 32-bit indices and one vertex buffer, and has no blend shapes.
        yield return $"  Readable: True\n  Index Format: UInt32\n  SubMesh Count: {mesh.Parts.Length}\n  Vertex Count: {mesh.VertexCount}";
        yield return $"  Vertex Attribute Count: {VertexAttributeCount}\n  Vertex Buffer Count: 1\n  BlendShape Count: 0";
        if (mesh.Parts is not [var part, ..]) yield break;

        var vertices = mesh.Indices.Skip(part.First).Take(part.Count).ToHashSet();
        yield return $"SubMesh:\n  Base Vertex: 0\n  First Vertex: {vertices.DefaultIfEmpty().Min()}\n  Index Count: {part.Count}";
        yield return $"  Index Start: {part.First}\n  Topology: Triangles\n  Vertex Count: {vertices.Count}";
    }

    IEnumerator<Wait> FindMissingMeshes()
    {
        var report = new StringBuilder();
        var count = 0;
        foreach (var renderer in Scenes.Active.GetAll<MeshRenderer>())
        {
            if (renderer.Mesh == null && renderer.Get<MeshCollider>() == null && renderer.Get<TextMesh>() == null)
            {
                report.AppendLine(renderer.Object.Path);
                Log.Warning(renderer.Object.Path);
            }
            if (++count % ChecksPerFrame != 0) continue;
            _TextInfo.Text = $"Checking... {count}";
            yield return Wait.Frame;
        }
        _TextInfo.Text = report.Length > 0 ? report.ToString() : $"Check Completed. ({count})";
    }
}
