using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Per-instance vertex data: the model matrix and the shader values that do not break a batch.</summary>
[StructLayout(LayoutKind.Sequential)]
struct Instance
{
    public const int Size = 92;

    public PackedMatrix Matrix;
    public Vector4 Color;

    /// <summary>Emission in RGB, hit flash in alpha.</summary>
    public Vector4 Glow;

    /// <summary>Dissolve phase or particle age, and the particle's index.</summary>
    public float Phase, Index;

    /// <summary>Index of its first matrix in the bone buffer, for a skinned mesh.</summary>
    public float FirstBone;

    public static Instance Of(Material material, in Matrix4x4 matrix) =>
        new() { Matrix = new PackedMatrix(matrix), Color = material.Color, Glow = material.Emission with { A = 0 } };
}

/// <summary>An affine matrix packed into three rows for shaders.</summary>
[StructLayout(LayoutKind.Sequential)]
readonly struct PackedMatrix(in Matrix4x4 m)
{
    public readonly Vector4 X = new(m.M11, m.M21, m.M31, m.M41), Y = new(m.M12, m.M22, m.M32, m.M42), Z = new(m.M13, m.M23, m.M33, m.M43);
}
