using Game.Effect;

namespace Content;

public static class HangingLanternPiece
{
    /// <summary>A paper lantern that swings in the wind, placed by the top of its cord. It is 0.7 m long.</summary>
    public static SceneObject HangingLantern(this Kit kit, Vector3 at) => kit.Put("HangingLantern", at, 0, o =>
    {
        o.Add(new SwayingObject { _Length = 0.9f, _Density = 0.45f, _UseMovementInertia = true, _InertiaIntensity = 0.5f });
        o.AddShadowlessMesh(kit.SharedMesh("HangingLantern", m => m
            .Paper(Palette.Ink).At(0, -0.2f, 0).Prism(4, 0.008f, 0.2f)
            .At(0, -0.22f, 0).Prism(8, 0.07f, 0.04f).At(0, -0.57f, 0).Prism(8, 0.07f, 0.04f)
            .Paper(kit.Palette.Light, 0.5f).At(0, -0.53f, 0)
            .Lathe(8, new(0.07f, 0), new(0.14f, 0.06f), new(0.16f, 0.155f), new(0.14f, 0.25f), new(0.07f, 0.31f))
            .Paper(Palette.Red).At(0, -0.7f, 0).Prism(5, 0.025f, 0.13f, top: 0.3f)), Surfaces.All[0]);
    });
}
