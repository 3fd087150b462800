using System.Diagnostics;

namespace Game;

/// <summary>What the actions of state machines share.</summary>
public static class FsmActionUtils
{
    /// <summary>The machines of an object, with those below it unless asked otherwise.</summary>
    public static EventTarget? CreateFsmEventTarget(SceneObject? gameObject, bool sendToChildren = true) =>
        gameObject == null ? null : new EventTarget(gameObject, sendToChildren);

    // Remarks for whoever draws a graph. They are left out unless the game is built with TRACE_MACHINES.

    [Conditional("TRACE_MACHINES")]
    public static void Assert(bool condition, FsmAction action, string message)
    {
        if (!condition) LogError(action, message);
    }

    [Conditional("TRACE_MACHINES")]
    public static void Log(FsmAction action, string message) => Engine.Log.Info(Place(action, message));

    [Conditional("TRACE_MACHINES")]
    public static void LogWarning(FsmAction action, string message) => Engine.Log.Warning(Place(action, message));

    [Conditional("TRACE_MACHINES")]
    public static void LogError(FsmAction action, string message) => Engine.Log.Error(Place(action, message));

    static string Place(FsmAction action, string message) => $"{action.Machine}, state \"{action.StateName}\": {message}";
}
