using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What the graphics card is told about one of many equal things: its place, and the values that many carry.</summary>
[StructLayout(LayoutKind.Sequential)]
struct Instance
{
    public const int Size = 92;

    public Place Place;
    public Vector4 Color;

    /// <summary>Light of its own and, last, the flash of a hit.</summary>
    public Vector4 Glow;

    /// <summary>How far it has dissolved, and a number that tells it from its equals.</summary>
    public float Phase, Number;

    /// <summary>Where the places of its bones begin, if its mesh follows bones.</summary>
    public float Bones;

    public static Instance Of(Material material, in Matrix4x4 place) =>
        new() { Place = new Place(place), Color = material.Color, Glow = material.Emission with { A = 0 } };
}

/// <summary>A matrix as shaders read it: three rows.</summary>
[StructLayout(LayoutKind.Sequential)]
readonly struct Place(in Matrix4x4 m)
{
    public readonly Vector4 X = new(m.M11, m.M21, m.M31, m.M41), Y = new(m.M12, m.M22, m.M32, m.M42), Z = new(m.M13, m.M23, m.M33, m.M43);
}
