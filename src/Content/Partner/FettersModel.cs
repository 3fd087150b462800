namespace Content;

/// <summary>The weight the partner is chained to: a black lacquer drum with a lifting ring.</summary>
static class FettersModel
{
    const string ChainSound = "SE_FETTERS_CHAIN_[01-04]";
    const float Radius = 0.25f;
    const float Height = 0.36f;
    const float Mass = 12;

    /// <summary>Released fetters sink at this rate, in m/s², which leaves time to catch them again.</summary>
    const float Gravity = 4;

    /// <summary>On the edge of a step the pivot rests well above the ground below it.</summary>
    const float LandedWithinMetres = 0.2f;

    static readonly Color Bone = Color.Hex("#F1EAD8");

    static readonly Mesh Drum = new MeshBuilder()
        .Paint(Palette.Ink).At(0, Height / 2, 0).Prism(8, Radius, Height * 0.94f, 0.035f)
        .Paint(Palette.Red).At(0, Height * 0.2f, 0).Prism(8, Radius * 1.03f, 0.045f, 0.01f)
        .At(0, Height * 0.8f, 0).Prism(8, Radius * 1.03f, 0.045f, 0.01f)
        .Paint(Palette.Gold).At(0, Height, 0).Prism(8, Radius * 0.55f, 0.035f, 0.012f)
        .Paint(Bone).At(0, Height + 0.12f, 0, new Vector3(0, 45, 90)).Link(0.3f, 0.3f, 0.045f)
        .Build("Fetters");

    /// <summary>A lock on each side; they glow while the magnet can grab the fetters.</summary>
    static readonly Mesh Locks = MakeLocks();

    public static void Build(SceneObject o)
    {
        o.Layer = Const.LayerFetters;
        o.Tag = "SingletonObject";
        var ball = o.Add(new SphereCollider { Radius = Radius, Center = Vector3.UnitY * Radius });
        var body = o.Add(new Body { Mass = Mass, IsKinematic = true, Freeze = Freeze.Rotation });
        o.Add(new MeshRenderer { Mesh = Drum, Materials = [new Material("Fetters", Color.White)] });
        var locks = o.Child("Locks").Add(new MeshRenderer
        {
            Mesh = Locks,
            Materials = [new Material("Locks", Color.White * 0.5f) { Emission = Palette.Of(1).Light }],
        });
        locks.Values.Set("_EmissionScale", 0);
        var grab = o.Add<Grabbable>(g =>
        {
            g._Rigidbody = body;
            g._EmitRenderers = [locks];
            MagnetTuning.Tune(g);
        });
        var fetters = o.Add(new Fetters
        {
            _Grab = grab,
            _Gravity = o.Add(new GravityController
            {
                _Rigidbody = body,
                _LocalGravity = -Vector3.UnitY * Gravity,
                _LayerMask = Layers.Mask("Default"),
                _RaycastApproximatelyMin = LandedWithinMetres,
                _DragDistance = 0.8f,
                _DragStrength = 6,
                _DragMinSpeed = 1.5f,
            }),
            _Animator = o.Add<Animator>(),
            _FettersMeshRenderer = o.Get<MeshRenderer>(),
            _ParentConstraint = o.Add<ParentConstraint>(),
            _PartnerMountCollider = AddSeat(o),
            CenterTopLocator = o.Child("Top", t => t.Transform.LocalPosition = Vector3.UnitY * Radius * 2).Transform,
            _ObstructionChecker = FettersMarker.Add(o, grab),
            _DiveInObjectDispatcher = AddWallSensor(o),
            _HitSoundLayerMask = Layers.Mask("Default", "Pointable"),
            _HitSoundVelocityThreshold = 0.8f,
            _HitSoundMaxVelocity = 5,
            _ChainSoundSettings =
            [
                new(ChainMoveVelocityThreshold: 0.6f, ChainSound, ChainSoundVolumeRange: (0.3f, 0.6f),
                    ChainSoundIntervalTimeRange: (0.5f, 1.4f)),
                new(ChainMoveVelocityThreshold: 0.2f, ChainSound, ChainSoundVolumeRange: (0.2f, 0.4f),
                    ChainSoundIntervalTimeRange: (0.3f, 0.8f)),
            ],
        });
        fetters._IgnoreCollisionController =
            o.Add(new IgnoreCollisionController { _Rigidbody = body, _Colliders = [ball, fetters._PartnerMountCollider] });
        FettersChain.Build(fetters, anchorOnFetters: Vector3.UnitY * Radius * 0.6f);
    }

    /// <summary>Covers the rider, so that she isn't carried through ceilings.</summary>
    static CapsuleCollider AddSeat(SceneObject o)
    {
        var seat = o.Child("Seat", s => s.SetActive(false));
        seat.Layer = Const.LayerFetters;
        return seat.Add(new CapsuleCollider { Radius = 0.2f, Height = 0.9f, Center = Vector3.UnitY * 0.8f });
    }

    /// <summary>
    /// Notices when an absorption drags the fetters into a wall. It is as wide as they are, so it does so before they are inside.
    /// </summary>
    static TriggerEventDispatcher AddWallSensor(SceneObject o)
    {
        var sensor = o.Child("WallSensor", s => s.Layer = Layers.IndexOf("Chain"));
        sensor.Add(new Body { IsKinematic = true });
        sensor.Add(new SphereCollider { Radius = Radius * 0.9f, Center = Vector3.UnitY * Radius, IsTrigger = true });
        return sensor.Add<TriggerEventDispatcher>();
    }

    static Mesh MakeLocks()
    {
        var builder = new MeshBuilder().Paint(Palette.Gold);
        for (var side = 0; side < 4; side++)
        {
            var rotation = Maths.Euler(0, side * 90, 0);
            var position = rotation.Rotate(new Vector3(0, Height / 2, Radius * 0.94f));
            builder.At(position.X, position.Y, position.Z, new Vector3(0, side * 90, 0)).Box(new Vector3(0.09f, 0.11f, 0.03f), 0.012f);
        }
        return builder.Build("Locks");
    }
}
