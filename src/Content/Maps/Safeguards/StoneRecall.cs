namespace Content;

/// <summary>Returns a stone to the socket that opens a gate when it lies out of sight on the other side of that gate.</summary>
sealed class StoneRecall : Component
{
    public AreaBuilder Area = null!;
    public Transform Gate = null!, Socket = null!;
    readonly StuckTimer _stuck = new();

    protected override void Step()
    {
        if (!_stuck.IsCheckDue || !Area.Contains(Player.Instance.Transform.Position)) return;

        var stone = Get<Grabbable>()!;
        var position = Transform.Position;
        var isCutOff = Gate.PointToLocal(position).Z * Gate.PointToLocal(Player.Instance.Transform.Position).Z < 0;
        var isLoose = stone is { IsEnabled: true, IsBeingGrabbed: false } && !Socket.Object.Get<FitGrabbable>()!.IsFitted(stone);
        if (!_stuck.Report(isLoose && isCutOff && !LineOfSight.PlayerSees(position))) return;

        PaperDissolve.Return(stone._Rigidbody, Transform.Pose with { Position = Socket.Position + Vector3.UnitY });
    }
}
