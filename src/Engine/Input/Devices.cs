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
    DeviceInput Sample();

    /// <summary>Makes the head's current position and yaw the origin of tracking space.</summary>
    void Recentre();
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
        public bool HasFocus = true, WantsFocus = true, IsMounted = true, WantsMounted = true, WantsRecentre;
        public Action? Recentred, FocusLost, FocusGained, Mounted, Unmounted;
    }

    static readonly PerGame<State> It = new(() => new State());

    public static IDeviceSource Source { get => It.Value.Source; set => It.Value.Source = value; }

    /// <summary>The name of the headset's model.</summary>
    public static string Model => "Desktop";

    public static Pose Head => It.Value.Head;

    /// <summary>Head pitch and yaw, in degrees, for detecting nods and head shakes. Excludes ordinary looking around.</summary>
    public static Vector2 HeadGesture => It.Value.Gesture;
    public static Controller Hand(Hand hand) => It.Value.Hands[(int)hand];

    /// <summary>The rig that follows the devices; null until the player exists.</summary>
    public static TrackedSpace? Space { get => It.Value.Space.Alive(); internal set => It.Value.Space = value; }

    /// <summary>Whether tracked heights are relative to the floor or to standing eye height.</summary>
    public static TrackingOrigin Origin { get => It.Value.Origin; set => It.Value.Origin = value; }

    /// <summary>Raised after the view has been recentred.</summary>
    public static event Action? Recentred { add => It.Value.Recentred += value; remove => It.Value.Recentred -= value; }
    public static event Action? FocusLost { add => It.Value.FocusLost += value; remove => It.Value.FocusLost -= value; }
    public static event Action? FocusGained { add => It.Value.FocusGained += value; remove => It.Value.FocusGained -= value; }
    public static event Action? Mounted { add => It.Value.Mounted += value; remove => It.Value.Mounted -= value; }
    public static event Action? Unmounted { add => It.Value.Unmounted += value; remove => It.Value.Unmounted -= value; }

    /// <summary>Requests a recentre, which takes effect in the next step.</summary>
    public static void Recentre() => It.Value.WantsRecentre = true;

    /// <summary>Reports a change of input focus. The event is raised in the next step.</summary>
    public static void SetFocus(bool focus) => It.Value.WantsFocus = focus;
    public static void SetMounted(bool mounted) => It.Value.WantsMounted = mounted;

    /// <summary>Converts a world position to floor-relative tracking space.</summary>
    public static Vector3 ToSpace(Vector3 position) => (Space?.Transform.PointToLocal(position) ?? position) - FromFloor;

    /// <summary>Converts a floor-relative tracking-space position to the world.</summary>
    public static Vector3 ToWorld(Vector3 position) => Space?.Transform.PointToWorld(position + FromFloor) ?? position + FromFloor;

    internal static void Sample()
    {
        var it = It.Value;
        var recentred = it.WantsRecentre;
        it.WantsRecentre = false;
        if (recentred) it.Source.Recentre();

        var input = it.Source.Sample();
        it.Head = FromOrigin(input.Head);
        it.Gesture = input.Gesture;
        it.Hands[0].Take(input.Left with { Pose = FromOrigin(input.Left.Pose) });
        it.Hands[1].Take(input.Right with { Pose = FromOrigin(input.Right.Pose) });
        Space?.Follow();

        if (recentred) Log.Catch(it.Recentred);
        if (it.HasFocus != it.WantsFocus)
        {
            it.HasFocus = it.WantsFocus;
            Log.Catch(it.HasFocus ? it.FocusGained : it.FocusLost);
        }
        if (it.IsMounted != it.WantsMounted)
        {
            it.IsMounted = it.WantsMounted;
            Log.Catch(it.IsMounted ? it.Mounted : it.Unmounted);
        }
    }

    /// <summary>Offset from floor-relative positions to the current <see cref="Origin"/>.</summary>
    static Vector3 FromFloor => Origin == TrackingOrigin.Floor ? Vector3.Zero : -Vector3.UnitY * EyeHeight;

    static Pose FromOrigin(Pose pose) => pose with { Position = pose.Position + FromFloor };
}
