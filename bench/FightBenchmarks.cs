using Content;
using Game;
using static Game.Spirit;

namespace Bench;

/// <summary>A full fight: mobs of every kind that chase and attack, a storm of bullets, the partner, and both hands in use.</summary>
static class FightBenchmarks
{
    const int Mobs = 10, Bullets = 30;

    public static void Run()
    {
        Report.Ratio("twice the mobs and bullets", goal: 2.1, () => Start(2).Frame, () => Start(1).Frame, rounds: 10);
        Report.Ratio("a frame of a full fight, against real time", goal: 0.05, Report.Best(() => Start(1).Frame, rounds: 4),
            Clock.Step * 1000);

        var (game, frame) = Start(1);
        // Ten mobs start a turn or an attack, and with it a coroutine, several times a second.
        Report.Bytes("allocated by the median frame of a full fight", frame, percentile: 50);
        var drawCalls = 0;
        for (var look = 0; look < 20; look++)
        {
            for (var i = 0; i < 20; i++) frame();
            game.Look(640, 360);
            drawCalls = Math.Max(drawCalls, game.Cost.DrawCalls);
        }
        Report.Count("draw calls of a full fight", goal: 150, drawCalls);
        BenchMap.Leave();
    }

    static (GameDriver Game, Action Frame) Start(int scale)
    {
        var species = MobSpecies.All;
        var game = BenchMap.Enter($"Fight{scale}", size: 50, kit =>
        {
            EnemyServices.Build(kit.Root.Get<MapSettings>()!, kit.Put("Enemies", default));
            kit.Root.Add(new BulletOrder("Kite", BulletModel.Homing(), Bullets * scale));
            kit.Charger(new Vector3(-3, 0, 2), SpiritType.Fire, "Charger");
            kit.Crate(new Vector3(2.5f, 0, 3));
            for (var i = 0; i < Mobs * scale; i++)
                kit.Spawner(new Foe(species[i % species.Length], (SpiritType)(i % 3), new Vector3(i % 5 * 2.5f - 5, 0, 8 + i / 5 * 2)));
        });
        game.Health.SetInvincibleMode(true);
        game.LeftHand.Hold(Button.Grip).AimAt("Charger");
        game.RightHand.Hold(Button.Grip).AimAt("Crate");
        game.Run(seconds: 0.5f).LeftHand.Press(Button.Trigger);
        game.RightHand.Hold(Button.Trigger);

        // Beside the mobs' own shots, these circle a point in view for as long as the fight lasts.
        var manager = Map.Current!.EnemyBulletManager!;
        var row = manager.ParamSO.Get("Kite") with { HomingRate = 90 };
        var centre = SceneObject.Create("Centre", o => o.Transform.Position = new Vector3(0, 6, 14)).Transform;
        var launcher = SceneObject.Create("Launcher").Transform;
        for (var i = 0; i < Bullets * scale; i++)
        {
            launcher.Position = centre.Position + Maths.Polar(i * 47, 2 + i * 0.1f);
            var bullet = manager.PoolManager.GetEnemyBulletPool("Kite")!.Rent();
            bullet.LifeTime = float.PositiveInfinity;
            bullet.ShootBullet(launcher, launcher, centre.Position, row, 0, isBerserker: false, HealthSystem.DamageSource.Mob, centre);
        }
        game.Run(seconds: 4);
        return (game, () =>
        {
            game.LeftHand.Push(MathF.Sin(Clock.Now * 1.5f), 0);
            game.Step();
        }
        );
    }
}
