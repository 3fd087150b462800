namespace Content;

// What stands about and is built. Magnet-held things turn flat against walls.
public sealed partial class Kit
{
    /// <summary>Plaster between posts on a foot of stone, under a small roof of its own.</summary>
    public SceneObject Wall(Vector3 at, float width, float height = 2.6f, float yaw = 0) => Put("Wall", at, yaw, o =>
    {
        o.Tag = Const.TagGrabbableRotateWall;
        Solid(o, new Vector3(0, height / 2, 0), new Vector3(width, height, 0.36f));
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.78f);
            for (var x = -width / 2; x < width / 2 - 0.01f;)
            {
                var stone = MathF.Min(m.Roll(0.6f, 1.1f), width / 2 - x);
                m.At(x + stone / 2, 0.24f, 0).Box(new Vector3(stone - 0.02f, 0.48f + m.Roll(-0.05f, 0.05f), 0.46f), 0.04f);
                x += stone;
            }
            m.Paper(Color.Lerp(look.Stone, Color.White, 0.45f)).At(0, height / 2 + 0.1f, 0).Box(new Vector3(width, height - 0.4f, 0.24f));
            var posts = Math.Max((int)MathF.Round(width / 2.4f), 1);
            m.Lacquer(look.Accent * 0.8f);
            for (var i = 0; i <= posts; i++) m.At((i / (float)posts - 0.5f) * (width - 0.2f), 0.4f, 0).Prism(4, 0.2f, height - 0.45f);
            m.Lacquer(Palette.Ink).At(0, 0, 0).Beam(new(-width / 2 - 0.12f, height - 0.03f, 0), new(width / 2 + 0.12f, height - 0.03f, 0), new(0.8f, 0.07f), bevel: 0.02f);
            AddRidge(m, width, height);
        });
    });

    /// <summary>Walls on both sides of a gate, from there to the rims of its isle, so that nobody goes round it.</summary>
    public void Flank(Vector3 gate, float from, float to, float height)
    {
        foreach (var side in Sides) Wall(gate + new Vector3(side * (from + to) / 2, 0, 0), to - from, height);
    }

    /// <summary>A round pillar; a broken one ends in a slant.</summary>
    public SceneObject Column(Vector3 at, float height = 3.4f, float radius = 0.34f, bool isBroken = false) => Put("Column", at, 0, o =>
    {
        o.Add(new CapsuleCollider { Radius = radius, Height = height + 2 * radius, Center = new Vector3(0, height / 2, 0) });
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.8f).At(0, 0, 0, new Vector3(0, 22.5f, 0)).Prism(8, radius * 1.5f, 0.24f, 0.05f);
            m.Paper(look.Stone).At(0, 0.24f, 0, new Vector3(0, m.Roll(0, 45), isBroken ? m.Roll(-2, 2) : 0));
            if (isBroken)
            {
                m.Lathe(10, new(radius, 0), new(radius * 0.95f, height * 0.6f)).At(radius * 0.12f, 0.24f + height * 0.6f, 0, new Vector3(0, m.Roll(0, 360), 14));
                m.Lathe(10, new(radius * 0.94f, -0.1f), new(radius * 0.9f, height * 0.2f), new(radius * 0.35f, height * 0.27f));
                return;
            }
            m.Lathe(10, new(radius, 0), new(radius * 1.04f, height * 0.35f), new(radius * 0.82f, height - 0.5f), new(radius * 1.2f, height - 0.3f));
            m.Paper(look.Stone * 0.8f).At(0, height - 0.2f, 0).Box(new Vector3(radius * 2.9f, 0.2f, radius * 2.9f), 0.04f);
        });
    });

    /// <summary>Two posts under a beam like a bow: the way leads through here.</summary>
    public SceneObject Gate(Vector3 at, float width = 3.4f, float height = 3.6f, float yaw = 0) => Put("Gate", at, yaw, o =>
    {
        foreach (var side in Sides) Solid(o, new Vector3(side * width / 2, height / 2, 0), new Vector3(0.4f, height, 0.4f));
        Show(o, m => AddGate(m, width, height));
    });

    /// <summary>A swung roof that stands on four posts, open to all sides.</summary>
    public SceneObject Pavilion(Vector3 at, float width = 4, float depth = 4, float height = 2.9f, float yaw = 0) => Put("Pavilion", at, yaw, o =>
    {
        foreach (var x in Sides)
            foreach (var z in Sides)
                Solid(o, new Vector3(x * width / 2, height / 2, z * depth / 2), new Vector3(0.3f, height, 0.3f));
        Show(o, m =>
        {
            m.Paper(look.Stone * 0.75f);
            foreach (var x in Sides)
                foreach (var z in Sides) m.At(x * width / 2, 0, z * depth / 2).Prism(8, 0.3f, 0.22f, 0.05f);
            m.Lacquer(look.Accent);
            foreach (var x in Sides)
            {
                foreach (var z in Sides) m.At(x * width / 2, 0.2f, z * depth / 2).Prism(8, 0.15f, height - 0.2f);
                m.At(x * width / 2, height - 0.3f, 0).Box(new Vector3(0.16f, 0.2f, depth + 0.7f), 0.02f);
                m.At(0, height - 0.12f, x * depth / 2).Box(new Vector3(width + 0.7f, 0.2f, 0.16f), 0.02f);
            }
            AddRoof(m.From(new Vector3(0, height, 0)), width + 1.7f, depth + 1.7f);
            AddCeiling(m, width + 1.3f, depth + 1.3f);
        });
    });

    /// <summary>A tower of roofs, for the distance or for a place to walk towards.</summary>
    public SceneObject Pagoda(Vector3 at, float width = 5, int floors = 3, float yaw = 0) => Put("Pagoda", at, yaw, o =>
    {
        Solid(o, new Vector3(0, floors * width * 0.3f, 0), new Vector3(width, floors * width * 0.6f, width));
        Show(o, m => AddPagoda(m, width, floors));
    });

    /// <summary>Keeps people from falling; what flies passes over it.</summary>
    public SceneObject Railing(Vector3 from, Vector3 to, float height = 0.95f)
    {
        var way = to - from;
        return Put("Railing", (from + to) / 2, Maths.LookRotation(way).Yaw(), o =>
        {
            var half = way.Length() / 2;
            Solid(o, new Vector3(0, height / 2, 0), new Vector3(0.14f, height, half * 2));
            Show(o, m =>
            {
                var posts = Math.Max((int)MathF.Round(half / 0.9f), 1);
                m.Paper(look.Stone * 0.8f);
                for (var i = 0; i <= posts; i++) m.At(0, 0, (i * 2f / posts - 1) * half).Prism(6, 0.13f, 0.12f, 0.02f);
                m.Lacquer(look.Accent);
                for (var i = 0; i <= posts; i++) m.At(0, 0.1f, (i * 2f / posts - 1) * half).Prism(6, 0.065f, height);
                foreach (var y in (ReadOnlySpan<float>)[0.45f, 0.92f]) m.At(0, height * y, 0).Box(new Vector3(0.07f, 0.08f, half * 2), 0.015f);
            });
        });
    }

    void AddGate(MeshBuilder m, float width, float height)
    {
        m.Paper(look.Stone * 0.78f);
        foreach (var side in Sides) m.At(side * width / 2, 0, 0).Prism(8, 0.36f, 0.34f, 0.06f);
        var reach = width / 2 + 0.75f;
        foreach (var side in Sides)
        {
            m.Lacquer(look.Accent).At(side * width / 2, 0.3f, 0, new Vector3(0, 0, side * 1.5f)).Prism(10, 0.19f, height - 0.3f, 0, 0.86f);
            m.Lacquer(Palette.Ink).At(side * width / 2, 0.3f, 0).Prism(10, 0.205f, 0.32f);
        }
        m.Lacquer(look.Accent).At(0, height * 0.8f, 0).Box(new Vector3(width + 0.7f, 0.2f, 0.17f), 0.02f);
        m.At(0, 0, 0).Beam(new(-reach, height, 0), new(reach, height, 0), new(0.3f, 0.26f), 0.3f, 1.35f, 0.03f);
        m.Lacquer(Palette.Ink).Beam(new(-reach - 0.15f, height + 0.2f, 0), new(reach + 0.15f, height + 0.2f, 0), new(0.44f, 0.11f), 0.36f, 1.3f, 0.02f);
        m.Lacquer(Palette.Gold).At(0, height * 0.9f, -0.02f).Box(new Vector3(0.62f, 0.42f, 0.16f), 0.03f);
        m.Lacquer(Palette.Ink).At(0, height * 0.9f, -0.06f).Box(new Vector3(0.54f, 0.34f, 0.12f), 0.02f);
        AddMark(m, new Vector3(0, height * 0.9f, -0.13f), 0.4f);
    }

    /// <summary>The sign that stands on everything: two rings that hold each other.</summary>
    static void AddMark(MeshBuilder m, Vector3 at, float size)
    {
        foreach (var side in Sides) AddRing(m, at, size, side);
    }

    /// <summary>One half of the sign.</summary>
    static void AddRing(MeshBuilder m, Vector3 at, float size, int side)
    {
        Span<Vector3> ring = stackalloc Vector3[14];
        for (var i = 0; i < ring.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / ring.Length);
            ring[i] = new Vector3(cos * 0.29f + side * 0.19f, sin * 0.29f, -sin * side * 0.06f) * size;
        }
        m.Lacquer(Palette.Gold).At(at.X, at.Y, at.Z).Bar(ring, size * 0.05f, 4, closed: true);
    }

    /// <summary>Tiers that grow smaller, with a golden needle on top.</summary>
    void AddPagoda(MeshBuilder m, float width, int floors)
    {
        m.Paper(look.Stone * 0.8f).At(0, 0, 0).Box(new Vector3(width * 1.15f, width * 0.12f, width * 1.15f), 0.05f);
        var (y, size) = (width * 0.06f, width * 0.8f);
        for (var floor = 0; floor < floors; floor++)
        {
            var height = size * 0.5f;
            m.From(default).Paper(Color.Lerp(look.Stone, Color.White, 0.4f)).At(0, y + height / 2, 0).Box(new Vector3(size * 0.9f, height, size * 0.9f));
            m.Lacquer(look.Accent);
            foreach (var x in Sides)
                foreach (var z in Sides) m.At(x * size * 0.45f, y, z * size * 0.45f).Prism(6, size * 0.045f, height);
            y += height;
            AddRoof(m.From(new Vector3(0, y, 0)), size * 1.6f, size * 1.6f);
            y += size * 0.26f;
            size *= 0.78f;
        }
        AddPorch(m.From(default), width * 0.8f, width * 0.06f);
        m.Lacquer(Palette.Gold).At(0, y + size * 0.1f, 0).Lathe(6, new(size * 0.03f, 0), new(size * 0.06f, size * 0.1f), new(size * 0.02f, size * 0.2f), new(size * 0.05f, size * 0.3f), new(0, size));
    }

    /// <summary>Dark tiles, a ridge, and gold where the corners swing up.</summary>
    static void AddRoof(MeshBuilder m, float width, float depth)
    {
        var (height, lift) = (MathF.Min(width, depth) * 0.3f, MathF.Min(width, depth) * 0.07f);
        m.Paper(Palette.Ink).At(0, 0, 0).Roof(width, depth, height, lift, 0.12f);
        var ridge = MathF.Max(width - depth, 0) / 2 + 0.06f * depth;
        m.Paper(Palette.Ink * 1.5f).Beam(new(-ridge - 0.1f, height, 0), new(ridge + 0.1f, height, 0), new(0.16f, 0.2f), 0.1f, 1.2f, 0.02f);
        m.Paper(Palette.Gold);
        foreach (var x in Sides)
            foreach (var z in Sides) m.At(x * width / 2, lift + 0.02f, z * depth / 2).Ball(0.09f, 6);
    }

    /// <summary>Boards and rafters under a roof, for those who stand below.</summary>
    void AddCeiling(MeshBuilder m, float width, float depth)
    {
        m.Paper(Palette.Wood * 1.2f).At(0, -0.13f, 0).Box(new Vector3(width, 0.03f, depth)).Lacquer(look.Accent);
        var rafters = (int)(width / 0.55f);
        for (var i = 0; i <= rafters; i++) m.At((i / (float)rafters - 0.5f) * (width - 0.1f), -0.17f, 0).Box(new Vector3(0.07f, 0.08f, depth));
    }

    /// <summary>A door and two windows in the front of a tower's first floor.</summary>
    void AddPorch(MeshBuilder m, float width, float floor)
    {
        float front = -width * 0.45f, door = width * 0.36f;
        m.Lacquer(Palette.Ink).At(0, floor + door / 2, front).Box(new Vector3(width * 0.3f, door, 0.1f), 0.02f);
        m.Lacquer(look.Accent).At(0, floor + door / 2 - 0.04f, front - 0.03f).Box(new Vector3(width * 0.24f, door - 0.1f, 0.1f), 0.02f);
        AddMark(m, new Vector3(0, floor + door * 0.6f, front - 0.1f), width * 0.1f);
        foreach (var side in Sides)
        {
            m.Paper(look.Light, 0.3f).At(side * width * 0.29f, floor + width * 0.24f, front).Box(new Vector3(width * 0.16f, width * 0.16f, 0.06f)).Lacquer(Palette.Ink);
            for (var bar = -1; bar <= 1; bar++)
            {
                m.At(side * width * 0.29f + bar * width * 0.045f, floor + width * 0.24f, front - 0.04f).Box(new Vector3(0.03f, width * 0.17f, 0.03f));
                m.At(side * width * 0.29f, floor + width * 0.24f + bar * width * 0.045f, front - 0.04f).Box(new Vector3(width * 0.17f, 0.03f, 0.03f));
            }
        }
    }

    /// <summary>The small roof along a wall.</summary>
    static void AddRidge(MeshBuilder m, float width, float height)
    {
        float half = width / 2 + 0.14f, top = height + 0.3f;
        Vector3[] Profile(float x) => [new(x, height, -0.44f), new(x, height, 0.44f), new(x, height + 0.08f, 0.44f), new(x, top, 0.06f), new(x, top, -0.06f), new(x, height + 0.08f, -0.44f)];
        m.Paper(Palette.Ink).At(0, 0, 0).Loft([Profile(-half), Profile(half)]);
        m.Paper(Palette.Ink * 1.5f).At(0, top, 0).Box(new Vector3(2 * half + 0.06f, 0.1f, 0.15f), 0.02f);
    }
}
