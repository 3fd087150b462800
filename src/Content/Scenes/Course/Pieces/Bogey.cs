/*
 * Hides a mask in a jar and lets an on/off state machine move it between two heights. The threat
 * is a child of the mask, so it rises with it, and it is active only while the machine is on.
 */
namespace Content;

static class BogeyPiece
{
    /// <summary>A horned mask on a pole that springs up when activated, and frightens the partner.</summary>
    public static SceneObject Bogey(this Kit kit, Vector3 at, float yaw = 0) => kit.Put("Bogey", at, yaw, o =>
    {
        // At Low the head spans 0.25 to 0.85, below the jar's rim at 1.1. At High the foot of the
        // pole is at 1.9 - 0.9 = 1.0, still inside the jar, so no gap shows.
        const float Low = 0.55f, High = 1.9f;
        kit.AddStaticMesh(o,
            m => m.Lacquer(Palette.Ink).Lathe(8, new(0.35f, 0), new(0.55f, 0.5f), new(0.5f, 1), new(0.58f, 1.1f), new(0, 1.08f)));
        o.Add(new NavObstacle { Radius = 0.5f });
        var mask = o.Child("Mask", m => m.Transform.LocalPosition = Vector3.UnitY * Low);
        kit.AddDynamicMesh(mask, m =>
        {
            m.Lacquer(Palette.Red).Sphere(0.3f).Lacquer(Palette.Gold).At(0, -0.9f, 0).Prism(6, 0.04f, 0.7f);
            foreach (var side in Kit.Sides)
                m.Paper(Palette.Paper).At(0.15f * side, 0.2f, 0, new Vector3(0, 0, -25 * side)).Cone(5, 0.07f, 0.3f)
                    .At(0.09f * side, -0.1f, -0.27f, new Vector3(180, 0, 0)).Cone(4, 0.03f, 0.12f)
                    .Paper(Palette.Gold, glow: 1).At(0.12f * side, 0.06f, -0.26f, new Vector3(0, 0, 25 * side))
                    .Box(new(0.13f, 0.05f, 0.05f));
        });
        // Switched off before the component is added, so that a mask at rest does not frighten the
        // partner.
        var threat = mask.Child("Threat", t => t.SetActive(false));
        threat.Add(new PartnerThreatObject { ThreatValue = 1, _ReactionDistance = 9, UseTurn = true, _GuardAction = new(3.5f) });
        GimmickParts.AddOnOffStateMachine(o,
            on: [Kit.PlaySound(o, "SE_MAP_GONG"), new ActivateObject { Object = threat }, Kit.MoveLocal(mask, new(0, High, 0), 0.15f)],
            off: [new ActivateObject { Object = threat, Active = false }, Kit.MoveLocal(mask, new(0, Low, 0), 0.6f)]);
    });
}
