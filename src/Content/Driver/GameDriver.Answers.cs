namespace Content;

public sealed partial class GameDriver
{
    readonly List<(LogLevel Level, string Text)> _log = [];
    readonly List<string> _sounds = [];
    Screen? _screen;

    /// <summary>Everything that was logged, whether shown or not.</summary>
    public IReadOnlyList<(LogLevel Level, string Text)> Log => _log;
    public IEnumerable<string> Errors => _log.Where(m => m.Level == LogLevel.Error).Select(m => m.Text);

    /// <summary>The IDs of all sounds that have begun, heard or silenced.</summary>
    public IReadOnlyList<string> Sounds => _sounds;

    /// <summary>What can be read anywhere in the game at this moment.</summary>
    public IEnumerable<string> Texts => All<TextMesh>().Where(t => t.IsShown && t.Text != "").Select(t => t.Text);
    public GameHealth Health => GameManager.Instance.GameHealth;

    /// <summary>What the store holds, as it would be found by the next start.</summary>
    public IReadOnlyDictionary<string, string> Stored => Store.Current.Values;

    /// <summary>Draws what the player sees, without a window.</summary>
    public Image Look(int width = 1280, int height = 720)
    {
        if (_screen?.Width != width || _screen.Height != height)
        {
            _screen?.Dispose();
            _screen = Screen.OffScreen(width, height);
        }
        _screen.Draw();
        return _screen.Read();
    }

    /// <summary>What the last <see cref="Look"/> took to draw, shadows included.</summary>
    public (int DrawCalls, int Triangles) Cost => (_screen?.DrawCalls ?? 0, _screen?.Triangles ?? 0);

    /// <summary>The object of that name, or of a path like <c>Yard/Gate/Lamp</c>, also when it is switched off. There must be one.</summary>
    public SceneObject Object(string name) =>
        TryObject(name) ?? throw new KeyNotFoundException($"There is no object \"{name}\". At the top: {string.Join(", ", Roots().Select(o => o.Name))}");

    public SceneObject? TryObject(string name)
    {
        var parts = name.Split('/');
        foreach (var root in Roots())
            if (Below(root, parts) is { } found) return found;
        return null;
    }

    /// <summary>The first component of a kind, below the named object if one is given. There must be one.</summary>
    public T The<T>(string? name = null) where T : class =>
        (name == null ? Roots().Select(o => o.GetBelow<T>(inactive: true)).FirstOrDefault(c => c != null) : Object(name).GetBelow<T>(inactive: true))
        ?? throw new KeyNotFoundException($"There is no {typeof(T).Name}{(name == null ? "" : $" on \"{name}\"")}.");

    public List<T> All<T>() where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots()) root.GetAll(inactive: true, found);
        return found;
    }

    /// <summary>The machine on an object or below it.</summary>
    public StateMachine Machine(string name) => Object(name).GetBelow<StateMachine>(inactive: true) ?? throw new KeyNotFoundException($"There is no state machine on \"{name}\".");

    static IEnumerable<SceneObject> Roots() => Scenes.All.Reverse().SelectMany(s => s.RootObjects).Where(o => o.IsAlive);

    static SceneObject? Below(SceneObject top, ReadOnlySpan<string> path)
    {
        if (!top.IsAlive) return null;
        if (top.Name == path[0])
        {
            if (path.Length == 1) return top;
            foreach (var child in top.Transform.Children)
                if (child.Object.Name == path[1] && Below(child.Object, path[1..]) is { } found) return found;
        }
        foreach (var child in top.Transform.Children)
            if (Below(child.Object, path) is { } found) return found;
        return null;
    }
}
