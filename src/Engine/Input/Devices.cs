namespace Engine;

/// <summary>
/// The raw state of the headset and both controllers in one step, in tracking space. Gesture is the head's pitch and yaw, in degrees,
/// used to detect nods and head shakes.
/// </summary>
public record struct DeviceInput(Pose Head, HandInput Left, HandInput Right, Vector2 Gesture);

/// <summary>Supplies headset and controller input: the desktop controls, or a script.</summary>
public interface IDeviceSource
{
    /// <summary>Called once at the very start of each step.</summary>
    DeviceInput Step();

    /// <summary>Makes the head's current position and yaw the origin of tracking space.</summary>
    void Recenter();
}

public enum TrackingOrigin { Floor, Eyes }

/// <summary>The headset and its controllers, sampled once a step.</summary>
public static class Devices
{
    /// <summary>Eye height of a standing player, in metres.</summary>
    public const float EyeHeight = 1.6f;

    sealed class State
    {
        public IDeviceSource Source = new ScriptedDevices();
        public readonly Controller[] Hands = [new(), new()];
        public Pose Head = new(Vector3.UnitY * EyeHeight, Quaternion.Identity);
        public Vector2 Gesture;
        public TrackingOrigin Origin;
        public TrackedSpace? Space;
        public bool HasFocus = true, WantsFocus = true, IsMounted = true, WantsMounted = true, WantsRecenter;
        public Action? Recentered, FocusLost, FocusGained, Mounted, Unmounted;
    }

    static readonly PerGame<State> Current = new(() => new State());

    public static IDeviceSource Source { get => Current.Value.Source; set => Current.Value.Source = value; }

    /// <summary>The name of the headset's model.</summary>
    public static string Model => "Desktop";

    public static Pose Head => Current.Value.Head;

    /// <summary>Head pitch and yaw, in degrees, for detecting nods and head shakes. Excludes ordinary looking around.</summary>
    public static Vector2 HeadGesture => Current.Value.Gesture;
    public static Controller Hand(Hand hand) => Current.Value.Hands[(int)hand];

    /// <summary>The rig that follows the devices; null until the player exists.</summary>
    public static TrackedSpace? Space { get => Current.Value.Space.Alive(); internal set => Current.Value.Space = value; }

    /// <summary>Whether tracked heights are relative to the floor or to standing eye height.</summary>
    public static TrackingOrigin Origin { get => Current.Value.Origin; set => Current.Value.Origin = value; }

    /// <summary>Raised after the view has been recentered.</summary>
    public static event Action? Recentered { add => Current.Value.Recentered += value; remove => Current.Value.Recentered -= value; }
    public static event Action? FocusLost { add => Current.Value.FocusLost += value; remove => Current.Value.FocusLost -= value; }
    public static event Action? FocusGained { add => Current.Value.FocusGained += value; remove => Current.Value.FocusGained -= value; }
    public static event Action? Mounted { add => Current.Value.Mounted += value; remove => Current.Value.Mounted -= value; }
    public static event Action? Unmounted { add => Current.Value.Unmounted += value; remove => Current.Value.Unmounted -= value; }

    /// <summary>Requests a recenter, which takes effect in the next step.</summary>
    public static void Recenter() => Current.Value.WantsRecenter = true;

    /// <summary>Reports a change of input focus. The event is raised in the next step.</summary>
    public static void SetFocus(bool focus) => Current.Value.WantsFocus = focus;
    public static void SetMounted(bool mounted) => Current.Value.WantsMounted = mounted;

    /// <summary>Converts a world position to floor-relative tracking space.</summary>
    public static Vector3 ToTrackingSpace(Vector3 position) => (Space?.Transform.PointToLocal(position) ?? position) - FromFloor;

    /// <summary>Converts a floor-relative tracking-space position to the world.</summary>
    public static Vector3 ToWorld(Vector3 position) => Space?.Transform.PointToWorld(position + FromFloor) ?? position + FromFloor;

    public static Vector3 DirectionToWorld(Vector3 direction) => Space?.Transform.DirectionToWorld(direction) ?? direction;
    public static Vector3 DirectionToTrackingSpace(Vector3 direction) => Space?.Transform.DirectionToLocal(direction) ?? direction;

    internal static void Sample()
    {
        var state = Current.Value;
        var recentered = state.WantsRecenter;
        state.WantsRecenter = false;
        if (recentered) state.Source.Recenter();

        var input = state.Source.Step();
        state.Head = FromOrigin(input.Head);
        state.Gesture = input.Gesture;
        state.Hands[0].Update(input.Left with { Pose = FromOrigin(input.Left.Pose) });
        state.Hands[1].Update(input.Right with { Pose = FromOrigin(input.Right.Pose) });
        Space?.Follow();

        if (recentered) Log.Catch(state.Recentered);
        if (state.HasFocus != state.WantsFocus)
        {
            state.HasFocus = state.WantsFocus;
            Log.Catch(state.HasFocus ? state.FocusGained : state.FocusLost);
        }
        if (state.IsMounted != state.WantsMounted)
        {
            state.IsMounted = state.WantsMounted;
            Log.Catch(state.IsMounted ? state.Mounted : state.Unmounted);
        }
    }

    /// <summary>Offset from floor-relative positions to the current <see cref="Origin"/>.</summary>
    static Vector3 FromFloor => Origin == TrackingOrigin.Floor ? Vector3.Zero : -Vector3.UnitY * EyeHeight;

    static Pose FromOrigin(Pose pose) => pose with { Position = pose.Position + FromFloor };
}
