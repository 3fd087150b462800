namespace Content;

/// <summary>What everything is made of: paper that swallows the light, lacquer that mirrors it, and cloth that the wind moves.</summary>
static class Surfaces
{
    public static readonly Material[] All = [new("Paper", Color.White), MakeLacquer(), new("Cloth", Color.White) { Shader = "Cloth", TwoSided = true }];

    /// <summary>What whirls about: paper, dust, petals, steam. Each cloud gives it colours of its own.</summary>
    public static readonly Material Scraps = new("Scraps", Color.White) { Shader = "Unlit", Blend = Blend.Transparent, TwoSided = true };

    static readonly Dictionary<Color, Material[]> Lights = [];

    /// <summary>The same for what can shine in a colour of its own.</summary>
    public static Material[] Glowing(Color light)
    {
        if (Lights.TryGetValue(light, out var known)) return known;
        var made = Array.ConvertAll(All, m => m.Copy());
        foreach (var material in made) material.Emission = light;
        return Lights[light] = made;
    }

    /// <summary>Shows its colour whatever light there is, and what lies behind as far as it lets through.</summary>
    public static Material Film(Color color) => new("Film", color) { Shader = "Unlit", Blend = Blend.Transparent };

    /// <summary>Shows something that throws no shadow, like a light or a part of a menu.</summary>
    public static MeshRenderer Show(this SceneObject o, Mesh mesh, Material material, Pass pass = Pass.World) =>
        o.Add(new MeshRenderer { Mesh = mesh, Materials = [material], Pass = pass, CastsShadow = false });

    public static MeshBuilder Paper(this MeshBuilder m, Color color, float glow = 0) => m.Use(0).Paint(color, glow);
    public static MeshBuilder Lacquer(this MeshBuilder m, Color color, float glow = 0) => m.Use(1).Paint(color, glow);

    /// <summary>What letters stand on: matt, so that neither sun nor shadow lies over them.</summary>
    public static MeshBuilder Slate(this MeshBuilder m) => m.Paper(Color.Hex("#211F2A"), 0.5f);

    /// <summary>
    /// A strip that is held at the origin and reaches along the z axis, the looser the farther. Its width may change on the way.
    /// </summary>
    public static MeshBuilder Cloth(this MeshBuilder m, Color color, float length, float from, float to, int pieces = 1)
    {
        m.Use(2).Paint(color);
        for (var i = 0; i < pieces; i++)
        {
            var (near, far) = ((float)i / pieces, (i + 1f) / pieces);
            float a = Maths.Lerp(from, to, near) / 2, b = Maths.Lerp(from, to, far) / 2;
            m.Face(new(-a, 0, near * length), new(-b, 0, far * length), new(b, 0, far * length), new(a, 0, near * length));
        }
        return m;
    }

    static Material MakeLacquer()
    {
        var it = new Material("Lacquer", Color.White);
        it.Values.Set("_Gloss", 0.35f);
        return it;
    }
}
