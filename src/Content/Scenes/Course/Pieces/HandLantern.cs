/*
 * Builds a static hook and hangs the lantern on it as a child with its own mesh, so the hook stays
 * behind when the lantern is taken.
 */
namespace Content;

static class HandLanternPiece
{
    /// <summary>A lantern on a hook that characters can pick up.</summary>
    public static PortableObject HandLantern(this Kit kit, Vector3 at, float height = 1.7f) =>
        kit.Put("Hook", at, 0, o => kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.75f).Prism(6, 0.18f, 0.12f, 0.03f).Lacquer(Palette.Ink).At(0, 0.1f, 0).Prism(6, 0.035f, height);
            m.At(0.14f, height + 0.08f, 0).Box(new Vector3(0.34f, 0.035f, 0.035f));
        })).Child("HandLantern", o =>
        {
            o.Transform.LocalPosition = new Vector3(0.28f, height + 0.05f, 0);
            // The body lies 0.12 to 0.36 below the origin, so the lantern turns about the point it
            // hangs from.
            kit.AddEmissiveMesh(o, "HandLantern", m =>
                m.At(0, -0.36f, 0).Lathe(8, new(0.05f, 0), new(0.11f, 0.05f), new(0.12f, 0.12f), new(0.11f, 0.19f), new(0.05f, 0.24f)));
        }).Add<PortableObject>();
}
