using static Content.KilnShapes;
using static Content.Kit;

namespace Content;

public static class HoistRingPiece
{
    const float Radius = 1.9f, ChainRise = 7.5f;

    /// <summary>
    /// A level ring, hung on chains from walls <paramref name="reach"/> away. It lights up and activates its targets once the top of
    /// one of the stones has been lifted into it.
    /// </summary>
    public static SceneObject HoistRing(this Kit kit, Vector3 at, float reach, SceneObject[] stones, params SceneObject[] opens) =>
        kit.Put("HoistRing", at, 0, o =>
        {
            kit.AddStaticMesh(o, m =>
            {
                SpiritShapes.AddRing(m.Lacquer(Palette.Gold, 0.35f), Radius, 0.3f, 0.24f, 18);
                m.Lacquer(Palette.Gold * 0.8f);
                for (var yaw = 45; yaw < 360; yaw += 90) m.Tube([Polar(yaw, Radius), Polar(yaw, reach, ChainRise)], 0.035f, 4);
            });
            var flames = o.Child("Flames", f =>
            {
                f.SetActive(false);
                kit.AddLight(f, height: 0.5f, range: 11);
                kit.AddSharedMesh(f, "HoistRingFlames", AddFlames);
            });
            var colliders = Array.ConvertAll(stones, stone => stone.Get<Collider>()!);
            Predicate<Collider> isInside = IsInside;
            o.Add<StateMachine>(m =>
            {
                m.State("Dark", new Check(() => Array.Exists(colliders, isInside)) { YesEvent = "REACHED", EveryFrame = true })
                    .On("REACHED", "Lit");
                m.State("Lit", PlaySound(o, "SE_MAP_GONG"), new ActivateObject { Object = flames }, SendEventTo(Activate, opens));
            });

            bool IsInside(Collider collider) => collider.Bounds.Max.Y >= o.Transform.Position.Y
                && (collider.Bounds.Center - o.Transform.Position).Flat().Length() < Radius + 1;
        });

    static void AddFlames(MeshBuilder m)
    {
        SpiritShapes.AddRing(m.Paper(Flame, 0.8f), Radius, 0.34f, 0.3f, 18);
        for (var yaw = 0; yaw < 360; yaw += 30)
        {
            var foot = Polar(yaw, Radius);
            m.At(foot.X, 0.15f, foot.Z).Lathe(4, new(0.06f, 0), new(0.17f, 0.22f), new(0, yaw % 60 == 0 ? 0.95f : 0.6f));
        }
    }
}
