/*
 * Builds a square house from three solid walls and a roof, open towards -z, and closes that side
 * with a separate screen. The house is one static mesh, while the screen has its own object,
 * collider and material, so that it can be changed without touching the house.
 */
using static Content.Kit;

namespace Content;

static class BoothPiece
{
    /// <summary>A small house without a door. Returns the paper screen that closes its front.</summary>
    public static SceneObject Booth(this Kit kit, Vector3 at, float width = 2.2f, float height = 2.1f)
    {
        var booth = kit.Put("Booth", at, 0, o =>
        {
            foreach (var side in Sides) AddSolidBox(o, new Vector3(side * width / 2, height / 2, 0), new Vector3(0.16f, height, width));
            AddSolidBox(o, new Vector3(0, height / 2, width / 2), new Vector3(width, height, 0.16f));
            // The slab is 0.2 thick and centred 0.1 above the walls, so its underside rests
            // exactly on them.
            AddSolidBox(o, new Vector3(0, height + 0.1f, 0), new Vector3(width + 0.2f, 0.2f, width + 0.2f));
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(Color.Lerp(kit.Palette.Stone, Color.White, 0.45f));
                foreach (var side in Sides) m.At(side * width / 2, height / 2, 0).Box(new Vector3(0.1f, height, width));
                m.At(0, height / 2, width / 2).Box(new Vector3(width, height, 0.1f)).Lacquer(kit.Palette.Accent);
                foreach (var x in Sides)
                    foreach (var z in Sides) m.At(x * width / 2, 0, z * width / 2).Prism(6, 0.1f, height);
                Roofing.AddRoof(m.From(new Vector3(0, height + 0.05f, 0)), width + 1, width + 1);
            });
        });
        return booth.Child("Paper", p =>
        {
            p.Transform.LocalPosition = new Vector3(0, 0, -width / 2);
            // The walls leave an opening of width - 0.16, so the screen fits with 0.02 to spare on
            // each side. Fading the material does not remove this box: the front stays blocked
            // until the collider or the object is switched off.
            AddSolidBox(p, new Vector3(0, height / 2, 0), new Vector3(width - 0.2f, height, 0.06f));
            kit.AddPaperScreen(p, width - 0.2f, height);
        });
    }

    /// <summary>A paper screen on thin laths, with its own transparent material so that it can be faded.</summary>
    static MeshRenderer AddPaperScreen(this Kit kit, SceneObject o, float width, float height)
    {
        var paper = kit.AddDynamicMesh(o, m =>
        {
            m.Paper(Color.Hex("#FBF6EA")).At(0, height / 2, 0).Box(new Vector3(width, height, 0.02f)).Paper(Palette.Wood * 0.8f);
            // The half step keeps the laths off the edges: for a width of 2 they stand at -0.75,
            // -0.25, 0.25 and 0.75.
            for (var i = 0; i < 4; i++) m.At(((i + 0.5f) / 4 - 0.5f) * width, height / 2, 0).Box(new Vector3(0.03f, height, 0.05f));
            for (var i = 0; i < 5; i++) m.At(0, (i + 0.5f) / 5 * height, 0).Box(new Vector3(width, 0.03f, 0.05f));
        });
        // A new material for each call, so that fading one screen leaves those of other booths as
        // they are.
        paper.Materials = [new Material("Screen", Color.White.WithAlpha(0.95f)) { Blend = Blend.Transparent }];
        return paper;
    }
}
