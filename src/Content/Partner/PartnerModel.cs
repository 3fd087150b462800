namespace Content;

/// <summary>Builds the partner for the "Game" scene.</summary>
static class PartnerModel
{
    // The body capsule, in metres.
    const float Radius = 0.2f;
    const float Height = 1.4f;

    public static void Build(SceneObject o, Fetters fetters)
    {
        o.Tag = "SingletonObject";
        o.Layer = Const.LayerPartner;
        o.Add(new Body { IsKinematic = true });
        var capsule = AddCapsule(o);
        var voice = o.Add<VocalizationController>();
        var actions = PartnerActionGraph.Build(o);
        o.Add(new PartnerAI { _ActionFSM = actions });
        o.Add<LookAtSystem>();
        o.Add<PartnerTalkController>();

        var partner = o.Add(new Partner
        {
            _Fetters = fetters,
            _PhysicsCollider = capsule,
            _VocalizationController = voice,
            _VoicePlayListPlayer = o.Add(new VoicePlayListPlayer { _VocalizationController = voice }),
            _ParentConstraint = o.Add<ParentConstraint>(),
            _DiveInObject = o.Add(new DiveInObject { _IsDynamicObject = true }),
            _IgnoreCollisionController = o.Add(new IgnoreCollisionController { _Colliders = [capsule] }),
            _KidnappingSystem = o.Add<KidnappingSystem>(),
            _JoinHandCure = o.Add<JoinHandCure>(),
            DefaultModelBinding = o.Child("Model", m => BuildModel(m, Const.CostumeType.Default)).Get<PartnerModelBinding>()!,
        });
        foreach (var costume in Enum.GetValues<Const.CostumeType>()[1..])
            partner._ModelBindings[costume] = new Template($"Model{costume}", m => BuildModel(m, costume));

        PartnerTalkSetup.Add(partner, actions);

        var model = partner.DefaultModelBinding.Object;
        o.Add(new PartnerFollower
        {
            _Partner = partner,
            _LeftArm = BuildArm(model, FigureSide.Left),
            _RightArm = BuildArm(model, FigureSide.Right),
        });
    }

    /// <summary>Builds her model in one costume.</summary>
    static void BuildModel(SceneObject o, Const.CostumeType costume)
    {
        Figure.Add(o, FigureOutfit.Partner).Controller = PartnerController.Walker;
        o.Add<SkeletonRoot>();
        o.Add<MeshRoot>();
        o.Add<AnimationEventListener>();
        o.Add(new HideNearCamera { _Body = o.GetInParents<DiveInObject>()!, _Head = Bone(FigureBones.Head) });

        // A body of its own, so that she can be hit while her main body ignores collisions on a ride.
        var hits = o.Child("Hits", h => h.Layer = Const.LayerPartnerHitTrigger);
        hits.Add(new Body { IsKinematic = true });

        o.Add(new PartnerModelBinding
        {
            Type = costume,
            HeadTransform = Bone(FigureBones.Head),
            NeckTransform = Bone(FigureBones.Neck),
            TorsoTransform = Bone(FigureBones.Torso),
            TakeBowHandBone = Bone(FigureSide.Left.Weapon),
            TakeWeaponBoneRight = Bone(FigureSide.Right.Weapon),
            VoiceSoundAgent = Bone(FigureBones.Neck).Object.Add<SoundAgent>(),
            AnimatorParameters = o.Add<AnimatorParameters>(),
            HoldHandBone = Bone(FigureSide.Left.Weapon).Object.Add<HoldHandBone>(),
            HitColliders = [AddCapsule(hits, isTrigger: true)],
        });

        BowModel.AddTo(o.Get<PartnerModelBinding>()!);

        Transform Bone(string name) => o.Transform.Find(name)!;
    }

    static CapsuleCollider AddCapsule(SceneObject o, bool isTrigger = false) =>
        o.Add(new CapsuleCollider { Radius = Radius, Height = Height, Center = Vector3.UnitY * (0.1f + Height / 2),
            IsTrigger = isTrigger });

    static PartnerArm BuildArm(SceneObject o, FigureSide side) => o.Add(new PartnerArm
    {
        _Arm = o.Transform.Find(side.Arm)!,
        _Forearm = o.Transform.Find(side.Forearm)!,
        _Hand = o.Transform.Find(side.Hand)!,
        _Palm = o.Transform.Find(side.Weapon)!,
    });
}
