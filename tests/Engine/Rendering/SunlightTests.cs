/*
 * Compares pictures of a sunlit floor drawn with and without shadows. Floor sets up a camera
 * looking down, the weather and the ground; Render applies the quality levels and returns a
 * picture. AssertUnshaded expects the two pictures to agree, while SunAlong divides one by the
 * other to measure the light across a shadow. The last test draws nothing and searches the text of
 * the shader files instead.
 */
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>Sunlight and shadows on the path for graphics cards, at the levels of the options "Shaders" and "Shadows".</summary>
public sealed partial class SunlightTests : EngineFixture
{
    const int Size = 256;

    readonly Screen _screen = Screen.OffScreen(Size, Size, usesGpuPath: true);

    public override void Dispose()
    {
        _screen.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Pairs of shader level and shadow level, in the order of the test parameters.
    /// </summary>
    public static TheoryData<int, int> Levels => new() { { 1, 1 }, { 1, 2 }, { 2, 1 }, { 2, 2 } };

    /// <summary>Looks straight down at a wide floor in the sun.</summary>
    static MeshRenderer Floor(float cameraHeight, float sunElevation)
    {
        SceneObject.Create("Eye", o => o.Add<Camera>()).Transform.SetPose(new Vector3(0, cameraHeight, 0), Maths.Euler(90, 0, 0));
        new Weather { SunElevation = sunElevation, SunYaw = 0 }.Apply();
        // One metre thick and centred at -0.5, so the floor's top lies at a height of 0.
        return Box(new(0, -0.5f, 0), new(60, 1, 60));
    }

    static MeshRenderer Box(Vector3 at, Vector3 size) =>
        SceneObject.Create("Box", o => o.Transform.Position = at).Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Box(size).Build("Box"),
            Materials = [new("Box", Color.White * 0.5f)],
        });

    /// <summary>
    /// A shadow level of 0 turns shadows off; other levels also become the graphics tier. The
    /// settings are global, so each call sets all three, and a step runs before the picture is
    /// drawn.
    /// </summary>
    Image Render(int shaders, int shadows)
    {
        RenderSettings.Current.ShaderLevel = shaders;
        RenderSettings.Current.Shadows = shadows > 0;
        RenderSettings.Current.GraphicsTier = shadows;
        Steps(1);
        _screen.Draw();
        return _screen.Read();
    }

    /// <summary>The sunlight that arrives at each pixel of the row or column through the middle, from 0 to 1.</summary>
    float[] SunAlong(bool column, int shaders, int shadows)
    {
        // Dividing by the picture without shadows cancels the floor's own colour and shading,
        // which leaves 1 where the sun arrives in full.
        Image shaded = Render(shaders, shadows), lit = Render(shaders, shadows: 0);
        float[] light = [.. Enumerable.Range(0, Size).Select(i => column ? At(Size / 2, i) : At(i, Size / 2))];
        var darkest = light.Min();
        // Stretches the values so that the darkest pixel becomes 0 and full sun stays 1: with a
        // darkest of 0.3, 0.65 becomes 0.5. The row needs some shadow, because a darkest value of
        // 1 would divide by zero.
        return [.. light.Select(l => (l - darkest) / (1 - darkest))];

        float At(int x, int y) => shaded[x, y].R / lit[x, y].R;
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(0, 2)]
    [MemberData(nameof(Levels))]
    public void A_floor_in_the_sun_has_no_false_shadows(int shaders, int shadows)
    {
        Floor(cameraHeight: 12, sunElevation: 40);
        foreach (var elevation in (float[])[75, 40, 15])
        {
            // Replaces the weather that Floor has applied. The yaw changes too, so the sun doesn't
            // always shine along an axis.
            new Weather { SunElevation = elevation, SunYaw = elevation }.Apply();
            AssertUnshaded(shaders, shadows);
        }
    }

    void AssertUnshaded(int shaders, int shadows)
    {
        Image lit = Render(shaders, shadows: 0), shaded = Render(shaders, shadows);
        // Allows a difference of 2 in the worst place, so a single falsely shaded pixel fails.
        Assert.InRange(lit.Pixels.Zip(shaded.Pixels).Max(p => Math.Abs(p.First - p.Second)), 0, 2);
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void Joints_between_slabs_are_lit_like_the_slabs(int shaders, int shadows)
    {
        var floor = Floor(cameraHeight: 2, sunElevation: 40);
        // The base's top is at -0.5 + 0.44 = -0.06, so the joints are 6 centimetres deep and the
        // slabs' edges could shade them.
        var slabs = new MeshBuilder().UnderJoints(Color.White, width: 0.03f).At(0, -0.5f, 0).Box(new(60, 0.88f, 60)).Paint(Color.White);
        // Lays five by five slabs of 0.97 metres on a grid of one metre, leaving joints of 0.03.
        // Slab 7 starts at x = 2 - 2.5 = -0.5 and z = 1 - 2.5 = -1.5.
        for (var i = 0; i < 25; i++)
            slabs.At(i % 5 - 2.5f, 0, i / 5 - 2.5f).Face(new(0, 0, 0), new(0, 0, 0.97f), new(0.97f, 0, 0.97f), new(0.97f, 0, 0));
        floor.Mesh = slabs.Build("Slabs");
        AssertUnshaded(shaders, shadows);
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void The_sun_lights_cloth_from_either_side(int shaders, int shadows)
    {
        var cloth = Floor(cameraHeight: 2, sunElevation: 25);
        cloth.Materials[0].Shader = "Cloth";
        cloth.Materials[0].TwoSided = true;
        Vector3[] corners = [new(-5, 0, -5), new(-5, 0, 5), new(5, 0, 5), new(5, 0, -5)];
        // In the given order the face points up at the sun and the camera; reversed, it points
        // down, and both see its back.
        foreach (var side in (Vector3[][])[corners, [.. corners.Reverse()]])
        {
            cloth.Mesh = new MeshBuilder().Face(side).Build("Cloth");
            AssertUnshaded(shaders, shadows);
        }
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void A_shadow_has_one_soft_edge(int shaders, int shadows)
    {
        Floor(cameraHeight: 2, sunElevation: 80);
        // Hangs above the camera, so that only its shadow is in the picture. One side ends at x =
        // 0.4, the other at z = 1.1, which a sun at 80 degrees shifts by 4 / tan 80° = 0.7 to 0.4
        // as well. Both the row and the column therefore cross an edge.
        Box(new(-4.6f, 4, -3.9f), new(10, 0.1f, 10));
        foreach (var column in (bool[])[false, true])
        {
            var light = SunAlong(column, shaders, shadows);
            // Puts the dark end first, whichever way the shadow lies.
            if (light[0] > light[^1]) Array.Reverse(light);
            float[] edge = [.. light.SkipWhile(l => l < 0.1f).TakeWhile(l => l < 0.9f)];
            Assert.InRange(edge.Length, 3, 20);
            // The light must keep rising from pixel to pixel. A level stretch or a dip would mean
            // a second edge inside the first.
            Assert.All(edge.Zip(edge.Skip(1)), p => Assert.True(p.Second > p.First + 0.01f, string.Join(' ', edge)));
            Assert.All(light.SkipWhile(l => l < 0.9f), l => Assert.True(l > 0.9f));
        }
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(0, 2)]
    [MemberData(nameof(Levels))]
    public void A_shadow_begins_at_the_foot_of_a_thin_post(int shaders, int shadows)
    {
        Floor(cameraHeight: 2, sunElevation: 30);
        // The post's foot is at 0.5 - 0.5 = 0, right on the floor. With a sun yaw of 0 its shadow
        // runs along the middle column.
        Box(new(0, 0.5f, 0.5f), new(0.08f, 1, 0.08f));
        var light = SunAlong(column: true, shaders, shadows);
        Assert.True(light.Min() < 0.1f, string.Join(' ', light));
    }

    [Fact]
    public void The_sun_is_not_reflected_in_a_shadow()
    {
        var floor = Floor(cameraHeight: 2, sunElevation: 80);
        Assert.True(Reflection() > 0.1f);
        // Above the camera and wide enough that the shadow still covers the centre after a shift
        // of about 0.7.
        Box(new(0, 4, 0), new(9, 0.1f, 9));
        Assert.True(Reflection() < 0.01f);

        // Measures the reflection as the red that full gloss adds to the centre pixel. Both
        // pictures have the same shadows, so only the gloss differs.
        float Reflection()
        {
            floor.Materials[0].Values.Set("_Gloss", 0);
            var matt = Render(2, 2)[Size / 2, Size / 2];
            floor.Materials[0].Values.Set("_Gloss", 1);
            return Render(2, 2)[Size / 2, Size / 2].R - matt.R;
        }
    }

    /// <summary>
    /// Some drivers stop a discarded pixel, and then its neighbours' derivatives and mipmap levels are undefined. The software driver
    /// doesn't.
    /// </summary>
    [Fact]
    public void No_shader_takes_a_derivative_after_it_has_discarded_pixels()
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(AppContext.BaseDirectory, "Shaders"), "*.glsl"))
        {
            // Looks only at the text after the last "void main()", and there only from the first
            // discard onwards; code before it may take derivatives.
            var main = File.ReadAllText(file).Split("void main()").Last();
            var end = main.IndexOf("discard", StringComparison.Ordinal);
            if (end >= 0) Assert.DoesNotMatch(Derivative(), main[end..]);
        }
    }

    /// <summary>
    /// Matches calls only, since the name must be followed directly by a bracket: "texture(" counts
    /// but "textureLod(" doesn't. Functions called from main aren't searched themselves, so a
    /// helper that takes a derivative has to be listed here by name.
    /// </summary>
    [GeneratedRegex(@"\b(fwidth|dFdx|dFdy|texture|inkedStroke|paperGrain|lit|litFace|shadowFactor)\(")]
    private static partial Regex Derivative();
}
