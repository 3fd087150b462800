using static Game.Spirit;

namespace Content;

/// <summary>
/// A veil over a bed of thorns cuts the tether, so she must be caught as she sinks. Beyond it she sees a shard of the bowl, and the
/// goal opens.
/// </summary>
static class ThornVeil
{
    const float VeilZ = 11;
    const int ThornDamage = 15;

    static readonly Vector3 Shard = new(0, 0, 27);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Isle(new(0, -0.08f, 8), width: 15, depth: 23);
        kit.Floor(new(0, 0, 3), width: 5, depth: 10);
        kit.Veil(new(0, 0, VeilZ), width: 13, height: 7.5f);
        // The player has no feet to prick.
        var thorns = kit.Thorns(new(0, -0.08f, VeilZ), width: 13, depth: 3).Get<DamageArea>()!;
        thorns._DamageTarget = DamageArea.Targets.Partner;
        thorns.Damage = ThornDamage;
        kit.Remark(new(0, 1, -1), size: new(14, 6, 14), "VO_P0001_ThornVeil");

        kit.Isle(new(0, -0.08f, 28), width: 26, depth: 25);
        kit.Floor(new(0, 0, 18), width: 3, depth: 10);
        kit.Terrace(Shard, radius: 4.4f);
        kit.Charger(new(-6, 0, 22), SpiritType.Wind);
        var goal = area.EndAtGoal(new(7.4f, 0, 30), yaw: 70, isLocked: true);
        BuildShardScene(kit, goal);
        kit.Gate(new(10, -0.08f, 31), width: 3.4f, height: 3.8f, yaw: 70);
        kit.Tree(new(-9, -0.08f, 30), height: 6);
        kit.DryingRack(new(-5.4f, -0.08f, 3), length: 7);
        kit.DryingRack(new(5.4f, -0.08f, 3), length: 7);
        kit.DryingRack(new(-10.4f, -0.08f, 24), length: 7, height: 6, yaw: -10);
        kit.DryingRack(new(10.4f, -0.08f, 23), length: 7, height: 6, yaw: 15);
        kit.Bushes(height: -0.08f, (-6.6f, 32), (5.6f, 33.4f), (-3, 19), (3.4f, 18.4f));
        kit.Petals(Shard, width: 14);
        kit.Meadow(height: -0.08f, (-7, 26), (5, 21), (-4, 17), (6, 35));
    }

    static void BuildShardScene(Kit kit, SceneObject goal)
    {
        var shard = kit.ShardWall(Shard + new Vector3(-1, -0.08f, 7), width: 11, height: 10, yaw: -8);
        kit.ForChild(shard).SecretTarget(new(1, 3, 0.42f), id: 2, yaw: 180);
        kit.Put("SecretView", Shard + new Vector3(-4.6f, 0, 10.6f));
        kit.Lantern(Shard + new Vector3(-1.6f, 0, 3.4f), height: 1.7f);
        var hint = kit.Hint(Shard, new(26, 4, 25), "VO_P0001_HintShard", afterSeconds: 25);
        StoryScene.OnRing(kit.Put("ShardScene", Shard - Vector3.UnitZ * 1.5f), s => s.Activate(hint)
            .LookAt(shard).Wait(1.2f).Say("VO_SHARD_Bowl_01", "VoAction_Surprised").Wait(0.6f)
            .LookAt(null).Say("VO_SHARD_Dropped_01", "VoAction_Sad").Wait(0.5f).Activate(goal));
    }
}
