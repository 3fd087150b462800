using Content;
using Game.Effect;

namespace Bench;

static class EffectBenchmarks
{
    const int Connections = 10, BoltsEach = 5, Trails = 10;

    public static void Run()
    {
        Loop.Begin();
        SceneObject.Create("Eye").Add<Camera>();
        var lightning = Lightning.Build(SceneObject.Create("Lightning"));
        for (var i = 0; i < Connections; i++)
            lightning.LightningConnect(Anchor(-5, i), Anchor(5, i), LightningEffectManager.LightningSpiritType.None, false, false);
        var carousel = SceneObject.Create("Carousel", o => o.Transform.Position = Vector3.UnitZ * 12);
        carousel.Add(new ObjectAutoRotator { _Speed = 120 });
        for (var i = 1; i <= Trails; i++)
            carousel.Child("Trail", o => o.Transform.LocalPosition = new Vector3(i, i, 0) * 0.3f)
                .Add(new Static2DTrail { _TrailMaterial = EffectMaterials.Ribbon });

        using var screen = Screen.OffScreen(64, 36);
        Report.Bytes($"allocated by {Connections * BoltsEach} lightning bolts and {Trails} trails, rendered", () =>
        {
            Loop.Step();
            screen.Draw();
        }, frames: 400);
        Loop.End();
    }

    /// <summary>Emits fast enough to stay at its limit.</summary>
    static LightningEffectAnchor Anchor(float x, float y) => SceneObject.Create("Anchor", o => o.Transform.Position = new(x, y - 5, 12))
        .Add(new LightningEffectAnchor { _MaxCount = BoltsEach, _Emission = 60 });
}
