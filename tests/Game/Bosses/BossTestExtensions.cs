namespace Tests;

static class BossTestExtensions
{
    /// <summary>Hands the core a spirit hit at once, whatever covers it.</summary>
    public static void TakeSpirit(this BossCoreObject core, Spirit.SpiritType element, bool isStrong = true) =>
        core._SpiritCollisionCtr.InvokeSpiritEvent(
            new(element, isStrong, Vector3.UnitZ, default, 0, new Collision { Own = core._Collider, Other = core._Collider }));

    /// <summary>Replaces the listener's state machine with one that reports the given events.</summary>
    public static void Record(this BossFlavorListener listener, IEnumerable<string> events, Action<string> onEvent) =>
        listener._FSM = listener.Object.Child("Recorder").Add<StateMachine>(m =>
        {
            m.State("Quiet");
            foreach (var name in events) m.On(name, name).State(name, new Call(() => onEvent(name)));
        });
}
