namespace Game;

/// <summary>Takes player, partner and fetters to another level while the view is dark.</summary>
public sealed class Elevator : Component
{
    public SceneObject _CageObject = null!;

    /// <summary>Where the cage is above, and which way everybody looks there.</summary>
    public SceneObject _UpLocator = null!;

    /// <summary>Where the player stands on arrival; without it, where they stood in the cage.</summary>
    public Transform? _PlayerLocator;
    public float _FadeInTime = 0.5f, _FadeOutTime = 0.5f;

    Pose _original;
    Routine? _ride;

    public bool IsMoving { get; private set; }

    public void MoveUp() => Ride(_UpLocator.Transform.Pose);
    public void MoveDown() => Ride(_original);

    protected override void Start() => _original = _CageObject.Transform.Pose;

    void Ride(Pose to)
    {
        _ride?.Stop();
        _ride = Run(Steps());

        IEnumerator<Wait> Steps()
        {
            IsMoving = true;
            yield return ScreenFade.Until(Color.Black, _FadeOutTime);
            // A death or a change of maps has taken over the dark, and everybody in it.
            if (!GameManager.IsExists || GameManager.Instance.IsLoading || !GameManager.Instance.GameHealth.IsAlive()) yield break;

            var way = to.Position - _CageObject.Transform.Position;
            _CageObject.Transform.Position = to.Position;
            if (Player.IsExists) Carry(Player.Instance, way, to.Rotation);
            if (Partner.IsExists) Carry(Partner.Instance, way);
            yield return ScreenFade.Until(Color.Clear, _FadeInTime);
            IsMoving = false;
        }
    }

    void Carry(Player player, Vector3 way, Quaternion rotation)
    {
        var place = player.Transform.Position + way;
        if (_PlayerLocator != null) place = _PlayerLocator.Position with { Y = place.Y };
        player.WarpTo(place, rotation, releaseSpirit: true, setRestorePoint: true);
    }

    static void Carry(Partner partner, Vector3 way)
    {
        var here = partner.Transform;
        if (partner.Fetters.Alive() is not { } fetters)
        {
            partner.Teleport(here.Position + way, here.Rotation);
            return;
        }
        partner.Teleport(here.Position + way, here.Rotation, fetters.Transform.Position + way, fetters.Transform.Rotation);
        fetters.ResetChains();
    }
}

/// <summary>Rides an elevator and waits for its arrival.</summary>
public abstract class ElevatorAction : FsmAction
{
    public Var<Elevator?> Target;

    public override void Step()
    {
        if (Target.Value.Alive() is not { IsMoving: true }) Finish();
    }
}

public sealed class ElevatorMoveUp : ElevatorAction
{
    public override void Enter() => Target.Value.Alive()?.MoveUp();
}

public sealed class ElevatorMoveDown : ElevatorAction
{
    public override void Enter() => Target.Value.Alive()?.MoveDown();
}
