namespace Game;

/// <summary>Base of the global services: a component with one instance, reached through its class.</summary>
public abstract class SingletonMonoBehaviour<T> : Component where T : SingletonMonoBehaviour<T>
{
    static readonly PerGame<T?> SingletonInstance = new(() => null);

    /// <summary>The instance; logs a warning and is null if there is none. For optional use, see <see cref="InstanceOrNull"/>.</summary>
    public static T Instance
    {
        get
        {
            if (InstanceOrNull is { } known) return known;
            foreach (var holder in Scenes.WithTag("SingletonObject"))
            {
                if (holder.Get<T>() is not { } found) continue;
                SingletonInstance.Value = found;
                return found;
            }
            Log.Warning($"{typeof(T).Name} is not found");
            return null!;
        }
    }

    public static T? InstanceOrNull => SingletonInstance.Value.Alive();

    /// <summary>Ask this only in code that also runs while the game starts or ends. All singletons exist in between.</summary>
    public static bool IsExists => InstanceOrNull != null;

    protected override void Wake() => CheckInstance();

    /// <summary>Registers this component as the instance. A duplicate destroys itself and returns false.</summary>
    protected bool CheckInstance()
    {
        var known = InstanceOrNull;
        if (known == this) return true;
        if (known != null)
        {
            Destroy();
            return false;
        }
        SingletonInstance.Value = (T)this;
        return true;
    }
}
