namespace Game;

/// <summary>Teleports player, partner and fetters to another level behind a fade to black.</summary>
public sealed class Elevator : Component
{
    /// <summary>How near to the fetters and how far from them the partner may stand in the cage.</summary>
    const float MinMetresFromFetters = 0.6f, MaxMetresFromFetters = 1;

    public SceneObject _CageObject = null!;

    /// <summary>The cage's upper position, and the direction that the player faces on arrival.</summary>
    public SceneObject _UpLocator = null!;

    /// <summary>The player's position on arrival. If unset, the player keeps the same offset in the cage.</summary>
    public Transform? _PlayerLocator;
    public float _FadeInTime = 0.5f, _FadeOutTime = 0.5f;

    Pose _lowerPose;
    Routine? _ride;

    public bool IsMoving { get; private set; }

    public void MoveUp() => Ride(_UpLocator.Transform.Pose);
    public void MoveDown() => Ride(_lowerPose);

    protected override void Start() => _lowerPose = _CageObject.Transform.Pose;

    void Ride(Pose to)
    {
        _ride?.Stop();
        _ride = Run(Steps());

        IEnumerator<Wait> Steps()
        {
            IsMoving = true;
            // Taken out of the cage now, the fetters would arrive in mid-air.
            using var hold = Partner.Instance.Fetters.HoldPointing(this);
            // Spirits don't ride along. Let the player see them go before the screen is black.
            Player.Instance.ForcedReleaseSpirit();
            yield return ScreenFade.Until(Color.Black, _FadeOutTime);
            // A death or a map change now controls the fade and the riders.
            if (GameManager.Instance.IsLoading || !GameManager.Instance.GameHealth.IsAlive()) yield break;

            var offset = to.Position - _CageObject.Transform.Position;
            _CageObject.Transform.Position = to.Position;
            Carry(Player.Instance, offset, to.Rotation);
            Carry(Partner.Instance, offset);
            yield return ScreenFade.Until(Color.Clear, _FadeInTime);
            IsMoving = false;
        }
    }

    void Carry(Player player, Vector3 offset, Quaternion rotation)
    {
        var position = player.Transform.Position + offset;
        if (_PlayerLocator != null) position = _PlayerLocator.Position with { Y = position.Y };
        player.WarpTo(position, rotation, releaseSpirit: true, setRestorePoint: true);
    }

    static void Carry(Partner partner, Vector3 offset)
    {
        var transform = partner.Transform;
        var fetters = partner.Fetters;
        // A teleport would take her off the fetters and leave her standing inside them.
        if (fetters is { IsMountedPartner: true, IsBeingAbsorbed: false } && partner._ParentConstraint?.Sources.Count > 0)
        {
            fetters.Rigidbody.Teleport(fetters.Transform.Position + offset, fetters.Transform.Rotation);
            transform.Position += offset;
            fetters.ResetChains();
            partner.ResetDynamics();
            return;
        }
        // She may have stepped out of the cage, but never rides outside it.
        var seat = fetters.Transform.Position + offset;
        var position = Maths.MoveTowards(seat, transform.Position + offset, MaxMetresFromFetters);
        // If she was about to get on or off, she arrives on the other side of them than the player.
        if (Vector3.Distance(position, seat) < MinMetresFromFetters)
            position = seat + (seat - Player.Instance.Transform.Position).Flat().Normalized() * MaxMetresFromFetters;
        partner.Teleport(position, transform.Rotation, seat, fetters.Transform.Rotation);
    }
}

/// <summary>Base for actions that start an elevator and wait until it arrives.</summary>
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
