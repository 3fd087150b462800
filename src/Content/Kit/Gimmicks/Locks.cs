/*
 * Builds lamps beside a door and opens it once all of them are lit together. Each lamp has a state
 * machine that reports LIT or OUT to a shared counter, whose state name says how many lamps are
 * still dark. At Left0 the counter activates the door and sends OPEN, which retires the lit lamps.
 */
using static Content.Kit;

namespace Content;

public static class LocksPiece
{
    /// <summary>
    /// Lamps beside a door of the given width, each to be activated by one puzzle. Once all are lit at the same time,
    /// the door opens permanently.
    /// </summary>
    public static SceneObject[] Locks(this Kit kit, Vector3 at, float width, SceneObject door, int count = 2)
    {
        var counter = kit.Put("Count", at).Add<StateMachine>(m =>
        {
            // With two lamps, LIT leads from Left2 to Left1 to Left0, and OUT leads from Left1
            // back to Left2. Left0 has no way out, which makes the opening permanent.
            for (var i = count; i > 0; i--) m.State($"Left{i}").On("LIT", $"Left{i - 1}").On("OUT", $"Left{Math.Min(i + 1, count)}");
            m.State("Left0", SendEventTo("OPEN", m.Object), SendEventTo(Activate, [door]));
        });
        // The lamps alternate between left and right, working outwards.
        Vector3 Position(int i) => at + new Vector3(Sides[i % 2] * (width / 2 + 0.9f + i / 2 * 0.8f), 0, -0.7f);
        // For a width of 4, lamps 0 and 1 stand 2.9 m from the middle and lamps 2 and 3 stand 3.7
        // m, because i / 2 is a whole number.
        return [.. Enumerable.Range(0, count).Select(i => kit.Put("Lock", Position(i), 0, o =>
        {
            const float Height = 2.3f;
            AddSolidBox(o, new Vector3(0, Height / 2, 0), new Vector3(0.2f, Height, 0.2f));
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(kit.Palette.Stone * 0.75f).Prism(6, 0.22f, 0.14f, 0.03f)
                    .Lacquer(Palette.Ink).At(0, 0.1f, 0).Prism(6, 0.05f, Height);
                m.At(0, Height + 0.06f, -0.16f).Box(new Vector3(0.06f, 0.06f, 0.5f), 0.015f);
            });
            var paper = o.Child("Paper", p => p.Transform.LocalPosition = new Vector3(0, Height - 0.3f, -0.34f));
            var lamp = kit.AddEmissiveMesh(paper, "Lock", m =>
                m.Lathe(8, new(0.09f, -0.24f), new(0.2f, -0.13f), new(0.22f, 0), new(0.2f, 0.13f), new(0.09f, 0.24f)));
            // Dark sets no emission itself, so the lamp must start out unlit.
            lamp.Values.Set("_EmissionScale", LampPiece.UnlitEmission);
            o.Add<StateMachine>(m =>
            {
                m.State("Dark").On(Activate, "Lit");
                // Done ignores Deactivate, so a lamp stays lit after the door has opened.
                m.State("Lit", PlaySound(o, "SE_MAP_LAMP"), LampPiece.SetEmission(paper, 1), SendEventTo("LIT", counter.Object))
                    .On(Deactivate, "Out").On("OPEN", "Done");
                m.State("Out", LampPiece.SetEmission(paper, LampPiece.UnlitEmission), SendEventTo("OUT", counter.Object)).Then("Dark");
                m.State("Done");
            });
            // OPEN is sent to the counter's object, and the lamps receive it as its children.
            o.Transform.SetParent(counter.Transform);
        }))];
    }
}
