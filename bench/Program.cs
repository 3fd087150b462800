using Bench;

Report.Begin();
PhysicsBenchmarks.Run();
RenderingBenchmarks.Run();
ViewBenchmarks.Run();
EffectBenchmarks.Run();
HandBenchmarks.Run();
NavigationBenchmarks.Run();
MapSizeBenchmarks.Run();
PartnerBenchmarks.Run();
FightBenchmarks.Run();
GameplayBenchmarks.Run();
BossBenchmarks.Run();
return Report.End();
