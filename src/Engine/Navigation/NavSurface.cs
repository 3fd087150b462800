namespace Engine;

/// <summary>The walkable ground of a scene for one kind of agent, made from the solid colliders of that scene.</summary>
public sealed class NavSurface : Component
{
    public int AgentType;

    /// <summary>The layers whose colliders count, as a mask.</summary>
    public int Layers = 1;

    /// <summary>In cells: what a frame does for a mesh that is made anew, in about two milliseconds.</summary>
    const int WorkAFrame = 45_000;

    NavGround? _ground;
    NavBuild? _next;

    /// <summary>Whether a new mesh is on its way.</summary>
    public bool IsRenewing => _next != null;

    /// <summary>Makes the mesh from the colliders as they stand now.</summary>
    public void Build()
    {
        NavMesh.Unbuilt.Remove(this);
        _next = null;
        NavMesh.Put(_ground = NavBuild.All(Gather(), NavAgentType.Of(AgentType)));
    }

    /// <summary>Does the same in the course of some frames. The old mesh serves until then.</summary>
    public void Renew() => _next = new NavBuild(Gather(), NavAgentType.Of(AgentType));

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
        _next?.GoOn(WorkAFrame);
        if (_next?.Ground is not { } ground) return;
        _next = null;
        NavMesh.Put(_ground = ground);
    }

    protected override void OnDisable()
    {
        NavMesh.Unbuilt.Remove(this);
        if (_ground != null) NavMesh.Remove(_ground);
        _ground = null;
        _next = null;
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
