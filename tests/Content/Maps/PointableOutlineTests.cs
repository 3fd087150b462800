namespace Tests;

/// <summary>What can be clicked ends where the drawn thing ends, so that clicks beside it go to what lies behind.</summary>
public sealed class PointableOutlineTests
{
    const float StepMetres = 0.04f, EyeMetres = 7;

    /// <summary>How far a click may miss the drawn outline, and the half height of notches in it that count as filled.</summary>
    const float ToleranceMetres = 0.12f, NotchMetres = 0.32f;

    [Fact]
    public void Nothing_can_be_clicked_beyond_its_drawn_outline()
    {
        using var yard = new GoalYard(build: kit =>
        {
            for (var i = 0; i < 3; i++) kit.Charger(new(-6 + 2 * i, 0, 12), (Spirit.SpiritType)i);
            kit.Lever(new(0, 0, 12));
            kit.WarpStone(new(2, 0, 12), to: default);
            kit.LightningRod(new(4, 0, 12));
            kit.Crate(new(6, 0.3f, 12));
            kit.Panel(new(-6, 0, 7), yaw: 0, activeSeconds: 1);
            kit.LaunchPad(new(-2, 0, 8));
        });
        yard.Game.Look();
        var triangles = Triangles(yard.Game);
        var tried = 0;
        foreach (var target in yard.Game.All<Pointable>())
        {
            if (target.Object.GetInChildren<Collider>() is not { } collider || target is WeaknessPointable) continue;
            foreach (var yaw in (ReadOnlySpan<float>)[0, 90]) AssertFits(target, collider.Bounds.Center, yaw, triangles);
            tried++;
        }
        Assert.InRange(tried, 10, 12);
    }

    [Fact]
    public void A_fallen_rocket_punch_can_be_caught_by_its_fingers()
    {
        BossGiantRocketPunch punch = null!;
        using var yard = new GoalYard(build: kit =>
        {
            var joint = kit.Put("Joint", new(5, 2, 6)).Transform;
            punch = RocketPunchModel.BuildSummoned(kit, joint, joint, new FistLook(Palette.Red, Palette.Gold, Palette.Ink));
        });
        yard.Game.Run(seconds: 0.5f);
        punch.Enabled = false;
        punch._PunchModel.SetActive(true);
        punch._Grabbable.IsEnabled = true;
        punch.Transform.Position = new Vector3(5, 1, 6);
        punch._Animator!.SetTrigger("ToPar");
        yard.Game.Run(seconds: 1);
        yard.Game.UseDesktopControls();
        foreach (var (bone, along) in ((string, float)[])[("Finger0", 0.5f), ("Finger2", 0.5f), ("Tip0", 0.3f), ("Tip3", 0.3f)])
        {
            var point = punch.Transform.Find(bone)!.PointToWorld(Vector3.UnitX * -along);
            yard.Game.LookAt(point);
            Assert.Equal(punch._Grabbable, Player.Instance.RightHandDevice.Pointer.CurrentPointable);
        }
    }

    /// <summary>Compares both outlines row by row, as seen from one side.</summary>
    static void AssertFits(Pointable target, Vector3 center, float yaw, List<(Vector3 A, Vector3 B, Vector3 C)> triangles)
    {
        const int Half = 40, Rows = 90;
        var eye = center with { Y = target.Transform.Position.Y + 1.6f } - Maths.Polar(yaw, EyeMetres);
        var right = Maths.Polar(yaw + 90, StepMetres);
        var near = triangles.FindAll(t => Array.TrueForAll([t.A, t.B, t.C], p => (p - center).Flat().Length() < 1.3f));
        var hits = new RayHit[64];
        var drawn = new int[Rows];
        var clickable = new int[Rows];
        for (var row = 0; row < Rows; row++)
            for (var column = -Half; column <= Half; column++)
            {
                var point = center with { Y = target.Transform.Position.Y + 0.08f + row * StepMetres } + right * column;
                var direction = (point - eye).Normalized();
                if (near.Exists(t => Meets(eye, direction, t))) drawn[row] = Math.Max(drawn[row], Math.Abs(column));
                var found = hits.AsSpan(0, Physics.RayAll(eye, direction, EyeMetres + 2, hits, Layers.Mask("Pointable", "Fetters")));
                foreach (var hit in found)
                    if (hit.Collider!.Object.GetInParents<Pointable>() == target)
                        clickable[row] = Math.Max(clickable[row], Math.Abs(column));
            }

        const int Notch = (int)(NotchMetres / StepMetres), Tolerance = (int)(ToleranceMetres / StepMetres);
        for (var row = 0; row < Rows - Notch; row++)
        {
            if (clickable[row] == 0) continue;
            var outline = drawn[Math.Max(row - Notch, 0)..(row + Notch)].Max();
            Assert.True(clickable[row] <= outline + Tolerance && drawn[Math.Max(row - Tolerance, 0)..].Max() > 0,
                $"{target.Object.Path} can be clicked {clickable[row] * StepMetres:0.00} m aside at a height of {row * StepMetres:0.00} m, "
                + $"where it is drawn {outline * StepMetres:0.00} m wide.");
        }
    }

    static List<(Vector3 A, Vector3 B, Vector3 C)> Triangles(GameDriver game)
    {
        var all = new List<(Vector3, Vector3, Vector3)>();
        foreach (var renderer in game.All<MeshRenderer>())
            if (renderer is { IsShown: true, Mesh: not null, Pass: Pass.World } && renderer.Name != "Halo")
                Add(renderer.Mesh, renderer.Transform.Matrix);
        foreach (var renderer in game.All<ModelRenderer>())
            foreach (var part in renderer.Parts) Add(part.Mesh, part.Matrix);
        return all;

        void Add(Mesh mesh, Matrix4x4 matrix)
        {
            Vector3 Corner(int i) => Vector3.Transform(mesh.Vertices[mesh.Indices[i]].Position, matrix);
            for (var i = 0; i < mesh.IndexCount; i += 3) all.Add((Corner(i), Corner(i + 1), Corner(i + 2)));
        }
    }

    static bool Meets(Vector3 from, Vector3 direction, (Vector3 A, Vector3 B, Vector3 C) triangle)
    {
        Vector3 ab = triangle.B - triangle.A, ac = triangle.C - triangle.A, offset = from - triangle.A;
        var across = Vector3.Cross(direction, ac);
        var volume = Vector3.Dot(ab, across);
        if (MathF.Abs(volume) < 1e-9f) return false;
        var u = Vector3.Dot(offset, across) / volume;
        var v = Vector3.Dot(direction, Vector3.Cross(offset, ab)) / volume;
        return u >= 0 && v >= 0 && u + v <= 1;
    }
}
