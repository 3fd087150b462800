using Bench;

// All groups, or those named on the command line.
(string Name, Action Run)[] groups =
[
    ("physics", PhysicsBenchmarks.Run),
    ("rendering", RenderingBenchmarks.Run),
    ("views", ViewBenchmarks.Run),
    ("effects", EffectBenchmarks.Run),
    ("hands", HandBenchmarks.Run),
    ("navigation", NavigationBenchmarks.Run),
    ("mapsize", MapSizeBenchmarks.Run),
    ("partner", PartnerBenchmarks.Run),
    ("fight", FightBenchmarks.Run),
    ("gameplay", GameplayBenchmarks.Run),
    ("bosses", BossBenchmarks.Run),
    // The last, because it turns off the graphics driver's shader cache for the whole process.
    ("firstlook", FirstLookBenchmarks.Run),
];
Report.Begin();
foreach (var (name, run) in groups)
    if (args.Length == 0 || args.Contains(name)) run();
return Report.End();
