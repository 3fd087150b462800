/*
 * Gives physics tests a fresh loop, helpers to build and step a scene, and a final check that no
 * error was logged. The constructor begins the loop and collects error texts from Log.Heard;
 * Dispose ends the loop and then asserts that the list is empty. Ear can be added to an object to
 * record its contacts as text.
 */
namespace Tests;

/// <summary>An empty place to try physics in. No error may be logged.</summary>
public abstract class Yard : IDisposable
{
    readonly List<string> _errors = [];

    protected Yard()
    {
        Loop.Begin();
        Log.Heard += (level, text) => { if (level == LogLevel.Error) _errors.Add(text); };
    }

    public void Dispose()
    {
        // The loop ends before the assertion, so errors logged on the way down count too and a
        // failed assertion cannot leave it running.
        Loop.End();
        Assert.Empty(_errors);
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// The position comes first and the extra action last, so that action finds the collider in
    /// place and can override the pose or the name, which starts as the collider's type name.
    /// </summary>
    protected static SceneObject Make<T>(Vector3 at, Action<T>? shape = null, Action<SceneObject>? more = null) where T : Collider, new() =>
        SceneObject.Create(typeof(T).Name, o =>
        {
            o.Transform.Position = at;
            o.Add(shape);
            more?.Invoke(o);
        });

    /// <summary>
    /// A thickness of 1 centred at -0.5 puts the top at y = 0, so heights in tests can be read as
    /// heights above the floor.
    /// </summary>
    protected static SceneObject Floor() => Make<BoxCollider>(new(0, -0.5f, 0), c => c.Size = new(100, 1, 100));

    protected static void Steps(int count)
    {
        for (var i = 0; i < count; i++) Loop.Step();
    }

    protected static Body BodyOf(SceneObject it) => it.Get<Body>()!;

    /// <summary>
    /// The limit itself passes, while a NaN position fails, because no comparison with NaN is true.
    /// </summary>
    protected static void Near(Vector3 expected, Vector3 actual, float within = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) <= within, $"expected {expected}, was {actual}");
}

/// <summary>Writes down who touched it and how.</summary>
public sealed class Ear : Component
{
    public List<string> Heard = [];
    public Action<Collider>? Entered;
    public Collision? Last;

    protected override void OnTriggerEnter(Collider other)
    {
        Heard.Add($"enter {other.Name}");
        // Called once the entry is in the list, so it can react to what was just recorded.
        Entered?.Invoke(other);
    }

    protected override void OnTriggerStay(Collider other) => Heard.Add($"stay {other.Name}");
    protected override void OnTriggerExit(Collider other) => Heard.Add($"exit {other.Name}");
    protected override void OnCollisionEnter(Collision collision) => Note("hit", collision);
    protected override void OnCollisionStay(Collision collision) => Note("rest", collision);
    protected override void OnCollisionExit(Collision collision) => Note("leave", collision);

    void Note(string what, Collision collision)
    {
        Heard.Add($"{what} {collision.Other.Name}");
        Last = collision;
    }
}
