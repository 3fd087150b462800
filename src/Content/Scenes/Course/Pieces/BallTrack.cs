/*
 * Puts the colliders and boards on a tilted child, "Bed", while the supports stay upright on the
 * root. The high end lies at the root and the bed falls towards +x.
 */
using static Content.Kit;

namespace Content;

static class BallTrackPiece
{
    /// <summary>A trough that slopes down along the x axis.</summary>
    public static SceneObject BallTrack(this Kit kit, Vector3 at, float length, float height) => kit.Put("BallTrack", at, 0, o =>
    {
        // With length 4 and height 1.1 the slope is about 14 degrees and the bed 4.12 long. Its
        // centre line then falls from 1.05 to 0.05, half a board's thickness above the base.
        var slope = MathF.Atan2(height - 0.1f, length) * Maths.RadToDeg;
        o.Child("Bed", b =>
        {
            b.Transform.LocalPosition = new Vector3(length / 2, height / 2, 0);
            b.Transform.LocalRotation = Maths.Euler(0, 0, -slope);
            var bedLength = length / MathF.Cos(slope * Maths.DegToRad);
            AddSolidBox(b, Vector3.Zero, new Vector3(bedLength, 0.1f, 1));
            foreach (var side in Sides) AddSolidBox(b, new Vector3(0, 0.2f, side * 0.5f), new Vector3(bedLength, 0.5f, 0.08f));
            kit.AddStaticMesh(b, m =>
            {
                m.Paper(Palette.Wood).Box(new Vector3(bedLength, 0.1f, 1), 0.02f).Lacquer(kit.Palette.Accent);
                foreach (var side in Sides) m.At(0, 0.14f, side * 0.5f).Box(new Vector3(bedLength, 0.3f, 0.08f), 0.02f);
            });
        });
        kit.AddStaticMesh(o, m =>
        {
            m.Lacquer(Palette.Ink);
            // The shares follow the slope: in that example the second pair stands at x 2.2, where
            // the bed is 0.5 high, and is 0.46 tall.
            foreach (var (x, share) in (ReadOnlySpan<(float, float)>)[(0.2f, 0.93f), (length * 0.55f, 0.42f)])
                foreach (var side in Sides) m.At(x, 0, side * 0.42f).Prism(6, 0.07f, height * share);
        });
    });
}
