namespace Engine;

/// <summary>The walkable ground of a scene for one kind of agent, made from the solid colliders of that scene.</summary>
public sealed class NavSurface : Component
{
    public int AgentType;

    /// <summary>The layers whose colliders count, as a mask.</summary>
    public int Layers = 1;

    /// <summary>In frames: how long a mesh may take that is made anew. It always takes as long, so that every run is the same.</summary>
    const int RenewalTime = 45;

    NavGround? _ground;
    Task<NavGround>? _next;
    int _framesLeft;

    /// <summary>Whether a new mesh is on its way.</summary>
    public bool IsRenewing => _next != null;

    /// <summary>Makes the mesh from the colliders as they stand now.</summary>
    public void Build()
    {
        NavMesh.Unbuilt.Remove(this);
        _next = null;
        NavMesh.Put(_ground = new NavGround(Gather(), NavAgentType.Of(AgentType)));
    }

    /// <summary>Does the same beside the game and does not hold it up. The old mesh serves until then.</summary>
    public void Renew()
    {
        var (geometry, type) = (Gather(), NavAgentType.Of(AgentType));
        _next = Task.Run(() => new NavGround(geometry, type));
        _framesLeft = RenewalTime;
    }

    NavGeometry Gather()
    {
        var geometry = new NavGeometry();
        foreach (var collider in Object.Scene.GetAll<Collider>())
        {
            if ((Layers & 1 << collider.Object.Layer) == 0 || !collider.IsOn || !collider.IsSolid || collider.IsMovedBySolver) continue;
            var area = collider.Object.GetAbove<NavArea>()?.Area ?? 0;
            if (area == NavGeometry.Movable) continue;
            collider.Measure();
            foreach (var part in collider.Parts) geometry.Add(part.Shape, area);
        }
        return NavMesh.Limit(geometry);
    }

    /// <summary>Built when everything around it stands: with the first question, or else with the first frame.</summary>
    protected override void OnEnable() => NavMesh.Unbuilt.Add(this);

    protected override void Start()
    {
        if (NavMesh.Unbuilt.Contains(this)) Build();
    }

    protected override void Step()
    {
        if (_next == null || --_framesLeft > 0) return;
        var next = _next;
        _next = null;
        NavMesh.Put(_ground = next.GetAwaiter().GetResult());
    }

    protected override void OnDisable()
    {
        NavMesh.Unbuilt.Remove(this);
        if (_ground != null) NavMesh.Remove(_ground);
        (_ground, _next) = (null, null);
    }
}

/// <summary>Gives the colliders on its object and below an area of their own.</summary>
public sealed class NavArea : Component
{
    /// <summary>0 to 31, <see cref="NavGeometry.Barred"/> or <see cref="NavGeometry.Movable"/>.</summary>
    public int Area = NavGeometry.Barred;
}

/// <summary>A round hole in the mesh, of any size at any time.</summary>
public sealed class NavObstacle : Component
{
    public float Radius = 0.5f;
    public float Height = 2;

    protected override void OnEnable() => NavMesh.Obstacles.Add(this);
    protected override void OnDisable() => NavMesh.Obstacles.Remove(this);
}
