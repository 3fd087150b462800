/*
 * Builds an island that makes a single trip to a dock. Its state machine waits in Far, glides in
 * Move, updates navigation in Bake and ends in Near, which has no way out. An evacuation zone
 * covers the island's top from departure until the bake.
 */
using static Content.Kit;

namespace Content;

public static class MovingIslePiece
{
    /// <summary>
    /// An island that glides to a destination when activated, then rebuilds the navigation mesh of <paramref name="surface"/>. Build
    /// whatever rides on it with a separate kit.
    /// </summary>
    public static SceneObject MovingIsle(
        this Kit kit, Vector3 at, Vector3 to, float width, float depth, SceneObject? surface = null, float seconds = 6) =>
        kit.Put("MovingIsle", at, 0, o =>
        {
            o.Tag = Const.TagGround;
            // The visible mesh and the hull collider come from the same IsleShape, so they agree
            // in width and depth.
            kit.AddDynamicMesh(o, m => o.Add(new HullCollider { Mesh = new IsleShape(m, kit.Palette, width, depth).Build() }));
            o.Add(new FloatingIsland { _EffectRoots = [o.Child("Dust", d => kit.AddDust(d, width, depth))] });
            // Centred 1 m up and 2.4 m high, the zone reaches from 0.2 m below the island's origin
            // to 2.2 m above it.
            var evacuation = o.AddEvacuationZone(center: Vector3.UnitY, new Vector3(width, 2.4f, depth));
            // The dock is put in the kit and not under the island, so it stays in place while the
            // island approaches.
            var dock = kit.Put("Dock", to);
            o.Add<StateMachine>(m =>
            {
                m.State("Far").On(Activate, "Move");
                m.State("Move", new ActivateObject { Object = evacuation }, new MoveFloatingIsland
                {
                    FloatingIsland = o,
                    Destination = dock,
                    MoveTime = seconds,
                    EasingType = Easing.Type.EaseInOutSine,
                }).Then("Bake");
                // Baking earlier would record the island somewhere along its way.
                m.State("Bake", new NavMeshBake { Target = surface }, new ActivateObject { Object = evacuation, Active = false })
                    .Then("Near");
                m.State("Near");
            });
            o.Add<GimmickActivator>();
        });

    /// <summary>Debris that falls from the island while it moves.</summary>
    static void AddDust(this Kit kit, SceneObject o, float width, float depth)
    {
        o.SetActive(false);
        o.Transform.LocalPosition = new Vector3(0, -1, 0);
        // At 40 particles a second that live up to 2.5 s, about 100 exist at once, which fits the
        // capacity of 120.
        o.Add(new ParticleSystem
        {
            Materials = [Surfaces.Particles],
            Shape = EmitterShape.Box,
            Extent = new Vector3(width * 0.45f, 0.3f, depth * 0.45f),
            Rate = 40,
            Capacity = 120,
            Life = new(1, 2.5f),
            Speed = new(0, 0.3f),
            Size = new(0.03f, 0.1f),
            Spin = new(-200, 200),
            Force = new Vector3(0, -3, 0),
            ColorOverLife = Gradient.Between(kit.Palette.Clay, kit.Palette.Clay.WithAlpha(0)),
        });
    }
}
