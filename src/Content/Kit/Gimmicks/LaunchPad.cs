using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

/// <summary>
/// A cradle that takes a carried object out of the hand and holds it until <see cref="Fire"/> sends it off in a straight line.
/// </summary>
public sealed class LaunchPad : Component
{
    const float SeatRatePerSecond = 9, SeatedMetres = 0.15f, TurnDegreesPerSecond = 70;

    /// <summary>After this long a fired object falls, even if it has hit nothing.</summary>
    const float MaxFlightSeconds = 2.5f;

    /// <summary>Decides what can be loaded. The fetters never can.</summary>
    public Func<Grabbable, bool> Accepts = _ => true;

    /// <summary>The cradle turns to aim at this; change it to turn the pad. Without one it keeps its direction.</summary>
    public Transform? Target;

    /// <summary>In metres per second.</summary>
    public float Speed = 18;

    /// <summary>The load's rotation relative to the cradle.</summary>
    public Quaternion LoadRotation = Quaternion.Identity;

    /// <summary>Gives the load back its gravity and makes it grabbable when its flight ends.</summary>
    public bool RestoresLoad = true;

    /// <summary>Its origin is where the load sits, its forward axis the line of fire.</summary>
    public Transform Cradle = null!;
    public Lever Button = null!;

    /// <summary>Shown while the pad is empty, and while it is loaded.</summary>
    public SceneObject EmptySign = null!, LoadedSign = null!;
    public ParticleSystem Blast = null!;

    bool _isFireRequested;

    public event Action<Grabbable>? Loaded, Fired;

    public Grabbable? Load { get; private set; }

    /// <summary>Fires the load as soon as it sits in the cradle.</summary>
    public void Fire()
    {
        _isFireRequested = Load != null;
        if (Load == null) BossSound.Play("SE_MAP_PAD_EMPTY", Transform);
    }

    /// <summary>Whether the pad would take the object out of the hand.</summary>
    public bool CanLoad(Grabbable load) =>
        IsActiveAndEnabled && Load == null && load.IsEnabled && load.Object.Layer != Const.LayerFetters && Accepts(load);

    /// <summary>Forgets the load, for an owner that takes it away.</summary>
    public void Unload() => SetLoad(null);

    protected override void Wake() => Unload();

    protected override void OnTriggerStay(Collider other)
    {
        if (other.Body?.Get<Grabbable>() is not { } load || !CanLoad(load)) return;
        load.IsEnabled = false;
        load.Rigidbody.UseGravity = false;
        foreach (var part in Button.Object.GetAll<Collider>()) Physics.IgnorePair(other, part);
        SetLoad(load);
        BossSound.Play("SE_MAP_PAD_LOAD", Cradle);
        Loaded?.Invoke(load);
    }

    protected override void PhysicsStep()
    {
        var isAimed = Aim();
        if (Load == null) return;
        if (!Load.IsActiveAndEnabled)
        {
            Unload();
            return;
        }
        var body = Load.Rigidbody;
        var offset = Cradle.Position - body.WorldCenterOfMass;
        body.Velocity = offset * SeatRatePerSecond;
        body.AngularVelocity = Vector3.Zero;
        body.Transform.Rotation = Maths.Slerp(body.Transform.Rotation, Cradle.Rotation * LoadRotation, SeatRatePerSecond * Clock.Step);
        if (_isFireRequested && isAimed && offset.Length() < SeatedMetres) Launch(Load);
    }

    /// <summary>Returns whether the cradle points at its target.</summary>
    bool Aim()
    {
        const float ToleranceDegrees = 2;
        if (Target == null) return true;
        var direction = Target.Position - Cradle.Position;
        var error = Maths.Angle(Cradle.Forward, direction);
        if (error > 0.01f)
            Cradle.Rotation = Maths.Slerp(Cradle.Rotation, Maths.LookRotation(direction), TurnDegreesPerSecond * Clock.Step / error);
        return error < ToleranceDegrees;
    }

    void Launch(Grabbable load)
    {
        Unload();
        load.Rigidbody.Velocity = Cradle.Forward * Speed;
        Blast.Play();
        BossSound.Play("SE_MAP_PAD_FIRE", Cradle);
        if (RestoresLoad) Timers.Run(load, RestoreAfterFlight(load));
        Fired?.Invoke(load);
    }

    static IEnumerator<Wait> RestoreAfterFlight(Grabbable load)
    {
        const float ImpactSpeedChange = 2;
        var body = load.Rigidbody;
        var velocity = body.Velocity;
        for (var time = 0f; time < MaxFlightSeconds && Vector3.Distance(body.Velocity, velocity) < ImpactSpeedChange; time += Clock.Step)
            yield return Wait.Physics;
        body.UseGravity = true;
        load.IsEnabled = true;
    }

    void SetLoad(Grabbable? load)
    {
        Load = load;
        _isFireRequested = false;
        EmptySign.SetActive(load == null);
        LoadedSign.SetActive(load != null);
    }
}

public static class LaunchPadPiece
{
    static readonly Mesh DrumBody = new MeshBuilder().With(AddDrumBody).Build("DrumBody");

    /// <summary>
    /// A launch pad that fires in the direction of its yaw, with a drum beside it that a hand or a spirit strikes to fire. At size 1
    /// it holds a ball or a crate, 1.2 m above the ground.
    /// </summary>
    public static LaunchPad LaunchPad(this Kit kit, Vector3 at, float yaw = 0, float size = 1)
    {
        var o = kit.Put("LaunchPad", at, yaw);
        var seat = new Vector3(0, 1.2f * size, 0);
        AddTriggerBox(o, seat, new Vector3(1.3f, 1.6f, 1.3f) * size);
        o.Child("Base", b =>
        {
            b.Transform.LocalScale = new Vector3(size);
            b.Add(new NavObstacle { Radius = 0.8f * size });
            b.Add(new BoxCollider { Center = new(0, 0.15f, 0), Size = new(1.2f, 0.3f, 1.2f) });
            kit.AddStaticMesh(b, m => m.Paper(kit.Palette.Stone * 0.8f).Prism(10, 0.95f, 0.14f, 0.04f)
                .Lacquer(Palette.Ink).Lathe(10, new(0.72f, 0.14f), new(0.62f, 0.3f), new(0.22f, 0.38f), new(0.16f, 0.7f)));
        });
        var cradle = o.Child("Cradle", c =>
        {
            c.Transform.LocalPosition = seat;
            c.Transform.LocalScale = new Vector3(size);
            kit.AddSharedMesh(c, "Cradle", AddCradle);
        });
        var drum = o.Child("Drum", d => d.Transform.LocalPosition = new Vector3(0.9f * size + 0.6f, 0, -0.5f * size));
        // A load that is carried into the drum is taken too, so that it cannot snag there.
        AddTriggerBox(o, drum.Transform.LocalPosition + Vector3.UnitY * 0.8f, new Vector3(1.2f, 1.6f, 0.9f));
        var pad = o.Add(new LaunchPad
        {
            Cradle = cradle.Transform,
            EmptySign = cradle.Child("Ring", r => kit.AddEmissiveMesh(r, "PadRing",
                m => SpiritShapes.AddRing(m.At(0, 0, 0, FaceFront), 0.4f, 0.03f, 0.03f))),
            LoadedSign = drum.Child("Ready", r => AddReadySign(kit, r)),
            Blast = ScrapEffects.AddBurst(cradle.Child("Blast"), Palette.PaleGold, count: 26, speed: 6 * size, size: 0.25f * size),
        });
        pad.Button = AddDrum(kit, drum, pad);
        kit.AddDropTarget(o, seat, hover: 0, ringRadius: 0.9f * size, pad.CanLoad);
        return pad;
    }

    /// <summary>Two rails that end in arrowheads, and a coil spring behind the seat.</summary>
    static void AddCradle(MeshBuilder m)
    {
        foreach (var side in Sides)
        {
            m.Lacquer(Palette.Red).At(side * 0.3f, -0.46f, 0.2f).Box(new Vector3(0.12f, 0.12f, 2.1f), 0.025f);
            m.Lacquer(Palette.Gold).At(side * 0.3f, -0.46f, 1.22f, -FaceFront).Cone(4, 0.14f, 0.34f);
        }
        m.Lacquer(Palette.Ink).At(0, -0.52f, 0).Box(new Vector3(0.74f, 0.1f, 0.5f), 0.025f)
            .At(0, -0.46f, -0.88f).Box(new Vector3(0.74f, 0.14f, 0.1f), 0.025f);
        m.Lacquer(Palette.Red).At(0, -0.2f, -0.84f, FaceFront).Prism(10, 0.24f, 0.06f, 0.02f);
        for (var i = 0; i < 3; i++)
            SpiritShapes.AddRing(m.Lacquer(Palette.Gold).At(0, -0.2f, -0.82f + 0.08f * i, FaceFront), 0.2f, 0.05f, 0.04f, 10);
    }

    static Lever AddDrum(Kit kit, SceneObject o, LaunchPad pad)
    {
        o.Layer = Const.LayerPointable;
        o.Add(new HullCollider { Mesh = DrumBody });
        AddSolidBox(o, new Vector3(0, 0.3f, 0), new Vector3(0.7f, 0.6f, 0.3f));
        o.Add(new NavObstacle { Radius = 0.4f });
        MakeSpiritTarget(o);
        o.Get<SpiritCollisionController>()!.OnInvokeSpirit += _ => pad.Button._OnActivate?.Invoke();
        kit.AddStaticMesh(o, m =>
        {
            foreach (var side in Sides)
                m.Lacquer(Palette.Ink).Beam(new(side * 0.36f, 0, 0), new(side * 0.16f, 0.75f, 0), new(0.3f, 0.08f));
            AddDrumBody(m.Lacquer(Palette.Red));
            m.Paper(Palette.Paper).At(0, 1, 0.24f, FaceFront).Prism(12, 0.34f, 0.48f);
        });
        return o.Add<Lever>(button =>
        {
            button._OnActivate = pad.Fire;
            button._CanActivate = () => pad.Load != null;
            button._Refusal = static () => ClickRefusal.PadEmpty;
            button.PointerEffectType = HandDeviceControlAction.PointerEffectType.AimWarpStone;
            const Spirit.SpiritTypeFlags Any = (Spirit.SpiritTypeFlags)~0;
            button._StrongReactionCondition.SetConditions(true, Any, Any);
            button._StrongReactionSettings._Vibration = PointReactionSettings.VibrationType.WeakOnce;
        });
    }

    static void AddDrumBody(MeshBuilder m) =>
        m.At(0, 1, 0.22f, FaceFront).Lathe(12, new(0.36f, 0), new(0.43f, 0.22f), new(0.36f, 0.44f));

    /// <summary>Lights up both drumheads.</summary>
    static void AddReadySign(Kit kit, SceneObject o)
    {
        kit.AddEmissiveMesh(o, "PadReady", m => m.At(0, 1, 0.26f, FaceFront).Prism(12, 0.3f, 0.52f));
        kit.AddLight(o, height: 1.6f);
    }
}
