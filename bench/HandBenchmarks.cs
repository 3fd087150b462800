using Content;
using Game;

namespace Bench;

static class HandBenchmarks
{
    public static void Run()
    {
        Report.Bytes("allocated by a frame with both hands busy", Busy());
        BenchMap.Leave();
    }

    /// <summary>The right hand swings a crate; the left has a spirit in flight and is still aiming.</summary>
    static Action Busy()
    {
        var game = BenchMap.Enter("Hands", size: 30, Build);
        game.Head.MoveTo(new Vector3(0, 1.6f, 0));
        game.LeftHand.MoveTo(new Vector3(-0.3f, 1.3f, 0.3f)).Hold(Button.Grip);
        game.RightHand.MoveTo(new Vector3(0.3f, 1.3f, 0.3f)).Hold(Button.Grip);
        game.RightHand.AimAt("Crate").Press(Button.None).Hold(Button.Trigger);
        Player.Instance.LeftHandDevice._ControlAction!._SpiritShootSpeed = 0.01f;
        game.LeftHand.AimAt("Source").Press(Button.Trigger);
        foreach (var spirit in game.All<Spirit>()) spirit._ShootLifeTime = float.PositiveInfinity;
        game.LeftHand.AimAt("Target").Press(Button.Trigger);
        if (!Player.Instance.IsGrabbing(null) || !game.All<Spirit>().Exists(s => s.IsShooting))
            throw new InvalidOperationException("The hands are idle.");

        return () =>
        {
            game.RightHand.MoveTo(new Vector3(0.3f, 1.3f, 0.3f), Maths.Euler(-10, 20 * MathF.Sin(Clock.Now), 0));
            game.Step();
        };
    }

    static void Build(Kit kit)
    {
        kit.Crate(new Vector3(1, 0, 5));
        Put("Source", -3).Add<Charger>(c => c._Collider = c.Get<Collider>());
        Put("Target", -6).Add<Pointable>();

        SceneObject Put(string name, float x) => kit.Put(name, new Vector3(x, 1.3f, 5), yaw: 0, t =>
        {
            t.Layer = Const.LayerPointable;
            t.Add<BoxCollider>();
        });
    }
}
