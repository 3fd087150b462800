using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Uploads meshes to the GPU and caches their vertex arrays.</summary>
sealed unsafe class GpuMeshes : IDisposable
{
    readonly record struct Buffers(uint Array, uint Vertices, uint Indices);

    readonly GL _gl;
    readonly GpuCache<Mesh, Buffers> _cache;

    public GpuMeshes(GL gl)
    {
        _gl = gl;
        _cache = new GpuCache<Mesh, Buffers>(Create, Delete);
    }

    /// <summary>Binds a mesh, with its instance attributes starting at a byte offset into the instance buffer.</summary>
    public void Bind(Mesh mesh, uint instances, nint offset)
    {
        var buffers = _cache.Get(mesh, mesh.Version, out var needsUpload);
        _gl.BindVertexArray(buffers.Array);
        if (needsUpload)
        {
            var usage = mesh.Version == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
            _gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffers.Vertices);
            _gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices.AsSpan(0, mesh.VertexCount), usage);
            _gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Indices.AsSpan(0, mesh.IndexCount), usage);
        }
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, instances);
        for (uint i = 0; i < 6; i++)
            _gl.VertexAttribPointer(7 + i, i < 5 ? 4 : 3, VertexAttribPointerType.Float, false, Instance.Size, (void*)(offset + i * 16));
    }

    public int Count => _cache.Count;
    public void NextFrame() => _cache.NextFrame();
    public void Dispose() => _cache.Dispose();

    /// <summary>
    /// Attributes 0 to 6, 13 and 14 are per vertex (position, normal, UV, colour, glow, bone, gloss, outward, joint); 7 to 12 are per
    /// instance.
    /// </summary>
    Buffers Create()
    {
        var buffers = new Buffers(_gl.GenVertexArray(), _gl.GenBuffer(), _gl.GenBuffer());
        _gl.BindVertexArray(buffers.Array);
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffers.Indices);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffers.Vertices);

        ReadOnlySpan<int> sizes = [3, 3, 2, 4, 1, 1, 1, 3, 4];
        var stride = (uint)Unsafe.SizeOf<Vertex>();
        nint offset = 0;
        for (var i = 0; i < sizes.Length; i++)
        {
            var attribute = (uint)(i < 7 ? i : i + 6);
            _gl.EnableVertexAttribArray(attribute);
            _gl.VertexAttribPointer(attribute, sizes[i], VertexAttribPointerType.Float, false, stride, (void*)offset);
            offset += sizes[i] * sizeof(float);
        }
        for (uint i = 7; i < 13; i++)
        {
            _gl.EnableVertexAttribArray(i);
            _gl.VertexAttribDivisor(i, 1);
        }
        return buffers;
    }

    void Delete(Buffers buffers)
    {
        _gl.DeleteVertexArray(buffers.Array);
        _gl.DeleteBuffer(buffers.Vertices);
        _gl.DeleteBuffer(buffers.Indices);
    }
}
