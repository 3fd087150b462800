namespace Engine;

/// <summary>The 32 physics layers and their collision matrix.</summary>
public static class Layers
{
    /// <summary>Casts skip this layer unless their mask includes it.</summary>
    public const int IgnoreCasts = 2;

    sealed class State
    {
        public readonly string?[] Names = new string?[32];
        public readonly int[] CollisionMasks = Enumerable.Repeat(-1, 32).ToArray();

        public State() => Names[IgnoreCasts] = nameof(IgnoreCasts);
    }

    static readonly PerGame<State> Shared = new(() => new State());

    public static void Define(int layer, string name) => Shared.Value.Names[layer] = name;

    /// <summary>Returns the layer's index, or -1 for an unknown name.</summary>
    public static int IndexOf(string name) => Array.IndexOf(Shared.Value.Names, name);
    public static string? NameOf(int layer) => Shared.Value.Names[layer];

    /// <summary>A mask of named layers; unknown names are logged and left out.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
        {
            var layer = IndexOf(name);
            if (layer < 0) Log.Error($"There is no layer \"{name}\".");
            else mask |= 1 << layer;
        }
        return mask;
    }

    public static void SetCollision(int a, int b, bool meet)
    {
        var rows = Shared.Value.CollisionMasks;
        rows[a] = meet ? rows[a] | 1 << b : rows[a] & ~(1 << b);
        rows[b] = meet ? rows[b] | 1 << a : rows[b] & ~(1 << a);
    }

    public static bool Collide(int a, int b) => (Shared.Value.CollisionMasks[a] & 1 << b) != 0;

    /// <summary>The mask of all layers that collide with this one.</summary>
    public static int CollisionMask(int layer) => Shared.Value.CollisionMasks[layer];
}
