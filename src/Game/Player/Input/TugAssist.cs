namespace Game;

/// <summary>
/// Enable it on a grabbable while that can be torn loose by <see cref="ResistanceForce"/>. The magnet only moves along the hand's ray, so
/// resisting takes a push while the object approaches and a pull while it leaves. With this the desktop hand chooses for the player, on
/// any yank of the mouse or stick, and the key hint explains the move.
/// </summary>
public sealed class TugAssist : Component
{
    static readonly PerGame<List<TugAssist>> Active = new(() => []);

    /// <summary>The direction to resist, in world space. Keep it up to date.</summary>
    public Vector3 Direction { get; set; }

    internal static bool IsAnyActive => Active.Value.Count > 0;

    internal static TugAssist? Of(Grabbable? held) => held?.Get<TugAssist>() is { IsActiveAndEnabled: true } assist ? assist : null;

    /// <summary>The button that moves the magnet against <see cref="Direction"/>: one pulls, two pushes.</summary>
    internal Button ButtonFor(HandDevice device) => Vector3.Dot(device.Transform.Forward, Direction) > 0 ? Button.One : Button.Two;

    protected override void OnEnable() => Active.Value.Add(this);
    protected override void OnDisable() => Active.Value.Remove(this);
}
