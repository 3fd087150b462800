using Game.Effect;

namespace Content;

/// <summary>What the player sees with the head inside a wall: a blackout, a message, and arrows pointing back out.</summary>
static class DiveIn
{
    /// <summary>Radius of the blackout sphere; the arrows and message are inside it.</summary>
    const float BlackoutRadius = 3;

    public static PlayerObjectDiveInControl Build(SceneObject o)
    {
        o.Layer = Const.LayerPlayerDiveInControl;
        return o.Add<PlayerObjectDiveInControl>(d =>
        {
            d._Collider = o.Add(new SphereCollider { Radius = 0.15f, IsTrigger = true });
            d._BlackBoxStatic = BuildBlackout(o, "BlackBoxStatic", Color.Black);
            d._BlackBoxDynamic = BuildSoftBlackout(o);
            d._Message = o.Child("Message", m => m.SetActive(false));
            d._EntryIndicatorRoot = o.Child("WayBack", w => w.SetActive(false));
            d._XZIndicator = BuildArrow(d._EntryIndicatorRoot, "Level", BuildRing());
            d._UpIndicator = BuildArrow(d._EntryIndicatorRoot, "Up", BuildChevrons(1));
            d._DownIndicator = BuildArrow(d._EntryIndicatorRoot, "Down", BuildChevrons(-1));
        });
    }

    /// <summary>The message stays at the position where the head entered the wall.</summary>
    public static TextController BuildMessage(SceneObject message)
    {
        var text = message.Child("Text", t => t.Transform.LocalPosition = new Vector3(0, 0, 1.4f))
            .Add(new TextMesh { Size = 0.55f, Layout = new Vector2(1.4f, 0.3f), Pass = Pass.Menus });
        return Kit.AddCaption(message, "Ingame.Text.DiveIn", text);
    }

    /// <summary>For moving objects: translucent and fading in, so that running through the partner is barely noticeable.</summary>
    static SceneObject BuildSoftBlackout(SceneObject o)
    {
        var blackout = BuildBlackout(o, "BlackBoxDynamic", Color.Black.WithAlpha(0.8f));
        blackout.Add(new OverlayFade { _Renderer = blackout.Get<Renderer>()!, _Duration = 0.5f });
        return blackout;
    }

    static SceneObject BuildBlackout(SceneObject o, string name, Color color) => o.Child(name, b =>
    {
        b.SetActive(false);
        var material = new Material("Darkness", color)
        {
            Shader = "DiveIn",
            Blend = color.A < 1 ? Blend.Transparent : Blend.Opaque,
            TwoSided = true,
        };
        b.AddShadowlessMesh(new MeshBuilder().Sphere(BlackoutRadius, 16).Build("Darkness"), material, Pass.Menus);
    });

    static SceneObject BuildArrow(SceneObject root, string name, Mesh mesh) =>
        root.Child(name,
            a => a.AddShadowlessMesh(mesh, new Material("WayBack", Palette.Jade) { Shader = "Unlit", TwoSided = true }, Pass.Menus));

    /// <summary>A ring of chevrons around the player that grow towards the exit, so that some are visible in every direction.</summary>
    static Mesh BuildRing()
    {
        const int ChevronCount = 28;
        var builder = new MeshBuilder();
        for (var i = 0; i < ChevronCount; i++)
        {
            var angle = i * 360f / ChevronCount;
            var size = 0.012f + 0.07f * MathF.Pow((1 + MathF.Cos(angle * Maths.DegToRad)) / 2, 3);
            var rotation = Maths.Euler(0, angle, 0);
            Chevron(builder, rotation.Rotate(new Vector3(0, 1.25f, 1.3f)), rotation, side: angle is 0 or > 180 ? 1 : -1, size);
        }
        return builder.Build("WayBack");
    }

    static Mesh BuildChevrons(int up)
    {
        var builder = new MeshBuilder();
        for (var i = -1; i <= 1; i++)
            Chevron(builder, new Vector3(0, 1.5f + 0.12f * i, 1.2f), Maths.Euler(0, 0, 90 * up), 1, 0.06f + 0.02f * i * up);
        return builder.Build("WayUp");
    }

    /// <summary>A flat chevron pointing left (-1) or right (1).</summary>
    static void Chevron(MeshBuilder builder, Vector3 at, Quaternion rotation, int side, float size)
    {
        Vector3 Corner(float x, float y) => at + rotation.Rotate(new Vector3(x * side, y, 0) * size);
        builder.Face(Corner(-0.9f, 1), Corner(0, 1), Corner(0.9f, 0), Corner(0, 0));
        builder.Face(Corner(0, 0), Corner(0.9f, 0), Corner(0, -1), Corner(-0.9f, -1));
    }
}
