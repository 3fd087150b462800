namespace Content;

/// <summary>
/// Builds one area of a map, in the area's local space: the player starts at the origin facing +Z, with the partner in view to the right.
/// Isles are placed 0.08 m below the floors that lie on them, to avoid z-fighting.
/// </summary>
public sealed class AreaBuilder
{
    const float MaxWidthMetres = 44;

    /// <summary>How far the area's bounds reach below and behind its origin.</summary>
    const float MarginMetres = 5;

    static readonly Vector3 EntryTriggerSize = new(16, 8, 12);

    readonly List<StateMachine> _gates = [];

    internal AreaBuilder(Kit kit, int id)
    {
        Kit = kit;
        Mobs = kit.Put("Mobs", default);
        Mobs.SetActive(false);
        EntryTrigger = kit.Zone("Entry", new Vector3(0, EntryTriggerSize.Y / 2 - 1, EntryTriggerSize.Z / 2), EntryTriggerSize);
        Area = Object.Add(new Area
        {
            _ID = id,
            _PlayerStartPoint = kit.Put("PlayerStart", default).Transform,
            _PartnerStartPoint = kit.Put("PartnerStart", new Vector3(1, 0, 2.6f), yaw: 200).Transform,
            _FettersStartPoint = kit.Put("FettersStart", new Vector3(1.9f, 0, 2.1f), yaw: 200).Transform,
            _StartEvent = () => Mobs.SetActive(true),
        });
    }

    public Kit Kit { get; }
    public Area Area { get; }
    public SceneObject Object => Kit.Root;

    /// <summary>The map's root object, which holds the navigation surface.</summary>
    public SceneObject Map => Object.Transform.Parent!.Object;

    /// <summary>Parent of the area's fights. Inactive until the area starts.</summary>
    public SceneObject Mobs { get; }

    /// <summary>Where the next area starts or, in a map's last area, where it ends.</summary>
    public Transform End { get; private set; } = null!;

    /// <summary>The stage at which the map ends, in its last area. The first half of a split map has a plain gate instead.</summary>
    public HoldHandStage? Goal { get; private set; }

    /// <summary>In a boss map, the area that a saved game resumes at once the boss is beaten. It lies in the same place.</summary>
    internal Area? Aftermath { get; private set; }

    /// <summary>Entering it clears the previous area and starts this one.</summary>
    internal SceneObject EntryTrigger { get; }

    /// <summary>Moves the places where player, partner and fetters start.</summary>
    public void StartAt(Vector3 at)
    {
        foreach (var point in (ReadOnlySpan<Transform?>)[Area._PlayerStartPoint, Area._PartnerStartPoint, Area._FettersStartPoint])
            point!.LocalPosition += at;
    }

    public void EndAt(Vector3 at, float yaw = 0) => End = Kit.Put("End", at, yaw).Transform;

    /// <summary>
    /// The local box in which loose objects count as in play. Set it for an area that turns or descends; by default the area runs
    /// straight along +Z to its end.
    /// </summary>
    public Bounds? Bounds { get; set; }

    /// <summary>
    /// Replaces the entry trigger's box, where an earlier part of the map passes above, below or beside this area's start.
    /// </summary>
    public void SetEntry(Vector3 center, Vector3 size)
    {
        EntryTrigger.Transform.LocalPosition = center;
        EntryTrigger.Get<BoxCollider>()!.Size = size;
    }

    /// <summary>Ends the map at a stage for holding hands. A locked one must be activated first. Returns the stage's object.</summary>
    public SceneObject EndAtGoal(Vector3 at, float yaw = 0, bool isLocked = false)
    {
        EndAt(at, yaw);
        Goal = Kit.Goal(at, yaw, isLocked);
        return Goal.Object;
    }

    internal Area AddAftermath() => Aftermath = Kit.Put("Aftermath", default).Add(new Area
    {
        _ID = Area.ID + 1,
        _PlayerStartPoint = Area._PlayerStartPoint,
        _PartnerStartPoint = Area._PartnerStartPoint,
        _FettersStartPoint = Area._FettersStartPoint,
    });

    /// <summary>An empty object at a spot that matters to the solution, such as a viewpoint, for walkthroughs to go to.</summary>
    public void Marker(string name, Vector3 at) => Kit.Put(name, at);

    /// <summary>
    /// Marks a door, shutter or moving isle as part of the main route. It ignores deactivation, and it is open in a saved game that
    /// resumes after this area.
    /// </summary>
    public SceneObject KeepOpen(SceneObject gimmick)
    {
        var stateMachine = gimmick.Get<StateMachine>()!;
        if (gimmick.Get<FloatingIsland>() == null) _gates.Add(stateMachine);
        stateMachine.On(GimmickActivator.DeactivateEventName, null);
        Area._ClearEvent += gimmick.Get<GimmickActivator>()!.Activate;
        return gimmick;
    }

    /// <summary>Activates a gimmick beside the route, such as a gong, in a saved game that resumes after this area.</summary>
    public SceneObject KeepSolved(SceneObject gimmick)
    {
        Area._ClearEvent += () => gimmick.Get<StateMachine>()!.Send(Kit.Activate);
        return gimmick;
    }

    /// <summary>Switches off a scene or an ambush once this area is cleared, so that it can't happen again in a resumed game.</summary>
    public SceneObject RemoveOnceCleared(SceneObject o)
    {
        Area._ClearEvent += () => PaperDissolve.Remove(o);
        return o;
    }

    /// <summary>Whether a world position is within the area's bounds.</summary>
    public bool Contains(Vector3 position)
    {
        var local = Object.Transform.PointToLocal(position);
        if (Bounds is { } bounds) return bounds.ClosestPoint(local) == local;
        var length = Object.Transform.PointToLocal(End.Position).Z;
        return local.Y > -MarginMetres && MathF.Abs(local.X) < MaxWidthMetres / 2 && local.Z > -MarginMetres && local.Z < length;
    }

    public bool IsBehindClosedGate(Vector3 position)
    {
        foreach (var gate in _gates)
            if (gate.ActiveState == "Off" && gate.Transform.PointToLocal(position).Z > 0) return true;
        return false;
    }
}
