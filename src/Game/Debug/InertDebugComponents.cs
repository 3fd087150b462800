/*
 * Sorts scene-carried debug tools into two kinds. Types derived from DebugRoot destroy their whole
 * object in Wake, so nothing else on that object survives either. The others derive from Component
 * and stay in the scene, where their public methods accept calls and answer with nothing, null,
 * false or an empty array. Only DebugVisualizeNavMesh has an effect of its own, when it is
 * destroyed.
 */
namespace Game;

// Developer tools that scenes may carry but that do nothing in the released game: they keep their settings or remove themselves.

public sealed class DebugSphere : DebugRoot;
public sealed class DebugAreaJump : DebugRoot;

public sealed class DebugGhostMode : DebugRoot
{
    public float _GhostModeSpeed = 4.8f;
}

public sealed class DebugEventViewerManager : DebugRoot
{
    public sealed class EventSpotInfo
    {
        public string _Name = "";
        public EventSpot? _EventSpot;
        public Transform? _PartnerLocator, _FettersLocator;
        public Action? _OnPrepare, _OnBeforeStart;
        public float _WarpDelayTime, _EventStartDelayTime;
    }

    public EventSpotInfo[] _Events = [];

    /// <summary>
    /// Returns an empty array whatever _Events holds, so a caller that loops over the result does
    /// nothing.
    /// </summary>
    public EventSpotInfo[] GetEventList() => [];
}

public sealed class DebugClearMap : Component
{
    public Vector3 _PlayerPosOffset, _PlayerAngleOffset, _PartnerPosOffset, _PartnerAngleOffset, _FettersPosOffset, _FettersAngleOffset;
    public float _StageActivateDelay = 1;

    public void Activate() { }
}

public sealed class DebugDepthTextureController : Component
{
    public bool _EnableDepthTextureOnDefault;
}

public sealed class DebugVisualizeNavMesh : Component
{
    public MeshRenderer? _NavMeshRenderer;

    /// <summary>
    /// An unset renderer skips the assignment; a set one loses its mesh along with this component.
    /// </summary>
    protected override void OnDestroy() => _NavMeshRenderer?.Mesh = null;
}

public sealed class NavMeshAPITool : Component
{
    public Color _ResultColor = new(1, 0, 0);
    public float _SamplePositionRadius = 1;
    public Transform? _From, _To;
}

public sealed class TransformRecorder : Component
{
    public AnimationClip? _RecordClip;
    public bool _Recursive;
    public Template? _Template;
}

public sealed class DebugLog : Component
{
    public int _LogMaxNum = 100;

    public List<string> Logs { get; } = [];

    /// <summary>
    /// Drops the text, so Logs grows only if a caller adds to the list directly.
    /// </summary>
    public void Add(string text) { }
    public void Clear() { }
    public string? Get() => null;
    /// <summary>
    /// The false tells the caller that nothing was written; filePath is not touched.
    /// </summary>
    public bool Export(string filePath) => false;
}

public sealed class MenuDebugPageAreaJump : Component
{
    public VRUIButton[] _DebugAreaJumpButtons = [];

    public void Show() { }
    public void Hide() { }
    public void AreaJump(int index) { }
}

public sealed class MenuDebugPageEventView : Component
{
    public VRUIButton[] _DebugEventButtons = [];

    public void Show() { }
    public void Hide() { }
    public void EventView(int index) { }
}
