namespace Content;

/// <summary>Builds a mob's gun: a barrel that kicks back, sparks that gather while it charges, and muzzle flashes.</summary>
static class MobGunModel
{
    const string BarrelBone = "Barrel";

    /// <summary>Enough for one burst.</summary>
    const int FlashCount = 3;

    static readonly AnimatorController Controller = MakeController();

    /// <summary>The barrel's mesh points along +z and is tinted like the body. Its length is the distance to the muzzle.</summary>
    public static void Add(Mob mob, Transform mount, float length, Mesh barrel)
    {
        var o = mob.Object.Child("Gun");
        var launch = o.Child("Launch");
        var animator = launch.Add<Animator>();
        var renderer = animator.Bone(BarrelBone).Object.Add(new MeshRenderer { Mesh = barrel, Materials = [MobModel.Tints[0]] });
        animator.Controller = Controller;
        var gun = o.Add(new MobShootWeapon
        {
            _BulletLaunchTransform = launch.Transform,
            _MuzzleTransform = MobRig.Mount("Muzzle", launch.Transform, Vector3.UnitZ * length),
            _ChargeEffect = MobEffects.BuildWindUp(o, seconds: 0.9f, radius: 0.25f + length / 4),
            _ShootEffects = [.. Enumerable.Range(0, FlashCount).Select(_ => MobEffects.BuildMuzzleFlash(o))],
            _Animator = animator,
            _Meshes = [renderer],
            _ElementMaterials = MobModel.Tints,
            _CoverEffectController = o.Add(new MobCoverEffectController { _EffectDataList = [MobEffects.Cover(renderer)] }),
        });
        gun._EffectParticles = [.. o.GetAll<ParticleSystem>().Where(p => p.Object.Name != "Scraps")];
        mob._ShootWeaponData = [.. mob._ShootWeaponData, new Mob.ShootWeaponData(gun, mount)];
    }

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("MobGun").Triggers("Shoot", "ShootStart");
        var layer = controller.Layer("Barrel");
        layer.State("idle", new AnimationClip(1).Looping());
        layer.AnyState.To("shoot").When("Shoot").Over(0.02f).To("burst").When("ShootStart").Over(0.02f);
        layer.State("shoot", new AnimationClip(0.5f, p => Kick(p, p.Time))).To("idle");
        layer.State("burst", new AnimationClip(2, p =>
        {
            p.Rotate(BarrelBone, 0, 0, 1080 * p.Phase * p.Phase);
            if (p.Time is > 1 and < 1.9f) Kick(p, (p.Time - 1) % 0.3f);
        })).To("idle");
        return controller;
    }

    static void Kick(PoseWriter p, float time)
    {
        var kick = MathF.Exp(-10 * time);
        p.Translate(BarrelBone, 0, 0, -0.18f * kick);
        p.Scale(BarrelBone, new Vector3(1 + 0.35f * kick, 1 + 0.35f * kick, 1));
    }
}
