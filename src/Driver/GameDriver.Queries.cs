namespace Driver;

public sealed partial class GameDriver
{
    readonly List<string> _sounds = [];
    Screen? _screen;

    /// <summary>Everything that was logged, expected or not.</summary>
    public IReadOnlyList<(LogLevel Level, string Text)> Log => _monitor.Messages;
    public IEnumerable<string> Errors => Log.Where(m => m.Level == LogLevel.Error).Select(m => m.Text);

    /// <summary>The IDs of all sounds that have started, audible or muted.</summary>
    public IReadOnlyList<string> Sounds => _sounds;

    /// <summary>All texts that are currently shown, without their no-break spaces.</summary>
    public IEnumerable<string> Texts =>
        All<TextMesh>().Where(t => t.IsShown && t.Text != "").Select(t => t.Text.Replace('\u00A0', ' '));
    public GameHealth Health => GameManager.Instance.GameHealth;

    /// <summary>The store's content, as the next start would find it.</summary>
    public IReadOnlyDictionary<string, string> Stored => Store.Current.Values;

    /// <summary>Renders the player's view off-screen.</summary>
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

    /// <summary>The cost of the last <see cref="Look"/>, shadow pass included.</summary>
    public (int DrawCalls, int Triangles) Cost => (_screen?.DrawCalls ?? 0, _screen?.Triangles ?? 0);

    /// <summary>The object of that name, or of a path like <c>Yard/Gate/Lamp</c>, active or not. Throws if there is none.</summary>
    public SceneObject Object(string name) => TryObject(name)
        ?? throw new KeyNotFoundException($"There is no object \"{name}\". Roots: {string.Join(", ", Roots().Select(o => o.Name))}");

    public SceneObject? TryObject(string name)
    {
        var parts = name.Split('/');
        foreach (var root in Roots())
            if (Below(root, parts) is { } found) return found;
        return null;
    }

    /// <summary>The first component of a type, below the named object if one is given. Throws if there is none.</summary>
    public T The<T>(string? name = null) where T : class =>
        (name == null ? Roots() : [Object(name)]).Select(o => o.GetInChildren<T>(inactive: true)).FirstOrDefault(c => c != null)
        ?? throw new KeyNotFoundException($"There is no {typeof(T).Name}{(name == null ? "" : $" on \"{name}\"")}.");

    public List<T> All<T>() where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots()) root.GetAll(inactive: true, found);
        return found;
    }

    /// <summary>The state machine on an object or below it.</summary>
    public StateMachine Machine(string name) => The<StateMachine>(name);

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
