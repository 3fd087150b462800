using static Game.Spirit;

namespace Content;

/// <summary>The effects of mobs and their spawners. Each is built inactive and plays when it is activated.</summary>
static class MobEffects
{
    public static MobCoverEffectController.EffectData Cover(Renderer target, Color? scraps = null)
    {
        var cover = DissolveCover.Build(target, scraps);
        return new(cover.Target, cover.Cover, cover.Particles);
    }

    /// <summary>Announces an attack: a light, and shards that grow around a point. It hides itself when it has played.</summary>
    public static SceneObject BuildWindUp(SceneObject parent, float seconds, float radius) => Inactive(parent, "WindUp", o =>
    {
        var shards = BulletModel.AddShards(o, BulletModel.Hostile, count: 4, speed: 0, size: 0.3f);
        shards.WorldSpace = false;
        shards.Capacity = 16;
        shards.Rate = 26;
        shards.Duration = seconds - shards.Life.X;
        shards.Extent = new Vector3(radius);
        shards.SizeOverLife = Curve.Through((0, 0), (0.4f, 1), (1, 0));
        o.Add(new PointLight { Color = BulletModel.Hostile, Range = 3.5f });
        o.Add(new MobPreAttackEffectControl { _PreAttackEffectRoot = o });
    });

    public static SceneObject BuildMuzzleFlash(SceneObject parent) =>
        Inactive(parent, "Flash", o => BulletModel.AddShards(o, Palette.Paper, count: 7, speed: 4, size: 0.2f));

    /// <summary>Shards that stream from a berserk mob, with an animator that shrinks them away on the trigger "Off".</summary>
    public static Animator BuildRage(SceneObject parent, float height) => Inactive(parent, "Rage", o =>
    {
        o.Transform.LocalPosition = Vector3.UnitY * height;
        var animator = o.Add<Animator>();
        var shards = BulletModel.AddShards(animator.Bone("Aura").Object, BulletModel.Hostile, count: 20, speed: 1, size: 0.32f);
        Stream(shards, radius: 0.55f, rate: 30, lift: 14);
        shards.WorldSpace = false;
        animator.Controller = RageController;
    }).Get<Animator>()!;

    /// <summary>Sparks of an element that rise where its charger is about to stand.</summary>
    public static SceneObject BuildChargerAppear(SceneObject parent, SpiritType element, float seconds) =>
        Inactive(parent, $"Appear{element}", o =>
        {
            var sparks = SpiritElement.Of(element).AddSparks(o);
            sparks.Size = new(0.15f, 0.3f);
            sparks.Speed = default;
            Stream(sparks, radius: 0.5f, rate: 18, lift: 4);
            sparks.Loops = false;
            sparks.Duration = seconds;
        });

    /// <summary>Warns of a mob that is about to come back.</summary>
    public static SceneObject BuildPrepareRespawn(SceneObject parent) => Inactive(parent, "PrepareRespawn", o =>
        Stream(BulletModel.AddShards(o, BulletModel.Hostile, count: 16, speed: 0, size: 0.25f), radius: 0.7f, rate: 14, lift: 12));

    public static SceneObject BuildRespawn(SceneObject parent) => Inactive(parent, "Respawn", o =>
        BulletModel.AddShards(o, Palette.Paper, count: 24, speed: 7, size: 0.35f).Force = Vector3.UnitY * 14);

    static readonly AnimatorController RageController = MakeRageController();

    static void Stream(ParticleSystem particles, float radius, float rate, float lift)
    {
        particles.Loops = true;
        particles.Burst = 0;
        particles.Rate = rate;
        particles.Shape = EmitterShape.Ring;
        particles.Extent = new Vector3(radius);
        particles.Force = Vector3.UnitY * lift;
    }

    static SceneObject Inactive(SceneObject parent, string name, Action<SceneObject> build) => parent.Child(name, o =>
    {
        o.SetActive(false);
        build(o);
    });

    static AnimatorController MakeRageController()
    {
        var controller = new AnimatorController("MobRage").Triggers("Off");
        var layer = controller.Layer("Aura");
        layer.State("on", new AnimationClip(1).Looping()).To("off").When("Off").Over(0.3f);
        layer.State("off", new AnimationClip(1, p => p.Scale("Aura", 0)));
        return controller;
    }
}
