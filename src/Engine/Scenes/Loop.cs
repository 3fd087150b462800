namespace Engine;

/// <summary>The game loop: start, shutdown and the order of work within a frame.</summary>
public static class Loop
{
    /// <summary>Identifies the running game within this process. When it changes, every <see cref="PerGame{T}"/> resets.</summary>
    public static int Game { get; private set; }

    static readonly PerGame<bool> Quitting = new(() => false);
    static readonly PerGame<Action?> QuitCalls = new(() => null);

    public static bool IsQuitting => Quitting.Value;

    /// <summary>Raised at shutdown, before any scene is unloaded.</summary>
    public static event Action? Quit { add => QuitCalls.Value += value; remove => QuitCalls.Value -= value; }

    public static void Begin(ulong seed = 1)
    {
        Game++;
        Rng.Seed(seed);
    }

    /// <summary>Asks the game to end after this frame.</summary>
    public static void AskToQuit() => Quitting.Value = true;

    public static void End()
    {
        Log.Catch(QuitCalls.Value);
        Scenes.RemoveAll();
        Store.Current.SaveAndWait();
        Game++;
    }

    public static void Step()
    {
        Clock.Advance();
        Devices.Sample();
        Audio.Advance();
        Scenes.RunPending();
        Scenes.RunStarts();

        if (Clock.Scale > 0)
        {
            Clock.AdvancePhysics();
            CallList.Run(Phase.Physics);
            Physics.Simulate();
            Routines.Run(Wait.Kind.Physics);
        }

        Scenes.RunStarts();
        CallList.Run(Phase.Step);
        CallList.Run(Phase.Machines);
        Routines.Run(Wait.Kind.Frame);
        Director.StepAll();
        for (var phase = Phase.Directors; phase <= Phase.Late; phase++) CallList.Run(phase);
        Routines.Run(Wait.Kind.FrameEnd);
        Camera.EndStep();
        Scenes.FlushDestroyed();
        Audio.Output();
    }
}
