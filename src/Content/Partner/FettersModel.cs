namespace Content;

/// <summary>The weight the partner is chained to: its physics, sounds and sensors.</summary>
static class FettersModel
{
    const string ChainSound = "SE_FETTERS_CHAIN_[01-04]";
    const float Radius = FettersLook.Radius;
    const float Mass = 12;

    /// <summary>Released fetters sink at this rate, in m/s², which leaves time to catch them again.</summary>
    const float Gravity = 4;

    /// <summary>On the edge of a step the pivot rests well above the ground below it.</summary>
    const float LandedWithinMetres = 0.2f;

    public static void Build(SceneObject o)
    {
        o.Layer = Const.LayerFetters;
        o.Tag = "SingletonObject";
        var ball = o.Add(new SphereCollider { Radius = Radius, Center = Vector3.UnitY * Radius });
        var body = o.Add(new Body { Mass = Mass, IsKinematic = true, Freeze = Freeze.Rotation });
        var locks = FettersLook.AddBall(o);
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
            _Animator = o.Get<Animator>()!,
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
        o.Add(new RescueAssist(fetters, o.Add(new AimAssist { _MaxAngle = 10, Enabled = false })));
        FettersChain.Build(fetters, anchorOnFetters: Vector3.UnitY * Radius * 0.6f);
    }

    /// <summary>Helps a mouse to catch the fetters while the dark ball draws them away, or while they sink in a veil.</summary>
    sealed class RescueAssist(Fetters fetters, AimAssist aim) : Component
    {
        protected override void LateStep() =>
            aim.Enabled = fetters is { IsBeingAbsorbed: true } or { IsSinking: true }
                && fetters.Grabbable is { IsEnabled: true, IsBeingGrabbed: false };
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
}
