using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The graphics card's copies of meshes. What no picture has used for some seconds goes.</summary>
sealed unsafe class MeshCache(GL gl) : IDisposable
{
    const int Patience = 600;

    sealed class Copy(GL gl)
    {
        public readonly uint Array = gl.GenVertexArray(), Vertices = gl.GenBuffer(), Indices = gl.GenBuffer();
        public int Version = -1, Used;

        public void Delete(GL gl)
        {
            gl.DeleteVertexArray(Array);
            gl.DeleteBuffer(Vertices);
            gl.DeleteBuffer(Indices);
        }
    }

    readonly Dictionary<Mesh, Copy> _copies = [];
    int _picture;

    /// <summary>Makes a mesh the one that is drawn, with the places of its equals from a byte of the instance buffer on.</summary>
    public void Bind(Mesh mesh, uint instances, nint offset)
    {
        if (!_copies.TryGetValue(mesh, out var copy)) _copies[mesh] = copy = new Copy(gl);
        copy.Used = _picture;
        gl.BindVertexArray(copy.Array);
        if (copy.Version != mesh.Version) Upload(mesh, copy);

        gl.BindBuffer(BufferTargetARB.ArrayBuffer, instances);
        for (uint i = 0; i < 6; i++)
            gl.VertexAttribPointer(6 + i, i < 5 ? 4 : 3, VertexAttribPointerType.Float, false, Instance.Size, (void*)(offset + i * 16));
    }

    public void NextPicture()
    {
        if (++_picture % Patience != 0) return;
        foreach (var (mesh, copy) in _copies)
        {
            if (_picture - copy.Used < Patience) continue;
            copy.Delete(gl);
            _copies.Remove(mesh);
        }
    }

    public void Dispose()
    {
        foreach (var copy in _copies.Values) copy.Delete(gl);
    }

    void Upload(Mesh mesh, Copy copy)
    {
        var usage = mesh.Version == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Vertices);
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices.AsSpan(0, mesh.VertexCount), usage);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, copy.Indices);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Indices.AsSpan(0, mesh.IndexCount), usage);
        if (copy.Version < 0) Describe();
        copy.Version = mesh.Version;
    }

    /// <summary>Place, normal, picture place, colour, glow and bone of a corner, then six values of an instance.</summary>
    void Describe()
    {
        ReadOnlySpan<int> sizes = [3, 3, 2, 4, 1, 1];
        nint offset = 0;
        for (var i = 0; i < sizes.Length; i++)
        {
            gl.EnableVertexAttribArray((uint)i);
            gl.VertexAttribPointer((uint)i, sizes[i], VertexAttribPointerType.Float, false, (uint)Unsafe.SizeOf<Vertex>(), (void*)offset);
            offset += sizes[i] * sizeof(float);
        }
        for (uint i = 6; i < 12; i++)
        {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, 1);
        }
    }
}
