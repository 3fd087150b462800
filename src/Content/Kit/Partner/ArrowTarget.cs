/*
 * Stands up a straw target that answers its first arrow. Hit() raises a flag and offers an event
 * to the state machine on the same object, which plays a sound, shows the halo and activates the
 * targets. BowStand reads the flag to learn whether the partner still has to shoot.
 */
using static Content.Kit;

namespace Content;

/// <summary>Reports the partner's arrows to the state machine of its object. Its position is the bullseye.</summary>
public sealed class ArrowTarget : Component
{
    public const string HitEvent = "ARROW";

    public Variable<bool> IsHit { get; } = new(nameof(IsHit));

    public void Hit()
    {
        // Set first, so that whatever the event starts already finds the target hit.
        IsHit.Value = true;
        Get<StateMachine>()?.Offer(HitEvent);
    }
}

public static class ArrowTargetPiece
{
    /// <summary>
    /// From the ground to the bullseye: the object is raised by this much, and the legs reach down
    /// as far.
    /// </summary>
    const float Height = 1.7f;
    const float Radius = 0.75f;

    /// <summary>A straw target on a trestle that activates its targets when an arrow hits it. Spirits can't.</summary>
    public static ArrowTarget ArrowTarget(this Kit kit, Vector3 at, float yaw, params SceneObject[] opens) =>
        kit.Put("ArrowTarget", at + Vector3.UnitY * Height, yaw, o =>
        {
            // Sits on the object itself, because CheckLineOfFire compares the collider's object
            // with the target's.
            AddSolidBox(o, Vector3.Zero, new Vector3(Radius * 1.8f, Radius * 1.8f, 0.2f));
            kit.AddStaticMesh(o, AddTarget);
            var halo = o.Child("Halo", h =>
            {
                h.SetActive(false);
                kit.AddEmissiveMesh(h, "ArrowTarget",
                    m => SpiritShapes.AddRing(m.At(0, 0, -0.1f, FaceFront), Radius * 1.08f, 0.06f, 0.06f, 20));
            });
            o.Add<ArrowTarget>();
            o.Add<StateMachine>(m =>
            {
                m.State("Whole").On(Content.ArrowTarget.HitEvent, "Hit");
                // No transition leads out, so later arrows don't activate the targets again.
                m.State("Hit", PlaySound(o, "SE_MAP_ARROW_TARGET"), new ActivateObject { Object = halo }, SendEventTo(Activate, opens));
            });
        }).Get<ArrowTarget>()!;

    static void AddTarget(MeshBuilder m)
    {
        m.Lacquer(Palette.Ink);
        foreach (var side in Sides) m.Beam(new(side * 0.85f, -Height, 0.1f), new(side * 0.3f, Radius * 1.35f, 0.16f), new(0.1f, 0.1f));
        m.Beam(new(0, -Height, 1), new(0, Radius * 0.6f, 0.18f), new(0.1f, 0.1f));
        m.Lacquer(Palette.Red).Beam(new(-0.85f, -Radius - 0.05f, 0), new(0.85f, -Radius - 0.05f, 0), new(0.3f, 0.1f), 0.05f, 1.1f, 0.02f);
        m.Paper(Color.Hex("#C9A85C")).At(0, 0, 0.1f, FaceFront).Prism(16, Radius, 0.18f, 0.05f);

        Color[] rings = [Palette.Paper, Palette.Ink, Palette.Paper, Palette.Ink];
        // From 0.64 m down to 0.28 m, each ring is 0.12 m smaller and 4 mm thicker than the last,
        // so it stands out in front of it.
        for (var i = 0; i < rings.Length; i++)
            m.Paper(rings[i]).At(0, 0, -0.08f, FaceFront).Prism(16, Radius * (0.85f - 0.16f * i), 0.01f + 0.004f * i);
        m.Lacquer(Palette.Gold, 0.5f).At(0, 0, -0.08f, FaceFront).Prism(12, Radius * 0.2f, 0.03f);
    }
}
