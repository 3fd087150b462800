namespace Engine;

/// <summary>The 32 layers that colliders lie on, and which of them meet.</summary>
public static class Layers
{
    /// <summary>The layer that casts pass by unless their mask names it.</summary>
    public const int IgnoreCasts = 2;

    sealed class State
    {
        public readonly string?[] Names = new string?[32];
        public readonly int[] Meets = Enumerable.Repeat(-1, 32).ToArray();

        public State() => Names[IgnoreCasts] = nameof(IgnoreCasts);
    }

    static readonly PerGame<State> It = new(() => new State());

    public static void Define(int layer, string name) => It.Value.Names[layer] = name;

    /// <summary>The layer of that name, -1 when there is none.</summary>
    public static int Named(string name) => Array.IndexOf(It.Value.Names, name);
    public static string? NameOf(int layer) => It.Value.Names[layer];

    /// <summary>A mask of named layers; unknown names are logged and left out.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
        {
            var layer = Named(name);
            if (layer < 0) Log.Error($"There is no layer \"{name}\".");
            else mask |= 1 << layer;
        }
        return mask;
    }

    public static void SetMeet(int a, int b, bool meet)
    {
        var rows = It.Value.Meets;
        rows[a] = meet ? rows[a] | 1 << b : rows[a] & ~(1 << b);
        rows[b] = meet ? rows[b] | 1 << a : rows[b] & ~(1 << a);
    }

    public static bool Meet(int a, int b) => (It.Value.Meets[a] & 1 << b) != 0;

    /// <summary>All layers that this one meets, as a mask.</summary>
    public static int MeetMask(int layer) => It.Value.Meets[layer];
}
