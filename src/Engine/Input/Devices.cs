namespace Engine;

/// <summary>
/// What a source tells of the headset and both controllers in one step, in the tracked space. The gesture is that part of the
/// head's pitch and yaw, in degrees, by which the player may say yes or no.
/// </summary>
public record struct DeviceInput(Pose Head, HandInput Left, HandInput Right, Vector2 Gesture);

/// <summary>Who wears the headset and holds the controllers: a player at a desk, or a script.</summary>
public interface IDeviceSource
{
    /// <summary>Called once a step, before anything else happens in it.</summary>
    DeviceInput Sample();

    /// <summary>Makes the place where the head is, and the way it faces, the middle of the tracked space.</summary>
    void Recentre();
}

public enum TrackingOrigin { Floor, Eyes }

/// <summary>The headset and its controllers, sampled once a step.</summary>
public static class Devices
{
    /// <summary>How high the eyes of a standing player are.</summary>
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

    /// <summary>Pitch and yaw, in degrees, by which the player may nod or shake the head. Looking around is not in it.</summary>
    public static Vector2 HeadGesture => It.Value.Gesture;
    public static Controller Hand(Hand hand) => It.Value.Hands[(int)hand];

    /// <summary>The part of the scene that follows the devices; none before the player's rig exists.</summary>
    public static TrackedSpace? Space { get => It.Value.Space.Alive(); internal set => It.Value.Space = value; }

    /// <summary>Whether heights count from the floor or from the eyes of a standing player.</summary>
    public static TrackingOrigin Origin { get => It.Value.Origin; set => It.Value.Origin = value; }

    /// <summary>After the view was recentred, whoever asked for it.</summary>
    public static event Action? Recentred { add => It.Value.Recentred += value; remove => It.Value.Recentred -= value; }
    public static event Action? FocusLost { add => It.Value.FocusLost += value; remove => It.Value.FocusLost -= value; }
    public static event Action? FocusGained { add => It.Value.FocusGained += value; remove => It.Value.FocusGained -= value; }
    public static event Action? Mounted { add => It.Value.Mounted += value; remove => It.Value.Mounted -= value; }
    public static event Action? Unmounted { add => It.Value.Unmounted += value; remove => It.Value.Unmounted -= value; }

    /// <summary>From the next step on the head is in the middle of the tracked space and looks ahead.</summary>
    public static void Recentre() => It.Value.WantsRecentre = true;

    /// <summary>Another program takes the player's input, or gives it back. The game hears of it in the next step.</summary>
    public static void SetFocus(bool focus) => It.Value.WantsFocus = focus;
    public static void SetMounted(bool mounted) => It.Value.WantsMounted = mounted;

    /// <summary>A place of the world as a source sees it: in the tracked space, above its floor.</summary>
    public static Vector3 ToSpace(Vector3 position) => (Space?.Transform.PointToLocal(position) ?? position) - FromFloor;

    /// <summary>A place that a source sees, in the world.</summary>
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

    /// <summary>What is added to a height above the floor to get one in the tracked space.</summary>
    static Vector3 FromFloor => Origin == TrackingOrigin.Floor ? Vector3.Zero : -Vector3.UnitY * EyeHeight;

    static Pose FromOrigin(Pose pose) => pose with { Position = pose.Position + FromFloor };
}
