namespace Engine;

/// <summary>The game loop: start, shutdown and the order of work within a frame.</summary>
public static class Loop
{
    /// <summary>Identifies the running game within this process. When it changes, every <see cref="PerGame{T}"/> resets.</summary>
    public static int GameId { get; private set; }

    static readonly PerGame<bool> Quitting = new(() => false);
    static readonly PerGame<Action?> QuitCalls = new(() => null);

    public static bool IsQuitting => Quitting.Value;

    /// <summary>Raised at shutdown, before any scene is unloaded.</summary>
    public static event Action? Quit { add => QuitCalls.Value += value; remove => QuitCalls.Value -= value; }

    public static void Begin(ulong seed = 1)
    {
        GameId++;
        Rng.Seed(seed);
    }

    /// <summary>Asks the game to end after this frame.</summary>
    public static void RequestQuit() => Quitting.Value = true;

    /// <summary>Repeats the host's frame until the game quits or an exception escapes from it, then ends the game.</summary>
    public static void RunUntilQuit(Action frame)
    {
        Log.Catch(() =>
        {
            while (!IsQuitting) frame();
        });
        End();
    }

    /// <summary>Shuts the game down. Each stage is guarded, so that no exception can prevent the final saves.</summary>
    public static void End()
    {
        foreach (var handler in Delegate.EnumerateInvocationList(QuitCalls.Value)) Log.Catch(handler);
        Log.Catch(Scenes.RemoveAll);
        Log.Catch(static () => Store.Current.SaveAndWait());
        GameId++;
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
        CallList.Run(Phase.StateMachines);
        Routines.Run(Wait.Kind.Frame);
        Director.StepAll();
        for (var phase = Phase.Directors; phase <= Phase.Late; phase++) CallList.Run(phase);
        Routines.Run(Wait.Kind.FrameEnd);
        Camera.EndStep();
        Scenes.FlushDestroyed();
        Audio.UpdateDevice();
    }
}
