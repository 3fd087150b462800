namespace Engine;

/// <summary>The game's time. Every frame is 1/60 s long; pictures are free of it.</summary>
public static class Clock
{
    public const float Step = 1 / 60f;

    sealed class State
    {
        public double Now, RealNow, PhysicsNow;
        public float Scale = 1, Delta;
        public int Frame;
    }

    static readonly PerGame<State> It = new(() => new State());

    /// <summary>Seconds of game time, which stands still while <see cref="Scale"/> is 0.</summary>
    public static float Now => (float)It.Value.Now;
    public static float Delta => It.Value.Delta;

    /// <summary>Seconds by the frames taken, paused or not. Menus run on it.</summary>
    public static float RealNow => (float)It.Value.RealNow;
    public static float RealDelta => Step;

    /// <summary>Seconds by the physics steps taken.</summary>
    public static float PhysicsNow => (float)It.Value.PhysicsNow;

    /// <summary>Frames since the game began; the first is 1.</summary>
    public static int Frame => It.Value.Frame;

    public static float Scale { get => It.Value.Scale; set => It.Value.Scale = MathF.Max(value, 0); }

    internal static void Advance()
    {
        var it = It.Value;
        it.Frame++;
        it.Delta = Step * it.Scale;
        it.Now += it.Delta;
        it.RealNow += Step;
    }

    internal static void AdvancePhysics() => It.Value.PhysicsNow += Step;
}
