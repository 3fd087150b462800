/*
 * Builds a fight in two waves in a ring-shaped lane around a tree. Winning the first wave triggers
 * a small state graph, which switches on the second; winning that opens the exit's screen and
 * stops the bough and both beds of thorns. Build therefore wires it backwards: screen, last fight,
 * caller, first fight, then the hazards that watch them. InLane turns a yaw into a point on the
 * lane's floor for mobs, chargers and lanterns.
 */
using static Content.SunkenLanePiece;
using static Content.UndergrowthPieces;
using static Game.Spirit;

namespace Content;

/// <summary>
/// A bough sweeps the high ground around the tree, and thorns sprout there: the sunken lane is safe. With the second wave the lane
/// sprouts too.
/// </summary>
static class RootPit
{
    const float CourtRadius = 17;

    /// <summary>
    /// One size serves both beds of thorns. Their heights, 0.5 and -1.1, lie 1.6 apart, just the
    /// height given here, so the beds stack without overlapping.
    /// </summary>
    static readonly Vector3 Center = new(0, 0, 18.5f), ThornsSize = new(34, 1.6f, 30);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 0.6f), width: 9, depth: 7.4f);
        kit.SunkenLane(Center);
        kit.LaneBank(Center, CourtRadius);
        var exit = area.EndAtBridge(Center + Maths.Polar(90, CourtRadius - 0.6f), yaw: 90);
        var screen = area.KeepOpen(exit.FoldingScreen(TempleAreaPieces.Barrier));

        // The wave gets a root of its own, so that one switch holds back everything built under
        // it.
        var secondWave = kit.ForChild(area.Mobs).Within("SecondWave", default);
        secondWave.Root.SetActive(false);
        var lastFight = secondWave.Fight([screen],
            new Foe(MobSpecies.Top, SpiritType.Earth, InLane(-20)),
            new Foe(MobSpecies.Top, SpiritType.Wind, InLane(20)));
        // The last fight is made through the wave's own kit, so its spawners are handed to the
        // area here.
        area.Area._MobSpawners = lastFight.Spawners;
        var waveCaller = kit.Graph(m =>
        {
            // The first fight is given this graph where other fights take a screen or a lock.
            // "Call" has no way out, so the wave is called only once.
            m.State("Wait").On(Kit.Activate, "Call");
            m.State("Call", new ActivateObject { Object = secondWave.Root },
                new SayInBackground { TalkId = "VO_P0001_LaneSprouts", When = ScreenText.Always });
        }, "WaveCaller");
        var firstFight = area.Fight(waveCaller,
            new Foe(MobSpecies.Clapper, SpiritType.Wind, InLane(-70), Yaw: 135),
            new Foe(MobSpecies.Clapper, SpiritType.Earth, InLane(70), Yaw: -135));

        var bough = kit.Bough(Center, length: 14);
        // The bank is hostile from the start, while the lane sprouts only after the first win.
        // Until then it is a refuge from these thorns.
        var bankThorns = kit.SproutingThorns(Center + Vector3.UnitY * 0.5f, ThornsSize, wakes: () => true);
        var laneThorns = kit.SproutingThorns(Center - Vector3.UnitY * 1.1f, ThornsSize, wakes: () => firstFight.IsWon);
        area.WhenSolved(() => lastFight.IsWon, Kit.SendEventTo(Kit.Deactivate, bough, bankThorns, laneThorns));
        kit.Talk(new(0, 1, 2), size: new(10, 4, 6), "VO_P0001_Bough", when: () => !lastFight.IsWon, about: "Bough");
        area.Hint("VO_P0001_Bough", afterSeconds: 15, when: () => !lastFight.IsWon && IsPlayerAboveLane(kit.Root), about: "Bough");

        foreach (var yaw in (float[])[155, -45]) kit.Charger(InLane(yaw, outwards: 1), SpiritType.Wind, $"Charger{yaw}");
        // 155 and 205 lie 25 degrees to either side of the "Lane" marker at 180, so both elements
        // are at hand there. The yaw also makes up the name, so no two chargers may share one.
        foreach (var yaw in (float[])[205, 45]) kit.Charger(InLane(yaw, outwards: 1), SpiritType.Earth, $"Charger{yaw}");
        area.Marker("Lane", InLane(180));

        // High up on the far side of the trunk.
        kit.SecretTarget(Center + Maths.Polar(-25, 3, 9), id: 2, yaw: 155);
        area.Marker("SecretView", InLane(-25));
        AddScenery(kit);
        area.Bounds = Bounds.FromCenterSize(new Vector3(6, 5, 16), new Vector3(50, 20, 42));
    }

    /// <summary>
    /// Positive outwards moves the point from the middle of the lane towards the bank, negative
    /// towards the tree.
    /// </summary>
    static Vector3 InLane(float yaw, float outwards = 0) => Center + Maths.Polar(yaw, LaneMiddle + outwards, -LaneDepth);

    /// <summary>
    /// The limit is halfway down the lane, in the area's own space. It relies on Center lying at
    /// height 0.
    /// </summary>
    static bool IsPlayerAboveLane(SceneObject area) => area.Transform.PointToLocal(Player.Instance.Transform.Position).Y > -LaneDepth / 2;

    static void AddScenery(Kit kit)
    {
        kit.GreatTree(Center, radius: 20);
        // The two arcs leave 76 to 104 open for the bridge at yaw 90, and 163 to 197 for the way
        // in at 180. Move a gap whenever its path moves.
        kit.HedgeArc(Center, CourtRadius - 0.8f, fromYaw: -163, toYaw: 76, height: 2.4f);
        kit.HedgeArc(Center, CourtRadius - 0.8f, fromYaw: 104, toYaw: 163, height: 2.4f);
        kit.Border(Center + Vector3.UnitY * 0.08f, radius: 14.6f, fromYaw: -165, toYaw: 78, Fern, Mushrooms, Fern);
        kit.Border(Center + Vector3.UnitY * 0.08f, radius: 3.8f, fromYaw: 0, toYaw: 360, Mushrooms);
        foreach (var yaw in (float[])[-120, 0, 120]) kit.Lantern(InLane(yaw, outwards: -1.2f));
    }
}
