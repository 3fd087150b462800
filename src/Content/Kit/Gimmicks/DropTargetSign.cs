namespace Content;

/// <summary>
/// Lights up a drop target while a hand carries something that fits there or the player looks for the place, and more while the object
/// hangs above it.
/// </summary>
sealed class DropTargetSign : Component
{
    const float ChangePerSecond = 5, PulsesPerSecond = 1.1f;

    // Sizes of the ring: pulsing around 1 while it invites, and closed around the object.
    const float PulseSize = 0.08f, ClosedSize = 0.82f;

    public DropTarget Target = null!;
    public Renderer Ring = null!;

    /// <summary>Whether the place must be marked although nothing may be carried.</summary>
    public Func<bool> IsSought = () => false;

    float _shown, _closed;

    protected override void LateStep()
    {
        var isInvited = IsSought();
        var isOver = false;
        foreach (var hand in Player.Instance.Hands)
        {
            if (hand.HoldGrabbable.Alive() is not { } held || !Target._Accepts(held)) continue;
            isInvited = true;
            isOver |= Target.IsBelow(hand.Magnet.HeldBounds.Center);
        }
        _shown = Maths.MoveTowards(_shown, isInvited ? 1 : 0, ChangePerSecond * Clock.Delta);
        _closed = Maths.MoveTowards(_closed, isOver ? 1 : 0, ChangePerSecond * Clock.Delta);
        Ring.Enabled = _shown > 0;
        if (!Ring.Enabled) return;

        var pulse = 1 + PulseSize * MathF.Sin(Clock.Now * PulsesPerSecond * MathF.Tau);
        Ring.Transform.LocalScale = new Vector3(_shown * Maths.Lerp(pulse, ClosedSize, _closed));
        Ring.Values.Set("_EmissionScale", 1 + _closed);
    }
}

public static class DropTargetPiece
{
    /// <summary>
    /// Marks a place that takes a carried object with a ring of this radius. The object's centre goes to <paramref name="hover"/> metres
    /// above it. What lies below it, down to the origin of <paramref name="o"/>, is taken for its stand.
    /// </summary>
    public static DropTarget AddDropTarget(
        this Kit kit, SceneObject o, Vector3 at, float hover, float ringRadius, Func<Grabbable, bool> accepts)
    {
        var place = o.Child("DropTarget", p => p.Transform.LocalPosition = at + Vector3.UnitY * hover);
        var ring = place.Child("Ring", r => r.Transform.LocalPosition = Vector3.UnitY * -hover);
        var target = place.Add(new DropTarget { _Accepts = accepts, _StandMetres = at.Y, _HoverMetres = hover });
        place.Add(new DropTargetSign
        {
            Target = target,
            Ring = kit.AddEmissiveMesh(ring, $"DropRing{ringRadius}", m =>
            {
                SpiritShapes.AddRing(m, ringRadius, 0.05f, 0.05f, 32);
                for (var i = 0; i < 4; i++)
                {
                    var yaw = 45 + i * 90;
                    m.At(Maths.Polar(yaw, ringRadius + 0.3f), new Vector3(90, yaw + 180, 0)).Cone(4, 0.09f, 0.2f);
                }
            }),
        });
        return target;
    }

    /// <summary>The same for a socket, which must be empty and fit the object.</summary>
    public static DropTarget AddDropTarget(this Kit kit, SceneObject o, Vector3 at, float hover, float ringRadius, FitGrabbable socket) =>
        kit.AddDropTarget(o, at, hover, ringRadius, held => socket.CanFit(held));
}
