namespace Engine;

/// <summary>Builds the navigation mesh for one agent type from the solid colliders of its scene.</summary>
public sealed class NavSurface : Component
{
    public int AgentType;

    /// <summary>Mask of the layers whose colliders are included.</summary>
    public int Layers = 1;

    /// <summary>Budget of a background rebuild; about two milliseconds.</summary>
    const int CellsPerFrame = 45_000;

    NavMeshData? _mesh;
    NavMeshBuilder? _rebuild;

    public bool IsRebuilding => _rebuild != null;

    /// <summary>Builds the mesh immediately from the current colliders.</summary>
    public void Build()
    {
        NavMesh.Unbuilt.Remove(this);
        _rebuild = null;
        NavMesh.Register(_mesh = NavMeshBuilder.BuildNow(CollectGeometry(), NavAgentType.Of(AgentType)));
    }

    /// <summary>Rebuilds the mesh over several frames. The old mesh stays in use until then.</summary>
    public void BeginRebuild() => _rebuild = new NavMeshBuilder(CollectGeometry(), NavAgentType.Of(AgentType));

    NavGeometry CollectGeometry()
    {
        var geometry = new NavGeometry();
        foreach (var collider in Object.Scene.GetAll<Collider>())
        {
            if ((Layers & 1 << collider.Object.Layer) == 0 || !collider.IsInWorld || !collider.IsSolid || collider.IsDynamic) continue;
            var area = collider.Object.GetInParents<NavArea>()?.Area ?? 0;
            if (area == NavGeometry.Movable) continue;
            collider.UpdateIfDirty();
            foreach (var part in collider.Parts) geometry.Add(part.Shape, area);
        }
        return NavMesh.RejectIfTooLarge(geometry);
    }

    /// <summary>Defers the build to the first query or the first frame, when the rest of the scene exists.</summary>
    protected override void OnEnable() => NavMesh.Unbuilt.Add(this);

    protected override void Start()
    {
        if (NavMesh.Unbuilt.Contains(this)) Build();
    }

    protected override void Step()
    {
        _rebuild?.Advance(CellsPerFrame);
        if (_rebuild?.Result is not { } mesh) return;
        _rebuild = null;
        NavMesh.Register(_mesh = mesh);
    }

    protected override void OnDisable()
    {
        NavMesh.Unbuilt.Remove(this);
        if (_mesh != null) NavMesh.Remove(_mesh);
        _mesh = null;
        _rebuild = null;
    }
}

/// <summary>Sets the navigation area of the colliders on this object and its descendants.</summary>
public sealed class NavArea : Component
{
    /// <summary>0 to 31, <see cref="NavGeometry.NotWalkable"/> or <see cref="NavGeometry.Movable"/>.</summary>
    public int Area = NavGeometry.NotWalkable;
}

/// <summary>
/// Carves a round hole into the mesh. It can be moved or resized at any time without a rebuild. On a character it is suspended while the
/// character walks, or it would block its own path, and while its body has no collisions.
/// </summary>
public sealed class NavObstacle : Component
{
    public float Radius = 0.5f;
    public float Height = 2;

    NavAgent? _agent;
    Body? _body;

    public bool IsCarving => IsActiveAndEnabled && _agent is not { IsActiveAndEnabled: true } && _body is not { DetectCollisions: false };

    protected override void Wake()
    {
        _agent = Get<NavAgent>();
        _body = Get<Body>();
    }

    protected override void OnEnable() => NavMesh.Obstacles.Add(this);
    protected override void OnDisable() => NavMesh.Obstacles.Remove(this);
}
