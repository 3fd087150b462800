namespace Game;

/// <summary>Makes the walkable ground anew when something has docked, opened or gone, and is finished when one can walk there.</summary>
public sealed class NavMeshBake : FsmAction
{
    public Var<SceneObject?> Target;

    NavSurface? _surface;

    public override void Enter()
    {
        _surface = Target.Value.Alive()?.Get<NavSurface>();
        _surface?.Renew();
        Step();
    }

    public override void Step()
    {
        if (_surface.Alive() is not { IsRenewing: true }) Finish();
    }
}
