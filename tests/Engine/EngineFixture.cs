namespace Tests;

/// <summary>Base of tests that run the bare engine in an empty scene. Any logged error fails the test.</summary>
public abstract class EngineFixture : IDisposable
{
    protected List<string> Errors { get; } = [];

    protected EngineFixture()
    {
        Loop.Begin();
        Log.Enabled = false;
        Log.MessageLogged += (level, text) => { if (level == LogLevel.Error) Errors.Add(text); };
    }

    public virtual void Dispose()
    {
        Loop.End();
        Assert.Empty(Errors);
        GC.SuppressFinalize(this);
    }

    protected static SceneObject Make<T>(Vector3 at, Action<T>? shape = null, Action<SceneObject>? more = null) where T : Collider, new() =>
        SceneObject.Create(typeof(T).Name, o =>
        {
            o.Transform.Position = at;
            o.Add(shape);
            more?.Invoke(o);
        });

    protected static SceneObject Floor() => Make<BoxCollider>(new(0, -0.5f, 0), c => c.Size = new(100, 1, 100));

    /// <summary>A cube two metres wide, with outward-facing triangles.</summary>
    protected static Mesh Cube()
    {
        Vertex[] corners = [.. Enumerable.Range(0, 8).Select(i =>
            new Vertex(new((i & 1) * 2 - 1, (i >> 1 & 1) * 2 - 1, (i >> 2) * 2 - 1), default, default, default))];
        return new Mesh("Cube", corners,
        [
            0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6,
            0, 1, 4, 1, 5, 4, 2, 6, 3, 3, 6, 7,
            0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5,
        ]);
    }

    protected static void Steps(int count)
    {
        for (var i = 0; i < count; i++) Loop.Step();
    }

    protected static void Run(float seconds) => Steps((int)MathF.Round(seconds * 60));

    protected static Body BodyOf(SceneObject it) => it.Get<Body>()!;

    protected static void AssertNear(Vector3 expected, Vector3 actual, float within = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) <= within, $"expected {expected}, was {actual}");
}
