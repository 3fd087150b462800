namespace Content;

/// <summary>Builds the partner for the "Game" scene.</summary>
static class PartnerModel
{
    // The body capsule, in metres.
    const float Radius = 0.2f;
    const float Height = 1.4f;
    const float HeightWithHat = 1.6f;

    /// <summary>
    /// Small, because the hole it cuts in the navigation mesh also keeps the player away, who must get close for the cure.
    /// </summary>
    const float ObstacleRadius = 0.1f;

    public static void Build(SceneObject o, Fetters fetters)
    {
        o.Tag = "SingletonObject";
        o.Layer = Const.LayerPartner;
        // Heavy, so that crates hardly shift her.
        o.Add(new Body { Mass = 300, Freeze = Freeze.Rotation });
        o.Add<NavAgent>();
        var capsule = AddCapsule(o);
        var voice = o.Add<VocalizationController>();
        var ai = o.Add<PartnerAI>();
        o.Add<LookAtSystem>();
        o.Add<PartnerTalkController>();
        o.Add<TalkSubjects>();

        var partner = o.Add(new Partner
        {
            _Fetters = fetters,
            _PhysicsCollider = capsule,
            _VocalizationController = voice,
            _VoicePlayListPlayer = o.Add(new VoicePlayListPlayer { _VocalizationController = voice }),
            _ParentConstraint = o.Add<ParentConstraint>(),
            _DiveInObject = o.Add(new DiveInObject { _IsDynamicObject = true }),
            _IgnoreCollisionController = o.Add(new IgnoreCollisionController { _Colliders = [capsule] }),
            _NavMeshObstacle = o.Add(new NavObstacle { Radius = ObstacleRadius, Height = Height }),
            _ConnectChain = fetters.Chains[^1].Transform,
            _AdjustTurnTarget = SceneObject.Create("PartnerTurnTarget", scene: o.Scene).Transform,
            MoveSettingMatrix = FigureRig.MoveSettings,
            // A little over a second of turning away frees her.
            CancelAbsorbPullPower = 25,
            DefaultModelBinding = o.Child("Model", m => BuildModel(m, Const.CostumeType.Default)).Get<PartnerModelBinding>()!,
        });
        foreach (var costume in Enum.GetValues<Const.CostumeType>()[1..])
            partner._ModelBindings[costume] = new Template($"Model{costume}", m => BuildModel(m, costume));
        partner._KidnappingSystem = SceneObject.Create("Kidnapping", k => KidnappingModel.Build(k, partner), scene: o.Scene)
            .Get<KidnappingSystem>()!;
        PartnerVoices.Add(partner);
        FettersLook.AddChain(partner);
        partner._PartnerArrowManager = BowModel.AddArrows(o);
        var heldHand = PartnerHandsSetup.Add(partner);
        PartnerReactionsSetup.Add(partner);
        ai._ActionFSM = PartnerActionGraph.Build(o, heldHand);
    }

    /// <summary>Builds her model in one costume.</summary>
    static void BuildModel(SceneObject o, Const.CostumeType costume)
    {
        // Her footsteps look for the floor among the layers that this one meets, and the chain at her ankle is not one of them.
        o.Layer = Const.LayerPartner;
        Figure.Add(o, FigureOutfit.Of(costume)).Controller = PartnerAnimator.Controller;
        FigureRig.Add(o);
        o.Add<SkeletonRoot>();
        o.Add<MeshRoot>();
        o.Add(new HideNearCamera { _Body = o.GetInParents<DiveInObject>()!, _Head = Bone(FigureBones.Head) });

        // A body of its own, so that she can be hit while her main body ignores collisions on a ride.
        var hits = o.Child("Hits", h => h.Layer = Const.LayerPartnerHitTrigger);
        hits.Add(new Body { IsKinematic = true });

        // The player's head ignores her body and notices this trigger, which is there on a ride too.
        var diveIn = hits.Child("DiveIn", d => d.Layer = Const.LayerPlayerMoveable);

        var binding = o.Add(new PartnerModelBinding
        {
            Type = costume,
            HeadTransform = Bone(FigureBones.Head),
            NeckTransform = Bone(FigureBones.Neck),
            TorsoTransform = Bone(FigureBones.Torso),
            TakeBowHandBone = Bone(FigureSide.Left.Weapon),
            TakeWeaponBoneRight = Bone(FigureSide.Right.Weapon),
            VoiceSoundAgent = Bone(FigureBones.Neck).Object.Add<SoundAgent>(),
            AnimatorParameters = o.Add<AnimatorParameters>(),
            Footstep = o.Get<Footstep>(),
            LookAtIKWeightManager = o.Get<LookAtIKWeightManager>()!,
            MoveByRootMotionCounter = o.Get<MoveByRootMotionCounter>()!,
            FettersChainJoint = FettersChain.AddEndJoint(Bone(FigureSide.Left.Foot)),
            ClothesSoundBones = [new(Bone(FigureSide.Left.Forearm)), new(Bone(FigureSide.Right.Forearm)), new(Bone(FigureBones.Hips))],
            DiveInObjects = [diveIn.Add(new DiveInObject { _IsDynamicObject = true })],
            DiveInObjectColliders = [AddCapsule(diveIn, isTrigger: true, HeightWithHat)],
            HitColliders = [AddCapsule(hits, isTrigger: true)],
        });

        PartnerHandsSetup.AddWrists(binding);
        BowModel.AddTo(binding);
        PartnerLook.Add(binding);

        Transform Bone(string name) => o.Transform.Find(name)!;
    }

    static CapsuleCollider AddCapsule(SceneObject o, bool isTrigger = false, float height = Height) =>
        o.Add(new CapsuleCollider { Radius = Radius, Height = height, Center = Vector3.UnitY * height / 2, IsTrigger = isTrigger });
}
