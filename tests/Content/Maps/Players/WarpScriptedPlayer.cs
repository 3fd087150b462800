namespace Tests;

/// <summary>Plays with mouse and keyboard in warp mode, each time warping to the farthest visible point of the path.</summary>
sealed class WarpScriptedPlayer : DesktopScriptedPlayer
{
    const float MaxWarpMetres = 7.5f;
    const float SampleSpacingMetres = 0.5f;

    readonly List<Vector3> _candidates = [];

    public WarpScriptedPlayer(GameDriver game) : base(game) =>
        game.ChangeOptions(options => options.PlayerMoveMode = PlayerOptions.MoveMode.WarpMove);

    /// <summary>Larger than on foot: the warp arc can't land at the player's own feet.</summary>
    protected override float ArrivalRadiusMetres => 0.5f;

    static HandDeviceWarpAction WarpAction => Player.LeftHandDevice._WarpAction!;

    protected override void Follow(ReadOnlySpan<Vector3> corners)
    {
        _candidates.Clear();
        for (var i = 1; i < corners.Length; i++)
        {
            var samples = MathF.Ceiling(Vector3.Distance(corners[i - 1], corners[i]) / SampleSpacingMetres);
            for (var sample = 1; sample <= samples; sample++)
                _candidates.Add(Maths.Lerp(corners[i - 1], corners[i], sample / samples));
        }
        // An obstacle may block the arc; then try a nearer point.
        for (var i = _candidates.Count - 1; i >= 0; i--)
            if (Sees(_candidates[i], out var floor) && WarpTo(floor)) return;
        // Close to an obstacle all of them may be barred; then step away from it first.
        for (var yaw = 0; yaw < 360; yaw += 45)
            if (Sees(Body.Position + Maths.Polar(yaw, 1.5f), out var floor) && WarpTo(floor)) return;
        Step();
    }

    protected override void StepInto(Vector3 position)
    {
        WarpTo(position);
        Wait(() => GameManager.Instance.IsLoading, 5);
    }

    static bool Sees(Vector3 position, out Vector3 floor)
    {
        floor = position;
        if ((position - Body.Position).Flat().Length() > MaxWarpMetres) return false;
        if (PhysicsUtils.LinecastNonAlloc(position + Vector3.UnitY, position - 4 * Vector3.UnitY, out var ground, WarpAction.HitLayers))
            floor = ground.Point;
        return !PhysicsUtils.LinecastNonAlloc(Eyes.Position, floor + Vector3.UnitY * 0.05f, out _, WarpAction.HitLayers);
    }

    /// <summary>Returns whether the warp moved the player.</summary>
    bool WarpTo(Vector3 position)
    {
        var start = Body.Position;
        Look(position - Eyes.Position);
        Wait(() => AimError().Length() < 0.5f, 5);
        Walk(true);
        Wait(0.4f);
        Walk(false);
        Wait(0.4f);
        return Vector3.Distance(Body.Position, start) > 0.1f;
    }
}
