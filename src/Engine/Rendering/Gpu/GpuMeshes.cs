using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Uploads meshes to the GPU and caches their vertex arrays.</summary>
sealed unsafe class GpuMeshes : IDisposable
{
    readonly record struct Copy(uint Array, uint Vertices, uint Indices);

    readonly GL _gl;
    readonly GpuCache<Mesh, Copy> _copies;

    public GpuMeshes(GL gl)
    {
        _gl = gl;
        _copies = new GpuCache<Mesh, Copy>(Make, Delete);
    }

    /// <summary>Binds a mesh, with its instance attributes starting at a byte offset into the instance buffer.</summary>
    public void Bind(Mesh mesh, uint instances, nint offset)
    {
        var copy = _copies.Of(mesh, mesh.Version, out var isOld);
        _gl.BindVertexArray(copy.Array);
        if (isOld)
        {
            var usage = mesh.Version == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
            _gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Vertices);
            _gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices.AsSpan(0, mesh.VertexCount), usage);
            _gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Indices.AsSpan(0, mesh.IndexCount), usage);
        }
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, instances);
        for (uint i = 0; i < 6; i++)
            _gl.VertexAttribPointer(6 + i, i < 5 ? 4 : 3, VertexAttribPointerType.Float, false, Instance.Size, (void*)(offset + i * 16));
    }

    public int Count => _copies.Count;
    public void NextPicture() => _copies.NextPicture();
    public void Dispose() => _copies.Dispose();

    /// <summary>Attributes 0 to 5 are per vertex (position, normal, UV, colour, glow, bone); 6 to 11 are per instance.</summary>
    Copy Make()
    {
        var copy = new Copy(_gl.GenVertexArray(), _gl.GenBuffer(), _gl.GenBuffer());
        _gl.BindVertexArray(copy.Array);
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, copy.Indices);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Vertices);

        ReadOnlySpan<int> sizes = [3, 3, 2, 4, 1, 1];
        nint offset = 0;
        for (var i = 0; i < sizes.Length; i++)
        {
            _gl.EnableVertexAttribArray((uint)i);
            _gl.VertexAttribPointer((uint)i, sizes[i], VertexAttribPointerType.Float, false, (uint)Unsafe.SizeOf<Vertex>(), (void*)offset);
            offset += sizes[i] * sizeof(float);
        }
        for (uint i = 6; i < 12; i++)
        {
            _gl.EnableVertexAttribArray(i);
            _gl.VertexAttribDivisor(i, 1);
        }
        return copy;
    }

    void Delete(Copy copy)
    {
        _gl.DeleteVertexArray(copy.Array);
        _gl.DeleteBuffer(copy.Vertices);
        _gl.DeleteBuffer(copy.Indices);
    }
}
