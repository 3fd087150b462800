/*
 * Bakes the current pose of the target renderers into a single mesh and redraws it each late step
 * with a falling alpha until its lifetime runs out. GenerateGhost, called from outside or by the
 * timer in LateStep, takes a GhostData from the idle queue or makes one, resets it, appends each
 * living target's mesh and puts it in the active list. LateStep then updates the active ghosts and
 * returns finished ones to the queue, so their vertex and index arrays are reused.
 */
namespace Game.Effect;

/// <summary>Leaves fading after-images of a character or object where it was.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class MeshGhosting : Component
{
    /// <summary>Receives "_GhostAlpha", which falls from 1 to 0.</summary>
    public Material? _Material;
    public List<ModelRenderer> _TargetSkinnedMeshRenderers = [];
    public List<MeshRenderer> _TargetMeshRenderers = [];

    public bool _EnableAutoGhosting;
    public float _AutoGhostingLifetime = 1, _AutoGhostingInterval = 0.5f;

    readonly List<GhostData> _active = [];
    readonly Queue<GhostData> _inactive = [];
    /// <summary>
    /// Seconds until the next automatic ghost. It also runs down while auto ghosting is off and
    /// stops just below zero, so switching that on after a long pause gives a ghost at once.
    /// </summary>
    float _nextGeneration;

    public int GhostCount => _active.Count;

    public void GenerateGhost(float lifetime)
    {
        if (_TargetSkinnedMeshRenderers.Count + _TargetMeshRenderers.Count == 0) return;
        if (!_inactive.TryDequeue(out var ghost)) ghost = new GhostData();
        ghost.Reset(lifetime, Transform.Position);
        foreach (var model in _TargetSkinnedMeshRenderers)
        {
            if (model.Alive() == null) continue;
            foreach (var part in model.Parts) ghost.AddMesh(part.Bone.Matrix, part.Mesh);
        }
        foreach (var renderer in _TargetMeshRenderers)
            if (renderer.Alive()?.Mesh is { } mesh) ghost.AddMesh(renderer.Transform.Matrix, mesh);
        _active.Add(ghost);
    }

    protected override void LateStep()
    {
        if (_EnableAutoGhosting && _nextGeneration <= 0)
        {
            GenerateGhost(_AutoGhostingLifetime);
            _nextGeneration = _AutoGhostingInterval;
        }
        for (var i = 0; i < _active.Count; i++)
        {
            if (_active[i].Update(_Material)) continue;
            _inactive.Enqueue(_active[i]);
            // Removal shifts the next ghost into this slot, so the index steps back to avoid
            // skipping it.
            _active.RemoveAt(i--);
        }
        if (_nextGeneration >= 0) _nextGeneration -= Clock.Delta;
    }

    /// <summary>One after-image. All targets are baked into one reused mesh, so that it takes a single draw call.</summary>
    sealed class GhostData
    {
        readonly Mesh _mesh = new("Ghost", [], []);
        readonly ValueStore _values = new();
        Vertex[] _vertices = [];
        int[] _indices = [];
        Vector3 _origin;
        float _startLife, _life;

        public void Reset(float lifetime, Vector3 origin)
        {
            _startLife = _life = lifetime;
            _origin = origin;
            // Zero counts make AddMesh append from the start again, while the arrays keep their
            // capacity.
            _mesh.Set(_vertices, 0, _indices, 0, Bounds.Empty);
        }

        public void AddMesh(Matrix4x4 matrix, Mesh mesh)
        {
            // Vertices are stored relative to the ghost's origin, which Update adds back when
            // drawing. The matrix is a by-value copy, so the caller's is unchanged.
            matrix.Translation -= _origin;
            int firstVertex = _mesh.VertexCount, firstIndex = _mesh.IndexCount;
            int vertexCount = firstVertex + mesh.VertexCount, indexCount = firstIndex + mesh.IndexCount;
            // Resizing keeps the vertices already appended; needing 300 allocates 600, leaving
            // room for later targets.
            if (_vertices.Length < vertexCount) Array.Resize(ref _vertices, vertexCount * 2);
            if (_indices.Length < indexCount) Array.Resize(ref _indices, indexCount * 2);
            for (var i = 0; i < mesh.VertexCount; i++)
            {
                var vertex = mesh.Vertices[i];
                _vertices[firstVertex + i] = vertex with
                {
                    Position = Vector3.Transform(vertex.Position, matrix),
                    Normal = Vector3.TransformNormal(vertex.Normal, matrix),
                };
            }
            // Indices shift past the earlier meshes: after 100 vertices, index 2 becomes 102.
            for (var i = 0; i < mesh.IndexCount; i++) _indices[firstIndex + i] = firstVertex + mesh.Indices[i];
            _mesh.Set(_vertices, vertexCount, _indices, indexCount, _mesh.Bounds.With(mesh.Bounds.Transformed(matrix)));
        }

        /// <summary>Draws and ages the ghost; returns false once it is over.</summary>
        public bool Update(Material? material)
        {
            // Tested before drawing, so a lifetime of zero never reaches the division below. With
            // lifetime 1 and steps of 0.25, alpha is 1, 0.75, 0.5, 0.25, and the fifth call
            // returns false.
            if (_life <= 0) return false;
            _values.Set("_GhostAlpha", _life / _startLife);
            if (material != null) ImmediateDraw.Draw(_mesh, Matrix4x4.CreateTranslation(_origin), material, _values);
            _life -= Clock.Delta;
            return true;
        }
    }
}
