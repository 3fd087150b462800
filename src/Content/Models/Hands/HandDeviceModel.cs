/*
 * Assembles one complete hand device on the scene object that it is given. Build adds the device
 * and a child for its tip and for its actions, then puts what the player sees under "Shown", where
 * BuildModel makes the animated mesh, lights, sparks and move hint. The order of calls matters:
 * the look and the aim line must exist before the pointer effects that capture them, and the
 * renderers before the collections that list them. Materials and animator controllers are static,
 * built once and shared by the devices, while objects, bones and renderers are new for each call.
 */
using Game.Effect;

namespace Content;

/// <summary>Builds a hand device: its animated model, its actions, its pointer and the hand that holds it.</summary>
public static class HandDeviceModel
{
    /// <summary>
    /// Shared by both devices, and Emissive also by the move hint, so a value changed on one of
    /// these materials shows on them all. A colour for a single device belongs on its renderer.
    /// </summary>
    static readonly Material Lacquer = Glossy(new Material("Device", Color.White)), Emissive = new("Shine", Color.White);
    static readonly Material BandMaterial = new("Band", Color.White) { Shader = "DeviceBand", Blend = Blend.Additive };
    static readonly Material AimLineMaterial = new("AimLine", Color.White) { Shader = "AimLine", Blend = Blend.Transparent };
    /// <summary>
    /// The argument is the sign for the stick's sideways tilt, 1 for left and -1 for right.
    /// BuildModel's side has the opposite signs, so don't pass one for the other.
    /// </summary>
    static readonly AnimatorController LeftController = MakeController(1), RightController = MakeController(-1), MoveHint = MakeMoveHint();

    // Metres along the barrel: the petal hinges, the pointer's origin, and a held spirit.
    const float HingeZ = 0.097f;
    /// <summary>
    /// Places both tips and the warp pointer, so that their origins agree. An unturned petal
    /// reaches from its hinge at 0.097 over 7.2 cm to 0.169, just short of this.
    /// </summary>
    const float TipZ = 0.17f;
    const float ChargePointZ = 0.155f;

    /// <summary>
    /// The partner's two palm-to-palm hand orientations: fingers towards the player's wrist, or along the player's fingers.
    /// </summary>
    static readonly float[] PartnerHandDegrees = [90, 270];

    public static HandDevice Build(SceneObject o, Const.LeftOrRight side)
    {
        var device = o.Add<HandDevice>();
        // Set first, because BuildModel reads the hand back from the device to mirror the controls
        // and pick the controller.
        device._AttachHand = side;
        // There are two tips at the same offset: this one follows the device's own object,
        // _ShownTip the visible child. They part as soon as Shown is moved against its parent, and
        // the aim line then stays with the visible one.
        device._Tip = o.Child("Tip", t => t.Transform.LocalPosition = Vector3.UnitZ * TipZ).Transform;
        var shown = o.Child("Shown");
        device._Shown = shown.Transform;
        device._ShownTip = shown.Child("Tip", t => t.Transform.LocalPosition = Vector3.UnitZ * TipZ).Transform;
        device._SoundAgent = shown.Add<SoundAgent>();
        device._PlayerHand = PlayerHandModel.Build(shown.Child("PlayerHand"), side);

        var control = device._ControlAction = o.Child("Control").Add<HandDeviceControlAction>();
        device._WarpAction = o.Child("Warp").Add<HandDeviceWarpAction>(w => WarpPointer.Build(w, TipZ));
        device._FreeMoveAction = o.Child("FreeMove").Add(new HandDeviceFreeMoveAction
        {
            _StrafeAndBackSpeedDown = true,
            _MoveVignetteStrengthCurve = Curve.Linear(0, 0, 90, 0.2f),
            _TurnVignetteStrengthCurve = Curve.Linear(0, 0, 8, 0.4f),
        });
        device._HoldHandAction = o.Child("HoldHand")
            .Add<HandDeviceHoldHandAction>(a => a._IKLocators = [.. PartnerHandDegrees.Select(t => BuildPalm(a.Object, t))]);
        device._JoinHandAction = o.Child("JoinHand").Add<HandDeviceJoinHandAction>(a =>
        {
            // Takes only the first of the two orientations, so reordering PartnerHandDegrees also
            // changes how the partner joins hands.
            a._IKLocators = [BuildPalm(a.Object, PartnerHandDegrees[0])];
            // Keep the partner at arm's length: toe to toe, the player would see only her hat.
            a._UseRootPosition = false;
        });

        // Also fills device._Model and device._HandDeviceModels, which makes it a precondition for
        // the collection roots at the end.
        var look = BuildModel(shown.Child("Model"), device);
        control._ChargePoint = shown.Child("ChargePoint", c => c.Transform.LocalPosition = Vector3.UnitZ * ChargePointZ).Transform;
        // Layers are picked by name. A target on a layer that isn't listed is not in the mask, for
        // instance after it moves to a new layer.
        control._PointerHitLayerMask =
            Layers.Mask("Default", "Pointable", "PointableBullet", "ChargerLv2", "Fetters", "Partner", "Mob", "Boss");
        control._AimLineRenderer = BuildAimLine(device._ShownTip.Object.Child("AimLine"));
        control._PointerEffectSetting = HandDevicePointers.Build(control.Object, look, control._AimLineRenderer);

        // The search includes inactive objects, so the glove is found even if the hand is built
        // hidden.
        look.Glove = device._PlayerHand.Object.GetInChildren<ModelRenderer>(inactive: true)!;
        // Gathers the renderers that BuildModel doesn't list in its own root: both pointer lines,
        // the glove and the hand's noise effect. A renderer added to the device has to be entered
        // in one of the two lists.
        var others = o.Add(new RenderableCollectionRoot
        {
            _Renderers =
            [
                control._AimLineRenderer._LineRenderer, device._WarpAction._PointerLineRenderer,
                look.Glove, device._PlayerHand._NoiseEffectRenderer,
            ],
        });
        device._RenderableCollectionRoots = [device._Model!._RenderableCollectionRoot, others];
        return device;
    }

    /// <summary>IK target for the partner's hand while this hand holds it.</summary>
    static LockLocator BuildPalm(SceneObject o, float pitch) => o.Child("Palm", p =>
    {
        // The locator sits at the same palm offset for each pitch. Only the turn about X differs,
        // and 90 and 270 are half a turn apart.
        p.Transform.LocalPosition = DesktopPlayer.PalmOffset;
        p.Transform.LocalEuler = new Vector3(pitch, 0, 0);
    }).Add<LockLocator>();

    /// <summary>Also used by the menu hands.</summary>
    public static HandDeviceAimLineRenderer BuildAimLine(SceneObject o, Pass pass = Pass.World) => o.Add(new HandDeviceAimLineRenderer
    {
        _Length = 0,
        _LineRenderer = o.Add(new LineRenderer
        {
            Width = 0.03f,
            MinWidthPerMetre = 0.014f,
            WorldSpace = false,
            Materials = [AimLineMaterial],
            Pass = pass,
        }),
    });

    static HandDeviceVisuals BuildModel(SceneObject o, HandDevice device)
    {
        // Mirrors the layout across the barrel: on the right hand the buttons sit at x = 0.006 and
        // the stick at -0.006, on the left hand the other way round.
        var side = device._AttachHand == Const.LeftOrRight.Right ? 1 : -1;
        var animator = o.Add<Animator>();
        var petals = new Transform[3];
        for (var i = 0; i < petals.Length; i++)
        {
            // Spreads the hinges evenly, 120 degrees apart and 1.35 cm from the axis, at the front
            // edge of the gold rim. The angle goes with the array's length: another number of
            // petals needs 360 divided by it.
            var hinge = new Vector3(0, 0, HingeZ) + Maths.Euler(0, 0, i * 120).Rotate(Vector3.UnitY * 0.0135f);
            petals[i] = o.Child("Petal", p => p.Transform.LocalPosition = hinge).Transform;
        }

        var body = o.Add(new ModelRenderer { Materials = [Lacquer], CastsShadow = false });
        // The bone names are the link to the clips in MakeController, which address "Trigger",
        // "ButtonNear", "ButtonFar" and "Stick" as strings. Rename them in both places.
        body.Parts.AddRange(
        [
            new(HandDeviceShapes.Body, o.Transform),
            new(HandDeviceShapes.Trigger, animator.Bone("Trigger", null, new Vector3(0, -0.016f, 0.022f))),
            new(HandDeviceShapes.Button, animator.Bone("ButtonNear", null, new Vector3(0.006f * side, 0.017f, -0.006f))),
            new(HandDeviceShapes.Button, animator.Bone("ButtonFar", null, new Vector3(0.006f * side, 0.0178f, 0.008f))),
            new(HandDeviceShapes.Stick, animator.Bone("Stick", null, new Vector3(-0.006f * side, 0.0165f, 0.001f))),
            .. petals.Select(p => new ModelPart(HandDeviceShapes.Petal, p)),
        ]);
        animator.Controller = side > 0 ? RightController : LeftController;

        var lamp = Light("Lamp", HandDeviceShapes.Lamp, 0, Emissive);
        var ring = Light("Ring", HandDeviceShapes.Ring, 0.092f, Emissive);
        var band = Light("Band", HandDeviceShapes.Band, 0, BandMaterial);
        // The band stays hidden until something enables it for a run.
        band.Enabled = false;

        var hint = o.Child("MoveHint", h => h.Transform.SetPose(new Vector3(0, 0.054f, 0.035f), Maths.Euler(-58, 0, 0)));
        // BuildMoveHint must come before the collection root below, which fetches the
        // ModelRenderer that it adds to the hint.
        var model = device._Model = o.Add(new HandDeviceModelBase { _Animator = animator, _MagnetMoveUI = BuildMoveHint(hint) });
        model._RenderableCollectionRoot = o.Add(new RenderableCollectionRoot
        {
            _Renderers = [body, lamp, ring, band, hint.Get<ModelRenderer>()],
        });
        device._HandDeviceModels = [new(HandDevice.ModelIdDefault, model)];

        return o.Add(new HandDeviceVisuals
        {
            Device = device,
            Petals = petals,
            Lamp = lamp,
            Ring = ring,
            Band = band,
            BandPosition = band.Object.Add(new HandDeviceRecordBandPosition { _BandMeshRenderer = band }),
            Sparks = o.Child("Sparks", s => s.Transform.LocalPosition = Vector3.UnitZ * ChargePointZ).Add<ParticleSystem>(BuildSparks),
        });

        // Each light gets its own renderer, apart from the body, so that it can be tinted and
        // switched alone. Lamp and band are placed at 0 because their meshes already contain their
        // position along the barrel. The ring's mesh lies flat at its origin, so it needs the
        // 0.092.
        MeshRenderer Light(string name, Mesh mesh, float at, Material material) =>
            o.Child(name, c => c.Transform.LocalPosition = Vector3.UnitZ * at).AddShadowlessMesh(mesh, material);
    }

    /// <summary>Two arrows above the device, hinting that a grabbed object can be pushed and pulled.</summary>
    static Animator BuildMoveHint(SceneObject o)
    {
        var animator = o.Add<Animator>();
        var renderer = o.Add(new ModelRenderer { Materials = [Emissive], CastsShadow = false });
        renderer.Parts.Add(new(HandDeviceShapes.Arrow, animator.Bone("Pull", null, Vector3.UnitZ * -0.014f, Maths.Euler(0, 180, 0))));
        renderer.Parts.Add(new(HandDeviceShapes.Arrow, animator.Bone("Push", null, Vector3.UnitZ * 0.014f)));
        animator.Controller = MoveHint;
        return animator;
    }

    static AnimatorController MakeMoveHint()
    {
        var controller = new AnimatorController("MoveHint").Bools("Active");
        var layer = controller.Layer("Arrows");
        // Hiding shrinks the arrows to a thousandth of their size and leaves the renderer enabled.
        // The blend between the two states then makes them grow in 0.15 seconds and shrink in 0.1.
        layer.State("Hidden", new AnimationClip(1, p => Arrows(p, 0.001f, 0)).Looping()).To("Shown").When("Active").Over(0.15f);
        layer.State("Shown", new AnimationClip(1.2f, p => Arrows(p, 1, 0.003f * p.Wave())).Looping())
            .To("Hidden").Unless("Active").Over(0.1f);
        return controller;

        static void Arrows(PoseWriter p, float size, float offset)
        {
            p.Scale("Pull", size);
            p.Scale("Push", size);
            // Opposite signs let the arrows drift apart and together instead of sliding the same
            // way.
            p.Translate("Pull", 0, 0, -offset);
            p.Translate("Push", 0, 0, offset);
        }
    }

    /// <summary>Sparks that look like burning paper scraps.</summary>
    static void BuildSparks(ParticleSystem sparks)
    {
        // Nothing comes out by itself: with no play on enable and a rate of zero, sparks appear
        // only when code emits a burst. Each one shrinks from full size to nothing within its 0.15
        // to 0.4 seconds.
        sparks.PlaysOnEnable = false;
        sparks.Rate = 0;
        sparks.Capacity = 40;
        sparks.Shape = EmitterShape.Cone;
        sparks.ConeAngle = 35;
        sparks.Extent = new Vector3(0.02f);
        sparks.Life = new(0.15f, 0.4f);
        sparks.Speed = new(0.5f, 2.2f);
        sparks.Size = new(0.006f, 0.014f);
        sparks.Drag = 3;
        sparks.Stretch = 0.02f;
        sparks.SizeOverLife = Curve.Linear(0, 1, 1, 0);
        sparks.Materials = [Surfaces.UnlitTransparent(Color.White)];
    }

    /// <summary>
    /// Animates trigger, buttons and stick from the input. The stick's X parameter is given for the left hand, so the right one mirrors it.
    /// </summary>
    static AnimatorController MakeController(int mirror)
    {
        var controller = new AnimatorController("Device").Bools("HandTrigger", "HandButtonNear", "HandButtonFar")
            .Floats("HandHandlePositionX", "HandHandlePositionY");
        Press("HandTrigger", p => p.Rotate("Trigger", 24));
        Press("HandButtonNear", p => p.Translate("ButtonNear", 0, -0.0022f, 0));
        Press("HandButtonFar", p => p.Translate("ButtonFar", 0, -0.0022f, 0));
        // One state is enough, because the clip reads the parameters whenever it is evaluated and
        // so follows the stick without transitions. With X at 1, the left stick tilts by -22
        // degrees about Z and the right one by 22.
        controller.Layer("Stick").State("Stick", new AnimationClip(1, p =>
            p.Rotate("Stick", 22 * p["HandHandlePositionY"], 0, -22 * mirror * p["HandHandlePositionX"])).Looping());
        return controller;

        void Press(string name, Action<PoseWriter> pressed)
        {
            // The name serves as both layer and parameter, so it must be among the Bools declared
            // above. A layer for each control lets them be pressed in any combination. The press
            // blends in faster than the release.
            var layer = controller.Layer(name);
            layer.State("Up").To("Down").When(name).Over(0.03f);
            layer.State("Down", new AnimationClip(1, pressed).Looping()).To("Up").Unless(name).Over(0.08f);
        }
    }

    static Material Glossy(Material material)
    {
        // Changes the given material and hands the same one back, which lets the field initializer
        // use it inline.
        material.Values.Set("_Gloss", 0.45f);
        return material;
    }
}
