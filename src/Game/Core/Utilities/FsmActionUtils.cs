using System.Diagnostics;

namespace Game;

/// <summary>Helpers for state machine actions.</summary>
public static class FsmActionUtils
{
    /// <summary>Targets the state machines of an object and, by default, of its descendants.</summary>
    public static EventTarget? CreateFsmEventTarget(SceneObject? gameObject, bool sendToChildren = true) =>
        gameObject == null ? null : new EventTarget(gameObject, sendToChildren);

    // Diagnostics for state machine authors, compiled in only with TRACE_MACHINES.

    [Conditional("TRACE_MACHINES")]
    public static void Assert(bool condition, FsmAction action, string message)
    {
        if (!condition) LogError(action, message);
    }

    [Conditional("TRACE_MACHINES")]
    public static void Log(FsmAction action, string message) => Engine.Log.Info(WithLocation(action, message));

    [Conditional("TRACE_MACHINES")]
    public static void LogWarning(FsmAction action, string message) => Engine.Log.Warning(WithLocation(action, message));

    [Conditional("TRACE_MACHINES")]
    public static void LogError(FsmAction action, string message) => Engine.Log.Error(WithLocation(action, message));

    static string WithLocation(FsmAction action, string message) => $"{action.Machine}, state \"{action.StateName}\": {message}";
}
