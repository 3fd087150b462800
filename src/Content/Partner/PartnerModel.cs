namespace Content;

/// <summary>The partner, as the scene "Game" holds her.</summary>
static class PartnerModel
{
    /// <summary>Her body as others touch it, which begins a little above the ground.</summary>
    const float Radius = 0.2f, Height = 1.4f, Lift = 0.1f;

    public static void Build(SceneObject o, Fetters fetters)
    {
        (o.Tag, o.Layer) = ("SingletonObject", Const.LayerPartner);
        var model = o.Child("Model");
        var partner = o.Add<Partner>(p =>
        {
            p._Fetters = fetters;
            p.Rigidbody = o.Add<Body>(b => b.IsKinematic = true);
            p.PhysicsCollider = AddCapsule(o);
            p._IgnoreCollisionController = o.Add<IgnoreCollisionController>(c => c._Colliders = [p.PhysicsCollider]);
            p.CurrentModelBinding = BuildModel(model);
            p.AI = o.Add<PartnerAI>();
            p.BackgroundTalkController = o.Add<PartnerTalkController>();
            p.KidnappingSystem = o.Add<KidnappingSystem>();
            p.JoinHandCure = o.Add<JoinHandCure>();
            p._VocalizationController = o.Add<VocalizationController>(v => v.SoundAgent = p.NeckTransform!.Object.Add<SoundAgent>());
        });
        var body = o.Add<DiveInObject>(d => (d._IsDynamicObject, d._RendererList) = (true, [.. model.GetAll<Renderer>()]));
        model.Add<TooNear>(n => (n._Body, n._Head) = (body, model.Transform.Find(FigureBones.Head)!));
        o.Add<PartnerCompany>(c => (c._Partner, c._LeftArm, c._RightArm) = (partner, BuildArm(model, FigureSide.Left), BuildArm(model, FigureSide.Right)));
    }

    static PartnerModelBinding BuildModel(SceneObject o)
    {
        Figure.Add(o, FigureDress.Partner).Controller = PartnerController.Walker;
        return o.Add<PartnerModelBinding>(b =>
        {
            b.NeckTransform = o.Transform.Find(FigureBones.Neck);
            b.TorsoTransform = o.Transform.Find(FigureBones.Torso);
            b.TakeWeaponBoneRight = o.Transform.Find(FigureSide.Right.Weapon);
            b.HoldHandBone = o.Transform.Find(FigureSide.Left.Weapon)!.Object.Add<HoldHandBone>();
            b.SkeletonRoot = o.Add<SkeletonRoot>();
            b.MeshRoot = o.Add<MeshRoot>();
            b.AnimEventListener = o.Add<AnimationEventListener>();
            b.HitColliders = [AddCapsule(o.Child("Hits", h => h.Layer = Const.LayerPartnerHitTrigger), isTrigger: true)];
        });
    }

    static CapsuleCollider AddCapsule(SceneObject o, bool isTrigger = false) =>
        o.Add<CapsuleCollider>(c => (c.Radius, c.Height, c.Center, c.IsTrigger) = (Radius, Height, Vector3.UnitY * (Lift + Height / 2), isTrigger));

    static PartnerArm BuildArm(SceneObject o, FigureSide side) => o.Add<PartnerArm>(a =>
    {
        a._Arm = o.Transform.Find(side.Arm)!;
        a._Forearm = o.Transform.Find(side.Forearm)!;
        a._Hand = o.Transform.Find(side.Hand)!;
        a._Palm = o.Transform.Find(side.Weapon)!;
    });
}
