/*
 * Builds a stone whose targets are active while the fetters lie in its socket. FitGrabbable
 * notices when they are fitted or removed and sends LAID or LIFTED to the state machine, which
 * switches the targets and hides or shows the glowing marker.
 */
using static Content.Kit;

namespace Content;

public static class SealPiece
{
    /// <summary>
    /// A round stone with a socket for the fetters. Its targets are active while the fetters lie in it, so the player cannot go on
    /// without the partner.
    /// </summary>
    public static SceneObject Seal(this Kit kit, Vector3 at, params SceneObject[] opens) => kit.Put("Seal", at, 0, o =>
    {
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.8f).Prism(16, 1.25f, 0.06f, 0.02f);
            AddSocket(m.From(new Vector3(0, 0.05f, 0)));
        });
        // The marker floats just above the socket's gold ring, which lies at 0.05 + 0.02 = 0.07 m.
        var marker = kit.AddSocketMarker(o, 0.085f);
        var stateMachine = o.Add<StateMachine>(m =>
        {
            m.State("Empty").On("LAID", "Laid");
            m.State("Laid", new ActivateObject { Object = marker, Active = false },
                PlaySound(o, "SE_MAP_FETTERS_SET_ON_GOAL"), SendEventTo(Activate, opens)).On("LIFTED", "Lifted");
            // Deactivate is sent from this passing state and not from Empty, so the targets
            // receive none when the seal starts out empty.
            m.State("Lifted", new ActivateObject { Object = marker }, SendEventTo(Deactivate, opens)).Then("Empty");
        });
        o.Add(new FitGrabbable
        {
            _MyTriggerCollider = AddTriggerBox(o, new Vector3(0, 0.7f, 0), new Vector3(2, 1.4f, 2)),
            _FitTargetName = "Fetters",
            _OnPostFitEvent = () => stateMachine.Send("LAID"),
            _OnFittedRemoved = () => stateMachine.Send("LIFTED"),
        });
    });

    internal static void AddSocket(MeshBuilder m)
    {
        // The chain leaves the builder 0.02 m up, and the ring below is drawn from there.
        m.Lacquer(Palette.Ink).Prism(16, 1, 0.03f, 0.01f).Lacquer(Palette.Gold).At(0, 0.02f, 0);
        SpiritShapes.AddRing(m, 0.72f, 0.04f, 0.03f, 24);
    }

    /// <summary>The glowing marker that shows where the fetters belong.</summary>
    internal static SceneObject AddSocketMarker(this Kit kit, SceneObject o, float height) => o.Child("Sign", s =>
    {
        s.Transform.LocalPosition = new Vector3(0, height, 0);
        kit.AddEmissiveMesh(s, "Seal", m =>
        {
            for (var i = 0; i < 4; i++)
            {
                // The four bars lie 0.5 m from the centre at quarter turns, forming a broken
                // square inside the ring of 0.72 m.
                var position = Maths.Euler(0, i * 90, 0).Forward() * 0.5f;
                m.At(position.X, 0, position.Z, new Vector3(0, i * 90, 0)).Box(new Vector3(0.34f, 0.02f, 0.1f), 0.008f);
            }
        });
    });
}
