using Game.Effect;

namespace Content;

/// <summary>What the player sees with the head in a wall: darkness, a word, and arrows that lead back.</summary>
static class DiveIn
{
    /// <summary>So far around the head it is dark; arrows and words are nearer.</summary>
    const float Darkness = 3;

    public static PlayerObjectDiveInControl Build(SceneObject o)
    {
        o.Layer = Const.LayerPlayerDiveInControl;
        return o.Add<PlayerObjectDiveInControl>(d =>
        {
            d._Collider = o.Add(new SphereCollider { Radius = 0.15f, IsTrigger = true });
            d._BlackBoxStatic = BuildDarkness(o, "BlackBoxStatic", Color.Black);
            d._BlackBoxDynamic = BuildDusk(o);
            d._Message = o.Child("Message", m => m.SetActive(false));
            d._EntryIndicatorRoot = o.Child("WayBack", w => w.SetActive(false));
            d._XZIndicator = BuildArrow(d._EntryIndicatorRoot, "Level", BuildRing());
            d._UpIndicator = BuildArrow(d._EntryIndicatorRoot, "Up", BuildChevrons(1));
            d._DownIndicator = BuildArrow(d._EntryIndicatorRoot, "Down", BuildChevrons(-1));
        });
    }

    /// <summary>The words stay where the head came in.</summary>
    public static TextController BuildMessage(SceneObject message)
    {
        var text = message.Child("Text", t => t.Transform.LocalPosition = new Vector3(0, 0, 1.4f))
            .Add(new TextMesh { Size = 0.55f, Layout = new Vector2(1.4f, 0.3f), Pass = Pass.Menus });
        return Kit.Caption(message, "Ingame.Text.DiveIn", text);
    }

    /// <summary>Whoever runs through the partner hardly notices it, and whoever stays in her can still find the way.</summary>
    static SceneObject BuildDusk(SceneObject o)
    {
        var dusk = BuildDarkness(o, "BlackBoxDynamic", Color.Black.WithAlpha(0.8f));
        dusk.Add(new CoverFade { _Renderer = dusk.Get<Renderer>()!, _Duration = 0.5f });
        return dusk;
    }

    static SceneObject BuildDarkness(SceneObject o, string name, Color color) => o.Child(name, b =>
    {
        b.SetActive(false);
        var look = new Material("Darkness", color) { Shader = "DiveIn", Blend = color.A < 1 ? Blend.Transparent : Blend.Opaque, TwoSided = true };
        b.Show(new MeshBuilder().Ball(Darkness, 16).Build("Darkness"), look, Pass.Menus);
    });

    static SceneObject BuildArrow(SceneObject root, string name, Mesh mesh) =>
        root.Child(name, a => a.Show(mesh, new Material("WayBack", Palette.Jade) { Shader = "Unlit", TwoSided = true }, Pass.Menus));

    /// <summary>A ring of marks about the body that grow towards the way out, so that it is seen wherever the player looks.</summary>
    static Mesh BuildRing()
    {
        const int Marks = 28;
        var it = new MeshBuilder();
        for (var i = 0; i < Marks; i++)
        {
            var angle = i * 360f / Marks;
            var size = 0.012f + 0.07f * MathF.Pow((1 + MathF.Cos(angle * Maths.Rad)) / 2, 3);
            Chevron(it, Maths.Euler(0, angle, 0).Rotate(new Vector3(0, 1.25f, 1.3f)), Maths.Euler(0, angle, 0), angle is 0 or > 180 ? 1 : -1, size);
        }
        return it.Build("WayBack");
    }

    static Mesh BuildChevrons(int up)
    {
        var it = new MeshBuilder();
        for (var i = -1; i <= 1; i++) Chevron(it, new Vector3(0, 1.5f + 0.12f * i, 1.2f), Maths.Euler(0, 0, 90 * up), 1, 0.06f + 0.02f * i * up);
        return it.Build("WayUp");
    }

    /// <summary>An arrowhead that points to one side.</summary>
    static void Chevron(MeshBuilder it, Vector3 at, Quaternion turn, int side, float size)
    {
        Vector3 Corner(float x, float y) => at + turn.Rotate(new Vector3(x * side, y, 0) * size);
        it.Face(Corner(-0.9f, 1), Corner(0, 1), Corner(0.9f, 0), Corner(0, 0));
        it.Face(Corner(0, 0), Corner(0.9f, 0), Corner(0, -1), Corner(-0.9f, -1));
    }
}
