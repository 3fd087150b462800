using static Game.Spirit;

namespace Content;

/// <summary>
/// A veil over a bed of thorns cuts the tether, so she must be caught as she sinks. Beyond it she sees a shard of the bowl, and the
/// goal opens.
/// </summary>
static class ThornVeil
{
    const float VeilZ = 11, VeilWidth = 13, ThornDepth = 3;
    const int ThornDamage = 15;

    static readonly Vector3 Shard = new(0, 0, 27);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Isle(new(0, -0.08f, 8), width: 15, depth: 23);
        kit.Floor(new(0, 0, 3), width: 5, depth: 10);
        kit.Veil(new(0, 0, VeilZ), VeilWidth, height: 7.5f).Add<VeilCatcher>();
        var thorns = BuildThorns(kit);
        bool IsBeforeVeil() => IsBefore(thorns);
        kit.Talk(new(0, 1, -1), size: new(14, 6, 14), "VO_P0001_HintVeil", when: IsBeforeVeil, about: "Veil");
        area.Hint("VO_P0001_HintVeil", afterSeconds: 30, when: IsBeforeVeil, about: "Veil");

        kit.Isle(new(0, -0.08f, 28), width: 26, depth: 25);
        kit.Floor(new(0, 0, 18), width: 3, depth: 10);
        kit.Terrace(Shard, radius: 4.4f);
        kit.Charger(new(-6, 0, 22), SpiritType.Wind);
        var goal = area.EndAtGoal(new(7.4f, 0, 30), yaw: 70, isLocked: true);
        // The scene moves her to its spot, so it must wait until she has passed the veil.
        var scene = BuildShardScene(kit, goal);
        scene.SetActive(false);
        area.WhenSolved(() => area.Area.IsStarted && !IsBeforeVeil(), new ActivateObject { Object = scene });
        area.Hint("VO_P0001_HintShard", afterSeconds: 25, when: () => !IsBeforeVeil() && goal.IsIn("Off"), about: "ShardScene");
        area.Hint("VO_P0001_HintGoal", afterSeconds: 30,
            when: () => !IsBeforeVeil() && goal.IsIn("On") && area.Goal!.IsWaitingForFetters, about: "Goal");
        kit.Gate(new(10, -0.08f, 31), width: 3.4f, height: 3.8f, yaw: 70);
        kit.SecretTarget(new(9.2f, 1.7f, 32.36f), id: 2, yaw: 70);
        area.Marker("SecretView", new(-1, 0, 20));
        kit.Tree(new(-9, -0.08f, 30), height: 6);
        kit.DryingRack(new(-5.4f, -0.08f, 3), length: 7);
        kit.DryingRack(new(5.4f, -0.08f, 3), length: 7);
        kit.DryingRack(new(-10.4f, -0.08f, 24), length: 7, height: 6, yaw: -10);
        kit.DryingRack(new(10.4f, -0.08f, 23), length: 7, height: 6, yaw: 15);
        kit.Bushes(height: -0.08f, (-6.6f, 32), (5.6f, 33.4f), (-3, 19), (3.4f, 18.4f));
        kit.Petals(Shard, width: 14);
        kit.Meadow(height: -0.08f, (-7, 26), (5, 21), (-4, 17), (6, 35));
    }

    /// <summary>
    /// A miss costs one prick: she then scrambles out on the nearer side, where the fetters can be seen and caught again.
    /// </summary>
    static Transform BuildThorns(Kit kit)
    {
        const float StaySeconds = 1, ClearMetres = 2.4f;
        var thorns = kit.Thorns(new(0, -0.08f, VeilZ), VeilWidth, ThornDepth);
        var damage = thorns.Get<DamageArea>()!;
        // The player has no feet to prick.
        damage._DamageTarget = DamageArea.Targets.Partner;
        damage.Damage = ThornDamage;
        // Longer than it takes her to sink through the thorns and get out.
        damage._IntervalTime = 6;
        var bed = thorns.Transform;
        kit.Graph(m =>
        {
            m.State("Clear", new Check(IsCaught) { YesEvent = "CAUGHT", EveryFrame = true }).On("CAUGHT", "Caught");
            m.State("Caught", new WaitTime { Seconds = StaySeconds }).Then("Escape");
            m.State("Escape", new Call(Escape)).Then("Clear");
        }, "ThornEscape");
        return bed;

        bool IsCaught()
        {
            if (Partner.Instance.Fetters.Grabbable.IsBeingGrabbed) return false;
            var fetters = Partner.Instance.Fetters;
            return IsInBed(fetters.Transform.Position) || !fetters.IsMountedPartner && IsInBed(Partner.Instance.Transform.Position);
        }

        bool IsInBed(Vector3 position) =>
            Vector3.LessThanAll(Vector3.Abs(bed.PointToLocal(position)), new(VeilWidth / 2, 0.5f, ThornDepth / 2 + 0.3f));

        void Escape()
        {
            if (!IsCaught()) return;
            var side = IsBefore(bed) ? -1 : 1;
            var z = side * (ThornDepth / 2 + ClearMetres);
            var facing = Maths.LookRotation(bed.Forward * side);
            PaperDissolve.Return(Partner.Instance, new(bed.PointToWorld(new(1, 0.08f, z)), facing),
                new(bed.PointToWorld(new(0, 0.08f, z)), facing));
            if (side < 0) PartnerLines.SayInBackground("VO_P0001_ThornVeil", PartnerLines.Answer(() => IsBefore(bed)), about: "Veil");
        }
    }

    /// <summary>Whether the fetters are on the near side of the thorns.</summary>
    static bool IsBefore(Transform thorns) => thorns.PointToLocal(Partner.Instance.Fetters.Transform.Position).Z < 0;

    static SceneObject BuildShardScene(Kit kit, SceneObject goal)
    {
        var shard = kit.ShardWall(Shard + new Vector3(-1, -0.08f, 7), width: 11, height: 10, yaw: -8);
        kit.Lantern(Shard + new Vector3(-1.6f, 0, 3.4f), height: 1.7f);
        var spot = kit.Put("ShardScene", Shard - Vector3.UnitZ * 1.5f);
        StoryScene.OnRing(spot, s => s
            .LookAt(shard).Wait(1.2f).Say("VO_SHARD_Bowl_01", "VoAction_Surprised", Mood.Surprised, Mood.Sad).Wait(0.6f)
            .LookAt(null).Say("VO_SHARD_Dropped_01", "VoAction_Sad", Mood.Sad, Mood.Pain).Wait(0.5f).Activate(goal));
        return spot;
    }
}
