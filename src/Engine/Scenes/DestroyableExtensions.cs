namespace Engine;

/// <summary>An object that can be destroyed while references to it remain.</summary>
public interface IDestroyable
{
    bool IsAlive { get; }
}

public static class DestroyableExtensions
{
    /// <summary>Returns null for a destroyed object, so that <c>?.</c> works: <c>target.Alive()?.Position</c>.</summary>
    public static T? Alive<T>(this T? it) where T : class, IDestroyable => it is { IsAlive: true } ? it : null;
}
