namespace Game;

/// <summary>Rebuilds the navigation mesh after the level geometry has changed, and waits until the rebuild is done.</summary>
public sealed class NavMeshBake : FsmAction
{
    public Var<SceneObject?> Target;

    NavSurface? _surface;

    public override void Enter()
    {
        _surface = Target.Value.Alive()?.Get<NavSurface>();
        _surface?.BeginRebuild();
        Step();
    }

    public override void Step()
    {
        if (_surface.Alive() is not { IsRebuilding: true }) Finish();
    }
}
