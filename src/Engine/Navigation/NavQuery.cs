using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// What a question to the mesh is about: areas as a mask, and the kind of agent.
/// Without a kind it goes to whichever mesh lies nearest, so that flyers find the one in the air. An area mask alone will do.
/// </summary>
public readonly record struct NavFilter(int Areas, int? AgentType = null)
{
    public static implicit operator NavFilter(int areas) => new(areas);
}

/// <summary>A place on the mesh.</summary>
public struct NavHit
{
    public Vector3 Position;

    /// <summary>Of the edge that stopped a ray: level, and pointing back onto the mesh.</summary>
    public Vector3 Normal;

    /// <summary>From the point that was asked about, the way onto the mesh included.</summary>
    public float Distance;

    /// <summary>The bit of the area that lies there; 0 when there is no mesh.</summary>
    public int Mask;
}

public enum NavPathStatus { None, Partial, Complete }

/// <summary>A way over the mesh. One object serves any number of questions.</summary>
public sealed class NavPath
{
    readonly List<Vector3> _corners = new(16);

    /// <summary>Partial when it only leads to the reachable place that is nearest to the goal.</summary>
    public NavPathStatus Status { get; internal set; }

    /// <summary>From start to end; two at least, equal ones when the way has no length.</summary>
    public ReadOnlySpan<Vector3> Corners => CollectionsMarshal.AsSpan(_corners);

    public void Clear()
    {
        Status = NavPathStatus.None;
        _corners.Clear();
    }

    internal void Add(Vector3 corner) => _corners.Add(corner);
}
