using static Content.Kit;

namespace Content;

public static class BridgePiece
{
    /// <summary>The strip along each railing that nobody walks on. It stands out just enough to count as ground of its own.</summary>
    const float KerbWidth = 0.08f, KerbHeight = 0.03f;

    /// <summary>An arched plank bridge between two points.</summary>
    public static SceneObject Bridge(this Kit kit, Vector3 from, Vector3 to, float width = 2.2f, float arch = 0.5f)
    {
        var offset = to - from;
        return kit.PutGround("Bridge", from, offset.Flat() == Vector3.Zero ? 0 : Maths.LookRotation(offset.Flat()).Yaw(), o =>
        {
            var length = offset.Flat().Length();
            Vector3 PointAt(float t) => new(0, offset.Y * t + arch * 4 * t * (1 - t), length * t);

            var segments = Math.Max((int)(length / 0.9f), 4);
            for (var i = 0; i < segments; i++)
            {
                var a = PointAt((float)i / segments);
                var b = PointAt((i + 1f) / segments);
                o.Child("Planks", p =>
                {
                    p.Tag = Const.TagGround;
                    p.Transform.LocalPosition = (a + b) / 2;
                    p.Transform.LocalRotation = Maths.LookRotation(b - a);
                    var size = new Vector3(width, 0.16f, (b - a).Length() + 0.04f);
                    AddSolidBox(p, new Vector3(0, -0.08f, 0), size);
                    AddKerbs(p, size);
                });
            }
            kit.AddStaticMesh(o, m => AddBridge(m, kit.Palette, PointAt, width, segments * 3));
        });
    }

    /// <summary>Keeps the navigation mesh, and so the eyes of whoever walks here, inside the railings.</summary>
    static void AddKerbs(SceneObject planks, Vector3 size) => planks.Child("Kerbs", o =>
    {
        o.Tag = Const.TagGround;
        o.Add<NavArea>();
        foreach (var side in Sides)
            AddSolidBox(o, new Vector3(side * (size.X - KerbWidth) / 2, KerbHeight - size.Y / 2, 0), size with { X = KerbWidth });
    });

    static void AddBridge(MeshBuilder m, Palette palette, Func<float, Vector3> at, float width, int planks)
    {
        const float Joint = 0.02f;
        for (var i = 0; i < planks; i++)
        {
            var a = at((float)i / planks);
            var b = at((i + 1f) / planks);
            var middle = (a + b) / 2;
            m.Paper(Palette.Wood).At(0, middle.Y - 0.05f, middle.Z, Maths.LookRotation(b - a).ToEuler());
            m.Box(new Vector3(width * m.RandomRange(0.97f, 1.03f), 0.1f, (b - a).Length()));
            // The joint is a dark strip that fades with distance. In a gap, the sides of the planks would show as dashes.
            float x = width * 0.48f, y = 0.0505f, near = (b - a).Length() / 2 - Joint / 2, far = near + Joint;
            m.Paper(Palette.Wood * 0.5f).UnderJoints(Palette.Wood * 0.93f, Joint)
                .Face(new(-x, y, near), new(-x, y, far), new(x, y, far), new(x, y, near));
        }
        const int Posts = 5;
        m.Lacquer(palette.Accent);
        foreach (var side in Sides)
        {
            var x = side * (width / 2 - 0.06f);
            var beam = new Vector3[Posts * 2 + 1];
            var rail = new Vector3[Posts * 2 + 1];
            for (var i = 0; i < beam.Length; i++)
            {
                var p = at((float)i / (beam.Length - 1));
                beam[i] = p + new Vector3(x, -0.12f, 0);
                rail[i] = p + new Vector3(x, 0.82f, 0);
                if (i % 2 == 0) m.At(x, p.Y - 0.1f, p.Z).Prism(6, 0.05f, 1.02f);
            }
            m.At(0, 0, 0).Tube(beam, 0.1f, 4).Tube(rail, 0.06f, 4);
        }
    }
}
