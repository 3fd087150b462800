namespace Engine;

/// <summary>An eye in the scene. Pictures show what the main camera sees.</summary>
public sealed class Camera : Component
{
    static readonly PerGame<List<Camera>> All = new(() => []);

    Vector3 _before, _now;

    /// <summary>The height of the view in degrees.</summary>
    public float FieldOfView = 75;
    public float Near = 0.05f;
    public float Far = 1500;
    public bool IsMain = true;

    /// <summary>Called in every step while it is enabled, whether or not a picture is drawn.</summary>
    public event Action? BeforeCull, AfterRender;

    /// <summary>The last one enabled of those that ask for it.</summary>
    public static Camera? Main
    {
        get
        {
            var all = All.Value;
            for (var i = all.Count - 1; i >= 0; i--)
                if (all[i].IsMain && all[i].IsActiveAndEnabled) return all[i];
            return null;
        }
    }

    internal Vector3 PlaceAt(float blend) => blend < 1 ? Vector3.Lerp(_before, _now, blend) : Transform.Position;

    public Frustum Frustum(float aspect) => new(Transform.Pose, FieldOfView, aspect, Near, Far);

    /// <summary>At the end of every step, drawn or not: the hooks of all cameras, and between them who is seen.</summary>
    internal static void EndStep()
    {
        var all = All.Value;
        if (Screen.Open > 0) Note();
        for (var i = 0; i < all.Count; i++) Log.Catch(all[i].BeforeCull);
        // Always the same shape of view: what happens in the game must not depend on the window.
        if (Main is { } main) Renderer.TellSeen(main.Frustum(16 / 9f));
        for (var i = 0; i < all.Count; i++) Log.Catch(all[i].AfterRender);
    }

    protected override void OnEnable() => All.Value.Add(this);
    protected override void OnDisable() => All.Value.Remove(this);

    static void Note()
    {
        DrawnPose.NextStep();
        foreach (var camera in All.Value)
        {
            var now = camera.Transform.Position;
            camera._before = Vector3.DistanceSquared(camera._now, now) > 1 ? now : camera._now;
            camera._now = now;
        }
        foreach (var renderer in Renderer.All) renderer.NoteMotion();
    }
}
