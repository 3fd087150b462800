using static Game.Spirit;

namespace Content;

/// <summary>The three areas of <see cref="Chapter5Map1"/>.</summary>
static class WatchersPass
{
    /// <summary>A gorge. Look away, and the statue walks to its plate; look back, and it presses it.</summary>
    public static void BuildMouth(AreaBuilder area)
    {
        var kit = area.Kit;
        var plateau = new Plateau(area, new(0, 0, 10), width: 24, depth: 28, GroundCovers.Lichen).WithCrags(12, -150, 152);
        kit.Floor(new(0, 0, 9.4f), width: 4, depth: 23);
        foreach (var side in Kit.Sides)
        {
            kit.Cliff(height: 15 - side * 3, new(side * 11, 0, 2), new(side * 11.4f, 0, 17), new(side * 7, 0, 24));
            for (var i = 0; i < 3; i++) kit.Colossus(new(side * 6, 0, 6 + i * 6.4f), height: 5 + i * 1.6f, yaw: -side * 120);
        }
        var exit = plateau.EndAtRidge(yaw: 0);
        Vector3 plate = new(3, 0, 15.6f);
        var line = kit.GlowLine(exit, plate, new(0, 0, 19), new(0, 0, 25));
        kit.Watcher(loops: false, new Watcher.Station(new(-3, 0, 13)), kit.WatcherPlate(plate, line));
        kit.Talk(new(0, 1, 2), size: new(14, 4, 8), "VO_P0001_Watchers", when: ScreenText.Always, about: "Watcher");
        area.Hint("VO_P0001_HintLookAway", afterSeconds: 25, () => exit.IsIn("Off"), about: "Watcher");
        kit.Charger(new(-3.2f, 0, 4), SpiritType.Wind);
        kit.Meadow(-Plateau.SinkMetres, (4, 3), (-4, 9), (4, 10), (-3.6f, 16));
        // On the back of the second statue on the right.
        kit.Waymarks(kit.SecretTarget(new(7.25f, 2.9f, 13.1f), id: 1, yaw: -120), new(5.6f, 0, 15.4f), new(9.2f, 0, 16.4f));
        area.Marker("SecretView", new(9, 0, 15.6f));
    }

    /// <summary>The statue behind the great head opens its eye. Nobody can see both, so she has to do the watching.</summary>
    public static void BuildHead(AreaBuilder area)
    {
        const float HeadZ = 13;
        var kit = area.Kit;
        var plateau = new Plateau(area, new(0, 0, 15), width: 28, depth: 38, GroundCovers.Lichen)
            .WithCrags(13, -62, 14, 58, -115, 112, -150, 148);
        kit.Floor(new(0, 0, 4.6f), width: 4, depth: 12);
        kit.Floor(new(8.6f, 0, 18), width: 2.6f, depth: 18);
        kit.Floor(new(5.2f, 0, 7.6f), width: 2.6f, depth: 7, yaw: 70);
        var exit = plateau.EndAtRidge(yaw: -20, rise: 2.5f);
        var head = kit.GreatHead(new(0, 0, HeadZ), exit);
        Vector3 plate = new(0, 0, 27);
        var line = kit.GlowLine(head,
            plate, new(4.4f, 0, 26), new(8.6f, 0, 22), new(8.6f, 0, 9), new(3, 0, 7), new(0, 0, 9), new(0, 0, 11));
        var seat = kit.WatchSeat(new(6.4f, 0, 28), yaw: -100, kit.Watcher(loops: false, kit.WatcherPlate(plate, line)));
        // Her seat is out of sight from the yard in front of the head.
        bool IsBehindHead() => kit.Root.Transform.PointToLocal(Player.Instance.Transform.Position).Z > HeadZ + 3;
        area.Hint("VO_P0001_HintBehindHead", afterSeconds: 20,
            () => exit.IsIn("Off") && !seat.IsIn("Laid") && !IsBehindHead(), about: "Eye");
        area.Hint("VO_P0001_HintLetMeWatch", afterSeconds: 20,
            () => exit.IsIn("Off") && !seat.IsIn("Laid") && IsBehindHead(), about: "WatchSeat");
        area.Hint("VO_P0001_HintGreatEye", afterSeconds: 15, () => exit.IsIn("Off") && seat.IsIn("Laid"), about: "Eye");
        kit.Charger(new(-5.4f, 0, 7), SpiritType.Fire);
        kit.Tree(new(-10, 0, 10), height: 5);
        kit.Lantern(new(2.4f, 0, 30.4f), height: 1.8f);
        kit.Meadow(-Plateau.SinkMetres, (-4, 3), (5, 3), (-9, 14), (11, 14), (3, 31));
        // On the rock beside her seat.
        kit.SecretTarget(new(4.9f, 2.2f, 32.08f), id: 2);
        area.Marker("SecretView", new(7, 0, 22));
    }

    /// <summary>
    /// Two plates must be down at once, with a cliff between them. Her gaze holds the lower statue wherever it stands, so a lever blinds
    /// her until it has walked to its plate. The upper one is the player's.
    /// </summary>
    public static void BuildSaddle(AreaBuilder area)
    {
        var kit = area.Kit;
        var up = Vector3.UnitY * 2.5f;
        new Plateau(area, new(0, 0, 8), width: 23, depth: 24, GroundCovers.Lichen).WithCrags(11, -100, 105, -148, 150);
        new Plateau(area, up + new Vector3(2, 0, 33), width: 24, depth: 18, GroundCovers.Lichen).WithCrags(20, -50, 55, -90, 0);
        kit.Floor(new(0, 0, 1), width: 4, depth: 5);
        kit.Cliff(height: 10, new(-11, 0, 12), new(-4.6f, 0, 16), new(4.8f, 0, 17.4f), new(5, 0, 13));
        kit.Ridge(width: 3, new(8, 0, 8), new(8, 0, 15), up + new Vector3(8, 0, 24), up + new Vector3(8, 0, 29));
        kit.Gate(new(8, 0, 13), width: 3.8f, height: 3.4f);
        kit.Lantern(new(10, 0, 9), height: 1.8f);
        kit.Colossus(new(-7.4f, 0, 9), height: 7, yaw: 130);
        foreach (var side in Kit.Sides) kit.Colossus(up + new Vector3(3 + side * 5.4f, 0, 39), height: 12, yaw: 180 + side * 20);

        var locks = kit.Locks(up + new Vector3(3, 0, 38), width: 3, area.EndAtGoal(up + new Vector3(3, 0, 35.4f), isLocked: true));
        Vector3 lowerPlate = new(0, 0, 12.6f), upperPlate = up + new Vector3(-6, 0, 32.6f);
        var lowerLine = kit.GlowLine(locks[1], lowerPlate, new(3.6f, 0, 11.4f), new(8, 0, 10.6f), new(8, 0, 15),
            up + new Vector3(8, 0, 24), up + new Vector3(8, 0, 33), up + new Vector3(5.4f, 0, 37.3f));
        var upperLine = kit.GlowLine(locks[0], upperPlate, up + new Vector3(0.6f, 0, 37.3f));
        var lower = kit.WatcherPlate(lowerPlate, lowerLine);
        var watcher = kit.Watcher(loops: true, new(new(-2.8f, 0, 10.4f)), lower, new(new(1.6f, 0, 9.8f))).Get<Watcher>()!;
        var seat = kit.WatchSeat(new(0, 0, 5.4f), yaw: 0, watcher.Object);
        // Glimpses from the area before would send it on its round too early.
        watcher.Enabled = false;
        area.Area._StartEvent += () => watcher.Enabled = true;
        var upper = kit.WatcherPlate(upperPlate, upperLine);
        upper.Plate!.Named("UpperPlate");
        kit.Watcher(loops: false, new(up + new Vector3(-3.6f, 0, 28.6f)), upper);

        var blind = kit.Shutter(new(0, 0, 8.4f), width: 7, height: 2.6f, isTimed: true);
        kit.Lever(new(-2.7f, 0, 6), yaw: 0, kit.GlowLine(kit.Inverter(blind), new(-2.7f, 0, 6), new(-2.7f, 0, 8.2f)));
        area.Hint("VO_P0001_HintLetMeWatch", afterSeconds: 35, () => !locks[1].IsIn("Done") && !seat.IsIn("Laid"), about: "WatchSeat");
        area.Hint("VO_P0001_HintBlind", afterSeconds: 18, () => seat.IsIn("Laid") && locks[1].IsIn("Dark"), about: "Lever");
        area.Hint("VO_P0001_HintOtherStatue", afterSeconds: 18, () => seat.IsIn("Laid") && locks[1].IsIn("Lit"), about: "UpperPlate");
        kit.Meadow(-Plateau.SinkMetres, (-5, 3), (6, 3), (-4.6f, 7));
    }
}
