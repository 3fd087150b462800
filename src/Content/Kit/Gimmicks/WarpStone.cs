using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class WarpStonePiece
{
    /// <summary>"Mode" selects off, ready or pointed at; each is brighter and spins faster than the one before.</summary>
    static readonly AnimatorController Controller = MakeController();

    /// <summary>Teleports the player to a destination, facing the given yaw.</summary>
    public static SceneObject WarpStone(this Kit kit, Vector3 at, Vector3 to, float arrivalYaw = 0) => kit.Put("WarpStone", at, 0, o =>
    {
        o.Layer = Const.LayerPointable;
        o.Add(new CapsuleCollider { Center = new Vector3(0, 1.1f, 0), Radius = 0.28f, Height = 1.1f });
        AddSolidBox(o, new Vector3(0, 0.15f, 0), new Vector3(1, 0.3f, 1));
        o.Add<DiveInObject>();
        o.Add(new NavObstacle { Radius = 0.5f });
        kit.AddStaticMesh(o, m =>
            m.Paper(kit.Palette.Stone * 0.75f).Prism(8, 0.62f, 0.16f, 0.04f).At(0, 0.15f, 0).Prism(8, 0.44f, 0.14f, 0.04f));
        var animator = o.Add<Animator>();
        var ring = animator.Bone("Ring", at: new Vector3(0, 1.15f, 0)).Object;
        var outer = animator.Bone("Outer", at: new Vector3(0, 0.42f, 0)).Object;
        animator.Controller = Controller;
        AnimateEmission(animator,
            kit.AddEmissiveMesh(ring, "Crystal", m => m.Lathe(5, new(0.05f, -0.5f), new(0.26f, -0.08f), new(0.2f, 0.2f), new(0, 0.46f))),
            kit.AddEmissiveMesh(outer, "Shards", m => AddShards(m, count: 6, radius: 0.5f)));
        o.Add(new WarpStone
        {
            _Animator = animator,
            _PlayerLocator = kit.Put("WarpPlace", to, arrivalYaw).Transform,
            _OnActivate = PartnerLines.TellOfLostSpirits,
            PointerEffectType = HandDeviceControlAction.PointerEffectType.AimWarpStone,
        });
    });

    /// <summary>A ring of small shards.</summary>
    static void AddShards(MeshBuilder m, int count, float radius)
    {
        for (var i = 0; i < count; i++)
        {
            var yaw = i * 360f / count;
            m.At(Maths.Polar(yaw, radius), new Vector3(0, yaw, 0)).Box(new Vector3(0.2f, 0.05f, 0.04f), 0.015f);
        }
    }

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("WarpStone").Ints("Mode").Curves(AnimatedEmission.CurveName);
        AnimatedEmission.AddLayer(controller, "Mode", new AnimationClip(1), Turning(8, 0.7f), Turning(3, 1.2f));
        return controller;

        static AnimationClip Turning(float seconds, float strength) => new AnimationClip(seconds, p =>
        {
            p.Rotate("Ring", 0, 360 * p.Phase, 0);
            p.Rotate("Outer", 0, -360 * p.Phase, 0);
            p.Translate("Ring", 0, 0.05f * p.Wave(2), 0);
            p.SetCurve(AnimatedEmission.CurveName, strength * (0.9f + 0.1f * p.Wave(4)));
        }).Looping();
    }
}
