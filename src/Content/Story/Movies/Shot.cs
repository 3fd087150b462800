namespace Content;

/// <summary>One shot of a movie: paper cut-outs, stacked in the order they are added, and the functions that move them.</summary>
sealed class Shot(SceneObject root, float seconds)
{
    static readonly Material Paper = new("CutPaper", Color.White) { Shader = "CutPaper", TwoSided = true };
    static readonly Material Tissue = new("Tissue", Color.White) { Shader = "CutPaper", TwoSided = true, Blend = Blend.Transparent };
    static readonly Color ShadowTint = new(0.1f, 0.07f, 0.14f, 0.28f);
    static readonly Vector2 ShadowOffset = new(0.04f, -0.055f);

    Action<float>? _animate;
    float _depth;

    public SceneObject Root => root;

    /// <summary>Adds an opaque cut-out with a drop shadow.</summary>
    public Cutout Cut(Action<PaperSheet> draw, Cutout? parent = null)
    {
        var mesh = BuildMesh(draw);
        var o = Add(mesh, parent, Paper);
        var shadow = o.Child("Shadow", s => s.Transform.LocalPosition = new Vector3(ShadowOffset, mesh.Bounds.Size.Z + 0.0003f));
        shadow.AddShadowlessMesh(mesh, Tissue, Pass.Menus).Values.Set("_Color", ShadowTint);
        return new Cutout(o.Transform);
    }

    /// <summary>Adds a cut-out without a shadow, for what is painted on.</summary>
    public Cutout Draw(Action<PaperSheet> draw, Cutout? parent = null) => new(Add(BuildMesh(draw), parent, Paper).Transform);

    /// <summary>Adds a translucent cut-out, for light.</summary>
    public Cutout Glow(Action<PaperSheet> draw, Cutout? parent = null) => new(Add(BuildMesh(draw), parent, Tissue).Transform);

    /// <summary>Adds many equal cut-outs without shadows. They share a mesh, so they are drawn instanced.</summary>
    public Cutout[] DrawMany(int count, Action<PaperSheet> draw)
    {
        var mesh = BuildMesh(draw);
        return [.. Enumerable.Range(0, count).Select(_ => new Cutout(Add(mesh, null, Paper).Transform))];
    }

    /// <summary>An empty parent that moves several cut-outs together.</summary>
    public Cutout Group(Cutout? parent = null) => new(SceneObject.Create("Group", parent: parent?.Transform ?? root.Transform).Transform);

    /// <summary>Adds a function of the seconds since the shot began.</summary>
    public void Animate(Action<float> pose) => _animate += pose;

    /// <summary>Zooms slowly into, or out of, a point.</summary>
    public void Zoom(float from, float to, float x = 0, float y = 0)
    {
        var camera = new Cutout(root.Transform);
        Animate(time =>
        {
            var zoom = Maths.Lerp(from, to, Ease(time, 0, seconds));
            camera.Pose(x - x * zoom, y - y * zoom, size: zoom);
        });
    }

    /// <summary>Adds a line of text that fades in and out.</summary>
    public void Caption(string captionId, float y, float size, Color color)
    {
        var o = root.Child("Caption", c => c.Transform.LocalPosition = new Vector3(0, y, -0.4f));
        var text = o.Add(new TextMesh { Size = size, Layout = new Vector2(14, 0), Pass = Pass.Menus });
        o.Add(new Sign { Captions = Kit.AddCaption(o, captionId, text) });
        Animate(time => text.Color = color.WithAlpha(Ease(time, 0.4f, 1) - Ease(time, seconds - 0.9f, seconds - 0.4f)));
    }

    public void Show(float time) => _animate?.Invoke(time);

    /// <summary>Eases from 0 to 1 between two points in time.</summary>
    public static float Ease(float time, float from, float to) => Maths.SmoothStep(from, to, time);

    Mesh BuildMesh(Action<PaperSheet> draw)
    {
        var sheet = new PaperSheet(_depth);
        draw(sheet);
        _depth = sheet.Depth;
        return sheet.Build("Cutout");
    }

    SceneObject Add(Mesh mesh, Cutout? parent, Material material)
    {
        var o = SceneObject.Create("Cutout", parent: parent?.Transform ?? root.Transform);
        o.AddShadowlessMesh(mesh, material, Pass.Menus);
        return o;
    }
}

/// <summary>A movable piece of a <see cref="Shot"/>.</summary>
sealed record Cutout(Transform Transform)
{
    /// <summary>Rotation is anticlockwise. A mirrored cut-out faces left.</summary>
    public Cutout Pose(float x, float y, float degrees = 0, float size = 1, bool isMirrored = false)
    {
        Transform.LocalPosition = new Vector3(x, y, 0);
        Transform.LocalRotation = Maths.Euler(0, 0, degrees);
        Transform.LocalScale = new Vector3(isMirrored ? -size : size, size, 1);
        return this;
    }

    public Cutout Pose(Vector2 at, float degrees = 0, float size = 1) => Pose(at.X, at.Y, degrees, size);

    public void Show(bool isShown) => Transform.Object.SetActive(isShown);
}
