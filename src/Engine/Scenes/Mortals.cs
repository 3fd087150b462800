namespace Engine;

/// <summary>Something that can be destroyed while others still hold it.</summary>
public interface IDestroyable
{
    bool IsAlive { get; }
}

public static class Mortals
{
    /// <summary>The one way to ask for something that may be gone: <c>target.Alive()?.Position</c>.</summary>
    public static T? Alive<T>(this T? it) where T : class, IDestroyable => it is { IsAlive: true } ? it : null;
}
