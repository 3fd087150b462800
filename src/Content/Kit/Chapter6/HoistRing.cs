using static Content.KilnShapes;
using static Content.Kit;
using static Engine.Maths;

namespace Content;

public static class HoistRingPiece
{
    const float Radius = 1.9f;

    /// <summary>
    /// A level ring, hung on rods <paramref name="drop"/> long. It lights up and activates its targets once the top of one of the
    /// stones has been lifted into it, or when it is activated itself.
    /// </summary>
    public static SceneObject HoistRing(this Kit kit, Vector3 at, float drop, SceneObject[] stones, params SceneObject[] opens) =>
        kit.Put("HoistRing", at, 0, o =>
        {
            kit.AddStaticMesh(o, m =>
            {
                SpiritShapes.AddRing(m.Lacquer(Palette.Gold, 0.35f), Radius, 0.3f, 0.24f, 18);
                m.Lacquer(Palette.Gold * 0.8f);
                for (var yaw = 45; yaw < 360; yaw += 90) m.Tube([Polar(yaw, Radius), Polar(yaw, Radius, drop)], 0.035f, 4);
            });
            var flames = o.Child("Flames", f =>
            {
                f.SetActive(false);
                kit.AddLight(f, height: 0.5f, range: 11);
                kit.AddSharedMesh(f, "HoistRingFlames", AddFlames);
                kit.ForChild(f).Sparks(default, EmitterShape.Ring, new Vector3(Radius), rate: 10);
            });
            var colliders = Array.ConvertAll(stones, stone => stone.Get<Collider>()!);
            Predicate<Collider> isInside = IsInside;
            var machine = o.Add<StateMachine>(m =>
            {
                m.State("Dark", new Check(() => Array.Exists(colliders, isInside)) { YesEvent = Activate, EveryFrame = true })
                    .On(Activate, "Lit");
                m.State("Lit", PlaySound(o, "SE_MAP_GONG"), new ActivateObject { Object = flames }, SendEventTo(Activate, opens));
            });
            // Only its light: the player has to lift the stone there by hand.
            kit.AddDropTarget(o, default, hover: 0, Radius + 0.3f,
                held => machine.ActiveState == "Dark" && stones.Contains(held.Object))._RadiusMetres = 0;

            bool IsInside(Collider collider) => collider.Bounds.Max.Y >= o.Transform.Position.Y
                && (collider.Bounds.Center - o.Transform.Position).Flat().Length() < Radius + 1;
        });

    static void AddFlames(MeshBuilder m)
    {
        SpiritShapes.AddRing(m.Paper(Flame, 0.8f), Radius, 0.34f, 0.3f, 18);
        for (var yaw = 0; yaw < 360; yaw += 20) AddFlame(m, Polar(yaw, Radius, 0.1f), height: yaw % 40 == 0 ? 1.2f : 0.75f);
    }
}
