using Game.Effect;

namespace Content;

/// <summary>A hand's device with all that belongs to it: its parts on an animator, what it can do, its pointer and the hand that holds it.</summary>
public static class HandDeviceModel
{
    static readonly Material Lacquer = Glossy(new Material("Device", Color.White)), Shine = new("Shine", Color.White);
    static readonly Material BandLight = new("Band", Color.White) { Shader = "DeviceBand", Blend = Blend.Additive };
    static readonly Material AimLight = new("AimLine", Color.White) { Shader = "AimLine", Blend = Blend.Transparent };
    static readonly AnimatorController LeftParts = MakeController(1), RightParts = MakeController(-1), MoveHint = MakeMoveHint();

    /// <summary>Where the petals are hinged, where the pointer begins, and where a spirit sits between them.</summary>
    const float HingeAt = 0.097f, TipAt = 0.17f, ChargeAt = 0.155f;

    /// <summary>Palm on palm, the partner's fingers point to the player's wrist, or along the player's own. In degrees.</summary>
    static readonly float[] PartnerHandTurns = [90, 270];

    public static HandDevice Build(SceneObject o, Const.LeftOrRight side)
    {
        var device = o.Add<HandDevice>();
        device._AttachHand = side;
        device._SoundAgent = o.Add<SoundAgent>();
        device._Tip = o.Child("Tip", t => t.Transform.LocalPosition = Vector3.UnitZ * TipAt).Transform;
        device._PlayerHand = PlayerHandModel.Build(o.Child("PlayerHand"), side);

        var control = device._ControlAction = o.Child("Control").Add<HandDeviceControlAction>();
        device._WarpAction = o.Child("Warp").Add<HandDeviceWarpAction>(w => WarpPointer.Build(w, TipAt));
        device._FreeMoveAction = o.Child("FreeMove").Add(new HandDeviceFreeMoveAction
        {
            _StrafeAndBackSpeedDown = true,
            _MoveVignetteStrengthCurve = Curve.Linear(0, 0, 90, 0.2f),
            _TurnVignetteStrengthCurve = Curve.Linear(0, 0, 8, 0.4f),
        });
        device._HoldHandAction = o.Child("HoldHand").Add<HandDeviceHoldHandAction>(a => a._IKLocators = [.. PartnerHandTurns.Select(t => BuildPalm(a.Object, t))]);
        device._JoinHandAction = o.Child("JoinHand").Add<HandDeviceJoinHandAction>(a =>
        {
            a._IKLocators = [BuildPalm(a.Object, PartnerHandTurns[0])];
            // At arm's length: who had to stand before her, foot to foot, would see nothing but her hat.
            a._UseRootPosition = false;
        });

        var look = BuildModel(o.Child("Model"), device);
        control._ChargePoint = o.Child("ChargePoint", c => c.Transform.LocalPosition = Vector3.UnitZ * ChargeAt).Transform;
        control._PointerHitLayerMask = Layers.Mask("Default", "Pointable", "PointableBullet", "ChargerLv2", "Fetters", "Partner");
        control._AimLineRenderer = BuildAimLine(control.Object.Child("AimLine", l => l.Transform.LocalPosition = Vector3.UnitZ * TipAt));
        control._PointerEffectSetting = HandDevicePointers.Build(control.Object, look, control._AimLineRenderer);

        look.Glove = device._PlayerHand.Object.GetBelow<ModelRenderer>(inactive: true)!;
        var others = o.Add(new RenderableCollectionRoot
        {
            _Renderers = [control._AimLineRenderer._LineRenderer, device._WarpAction._PointerLineRenderer, look.Glove],
        });
        device._RenderableCollectionRoots = [device._Model!._RenderableCollectionRoot, others];
        return device;
    }

    /// <summary>Where the partner's hand lies while it is held in this one.</summary>
    static LockLocator BuildPalm(SceneObject o, float turn) => o.Child("Palm", p =>
    {
        p.Transform.LocalPosition = DeskPlayer.Palm;
        p.Transform.LocalEuler = new Vector3(turn, 0, 0);
    }).Add<LockLocator>();

    /// <summary>Also for the hands that point at menus.</summary>
    public static HandDeviceAimLineRenderer BuildAimLine(SceneObject o, Pass pass = Pass.World) => o.Add(new HandDeviceAimLineRenderer
    {
        _Length = 0,
        _LineRenderer = o.Add(new LineRenderer
        {
            Width = 0.03f,
            LeastShare = 0.014f,
            WorldSpace = false,
            Materials = [AimLight],
            Pass = pass,
        }),
    });

    static HandDeviceLook BuildModel(SceneObject o, HandDevice device)
    {
        var side = device._AttachHand == Const.LeftOrRight.Right ? 1 : -1;
        var animator = o.Add<Animator>();
        var petals = new Transform[3];
        for (var i = 0; i < petals.Length; i++)
        {
            var hinge = new Vector3(0, 0, HingeAt) + Maths.Euler(0, 0, i * 120).Rotate(Vector3.UnitY * 0.0135f);
            petals[i] = o.Child("Petal", p => p.Transform.LocalPosition = hinge).Transform;
        }

        var body = o.Add(new ModelRenderer { Materials = [Lacquer], CastsShadow = false });
        body.Parts.AddRange(
        [
            new(HandDeviceShapes.Body, o.Transform),
            new(HandDeviceShapes.Trigger, animator.Bone("Trigger", null, new Vector3(0, -0.016f, 0.022f))),
            new(HandDeviceShapes.Button, animator.Bone("ButtonNear", null, new Vector3(0.006f * side, 0.017f, -0.006f))),
            new(HandDeviceShapes.Button, animator.Bone("ButtonFar", null, new Vector3(0.006f * side, 0.0178f, 0.008f))),
            new(HandDeviceShapes.Stick, animator.Bone("Stick", null, new Vector3(-0.006f * side, 0.0165f, 0.001f))),
            .. petals.Select(p => new ModelPart(HandDeviceShapes.Petal, p)),
        ]);
        animator.Controller = side > 0 ? RightParts : LeftParts;

        var lamp = Light("Lamp", HandDeviceShapes.Lamp, 0, Shine);
        var ring = Light("Ring", HandDeviceShapes.Ring, 0.092f, Shine);
        var band = Light("Band", HandDeviceShapes.Band, 0, BandLight);
        band.Enabled = false;

        var hint = o.Child("MoveHint", h => h.Transform.SetPose(new Vector3(0, 0.054f, 0.035f), Maths.Euler(-58, 0, 0)));
        var model = device._Model = o.Add(new HandDeviceModelBase { _Animator = animator, _MagnetMoveUI = BuildMoveHint(hint) });
        model._RenderableCollectionRoot = o.Add(new RenderableCollectionRoot
        {
            _Renderers = [body, lamp, ring, band, hint.Get<ModelRenderer>()],
        });
        device._HandDeviceModels = [new(HandDevice.ModelIdDefault, model)];

        return o.Add(new HandDeviceLook
        {
            Device = device,
            Control = device._ControlAction!,
            Petals = petals,
            Lamp = lamp,
            Ring = ring,
            Band = band,
            BandPosition = band.Object.Add(new HandDeviceRecordBandPosition { _BandMeshRenderer = band }),
            Sparks = o.Child("Sparks", s => s.Transform.LocalPosition = Vector3.UnitZ * ChargeAt).Add<ParticleSystem>(BuildSparks),
        });

        MeshRenderer Light(string name, Mesh mesh, float at, Material material) =>
            o.Child(name, c => c.Transform.LocalPosition = Vector3.UnitZ * at).Show(mesh, material);
    }

    /// <summary>Two arrows that stand over the device: what is held can be pushed away and pulled near.</summary>
    static Animator BuildMoveHint(SceneObject o)
    {
        var animator = o.Add<Animator>();
        var renderer = o.Add(new ModelRenderer { Materials = [Shine], CastsShadow = false });
        renderer.Parts.Add(new(HandDeviceShapes.Arrow, animator.Bone("Pull", null, Vector3.UnitZ * -0.014f, Maths.Euler(0, 180, 0))));
        renderer.Parts.Add(new(HandDeviceShapes.Arrow, animator.Bone("Push", null, Vector3.UnitZ * 0.014f)));
        animator.Controller = MoveHint;
        return animator;
    }

    static AnimatorController MakeMoveHint()
    {
        var it = new AnimatorController("MoveHint").Bools("Active");
        var layer = it.Layer("Arrows");
        layer.State("Hidden", new AnimationClip(1, p => Arrows(p, 0.001f, 0)).Looping()).To("Shown").When("Active").Over(0.15f);
        layer.State("Shown", new AnimationClip(1.2f, p => Arrows(p, 1, 0.003f * p.Wave())).Looping()).To("Hidden").Unless("Active").Over(0.1f);
        return it;

        static void Arrows(Posing p, float size, float away)
        {
            p.Grow("Pull", size);
            p.Grow("Push", size);
            p.Move("Pull", 0, 0, -away);
            p.Move("Push", 0, 0, away);
        }
    }

    /// <summary>Scraps of burning paper.</summary>
    static void BuildSparks(ParticleSystem sparks)
    {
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
        sparks.Materials = [Surfaces.Film(Color.White)];
    }

    /// <summary>The trigger and the buttons give way, and the stick leans where it is pushed. The game names its sides as the left hand has them.</summary>
    static AnimatorController MakeController(int leftwards)
    {
        var it = new AnimatorController("Device").Bools("HandTrigger", "HandButtonNear", "HandButtonFar").Floats("HandHandlePositionX", "HandHandlePositionY");
        Press("HandTrigger", p => p.Turn("Trigger", 24));
        Press("HandButtonNear", p => p.Move("ButtonNear", 0, -0.0022f, 0));
        Press("HandButtonFar", p => p.Move("ButtonFar", 0, -0.0022f, 0));
        it.Layer("Stick").State("Stick", new AnimationClip(1, p =>
            p.Turn("Stick", 22 * p["HandHandlePositionY"], 0, -22 * leftwards * p["HandHandlePositionX"])).Looping());
        return it;

        void Press(string name, Action<Posing> pressed)
        {
            var layer = it.Layer(name);
            layer.State("Up").To("Down").When(name).Over(0.03f);
            layer.State("Down", new AnimationClip(1, pressed).Looping()).To("Up").Unless(name).Over(0.08f);
        }
    }

    static Material Glossy(Material material)
    {
        material.Values.Set("_Gloss", 0.45f);
        return material;
    }
}
