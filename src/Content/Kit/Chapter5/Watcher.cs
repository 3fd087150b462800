using static Content.Kit;

namespace Content;

/// <summary>
/// A statue that walks to its next station each time it has been seen and is then left unwatched. It has weight only while player or
/// partner look at it, so only then does it press the plate that it stands on.
/// </summary>
public sealed class Watcher : Component
{
    public const string SeenState = "Seen";
    public const float EyeHeight = 1.9f;

    const float MetresPerSecond = 2.4f, StepSeconds = 0.45f;

    /// <summary>It waits rather than walk into the player.</summary>
    const float ClearanceMetres = 1.3f;

    /// <summary>A local position, and the plate there, if any.</summary>
    public sealed record Station(Vector3 At, SceneObject? Plate = null);

    public Station[] Stations = [];

    /// <summary>From the last station it walks on to the first, instead of staying there.</summary>
    public bool Loops;
    public StateMachine PlayerSight = null!, PartnerSight = null!;

    /// <summary>A beam of unit length that shows the partner's gaze.</summary>
    public SceneObject Gaze = null!;

    int _station;
    bool _wasSeenAtStation;
    float _nextStepTime;
    SceneObject? _pressedPlate;

    protected override void Step()
    {
        // Carried, she looks at the player, and past him at a statue behind his back.
        var isHeldByPartner = PartnerSight.ActiveState == SeenState && !Partner.Instance.Fetters.Grabbable.IsBeingGrabbed;
        var isSeen = isHeldByPartner || PlayerSight.ActiveState == SeenState;
        var hasArrived = Transform.LocalPosition == Stations[_station].At;
        ShowGaze(isHeldByPartner);
        Press(isSeen && hasArrived ? Stations[_station].Plate : null);
        if (isSeen) _wasSeenAtStation = hasArrived;
        else if (!hasArrived) Walk();
        else if (_wasSeenAtStation && (Loops || _station + 1 < Stations.Length))
        {
            _station = (_station + 1) % Stations.Length;
            _wasSeenAtStation = false;
        }
    }

    void Walk()
    {
        if (Vector3.Distance(Player.Instance.Transform.Position, Transform.Position) < ClearanceMetres) return;
        var goal = Stations[_station].At;
        var offset = goal - Transform.LocalPosition;
        var stride = MetresPerSecond * Clock.Delta;
        Transform.LocalPosition = offset.Length() <= stride ? goal : Transform.LocalPosition + offset.Normalized() * stride;
        Transform.Rotation = Maths.LookRotation((Player.Instance.Transform.Position - Transform.Position).Flat());
        if (Clock.Now < _nextStepTime) return;
        _nextStepTime = Clock.Now + StepSeconds;
        SoundManager.Instance.Play3D("SE_MAP_WATCHER_STEP", Transform.Pose);
    }

    void Press(SceneObject? plate)
    {
        if (plate == _pressedPlate) return;
        _pressedPlate?.Get<StateMachine>()!.Send(Deactivate);
        plate?.Get<StateMachine>()!.Send(Activate);
        _pressedPlate = plate;
    }

    void ShowGaze(bool isShown)
    {
        Gaze.SetActive(isShown);
        if (!isShown) return;
        var eyes = Partner.Instance.NeckTransform.Position + Vector3.UnitY * 0.14f;
        var offset = eyes - Gaze.Transform.Position;
        Gaze.Transform.Rotation = Maths.LookRotation(offset);
        Gaze.Transform.LocalScale = new Vector3(1, 1, MathF.Max(offset.Length() - 0.25f, 0.01f));
    }
}

public static class WatcherPiece
{
    const float PlayerSightMetres = 30, PartnerSightMetres = 9;

    /// <summary>A <see cref="Content.Watcher"/> that starts at the first station. A groove in the ground shows its track.</summary>
    public static SceneObject Watcher(this Kit kit, bool loops, params Watcher.Station[] stations) =>
        kit.Put("Watcher", stations[0].At, 180, o =>
        {
            GimmickParts.AddKinematicBox(o, new Vector3(0, 1.1f, 0), new Vector3(0.8f, 2.2f, 0.8f));
            kit.AddSharedMesh(o, "Watcher", m => AddFigure(m, Palette.Paper * 0.9f, Palette.Red, Palette.Gold));
            kit.AddStaticMesh(kit.Put("Track", default), m =>
            {
                foreach (var (from, to) in stations.Zip([.. stations[1..], .. loops ? stations[..1] : []]))
                    m.Lacquer(Palette.Red).Beam(from.At, to.At, new(0.16f, 0.04f));
            });
            var gaze = o.Child("Gaze", g => g.Transform.LocalPosition = Vector3.UnitY * Content.Watcher.EyeHeight);
            gaze.SetActive(false);
            gaze.AddShadowlessMesh(
                kit.SharedMesh("Gaze", m => m.Paint(Palette.Gold, glow: 1).At(0, 0, 0.5f).Box(new Vector3(0.025f, 0.025f, 1))),
                SpiritElement.Shine);
            o.Add(new Watcher
            {
                Stations = stations,
                Loops = loops,
                Gaze = gaze,
                PlayerSight = AddSight(o, ReferenceResolver.Type.Player, PlayerSightMetres),
                PartnerSight = AddSight(o, ReferenceResolver.Type.Partner, PartnerSightMetres),
            });
        });

    /// <summary>A station with a plate that only a watcher presses. Its targets are active while it is down.</summary>
    public static Watcher.Station WatcherPlate(this Kit kit, Vector3 at, params SceneObject[] opens) => new(at,
        kit.Put("WatcherPlate", at, 0, o =>
        {
            kit.AddStaticMesh(o, m => m.Paper(Palette.Ink).At(0, -0.08f, 0).Prism(6, 1.25f, 0.11f, 0.02f)
                .Lacquer(Palette.Red).At(0, 0.02f, 0).Prism(6, 0.85f, 0.03f));
            var glow = kit.AddGlow(o, "WatcherPlate", m => m.At(0, 0.02f, 0).Prism(6, 1.1f, 0.025f));
            kit.AddLight(glow, height: 0.6f, range: 4);
            GimmickParts.AddOnOffStateMachine(o,
                on: [PlaySound(o, "SE_MAP_PLATE"), SendEventTo(Activate, opens), new ActivateObject { Object = glow }],
                off: [SendEventTo(Deactivate, opens), new ActivateObject { Object = glow, Active = false }]);
        }));

    /// <summary>A large dark statue in the watchers' shape that never moves.</summary>
    public static SceneObject Colossus(this Kit kit, Vector3 at, float height, float yaw) => kit.Put("Colossus", at, yaw, o =>
    {
        AddSolidBox(o, Vector3.UnitY * height / 2, new Vector3(0.3f, 1, 0.3f) * height);
        o.Child("Figure", f =>
        {
            f.Transform.LocalScale = new Vector3(height / 2.6f);
            kit.AddStaticMesh(f, m => AddFigure(m, kit.Palette.Stone * 1.15f, kit.Palette.Glaze, kit.Palette.Accent));
        });
    });

    static StateMachine AddSight(SceneObject statue, ReferenceResolver.Type observer, float range) =>
        statue.Child("Sight").Add<StateMachine>(m =>
        {
            CheckVisible Check(string? seen, string? unseen) => new()
            {
                Target = statue,
                TargetOffsetPos = Vector3.UnitY * Content.Watcher.EyeHeight,
                LookAtOwners = [new() { LookAtOwner = observer, MaxDistance = range }],
                EveryFrame = true,
                VisibleEvent = seen,
                InvisibleEvent = unseen,
            };
            m.State("Enter", new IsMapState { YesEvent = "READY" }).On("READY", "Unseen");
            m.State("Unseen", Check("SEEN", null)).On("SEEN", Content.Watcher.SeenState);
            m.State(Content.Watcher.SeenState, Check(null, "UNSEEN")).On("UNSEEN", "Unseen");
        });

    /// <summary>A cloaked figure, 2.6 m tall, with a pointed hat and one large eye. It faces +Z.</summary>
    static void AddFigure(MeshBuilder m, Color stone, Color trim, Color eye)
    {
        m.Paper(stone * 0.7f).At(0, -0.6f, 0).Prism(6, 0.52f, 0.78f, 0.03f);
        m.Paper(stone).At(0, 0, 0).Lathe(6, new(0.48f, 0.18f), new(0.3f, 1.1f), new(0.46f, 1.52f), new(0.14f, 1.68f));
        m.At(0, 1.9f, 0).Sphere(0.27f, 6);
        m.Lacquer(trim).At(0, 2.08f, 0, new Vector3(0, 0, -7)).Lathe(6, new(0.6f, 0), new(0.18f, 0.18f), new(0, 0.6f));
        m.At(0, 1.02f, 0).Prism(6, 0.34f, 0.14f);
        foreach (var side in Sides)
            m.Paper(stone * 0.85f).At(0, 0, 0).Beam(new(side * 0.42f, 1.48f, 0), new(side * 0.05f, 1.2f, 0.42f), new(0.17f, 0.2f));
        m.Paper(eye, glow: 0.8f).At(0, 1.88f, 0.18f).Sphere(0.13f, 6);
        m.Lacquer(Palette.Ink).At(0, 1.88f, 0.28f).Sphere(0.055f, 6);
    }
}
