namespace Engine;

/// <summary>An eye in the scene. Pictures show what the main camera sees.</summary>
public sealed class Camera : Component
{
    static readonly PerGame<List<Camera>> All = new(() => []);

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

    public Frustum Frustum(float aspect) => new(Transform.Pose, FieldOfView, aspect, Near, Far);

    /// <summary>Calls the hooks of every camera around one step's notices.</summary>
    internal static void TellHooks()
    {
        var all = All.Value;
        for (var i = 0; i < all.Count; i++) all[i].BeforeCull?.Invoke();
        if (Main is { } main) Renderer.TellSeen(main.Frustum(Screen.Aspect));
        for (var i = 0; i < all.Count; i++) all[i].AfterRender?.Invoke();
    }

    protected override void OnEnable() => All.Value.Add(this);
    protected override void OnDisable() => All.Value.Remove(this);
}
