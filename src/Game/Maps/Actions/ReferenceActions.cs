/*
 * Lets an action obtain its target by one of two routes, chosen by _ResolveType. Derived actions
 * call GetReference, which asks the abstract hook for that route; the two subclasses below
 * implement both hooks for scene objects and transforms. The result can be null on either route,
 * so callers must check it.
 */
namespace Game;

/// <summary>
/// Kept outside the generic class because an enum nested there would be a different type for each
/// T.
/// </summary>
public static class FsmReferenceAction
{
    public enum Type { ReferenceResolver, FsmOwnerOrTarget }
}

/// <summary>
/// Base for actions whose target is either a well-known object (<see cref="ReferenceResolver"/>) or one set in the graph.
/// </summary>
public abstract class FsmReferenceAction<T> : FsmAction where T : class
{
    public FsmReferenceAction.Type _ResolveType;
    public ReferenceResolver.Type _ReferenceResolverType;
    public OwnerOr _FsmOwnerOrTarget;

    protected abstract T? GetFromReferenceResolver(ReferenceResolver.Type type);
    protected abstract T? GetFromGameObject(SceneObject it);

    protected T? GetReference()
    {
        // A null from this route is returned without a log entry here; only the graph route
        // reports what is missing.
        if (_ResolveType == FsmReferenceAction.Type.ReferenceResolver) return GetFromReferenceResolver(_ReferenceResolverType);

        var it = _FsmOwnerOrTarget.Of(this);
        var found = it == null ? null : GetFromGameObject(it);
        if (it == null) LogError("セットされた対象がありません");
        else if (found == null) LogError($"セットされた対象に指定の{typeof(T).Name}がセットされていません");
        return found;
    }

    void LogError(string message) => Log.Error($"<{Owner.Name} - {StateName}>：{message}");
}

public abstract class FsmGameObjectAction : FsmReferenceAction<SceneObject>
{
    protected override SceneObject? GetFromReferenceResolver(ReferenceResolver.Type type) => ReferenceResolver.GetGameObject(type);
    protected override SceneObject? GetFromGameObject(SceneObject it) => it;
}

public abstract class FsmTransformAction : FsmReferenceAction<Transform>
{
    protected override Transform? GetFromReferenceResolver(ReferenceResolver.Type type) => ReferenceResolver.GetTransform(type);
    protected override Transform? GetFromGameObject(SceneObject it) => it.Transform;
}
