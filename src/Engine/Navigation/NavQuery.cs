using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Limits a query to an area mask and, optionally, an agent type. Without a type the closest mesh is used, so flying characters find the
/// one in the air. Converts implicitly from an area mask.
/// </summary>
public readonly record struct NavFilter(int Areas, int? AgentType = null)
{
    public static implicit operator NavFilter(int areas) => new(areas);
}

/// <summary>The result of a navigation mesh query.</summary>
public struct NavHit
{
    public Vector3 Position;

    /// <summary>Horizontal normal of the edge that blocked a ray, pointing into the mesh.</summary>
    public Vector3 Normal;

    /// <summary>Distance from the query's start point, including its offset from the mesh.</summary>
    public float Distance;

    /// <summary>The area's mask bit; 0 if there is no mesh.</summary>
    public int Mask;
}

public enum NavPathStatus { None, Partial, Complete }

/// <summary>A path across the mesh. Reuse one instance for many queries to avoid garbage.</summary>
public sealed class NavPath
{
    readonly List<Vector3> _corners = new(16);

    /// <summary>A partial path ends at the reachable point closest to the goal.</summary>
    public NavPathStatus Status { get; internal set; }

    /// <summary>From start to end. A path has at least two corners, which coincide if its length is 0.</summary>
    public ReadOnlySpan<Vector3> Corners => CollectionsMarshal.AsSpan(_corners);

    public void Clear()
    {
        Status = NavPathStatus.None;
        _corners.Clear();
    }

    internal void Add(Vector3 corner) => _corners.Add(corner);
}
