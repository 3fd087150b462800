/*
 * Draws small scenes into an off-screen image of 256 by 256 and judges lighting, detail, fading,
 * culling, shadows and fog by pixels, draw calls and triangle counts. The constructor puts a
 * camera at the origin, and the scenes lie in front of it along +Z unless a test turns it. Render
 * draws and reads back the image; the counters on _screen describe the latest draw, so a value to
 * be compared must be saved before the next one.
 */
namespace Tests;

public sealed class LightAndDetailTests : EngineFixture
{
    readonly Screen _screen = Screen.OffScreen(256, 256);

    public LightAndDetailTests() => SceneObject.Create("Eye").Add<Camera>();

    /// <summary>
    /// The screen is released before the base class shuts down.
    /// </summary>
    public override void Dispose()
    {
        _screen.Dispose();
        base.Dispose();
    }

    static SceneObject At(float x, float y, float z) => SceneObject.Create("Object", o => o.Transform.Position = new(x, y, z));

    static MeshRenderer Wall(float distance, float size) => At(0, 0, distance)
        .Add(new MeshRenderer { Mesh = new MeshBuilder().Plate(size, size).Build("Wall"), Materials = [new("Wall", Color.White * 0.1f)] });

    Image Render()
    {
        _screen.Draw();
        return _screen.Read();
    }

    [Fact]
    public void The_nearest_point_lights_are_the_ones_that_shine()
    {
        Wall(5, 20);
        // Twelve lights compete with the one that matters: six far away, and six closer to the
        // camera that give no light. The red light added later has to win over both groups.
        for (var i = 0; i < 6; i++)
        {
            At(0, 0, 30 + i).Add<PointLight>();
            At(0, 0, 3).Add(new PointLight { Intensity = 0 });
        }
        var unlit = Render()[128, 128];
        At(0, 0, 4).Add(new PointLight { Color = new Color(1, 0, 0) });
        var lit = Render()[128, 128];
        Assert.True(lit.R > unlit.R + 0.1f);
        // A purely red light adds nothing to green, so an equal value shows that no other light
        // came or went with it.
        Assert.Equal(unlit.G, lit.G);
    }

    [Fact]
    public void A_small_far_target_is_drawn_at_any_level_of_detail_until_it_is_a_speck()
    {
        RenderSettings.Current.LodBias = 1;
        Render();
        var without = _screen.DrawCalls;
        // With a half angle of view of 32.5 degrees, 0.6 at a distance of 90 is about 1.3 pixels
        // wide and still costs one draw call. At 270 it is under half a pixel and is left out.
        var target = Wall(90, 0.6f);
        Render();
        Assert.Equal(without + 1, _screen.DrawCalls);
        target.Transform.Position *= 3;
        Render();
        Assert.Equal(without, _screen.DrawCalls);
    }

    [Theory]
    [InlineData(Pass.World, 0)]
    [InlineData(Pass.World, 2)]
    [InlineData(Pass.Menus, 0)]
    public void Text_stays_sharp_at_a_reduced_resolution_and_walls_still_hide_signs(Pass pass, int samples)
    {
        RenderSettings.Current.AntiAliasing = 1;
        // The wall is only 0.03 behind the text, so imprecise depth at the reduced scale would let
        // it cut into the letters.
        Wall(3.03f, 20);
        At(0, 0, 3).Add(new TextMesh { Text = "Fortsetzen", Size = 3, Pass = pass });
        var sharp = Render();
        RenderSettings.Current.AntiAliasing = samples;
        RenderSettings.Current.RenderScale = 0.4f;
        var reduced = Render();
        // The largest difference of any single channel counts, so one blurred edge is enough to
        // fail.
        Assert.True(sharp.Pixels.Zip(reduced.Pixels).Max(p => Math.Abs(p.First - p.Second)) < 12);
        Wall(2.8f, 20);
        // The new wall stands in front of the text. World text must vanish behind it, while menu
        // text stays bright; the index picks the first of the four values of each pixel.
        Assert.Equal(pass == Pass.Menus, Render().Pixels.Where((_, i) => i % 4 == 0).Max() > 150);
    }

    [Fact]
    public void An_object_dissolves_where_it_comes_too_near_to_the_camera()
    {
        Wall(5, 20).Materials[0].Color = new Color(0, 1, 0);
        var near = Wall(2, 20);
        near.Materials[0].Color = new Color(1, 0, 0);
        near.FadesNearCamera = true;
        Camera.Main!.FadeDistance = 1;

        // The share of the view that the near wall covers.
        float Cover(float distance)
        {
            near.Transform.Position = new Vector3(0, 0, distance);
            Steps(1);
            var image = Render();
            // A pixel belongs to the near wall when red exceeds green. The wall fills the view, so
            // the share falls from 1 beyond the fade distance, through about half at 0.75, to 0 at
            // 0.45.
            return Enumerable.Range(0, 256 * 256).Count(i => image.Pixels[4 * i] > image.Pixels[4 * i + 1]) / (256f * 256);
        }
        Assert.Equal(1, Cover(1.1f));
        Assert.InRange(Cover(0.75f), 0.3f, 0.7f);
        Assert.Equal(0, Cover(0.45f));
    }

    [Fact]
    public void The_inside_of_a_figure_that_dissolves_does_not_show()
    {
        var figure = At(0, 0, 0.6f).Add(new ModelRenderer { FadesNearCamera = true, Materials = [new("Figure", Color.White)] });
        // The green layer is in front and the red one 0.2 behind it, standing for the inside of
        // the figure.
        foreach (var (z, color) in ((float, Color)[])[(0, new(0, 1, 0)), (0.2f, new(1, 0, 0))])
            figure.Parts.Add(new ModelPart(new MeshBuilder().Paint(color).At(0, 0, z).Plate(9, 9).Build("Layer"), figure.Transform));
        Wall(5, 20).Materials[0].Color = new Color(0, 0, 1);
        Camera.Main!.FadeDistance = 1;
        Steps(1);
        // Sorts pixels by their strongest channel: 0 red, 1 green, 2 blue. Only the front layer
        // and the blue wall may show through the holes; a single red pixel would add the key 0.
        var seen = Render().Pixels.Chunk(4).CountBy(p => Array.IndexOf(p, p.Take(3).Max())).ToDictionary();
        Assert.Equal([1, 2], seen.Keys.Order());
    }

    [Fact]
    public void Static_scenery_far_away_takes_a_fraction_of_the_triangles_and_looks_the_same()
    {
        RenderSettings.Current.Shadows = false;
        var kit = new Kit(At(0, 0, 0), Palette.Of(1));
        kit.AddStaticMesh(kit.Root, m =>
        {
            m.Paint(Color.White * 0.7f);
            for (var i = 0; i < 9; i++) m.At(i * 2 - 8, 0, 60).Box(new(1, 3, 1), bevel: 0.03f).Sphere(0.7f, 16);
        });
        Steps(1);
        var simplified = Render();
        // Saved here because the next Render overwrites the counter.
        var triangles = _screen.Triangles;
        RenderSettings.Current.LodBias = 1000;
        var full = Render();
        Assert.True(triangles < _screen.Triangles / 3, $"{triangles} of {_screen.Triangles}");
        // The average is used because simplified outlines may differ strongly in a few pixels
        // while the picture as a whole stays the same.
        Assert.True(full.Pixels.Zip(simplified.Pixels).Average(p => Math.Abs(p.First - p.Second)) < 0.5);
    }

    [Fact]
    public void Faces_of_static_scenery_that_are_turned_away_are_not_drawn_and_no_others_are_missing()
    {
        RenderSettings.Current.Shadows = false;
        var mesh = new MeshBuilder().Sphere(1.5f, 16).At(0, -2, 0, new(20, 30, 0)).Box(new(2, 1, 2)).Build("Shapes");
        var whole = At(0, 0, 6).Add(new MeshRenderer { Mesh = mesh, Materials = [new("Shapes", Color.White)] });
        var merged = new StaticMeshBuilder();
        merged.Add(mesh, 0, Matrix4x4.Identity);
        // The same mesh passed through StaticMeshBuilder, at the same place and with the same
        // materials, so any difference comes from the merging.
        var grouped = At(0, 0, 6).Add(new MeshRenderer { Mesh = merged.Build("Merged", (m, _) => m), Materials = whole.Materials });
        foreach (var angle in (ReadOnlySpan<float>)[0, 50, 100, 200, 290])
        {
            whole.Transform.Rotation = grouped.Transform.Rotation = Maths.Euler(angle, angle * 2, 0);
            var expected = RenderOnly(whole, hidden: grouped);
            var triangles = _screen.Triangles;
            var actual = RenderOnly(grouped, hidden: whole);
            // Leaving out a face that can be seen would change pixels; the triangle count below
            // shows that at least a quarter of the work was really saved.
            Assert.True(expected.Pixels.Zip(actual.Pixels).Max(p => Math.Abs(p.First - p.Second)) < 8);
            Assert.True(_screen.Triangles < triangles * 0.75f, $"{_screen.Triangles} of {triangles}");
        }

        // Both renderers occupy the same spot, so exactly one may be drawn at a time.
        Image RenderOnly(MeshRenderer shown, MeshRenderer hidden)
        {
            (shown.ForcedOff, hidden.ForcedOff) = (false, true);
            return Render();
        }
    }

    [Fact]
    public void What_a_wall_hides_is_not_drawn_and_what_shows_through_a_door_is()
    {
        RenderSettings.Current.Shadows = false;
        var far = new Kit(At(0, 0, 30), Palette.Of(1));
        far.AddStaticMesh(far.Root, m => m.Paint(new Color(0, 1, 0)).Sphere(1, 16));
        Assert.True(Triangles() > 100);

        var wall = new Kit(At(0, 0, 5), Palette.Of(1));
        wall.AddStaticMesh(wall.Root, m => m.Box(new(20, 20, 0.3f)));
        // At least one triangle, for the wall itself, but fewer than 100, so the sphere behind it
        // was skipped.
        Assert.InRange(Triangles(), 1, 99);
        wall.Root.Destroy();

        var sides = new Kit(At(0, 0, 5), Palette.Of(1));
        // Walls 20 wide centred at -10.2 and 10.2 leave a gap from -0.2 to 0.2. Seen from the
        // origin, that opens to about 1.2 either side at a distance of 30, enough for the sphere
        // of radius 1.
        sides.AddStaticMesh(sides.Root, m => m.At(-10.2f, 0, 0).Box(new(20, 20, 0.3f)).At(10.2f, 0, 0).Box(new(20, 20, 0.3f)));
        Assert.True(Triangles() > 100);

        int Triangles()
        {
            Steps(1);
            Render();
            return _screen.Triangles;
        }
    }

    [Fact]
    public void Shadows_of_static_scenery_are_kept_until_it_changes_and_moving_ones_leave_no_trace()
    {
        new Weather { SunElevation = 80, SunYaw = 0 }.Apply();
        // The camera looks straight down from a height of 8, below the canopy and the kite at 10,
        // so only their shadows are in view.
        Camera.Main!.Transform.SetPose(new Vector3(0, 8, 0), Maths.Euler(90, 0, 0));
        var ground = new Kit(At(0, 0, 0), Palette.Of(1));
        ground.AddStaticMesh(ground.Root, m => m.Vary(0).Paint(Color.White * 0.6f).Box(new(20, 0.1f, 20)));
        var canopy = new Kit(At(-2, 0, 0), Palette.Of(1));
        canopy.AddStaticMesh(canopy.Root, m => m.At(0, 10, 0).Box(new(2, 0.1f, 2)));
        var kite = At(2, 10, 0)
            .Add(new MeshRenderer { Mesh = new MeshBuilder().Box(new(2, 0.1f, 2)).Build("Kite"), Materials = [new("Kite", Color.White)] });
        Steps(1);
        Assert.Equal((true, true), Shaded());
        var first = _screen.Triangles;
        Assert.Equal((true, true), Shaded());
        // The second draw needs fewer triangles, because the shadow of the static canopy is not
        // drawn again.
        Assert.True(_screen.Triangles < first);

        // The moving kite's shadow must go with it while the kept one stays; switching the canopy
        // off must then discard that too.
        kite.Transform.Position += Vector3.UnitZ * 20;
        Assert.Equal((true, false), Shaded());
        canopy.Root.SetActive(false);
        Assert.Equal((false, false), Shaded());

        // Whether the ground is in shadow below the canopy, and below the kite.
        (bool, bool) Shaded()
        {
            var image = Render();
            // Half the view covers 8 * tan(32.5°), about 5.1 units, so x = 2 falls on column 178.
            // The 44 rows down are about 1.75 units, which is how far a sun 80 degrees high shifts
            // a shadow cast from a height of 10.
            float Brightness(float x) => image[(int)(128 + x / (8 * MathF.Tan(32.5f * Maths.DegToRad)) * 128), 128 + 44].G;
            return (Brightness(-2) < Brightness(0) * 0.85f, Brightness(2) < Brightness(0) * 0.85f);
        }
    }

    [Fact]
    public void Fog_covers_static_scenery_that_is_far_away_and_mist_what_is_low()
    {
        Color red = new(1, 0, 0), green = new(0, 1, 0), blue = new(0, 0, 1);
        var weather = new Weather { FogDistance = 9, FogLength = 1, Fog = green, MistHeight = -3, MistDepth = 0.5f, Mist = blue };
        // All three boxes are red. The near one begins at a depth of 5, before the fog; the far
        // one at 13, beyond its end at 10; the top of the low one is at -4, under the mist.
        Vector3 near = new(-2, 0, 6), far = new(5, 0, 14), low = new(0, -5, 10);
        var kit = new Kit(At(0, 0, 0), Palette.Of(1));
        kit.Root.Add(new Surroundings { Weather = weather });
        kit.AddStaticMesh(kit.Root, m =>
        {
            foreach (var at in (Vector3[])[near, far, low]) m.Paint(red).At(at).Box(new(2, 2, 2));
        });
        Steps(1);
        var image = Render();
        Assert.Equal("red green blue", $"{Hue(near)} {Hue(far)} {Hue(low)}");

        string Hue(Vector3 at)
        {
            // Projects the middle of the front face, which is 1 nearer than the centre. Y is
            // negated because image rows count downwards. For the near box, -2 / 5 / 0.637 is
            // -0.63, which gives column 47.
            var slope = new Vector2(at.X, -at.Y) / (at.Z - 1) / MathF.Tan(32.5f * Maths.DegToRad);
            var color = image[(int)(128 + slope.X * 128), (int)(128 + slope.Y * 128)];
            return color.R > MathF.Max(color.G, color.B) ? "red" : color.G > color.B ? "green" : "blue";
        }
    }

    [Fact]
    public void Contact_shade_darkens_the_floor_at_the_foot_of_a_wall()
    {
        RenderSettings.Current.Shadows = false;
        Camera.Main!.Transform.SetPose(new Vector3(0, 4, 0), Maths.Euler(90, 0, 0));
        var kit = new Kit(At(0, 0, 0), Palette.Of(1));
        kit.AddStaticMesh(kit.Root, m => m.Vary(0).Paint(Color.White * 0.6f).Box(new(20, 0.1f, 20)).At(-0.3f, 1, 0).Box(new(0.4f, 2, 9)));
        Steps(1);
        var image = Render();
        // With shadows off, the darkening must come from contact shade. Column 130 shows floor
        // about 0.15 from the wall's foot at x = -0.1, and column 240 open floor more than 2 units
        // away.
        Assert.True(image[130, 128].G < image[240, 128].G * 0.85f);
    }
}
