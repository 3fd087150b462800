namespace Engine;

/// <summary>
/// A perspective camera. Frames are rendered from the main camera. Any other one renders off-screen, once in each step, and not only its
/// view but all that the loaded scenes can show, so that nothing must be compiled or uploaded when it is first seen.
/// </summary>
public sealed class Camera : Component
{
    public const float DefaultFieldOfView = 65;

    static readonly PerGame<List<Camera>> All = new(() => []);

    Vector3 _previousPosition, _currentPosition;

    /// <summary>Vertical field of view in degrees.</summary>
    public float FieldOfView = DefaultFieldOfView;
    public float Near = 0.05f;
    public float Far = 1500;
    public bool IsMain = true;

    /// <summary>Objects that would fill the view start to dissolve at this distance and are gone at half of it. 0 turns it off.</summary>
    public float FadeDistance;

    /// <summary>
    /// Raised in every step while the camera is enabled, even if there is no screen to render to. The main camera's frames are rendered
    /// between the steps.
    /// </summary>
    public event Action? BeforeCull, AfterRender;

    /// <summary>The most recently enabled camera with <see cref="IsMain"/> set.</summary>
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

    internal Vector3 InterpolatedPosition(float blend) =>
        blend < 1 ? Vector3.Lerp(_previousPosition, _currentPosition, blend) : Transform.Position;

    public Frustum Frustum(float aspect) => new(Transform.Pose, FieldOfView, aspect, Near, Far);

    /// <summary>Runs at the end of every step: BeforeCull, the renderers' visibility events, then AfterRender.</summary>
    internal static void EndStep()
    {
        var all = All.Value;
        if (Screen.IsAnyOpen) RecordPoses();
        for (var i = 0; i < all.Count; i++) Log.Catch(all[i].BeforeCull);
        // A fixed aspect ratio: gameplay must not depend on the window's shape.
        if (Main is { } main) Renderer.RaiseWillDraw(main.Frustum(16 / 9f));
        for (var i = 0; i < all.Count; i++)
        {
            if (!all[i].IsMain) Screen.Prewarm(all[i]);
            Log.Catch(all[i].AfterRender);
        }
    }

    protected override void OnEnable() => All.Value.Add(this);
    protected override void OnDisable() => All.Value.Remove(this);

    static void RecordPoses()
    {
        foreach (var camera in All.Value)
        {
            var now = camera.Transform.Position;
            camera._previousPosition = Vector3.DistanceSquared(camera._currentPosition, now) > 1 ? now : camera._currentPosition;
            camera._currentPosition = now;
        }
        Renderer.RecordPoses();
    }
}
