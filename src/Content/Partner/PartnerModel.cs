namespace Content;

/// <summary>Builds the partner for the "Game" scene.</summary>
static class PartnerModel
{
    // The body capsule, in metres.
    const float Radius = 0.2f;
    const float Height = 1.4f;
    const float GroundClearance = 0.1f;

    public static void Build(SceneObject o, Fetters fetters)
    {
        o.Tag = "SingletonObject";
        o.Layer = Const.LayerPartner;
        var model = o.Child("Model");
        var partner = o.Add<Partner>(p =>
        {
            p._Fetters = fetters;
            p.Rigidbody = o.Add(new Body { IsKinematic = true });
            p.PhysicsCollider = AddCapsule(o);
            p._IgnoreCollisionController = o.Add(new IgnoreCollisionController { _Colliders = [p.PhysicsCollider] });
            p.CurrentModelBinding = BuildModel(model);
            p.AI = o.Add<PartnerAI>();
            p.BackgroundTalkController = o.Add<PartnerTalkController>();
            p.KidnappingSystem = o.Add<KidnappingSystem>();
            p.JoinHandCure = o.Add<JoinHandCure>();
            p._VocalizationController = o.Add(new VocalizationController { SoundAgent = p.NeckTransform!.Object.Add<SoundAgent>() });
        });
        var body = o.Add(new DiveInObject { _IsDynamicObject = true, _RendererList = [.. model.GetAll<Renderer>()] });
        model.Add(new HideNearCamera { _Body = body, _Head = model.Transform.Find(FigureBones.Head)! });
        o.Add(new PartnerFollower
        {
            _Partner = partner,
            _LeftArm = BuildArm(model, FigureSide.Left),
            _RightArm = BuildArm(model, FigureSide.Right),
        });
    }

    static PartnerModelBinding BuildModel(SceneObject o)
    {
        Figure.Add(o, FigureOutfit.Partner).Controller = PartnerController.Walker;
        return o.Add(new PartnerModelBinding
        {
            NeckTransform = o.Transform.Find(FigureBones.Neck),
            TorsoTransform = o.Transform.Find(FigureBones.Torso),
            TakeWeaponBoneRight = o.Transform.Find(FigureSide.Right.Weapon),
            HoldHandBone = o.Transform.Find(FigureSide.Left.Weapon)!.Object.Add<HoldHandBone>(),
            SkeletonRoot = o.Add<SkeletonRoot>(),
            MeshRoot = o.Add<MeshRoot>(),
            AnimEventListener = o.Add<AnimationEventListener>(),
            HitColliders = [AddCapsule(o.Child("Hits", h => h.Layer = Const.LayerPartnerHitTrigger), isTrigger: true)],
        });
    }

    static CapsuleCollider AddCapsule(SceneObject o, bool isTrigger = false) =>
        o.Add(new CapsuleCollider
        {
            Radius = Radius,
            Height = Height,
            Center = Vector3.UnitY * (GroundClearance + Height / 2),
            IsTrigger = isTrigger,
        });

    static PartnerArm BuildArm(SceneObject o, FigureSide side) => o.Add(new PartnerArm
    {
        _Arm = o.Transform.Find(side.Arm)!,
        _Forearm = o.Transform.Find(side.Forearm)!,
        _Hand = o.Transform.Find(side.Hand)!,
        _Palm = o.Transform.Find(side.Weapon)!,
    });
}
