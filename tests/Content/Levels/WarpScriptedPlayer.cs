namespace Tests;

/// <summary>Sits at the desk and warps instead of walking, each time as far as he sees his way.</summary>
sealed class WarpScriptedPlayer(GameDriver game) : DesktopScriptedPlayer(game)
{
    const float Range = 7.5f, Stride = 0.5f;

    readonly List<Vector3> _places = [];

    /// <summary>Nobody throws the curve onto his own feet.</summary>
    protected override float Nearest => 0.5f;

    static HandDeviceWarpAction Curve => Player.LeftHandDevice._WarpAction!;

    protected override void Follow(ReadOnlySpan<Vector3> corners)
    {
        _places.Clear();
        for (var i = 1; i < corners.Length; i++)
        {
            var strides = MathF.Ceiling(Vector3.Distance(corners[i - 1], corners[i]) / Stride);
            for (var stride = 1; stride <= strides; stride++) _places.Add(Maths.Lerp(corners[i - 1], corners[i], stride / strides));
        }
        // Something may stand in the curve's way, then he tries a nearer place.
        for (var i = _places.Count - 1; i >= 0; i--)
            if (Sees(_places[i], out var floor) && WarpTo(floor)) return;
        Step();
    }

    protected override void StepInto(Vector3 place)
    {
        WarpTo(place);
        Wait(() => GameManager.Instance.IsLoading, 5);
    }

    static bool Sees(Vector3 place, out Vector3 floor)
    {
        floor = place;
        if ((place - Body.Position).Flat().Length() > Range) return false;
        if (PhysicsUtils.LinecastNonAlloc(place + Vector3.UnitY, place - 4 * Vector3.UnitY, out var ground, Curve.HitLayers)) floor = ground.Point;
        return !PhysicsUtils.LinecastNonAlloc(Eyes.Position, floor + Vector3.UnitY * 0.05f, out _, Curve.HitLayers);
    }

    /// <summary>Looks at a place, aims and lets go. Answers whether that took him anywhere.</summary>
    bool WarpTo(Vector3 place)
    {
        var start = Body.Position;
        Look(place - Eyes.Position);
        Wait(() => Miss().Length() < 0.5f, 5);
        Walk(true);
        Wait(0.4f);
        Walk(false);
        Wait(0.4f);
        return Vector3.Distance(Body.Position, start) > 0.1f;
    }
}
