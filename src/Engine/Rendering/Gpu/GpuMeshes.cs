using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Uploads meshes to the GPU and caches their buffers.</summary>
sealed unsafe class GpuMeshes : IDisposable
{
    readonly record struct Buffers(uint Vertices, uint Indices);

    /// <summary>The components of a vertex's attributes: position, normal, UV, colour, glow, bone, gloss, outward and joint.</summary>
    static readonly int[] VertexAttributes = [3, 3, 2, 4, 1, 1, 1, 3, 4];

    readonly GL _gl;
    readonly GpuCache<Mesh, Buffers> _cache;
    readonly uint _vertexArray;

    /// <summary>
    /// All meshes share one vertex array. Drivers may compile a shader anew for an array that has been changed several times, which each of
    /// many arrays would reach during play.
    /// </summary>
    public GpuMeshes(GL gl)
    {
        _gl = gl;
        _cache = new GpuCache<Mesh, Buffers>(() => new Buffers(gl.GenBuffer(), gl.GenBuffer()), Delete);
        gl.BindVertexArray(_vertexArray = gl.GenVertexArray());
        for (uint i = 0; i < 15; i++) gl.EnableVertexAttribArray(i);
        for (uint i = 7; i < 13; i++) gl.VertexAttribDivisor(i, 1);
    }

    /// <summary>
    /// Binds a mesh, with its instance attributes starting at a byte offset into the instance buffer. Attributes 0 to 6, 13 and 14 are per
    /// vertex, 7 to 12 per instance.
    /// </summary>
    public void Bind(Mesh mesh, uint instances, nint offset)
    {
        Upload(mesh);
        nint vertexOffset = 0;
        for (var i = 0; i < VertexAttributes.Length; i++)
        {
            _gl.VertexAttribPointer((uint)(i < 7 ? i : i + 6), VertexAttributes[i], VertexAttribPointerType.Float, false,
                (uint)Unsafe.SizeOf<Vertex>(), (void*)vertexOffset);
            vertexOffset += VertexAttributes[i] * sizeof(float);
        }
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, instances);
        for (uint i = 0; i < 6; i++)
            _gl.VertexAttribPointer(7 + i, i < 5 ? 4 : 3, VertexAttribPointerType.Float, false, Instance.Size, (void*)(offset + i * 16));
    }

    /// <summary>Binds the buffers of a mesh and fills them if it has changed.</summary>
    /// <param name="keep">Whether to keep them while the mesh isn't drawn, until <see cref="ReleaseKept"/>.</param>
    public void Upload(Mesh mesh, bool keep = false)
    {
        var buffers = _cache.Get(mesh, mesh.Version, out var needsUpload, keep);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffers.Vertices);
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffers.Indices);
        if (!needsUpload) return;
        var usage = mesh.Version == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
        _gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices.AsSpan(0, mesh.VertexCount), usage);
        _gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Indices.AsSpan(0, mesh.IndexCount), usage);
    }

    public int Count => _cache.Count;
    public void NextFrame() => _cache.NextFrame();
    public void ReleaseKept() => _cache.ReleaseKept();

    public void Dispose()
    {
        _cache.Dispose();
        _gl.DeleteVertexArray(_vertexArray);
    }

    void Delete(Buffers buffers)
    {
        _gl.DeleteBuffer(buffers.Vertices);
        _gl.DeleteBuffer(buffers.Indices);
    }
}
