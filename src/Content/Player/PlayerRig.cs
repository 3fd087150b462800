namespace Content;

/// <summary>Builds the player for the "Game" scene.</summary>
public static class PlayerRig
{
    public static void Build(SceneObject o)
    {
        o.Tag = "SingletonObject";
        o.Layer = Const.LayerPlayer;
        o.Add<Player>(p =>
        {
            p._CameraRigRoot = o.Child("CameraRigRoot").Transform;
            p._PlayerRoot = o.Transform;
            p._PlayerRootAnimator = o.Add<Animator>();
            p._Rigidbody = o.Add(new Body { IsKinematic = true });
            p._FootCollider = o.Add(new CapsuleCollider { Radius = 0.2f, Height = 1, Center = Vector3.UnitY * 0.5f });
            BuildView(o.Child("View"), p);
            p._EyeClearance = o.Add<EyeClearance>();
            p._Waist = o.Child("Waist").Add<PlayerWaist>();
            BuildHands(o, p);
            p._EnemyPositionHintController = HintMarkers.Build(p._EyeAnchorAttachRoot!.Object.Child("Hints"));
            HintMarkers.BuildForPartner(p._EyeAnchorAttachRoot!.Object.Child("PartnerHint"));
            p._WarpEffect = o.Child("WarpEffect", BuildWarpEffect);
            p._PlayerPartnerBond = o.Add(new PlayerPartnerBond
            {
                _Animators = EyeEffects.LinkNoises(p._EyeAnchorAttachRoot!.Object),
                _DamageSettings = [new(40, 5, 10), new(50, 3, 10), new(60, 2, 15)],
                _SEId = "SE_PLY_BOND_LOOP",
                Enabled = false,
            });
            p._MoveSicknessEffect = o.Add<VignetteEffect>();
            // A few steps, so that a room's reverb fades as he walks out.
            p._SoundSnapshotFadeTime = 1.5f;
            p._PlayerOption = o.Child("Option", OptionMenu.BuildForPlayer).Get<PlayerOption>()!;
            p._DetachObjects =
            [
                p._PlayerOption.Object, p._DiveInControl._Message, MagnetTetherModel.Build(p._LeftHandDevice),
                MagnetTetherModel.Build(p._RightHandDevice),
            ];
        });
    }

    static void BuildView(SceneObject view, Player p)
    {
        p._EyeAnchorAttachRoot = view.Transform;
        p._EyeEffect = EyeEffects.Build(view.Child("EyeEffect"));
        p._EyeEffectAnimListener = p._EyeEffect.Object.Add<AnimationEventListener>();
        p._PlayerHitEffects = EyeEffects.HitEffects(view.Child("PlayerHits"), new Color(0.9f, 0.22f, 0.14f),
            (5, 1, "SE_PLY_DAMAGE_SMALL"), (20, 2, "SE_PLY_DAMAGE_MIDDLE"), (100, 4, "SE_PLY_DAMAGE_LARGE"));
        // A hit on her costs the same health, but must not look like one on the player.
        p._PartnerHitEffects = EyeEffects.HitEffects(view.Child("PartnerHits"), Palette.Jade with { A = 0 },
            (5, 1, "SE_PTN_DAMAGE_SMALL"), (20, 1, "SE_PTN_DAMAGE_MIDDLE"), (100, 2, "SE_PTN_DAMAGE_LARGE"));
        p._LinkFadeInEffects = EyeEffects.LinkFades(view, isFadeIn: true);
        p._LinkFadeOutEffects = EyeEffects.LinkFades(view, isFadeIn: false);
        p._DiveInControl = DiveIn.Build(view.Child("DiveInControl"));
        p._DiveInTextController = DiveIn.BuildMessage(p._DiveInControl._Message);
        p._HeadGesture = view.Add<PlayerHeadGesture>();
        view.Child("TrophyNotice", o => BuildNotice(o, new TrophyNotice(), height: 0.62f, new Vector2(0.8f, 0.12f), textSize: 0.6f));
        view.Child("StorageNotice", o =>
            BuildNotice(o, new StorageNotice { _ShowTime = 12 }, height: 0.66f, new Vector2(1.9f, 0.2f), textSize: 0.42f));
        KeyHintPlate.Build(view);
        view.Child("Crosshair").Add<Crosshair>();
        view.Child("FocusNotice").Add<FocusNotice>();
    }

    static void BuildHands(SceneObject o, Player p)
    {
        var left = o.Child("LeftHand");
        var right = o.Child("RightHand");
        p._LeftControllerAnchorAttachRoot = left.Transform;
        p._RightControllerAnchorAttachRoot = right.Transform;
        p._LeftHandDevice = HandDeviceModel.Build(left.Child("Device"), Const.LeftOrRight.Left);
        p._RightHandDevice = HandDeviceModel.Build(right.Child("Device"), Const.LeftOrRight.Right);
        AddHolster(p._LeftHandDevice, p._Waist!, -0.2f);
        AddHolster(p._RightHandDevice, p._Waist!, 0.2f);
        foreach (var device in (HandDevice[])[p._LeftHandDevice, p._RightHandDevice])
            o.Child("CarryShadow").Add(new CarryShadow { _Hand = device });
        BuildGauge(p._LeftHandDevice);
        p._MenuLeftHand = PlayerHandModel.BuildMenuHand(left.Child("MenuHand"), Const.LeftOrRight.Left);
        p._MenuRightHand = PlayerHandModel.BuildMenuHand(right.Child("MenuHand"), Const.LeftOrRight.Right);
    }

    /// <summary>Adds the holster that holds a device's attachments while the hand is bare.</summary>
    static void AddHolster(HandDevice device, PlayerWaist waist, float side) =>
        device._InactiveParent = waist.Object.Child("Holster", h => h.Transform.LocalPosition = new Vector3(side, 0, 0.05f)).Transform;

    /// <summary>Puts the health gauge on the back of the wrist, facing the eyes.</summary>
    static void BuildGauge(HandDevice device)
    {
        var gauge = device._Shown.Object.Child("Gauge", g =>
        {
            g.Transform.LocalPosition = new Vector3(-0.04f, 0.035f, -0.015f);
            g.Transform.LocalEuler = new Vector3(30, -30, 0);
        });
        device._HPGauge = HPGaugeModel.Build(gauge);
        device._HandDeviceUIRoots = [gauge];
        var root = gauge.Add(new RenderableCollectionRoot { _Renderers = [.. gauge.GetAll<MeshRenderer>()] });
        device._RenderableCollectionRoots = [.. device._RenderableCollectionRoots, root];
    }

    /// <summary>Paper scraps that swirl up around the player after a warp.</summary>
    static void BuildWarpEffect(SceneObject o)
    {
        o.SetActive(false);
        o.Transform.LocalPosition = Vector3.UnitY * 0.7f;
        o.Add<ParticleSystem>(p =>
        {
            p.Materials = [Surfaces.Particles];
            p.Loops = false;
            p.Duration = 0.1f;
            p.Rate = 0;
            p.Burst = 70;
            p.Shape = EmitterShape.Ring;
            p.Extent = new Vector3(1.3f);
            p.Force = Vector3.UnitY * 6;
            p.Life = new(0.5f, 1.1f);
            p.Speed = new(0.1f, 0.5f);
            p.Size = new(0.02f, 0.05f);
            p.Spin = new(-400, 400);
            p.ColorOverLife = new Gradient((0, Palette.Jade), (0.7f, Palette.PaleGold), (1, Palette.PaleGold.WithAlpha(0)));
            p.Stopped += () => o.SetActive(false);
        });
    }

    static void BuildNotice(SceneObject o, Notice notice, float height, Vector2 size, float textSize)
    {
        notice._Plate = o.Child("Plate", p =>
        {
            p.Transform.LocalPosition = new Vector3(0, height, 1.2f);
            p.AddShadowlessMesh(new MeshBuilder().Plate(size.X, size.Y, 0.03f).Build("Notice"),
                Surfaces.UnlitTransparent(Color.Hex("#26242ED0")), Pass.OnBlack);
            p.SetActive(false);
        });
        notice._Text = notice._Plate.Child("Text", t => t.Transform.LocalPosition = -Vector3.UnitZ * 0.01f).Add(new TextMesh
        {
            AutoSizeMax = textSize,
            Layout = size - new Vector2(0.04f),
            Pass = Pass.OnBlack,
        });
        o.Add(notice);
    }
}
