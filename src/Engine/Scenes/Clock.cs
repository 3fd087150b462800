namespace Engine;

/// <summary>Simulation time. Every step is 1/60 s long, independent of the render rate.</summary>
public static class Clock
{
    public const float Step = 1 / 60f;

    sealed class State
    {
        public double Now, RealNow, PhysicsNow;
        public float Scale = 1, Delta;
        public int Frame;
    }

    static readonly PerGame<State> Shared = new(() => new State());

    /// <summary>Seconds of game time, which stands still while <see cref="Scale"/> is 0.</summary>
    public static float Now => (float)Shared.Value.Now;
    public static float Delta => Shared.Value.Delta;

    /// <summary>Unscaled seconds, counted in steps, so they advance in a pause too. Menus use them.</summary>
    public static float RealNow => (float)Shared.Value.RealNow;
    public static float RealDelta => Step;

    /// <summary>Seconds simulated by physics.</summary>
    public static float PhysicsNow => (float)Shared.Value.PhysicsNow;

    /// <summary>Frames since the game began; the first is 1.</summary>
    public static int Frame => Shared.Value.Frame;

    public static float Scale { get => Shared.Value.Scale; set => Shared.Value.Scale = MathF.Max(value, 0); }

    internal static void Advance()
    {
        var it = Shared.Value;
        it.Frame++;
        it.Delta = Step * it.Scale;
        it.Now += it.Delta;
        it.RealNow += Step;
    }

    internal static void AdvancePhysics() => Shared.Value.PhysicsNow += Step;
}
