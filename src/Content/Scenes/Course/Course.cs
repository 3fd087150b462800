namespace Content;

/// <summary>
/// The course for trying things out: the yard, and round it a ring of isles with bridges from one to the next. On each of them
/// small machines wait for somebody, and whoever gets one to work sees its flag go up.
/// </summary>
static partial class Course
{
    const int IsleCount = 12;

    /// <summary>From the middle of the yard to the middles of the isles. The first one lies behind the yard's gate, the others follow to the right.</summary>
    const float Radius = 41, FirstRadius = 32.6f;
    const float IsleWidth = 17, IsleDepth = 15;

    /// <summary>The way along the inner side of an isle, and where it ends.</summary>
    const float WayDepth = -4.9f, WayReach = 7.2f;

    static readonly Vector3 Middle = new(0, 0, 6);
    static readonly float[] Heights = [1.4f, 0.9f, 0.2f, 0.6f, 0, 0.5f, 0, 0.3f, 1, 0.4f, 0.9f, 1.2f];

    /// <summary>What waits on each isle but the first, on the left and on the right of who comes over the bridge.</summary>
    static readonly (string Name, Action<Kit> Build)[][] Stations =
    [
        [("GongStation", Gong), ("ChangeStation", Change)],
    ];

    public static void Build(Scene scene)
    {
        Yard.Build(scene);
        scene.Create("Course", o =>
        {
            AddPools(o, scene.GetAll<Map>()[0]._MapSettings);
            o.Child("YardGround", LoosenBond);
            o.Add<StillLife>(s => s.Stretch = 40);
            var kit = new Kit(o, Palette.Of(1));
            Kit[] isles = [.. Enumerable.Range(0, IsleCount).Select(i => BuildIsle(kit, i))];
            for (var i = 1; i < IsleCount - 1; i++) kit.Bridge(WayEnd(kit, isles[i], 1), WayEnd(kit, isles[i + 1], -1), 2.4f, 0.35f);
            for (var i = 0; i < Stations.Length; i++)
                for (var side = 0; side < Stations[i].Length; side++)
                    Stations[i][side].Build(isles[i + 1].Within(Stations[i][side].Name, new Vector3(side * 7.6f - 3.8f, 0.05f, -3.4f)));
        });
    }

    static void AddPools(SceneObject o, MapSettings settings)
    {
        settings.SpiritPoolManager = SpiritModel.BuildPools(o.Child("Spirits"));
        settings.BarrierPoolManager = SpiritBarrier.BuildPools(o.Child("Barriers"), BarrierPool.Type.MobFireLv1, BarrierPool.Type.MobEarthLv1, BarrierPool.Type.MobWindLv1);
    }

    /// <summary>Whoever leaves the yard leaves the partner behind, and nobody suffers from it.</summary>
    static void LoosenBond(SceneObject o)
    {
        o.Transform.Position = Middle;
        o.Add<BoxCollider>(c => (c.Size, c.IsTrigger) = (new Vector3(35, 20, 35), true));
        o.Add<StateMachine>(m =>
        {
            m.State("Near", new SetPlayerPartnerBondEnabled { IsEnabled = true }, new AdvancedTriggerEvent { Trigger = ContactKind.Exit, OnlyPlayer = true, SendEvent = "LEFT" }).On("LEFT", "Far");
            m.State("Far", new SetPlayerPartnerBondEnabled { IsEnabled = false }, new AdvancedTriggerEvent { OnlyPlayer = true, SendEvent = "BACK" }).On("BACK", "Near");
        });
    }

    /// <summary>The yard has built the first one itself.</summary>
    static Kit BuildIsle(Kit course, int index)
    {
        var angle = index * 360f / IsleCount;
        var place = Middle + Maths.Euler(0, angle, 0).Forward() * (index == 0 ? FirstRadius : Radius) + Vector3.UnitY * Heights[index];
        var kit = course.Within($"Isle{index}", place, angle);
        if (index == 0) return kit;
        kit.Isle(default, IsleWidth, IsleDepth);
        kit.Floor(new(0, 0.05f, WayDepth), WayReach * 2, 2.4f);
        return kit;
    }

    static Vector3 WayEnd(Kit course, Kit isle, int side) =>
        course.Root.Transform.PointToLocal(isle.Root.Transform.PointToWorld(new Vector3(side * WayReach, 0.05f, WayDepth)));
}
