/*
 * Builds a shelf whose trigger box lets FitGrabbable catch a crate and align it with the shelf.
 * The crate's object must keep the name "Crate" for this to work.
 */
using static Content.Kit;

namespace Content;

static class CrateShelfPiece
{
    /// <summary>A socket that snaps a crate into position and rotation. The position is the shelf's top surface.</summary>
    public static SceneObject CrateShelf(this Kit kit, Vector3 at) => kit.Put("Shelf", at, 0, o =>
    {
        AddSolidBox(o, new Vector3(0, -0.06f, 0), new Vector3(1.3f, 0.12f, 0.8f));
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(Palette.Wood).At(0, -0.06f, 0).Box(new Vector3(1.3f, 0.12f, 0.8f), 0.02f).Lacquer(kit.Palette.Accent);
            foreach (var side in Sides)
            {
                m.At(side * 0.5f, 0, 0).Beam(new(0, -0.12f, -0.3f), new(0, -0.55f, 0.34f), new(0.08f, 0.1f));
                m.At(side * 0.68f, 0.3f, 0.3f).Box(new Vector3(0.08f, 0.8f, 0.08f), 0.02f);
            }
            m.At(0, 0.72f, 0.3f).Box(new Vector3(1.44f, 0.08f, 0.1f), 0.02f);
        });
        // The trigger reaches to z -0.65, which is 0.25 beyond the board's front edge, so a crate
        // is noticed before it is fully over the shelf.
        o.Add(new FitGrabbable
        {
            _MyTriggerCollider = AddTriggerBox(o, new Vector3(0, 0.4f, -0.1f), new Vector3(1.3f, 1.1f, 1.1f)),
            _FitTargetName = "Crate",
            _FitPosition = (true, true, true),
            _FitRotation = true,
        });
    });
}
