namespace Game;

/// <summary>A service of which the game has one: a component that anybody finds through its class.</summary>
public abstract class SingletonMonoBehaviour<T> : Component where T : SingletonMonoBehaviour<T>
{
    static readonly PerGame<T?> SingletonInstance = new(() => null);

    /// <summary>The service; who can do without it asks <see cref="IsExists"/> first.</summary>
    public static T Instance
    {
        get
        {
            if (SingletonInstance.Value.Alive() is { } known) return known;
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

    public static bool IsExists => SingletonInstance.Value.Alive() != null;

    protected override void Wake() => CheckInstance();

    /// <summary>Registers this component; a second one of its class removes itself and answers false.</summary>
    protected bool CheckInstance()
    {
        var known = SingletonInstance.Value.Alive();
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
