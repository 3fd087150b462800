namespace Content;

/// <summary>
/// The ground on which an area is built. Whoever begins there stands at its origin and looks along its z axis,
/// with the partner at the right hand.
/// </summary>
public sealed partial class Site
{
    /// <summary>How many mobs an area has room for, and how far they stand from the middle of their place, in metres.</summary>
    const int MobCount = 4;
    const float MobDistance = 1.6f;

    /// <summary>No area is wider, and nothing comes up again that has fallen deeper, in metres.</summary>
    const float Width = 44, Depth = 5;

    /// <summary>Who has come so far into an area, in metres, is in it.</summary>
    static readonly Vector3 EntrySize = new(16, 8, 12);

    readonly List<StateMachine> _gates = [];

    internal Site(Kit kit, int id)
    {
        Kit = kit;
        Mobs = kit.Put("Mobs", default);
        Mobs.SetActive(false);
        Entry = kit.Zone("Entry", new Vector3(0, EntrySize.Y / 2 - 1, EntrySize.Z / 2), EntrySize);
        Area = Object.Add(new Area
        {
            _ID = id,
            _PlayerStartPoint = kit.Put("PlayerStart", default).Transform,
            _PartnerStartPoint = kit.Put("PartnerStart", new Vector3(1.5f, 0, 0.9f), -35).Transform,
            _FettersStartPoint = kit.Put("FettersStart", new Vector3(1.9f, 0, 2.2f), -20).Transform,
            _StartEvent = () => Mobs.SetActive(true),
        });
    }

    public Kit Kit { get; }
    public Area Area { get; }
    public SceneObject Object => Kit.Root;

    /// <summary>Has the ground that all walk on.</summary>
    public SceneObject Map => Object.Transform.Parent!.Object;

    /// <summary>What waits here for the area's start, at one of the places below it.</summary>
    public SceneObject Mobs { get; }

    /// <summary>Where the next area begins. The goal of a map's last one stands there.</summary>
    public Transform End { get; private set; } = null!;

    internal SceneObject Entry { get; }

    public void LeadsTo(Vector3 at, float turn = 0) => End = Kit.Put("End", at, turn).Transform;

    /// <summary>Level ground for a handful of mobs around that middle.</summary>
    public void PlaceMobs(Vector3 middle)
    {
        for (var i = 0; i < MobCount; i++)
        {
            var turn = 45 + i * 360f / MobCount;
            Kit.Put($"Place{i + 1}", middle + Maths.Euler(0, turn, 0).Forward() * MobDistance, turn).Transform.SetParent(Mobs.Transform);
        }
    }

    /// <summary>
    /// Where the player stops and watches: a bell rings, and one group of things after the other is activated. What the event is for
    /// happens at its start, so that whoever skips it misses nothing.
    /// </summary>
    public void Event(Vector3 at, SceneObject purpose, params SceneObject[][] shown)
    {
        var bell = Kit.Bell(at + new Vector3(-3.4f, 0, 2.4f), 1.9f);
        bell.Get<StateMachine>()!.Var<string>("Voice").Value = "SE_MAP_GONG";
        EventPlace.Build(Kit.Put("Event", at), (m, spot) =>
        {
            spot._OnStart = spot._OnSkip = () => purpose.Get<StateMachine>()!.Send(Kit.Activate);
            m.State("Ring", Kit.Tell(Kit.Activate, bell), new WaitTime { Seconds = 1.4f }).Then("Show1");
            for (var i = 1; i <= shown.Length; i++)
                m.State($"Show{i}", Kit.Tell(Kit.Activate, shown[i - 1]), new WaitTime { Seconds = 1 }).Then(i < shown.Length ? $"Show{i + 1}" : "Look");
            m.State("Look", new WaitTime { Seconds = 1.5f }).Then("End");
            m.State("End", new EventSpotEndEvent { EventSpot = spot });
        });
    }

    // What a riddle needs comes back from wherever nobody can reach it.
    public SceneObject Crate(Vector3 at, float size = 0.8f, float turn = 0) => Keep(Kit.Crate(at, size, yaw: turn));
    public SceneObject Block(Vector3 at, float size = 1.3f, float turn = 0) => Keep(Kit.Block(at, size, turn));

    SceneObject Keep(SceneObject thing)
    {
        thing.Add(new Returning { Site = this });
        return thing;
    }

    /// <summary>Whether somebody in this area can get at what lies there.</summary>
    public bool Holds(Vector3 place)
    {
        var here = Object.Transform.PointToLocal(place);
        return here.Y > -Depth && MathF.Abs(here.X) < Width / 2 && here.Z > -Depth && here.Z < Object.Transform.PointToLocal(End.Position).Z;
    }

    /// <summary>Whether a gate that is still shut bars the way to a place.</summary>
    public bool IsBehindShutGate(Vector3 place)
    {
        foreach (var gate in _gates)
            if (gate.ActiveState == "Off" && gate.Transform.PointToLocal(place).Z > 0) return true;
        return false;
    }

    /// <summary>A machine that opens the way out. It stays open, and is so for whoever goes on behind this area.</summary>
    public SceneObject Way(SceneObject machine)
    {
        if (machine.Get<FloatingIsland>() == null) _gates.Add(machine.Get<StateMachine>()!);
        machine.Get<StateMachine>()!.On(GimmickActivator.DeactivateEventName, null);
        Area._ClearEvent += machine.Get<GimmickActivator>()!.Activate;
        return machine;
    }
}
