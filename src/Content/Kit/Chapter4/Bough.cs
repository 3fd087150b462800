using static Content.Growth;
using static Content.Kit;

namespace Content;

public static class BoughPiece
{
    const float Height = 1.35f;
    const int Damage = 10;

    /// <summary>
    /// A bough that circles the position at head height and strikes the player, unless he is in a sunken lane. Deactivation raises it
    /// out of reach.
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
        o.Add<StateMachine>(m =>
        {
            m.State("Sweep").On(Deactivate, "Rest");
            m.State("Rest", new Call(() => arm.Get<ConstantRotation>()!.Enabled = false), MoveLocal(arm, Vector3.UnitY * 6, seconds: 2));
        });
    });
}
