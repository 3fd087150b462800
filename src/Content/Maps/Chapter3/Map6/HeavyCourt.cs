using static Game.Spirit;

namespace Content;

/// <summary>
/// The gate is a balance that wants a block in each pan. Blocks move only while the player holds the partner's hand, and the second
/// one is in sight only from a seal on a side isle.
/// </summary>
static class HeavyCourt
{
    const float PanHeight = 1.3f, PanTravel = 0.6f;

    static readonly Vector3 Portal = new(0, 0, 17), Gate = new(0, 0, 22), SideIsle = new(-17, 0, 9), Store = new(-17, 0, 21);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildGround(kit);
        var gate = area.EndAtRopeBridge(Gate, yaw: 0, length: 10, rise: 2);
        var locks = kit.Locks(Gate - Vector3.UnitZ * 0.4f, width: 3.4f, gate);
        var balance = kit.Balance(Portal, height: 8.4f);
        var lines = Array.ConvertAll(Kit.Sides, side => AddPan(kit, balance, side, locks[side < 0 ? 0 : 1]));
        int Load(int pan) => lines[pan].IsIn("On") ? 1 : 0;
        balance.TargetRise = () => (Load(0) - Load(1)) * PanTravel;

        bool IsGateClosed() => gate.IsIn("Off");
        area.Block(new(3.8f, 0, 12.6f), size: 1.2f, yaw: 14).Named("NearBlock");

        kit.Bridge(new(-10.6f, 0, 9), SideIsle + Vector3.UnitX * 3, width: 2.6f, arch: 0.2f);
        kit.Isle(SideIsle - Vector3.UnitY * 0.08f, width: 9, depth: 10);
        kit.Terrace(SideIsle, radius: 3.4f);
        var sideSeal = kit.HandSeal(SideIsle, isNeeded: IsGateClosed).Named("SideSeal");
        // No room around the walls, where a dropped block would be out of sight from both seals.
        kit.Isle(Store, width: 4.4f, depth: 5.2f);
        kit.Alcove(Store, yaw: 0, width: 3.2f, depth: 4, height: 2.4f);
        var farBlock = area.Block(Store + Vector3.UnitZ * 0.6f, size: 1.2f).Named("FarBlock").Transform;
        // In its store, it is out of sight from the first seal.
        bool IsOnlyFarBlockLeft() => Blocks() == 1 && Vector3.Distance(farBlock.LocalPosition, Store) < 3;
        kit.HandSeal(new(0, 0, 8), isNeeded: () => IsGateClosed() && !IsOnlyFarBlockLeft()).Named("FirstSeal");

        kit.Charger(new(-3.4f, -0.08f, 5), SpiritType.Earth);
        kit.Charger(new(5, -0.08f, 6), SpiritType.Wind);
        var fight = area.Fight(area.KeepOpen(kit.FoldingScreen(Gate + Vector3.UnitZ * 1.6f)),
            new Foe(MobSpecies.Clapper, SpiritType.Wind, new(1, 0, 19.6f)) { Patrol = [new(5, 0, 18.6f), new(1, 0, 20)] },
            new Foe(MobSpecies.Piper, SpiritType.Earth, new(-1.2f, 0, 20.4f)) { Patrol = [new(-5, 0, 18.6f), new(-1.2f, 0, 20.4f)] },
            new Foe(MobSpecies.Clapper, SpiritType.Earth, new(4, 0, 20.6f)));

        int Blocks() => Load(0) + Load(1);
        bool IsFirstBlockDue() => fight.IsWon && Blocks() == 0 && IsGateClosed();
        kit.TalkOfHeavyBlocks(new(0, 0, 10), new(36, 16, 28), "VO_P0001_HintBalance", IsFirstBlockDue, about: "FirstSeal");
        area.Hint("VO_P0001_HintBalance", afterSeconds: 25,
            when: () => IsFirstBlockDue() && !Partner.Instance.IsHoldingHand, about: "FirstSeal");
        area.Hint("VO_P0001_HintSideSeal", afterSeconds: 35,
            when: () => Blocks() == 1 && IsGateClosed() && !sideSeal.IsIn("Laid"), about: "SideSeal");
        area.Bounds = Bounds.FromCenterSize(new Vector3(-4, 5, 11), new Vector3(38, 16, 28));
    }

    /// <summary>A pan over a plinth, and the line from there to its lock. Returns the line.</summary>
    static SceneObject AddPan(Kit kit, Balance balance, int side, SceneObject opens)
    {
        var foot = Portal + Vector3.UnitX * side * BalancePiece.ArmMetres;
        var line = kit.GlowLine(opens, foot, foot + new Vector3(-side * 2, 0, 2.4f), Gate + new Vector3(side * 2.6f, 0, -1.2f));
        kit.BalancePan(balance, side, PanHeight, line).Named(side < 0 ? "LeftPlate" : "RightPlate");
        kit.Put("Plinth", foot, 0, o =>
        {
            o.Add(new NavObstacle { Radius = 1.6f });
            kit.AddStaticMesh(o, m => m.Paper(kit.Palette.Glaze).At(0, -0.08f, 0).Prism(16, 1.9f, 0.2f, 0.05f));
        });
        return line;
    }

    static void BuildGround(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 9.6f), width: 23, depth: 26.4f);
        kit.Floor(new(0, 0, 10), width: 6, depth: 24);
        foreach (var side in Kit.Sides)
        {
            // Off the way from the blocks to the pans, where a carried block would catch on them.
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(3.5f, 1), (9.6f, 13)]) kit.Lantern(new(side * x, -0.08f, z), height: 2);
            kit.Tree(new(side * 8.6f, -0.08f, 2.6f), height: 5);
            kit.HangingTower(new(side * 19, 25, 36), width: 8, floors: 5);
            kit.HangingTower(new(side * 27, 19, 4), width: 7);
        }
        kit.Meadow(height: -0.08f, (-6.4f, 3), (8, 9), (-8, 12), (6, 1));
    }
}
