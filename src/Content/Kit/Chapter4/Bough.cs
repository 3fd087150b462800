using static Content.Growth;
using static Content.Kit;

namespace Content;

public static class BoughPiece
{
    const float Height = 1.35f;
    const int Damage = 10;

    /// <summary>Whoever stands deeper than this below the bough's position can't be hit.</summary>
    const float SafeDepth = 0.8f;

    /// <summary>
    /// A bough that circles the middle of a sunken lane's pad at head height and strikes the player, unless he is in the lane. Scratches
    /// in the ground show where it strikes. Deactivation raises it out of reach.
    /// </summary>
    public static SceneObject Bough(this Kit kit, Vector3 at, float length) => kit.Put("Bough", at, 0, o =>
    {
        var arm = o.Child("Arm", a =>
        {
            a.Layer = Const.LayerEnemyAttack;
            a.Add(new Body { IsKinematic = true });
            a.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, 30, 0) });
            AddTriggerBox(a, new Vector3(0, Height, length / 2), new Vector3(0.7f, 0.8f, length));
            a.Add(new DamageArea { Damage = Damage, _DamageTarget = DamageArea.Targets.Player, _DamageSEID = "SE_MAP_THORNS" });
            kit.AddDynamicMesh(a, m =>
            {
                AddRoot(m.Paper(Bark * 0.7f), new(0, Height + 1.5f, 0), new(0.6f, Height - 0.6f, length * 0.2f),
                    new(-0.6f, Height, length * 0.6f), new(0, Height, length), 0.55f, 0.2f);
                m.Lacquer(BulletModel.Hostile, glow: 0.5f);
                for (var z = length * 0.3f; z < length; z += 0.4f)
                    m.At(0, Height, z, new Vector3(0, 0, m.RandomRange(-115, 20))).Cone(4, 0.14f, 0.8f);
            });
        });
        var scratches = o.Child("Scratches", s => kit.AddDynamicMesh(s, m => AddScratches(m, length)));
        o.Add<StateMachine>(m =>
        {
            m.State("Sweep").On(Deactivate, "Rest");
            m.State("Rest", new Call(() => arm.Get<ConstantRotation>()!.Enabled = false),
                new ActivateObject { Object = scratches, Active = false }, MoveLocal(arm, Vector3.UnitY * 6, seconds: 2));
        });
    });

    static void AddScratches(MeshBuilder m, float length)
    {
        const float Spacing = 0.85f, MetresPerScratch = 2.4f;
        m.Lacquer(BulletModel.Hostile, glow: 0.5f);
        for (var radius = length; radius > length * 0.3f; radius -= Spacing)
        {
            var ground = SunkenLanePiece.HeightAt(radius);
            if (ground < -SafeDepth) continue;
            var count = (int)(radius * MathF.Tau / MetresPerScratch);
            for (var i = 0; i < count; i++)
            {
                var yaw = (i + m.RandomRange(0, 0.6f)) * 360 / count;
                var at = Maths.Polar(yaw, radius, ground - 0.01f);
                m.At(at, new Vector3(0, yaw, 0)).Box(new Vector3(m.RandomRange(0.5f, 1.3f), 0.05f, 0.07f));
            }
        }
    }
}
