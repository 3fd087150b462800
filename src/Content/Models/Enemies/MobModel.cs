using static Game.Spirit;

namespace Content;

/// <summary>Templates for the mobs: lacquered toys that take their head and their colour from the row that they spawn with.</summary>
public static class MobModel
{
    /// <summary>The space in front of a melee mob that its blow hurts, which reaches the player's head.</summary>
    static readonly Vector3 StrikeSize = new(1.7f, 2.2f, 2.3f);

    static readonly Material Lacquer = Surfaces.All[1];

    /// <summary>Lacquer in the colour of each element.</summary>
    internal static readonly Material[] Tints =
        Array.ConvertAll(SpiritElement.All, element => Lacquer.Tinted((element.Color * 0.85f).WithAlpha(1)));

    public static Template Of(MobSpecies species) => new(species.Name, o => o.Add<Mob>(mob => Build(mob, species)));

    static void Build(Mob mob, MobSpecies species)
    {
        var o = mob.Object;
        AddBody(mob, species);
        mob._Animator = o.Add<Animator>();
        mob._AnimationEventListener = o.Add<AnimationEventListener>();
        mob._SoundAgentForMovement = o.Add<SoundAgent>();
        mob._VoiceSoundAgent = o.Add<SoundAgent>();
        mob._VoiceId = species.Voice;
        mob._AnimationEventListener.AddListener(MobClips.StepEvent, _ => mob._SoundAgentForMovement.Play3D("SE_MOB_STEP"));

        var rig = new MobRig(species, mob._Animator);
        mob._ThreatObject = rig.Neck.Object.Add(new PartnerThreatObject { ThreatValue = 1, UseTurn = true });
        species.AddParts(rig, mob);
        mob._Animator.Controller = MobAnimator.Of(species);
        AddRenderers(mob, rig);
        AddLookAt(mob);
        mob._BerserkerEffect = MobEffects.BuildRage(o, species.HipHeight + 0.3f);
        if (species.Row.AttackType == Mob.AttackType.Melee) AddMeleeWeapon(mob, rig);
        foreach (var renderer in o.GetAll<Renderer>()) renderer.FadesNearCamera = true;
        o.Add(new MobVisuals { Mob = mob, Sparks = Array.ConvertAll(SpiritElement.All, element => AddHitSparks(rig.Neck, element)) });
    }

    static void AddBody(Mob mob, MobSpecies species)
    {
        var o = mob.Object;
        var isFixed = species.Row.MoveType == Mob.MoveType.Stationary;
        o.Layer = Const.LayerMob;
        o.Tag = Const.TagPointable;
        var body = o.Add(new Body { Mass = 60, Freeze = Freeze.Rotation | (isFixed ? Freeze.Position : Freeze.PositionY) });
        if (!isFixed)
        {
            o.Add(new MobNavMeshClamp { Body = body });
            o.Add(new MobWedgeGuard { Mob = mob });
        }
        mob._Rigidbody = body;
        mob._HitColliders =
        [
            o.Add(new CapsuleCollider
            {
                Radius = species.CapsuleRadius,
                Height = species.CapsuleTop - species.CapsuleBottom,
                Center = Vector3.UnitY * (species.CapsuleTop + species.CapsuleBottom) / 2,
            }),
        ];
        // Wider than the hit collider, so that low things never get under its round end.
        if (species.CapsuleBottom == 0) mob._FootCollider = o.Add(new SphereCollider { Radius = species.CapsuleRadius * 1.15f });
        mob._SpiritCollisionCtr = o.Add(new SpiritCollisionController { _Rigidbody = body, _ForceScale = 0 });
        mob._BarrierInvoker = o.Add<SpiritBarrierInvoker>();
        mob._WeaknessPointable = o.Add<WeaknessPointable>(p =>
        {
            p._StrongReactionSettings._Emission = PointReactionSettings.EmissionLevel.Strong;
            p._StrongReactionSettings._Vibration = PointReactionSettings.VibrationType.WeakOnce;
        });
    }

    static void AddRenderers(Mob mob, MobRig rig)
    {
        var o = mob.Object;
        mob._BodySpiritMaterials = Array.ConvertAll(Tints, tint => new[] { Lacquer, tint });
        mob._ArmSpiritMaterials = Array.ConvertAll(Tints, tint => new[] { tint });
        mob._BodyRenderer = AddModel(o.Child("Model"), rig.BodyParts, mob._BodySpiritMaterials[0]);
        if (rig.ArmParts.Count > 0) mob._ArmRenderer = AddModel(o.Child("Arms"), rig.ArmParts, mob._ArmSpiritMaterials[0]);
        mob._VisibleStateProviderCollection =
            o.Add(new VisibleStateProviderCollection { _Providers = [mob._BodyRenderer.Object.Add<VisibleStateProvider>()] });

        var head = o.Child("Head");
        mob._Head = head.Transform;
        mob._HeadParent = rig.Neck;
        mob._HeadMeshes = MobHeads.Heads;
        mob._EyeSpiritMeshes = MobHeads.DropEyes;
        mob._NonOutputSpiritEyeMesh = MobHeads.PlainEyes;
        mob._HeadFilter = head.Add(new MeshRenderer { Mesh = MobHeads.Heads[(int)SpiritType.Fire], Materials = [Lacquer] });
        mob._EyeFilter = head.Child("Eyes").AddShadowlessMesh(MobHeads.PlainEyes, Lacquer);
        mob._CarriedSpiritCollider = MobHeads.AddCarriedSpiritCollider(o, mob._EyeFilter.Transform);
        mob._WeaknessPointable!._EmissionAnimator = mob._Animator;

        var headCover = MobEffects.Cover(mob._HeadFilter);
        mob._HeadCoverFilter = (MeshRenderer)headCover.CoverRenderer;
        List<MobCoverEffectController.EffectData> covers =
            [MobEffects.Cover(mob._BodyRenderer, scraps: Palette.Paper), headCover, MobEffects.Cover(mob._EyeFilter)];
        if (mob._ArmRenderer != null) covers.Add(MobEffects.Cover(mob._ArmRenderer));
        mob._CoverEffectController = o.Add(new MobCoverEffectController { _EffectDataList = [.. covers] });
    }

    /// <summary>Lets the head follow what the mob watches.</summary>
    static void AddLookAt(Mob mob)
    {
        var o = mob.Object;
        var ik = o.Add<AdvancedLookAtIK>();
        ik.solver.SetChain(spine: null, mob._Head, eyes: null, o.Transform);
        ik.solver.headWeightX = ik.solver.headWeightY = 1;
        // The head faces whatever lies within 60 degrees, and turns back from what lies further round.
        ik.solver.clampWeightHead = 2 / 3f;
        var manager = o.Add(new IKManager
        {
            _AdvancedLookAtIK = ik,
            LookStartWeightSpeed = new(8, 8, 8),
            LookPointSpeed = new(20, 20, 20),
            LookPointAngularSpeed = new(720, 720, 720),
            LookPointAngularAccel = new(10000, 10000, 10000),
        });
        mob.LookAtSystem = o.Add(new LookAtSystem { _IKManager = manager });
    }

    static ModelRenderer AddModel(SceneObject o, List<ModelPart> parts, Material[] materials) => o.Add<ModelRenderer>(model =>
    {
        model.Parts.AddRange(parts);
        model.Materials = materials;
    });

    static void AddMeleeWeapon(Mob mob, MobRig rig)
    {
        var o = mob.Object.Child("Weapon", weapon => weapon.Layer = Const.LayerEnemyAttack);
        o.Transform.LocalPosition = new Vector3(0, StrikeSize.Y / 2, 0.95f);
        mob._MeleeWeaponParent = rig.Root;
        mob._BackStepTriggerDistance = 1.6f;
        mob._MobMeleeWeapon = o.Add(new MobMeleeWeapon
        {
            _WeaponCollider = o.Add(new BoxCollider { Size = StrikeSize, IsTrigger = true, Enabled = false }),
            WeaponThreat = o.Add(new PartnerThreatObject { ThreatValue = 3, _ReactionDistance = 3, Enabled = false }),
            _VisibleStateProviderCollection = mob._VisibleStateProviderCollection,
        });
        var windUp = MobEffects.BuildWindUp(rig.Neck.Object, MobClips.WindUpSeconds, radius: 0.8f);
        mob._AnimationEventListener.AddListener(MobClips.WindUpEvent, _ =>
        {
            windUp.SetActive(false);
            windUp.SetActive(true);
        });
    }

    static ParticleSystem AddHitSparks(Transform neck, SpiritElement element)
    {
        var sparks = element.AddSparks(neck.Object.Child("HitSparks"));
        sparks.PlaysOnEnable = false;
        sparks.Capacity = 36;
        sparks.Shape = EmitterShape.Sphere;
        sparks.Life = new(0.4f, 0.9f);
        sparks.Speed = new(3, 8);
        sparks.Size = new(0.2f, 0.45f);
        sparks.Drag = 4;
        sparks.Force = Physics.Gravity / 2;
        return sparks;
    }
}
