/*
 * Builds a pole and a hidden cloth, which a state machine shows and raises when activated. The
 * states run one way, from Down through Rise to Up, and Up has no way out, so further activations
 * change nothing.
 */
using static Content.Kit;

namespace Content;

public static class FlagPiece
{
    /// <summary>A pole whose flag is raised permanently on activation, to mark a solved puzzle.</summary>
    public static SceneObject Flag(this Kit kit, Vector3 at, float height = 5, float yaw = 0) => kit.Put("Flag", at, yaw, o =>
    {
        AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(0.12f, height, 0.12f));
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.75f).Prism(8, 0.3f, 0.2f, 0.04f);
            m.Lacquer(Palette.Ink).At(0, 0.15f, 0).Prism(6, 0.045f, height, 0, 0.7f)
                .Lacquer(Palette.Gold).At(0, height + 0.2f, 0).Sphere(0.09f, 6);
        });
        var cloth = o.Child("Cloth", c =>
        {
            c.SetActive(false);
            // The cloth is 1.7 long and hangs down from its origin, so at this height its lower
            // edge just touches the ground.
            c.Transform.LocalPosition = new Vector3(0.06f, 1.7f, 0);
            kit.AddSharedMesh(c, "Flag", m => AddFlag(m, kit.Palette));
        });
        o.Add<StateMachine>(m =>
        {
            m.State("Down").On(Activate, "Rise");
            // The cloth is activated first, as otherwise it would rise unseen.
            m.State("Rise", new ActivateObject { Object = cloth }, PlaySound(o, "SE_MAP_FLAG"),
                MoveLocal(cloth, new Vector3(0.06f, height + 0.1f, 0), seconds: 1.5f)).Then("Up");
            m.State("Up");
        });
    });

    /// <summary>A long cloth with a golden sun.</summary>
    static void AddFlag(MeshBuilder m, Palette palette)
    {
        m.At(0.36f, 0, 0, new Vector3(90, 0, 0)).Cloth(palette.Accent, 1.7f, 0.7f, 0.62f, 6);
        // Two strips that widen and narrow again meet at -0.66 and form the sun. Each face has its
        // own, 0.012 off the cloth so that the surfaces do not coincide.
        foreach (var side in Sides)
            m.At(0.36f, -0.5f, side * 0.012f, new Vector3(90, 0, 0)).Cloth(Palette.Gold, 0.16f, 0.1f, 0.32f)
                .At(0.36f, -0.66f, side * 0.012f, new Vector3(90, 0, 0)).Cloth(Palette.Gold, 0.16f, 0.32f, 0.1f);
        m.Lacquer(Palette.Ink).At(0.34f, 0.01f, 0).Box(new Vector3(0.74f, 0.04f, 0.04f));
    }
}
