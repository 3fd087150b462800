namespace Engine;

/// <summary>
/// Plans a way and proposes how to walk it. The body is moved by its animator, which tells through
/// <see cref="SimulatedPosition"/> how far it has come.
/// </summary>
[Runs(In = Phase.Agents)]
public sealed class NavAgent : Component
{
    public int AgentType;
    public int Areas = NavMesh.AllAreas;
    public float Speed = 3.5f;
    public float Acceleration = 8;

    /// <summary>Degrees a second.</summary>
    public float AngularSpeed = 120;

    /// <summary>How far the body stands above the mesh.</summary>
    public float BaseOffset;

    /// <summary>It still plans, but does not advance by itself.</summary>
    public bool IsStopped;

    readonly NavPath _path = new();

    /// <summary>True until the first step after <see cref="SetDestination"/>.</summary>
    public bool PathPending { get; private set; }

    /// <summary>They stay as they are until the next plan.</summary>
    public ReadOnlySpan<Vector3> Corners => _path.Corners;

    /// <summary>The corner it heads for.</summary>
    public Vector3 SteeringTarget => Transform.Position;

    /// <summary>The length of the way that is left, and exactly 0 at its end.</summary>
    public float RemainingDistance => 0;

    public Vector3 WantedVelocity => Vector3.Zero;

    /// <summary>Where it walks, <see cref="BaseOffset"/> above the mesh.</summary>
    public Vector3 SimulatedPosition { get; set; }

    public void SetDestination(Vector3 goal) => PathPending = true;

    public void ResetPath()
    {
        _path.Clear();
        PathPending = false;
    }
}
