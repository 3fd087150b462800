namespace Game;

/// <summary>Makes the walkable ground anew when something has docked, opened or gone.</summary>
public sealed class NavMeshBake : InstantAction
{
    public Var<SceneObject?> Target;

    protected override void Run() => Target.Value.Alive()?.Get<NavSurface>()?.Build();
}
