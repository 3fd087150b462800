namespace Game;

public static class FsmReferenceAction
{
    public enum Type { ReferenceResolver, FsmOwnerOrTarget }
}

/// <summary>An action that works on something well known or on an object chosen in the graph.</summary>
public abstract class FsmReferenceAction<T> : FsmAction where T : class
{
    public FsmReferenceAction.Type _ResolveType;
    public ReferenceResolver.Type _ReferenceResolverType;
    public OwnerOr _FsmOwnerOrTarget;

    protected abstract T? GetFromReferenceResolver(ReferenceResolver.Type type);
    protected abstract T? GetFromGameObject(SceneObject it);

    protected T? GetReference()
    {
        if (_ResolveType == FsmReferenceAction.Type.ReferenceResolver) return GetFromReferenceResolver(_ReferenceResolverType);

        var it = _FsmOwnerOrTarget.Of(this);
        var found = it == null ? null : GetFromGameObject(it);
        if (it == null) Tell("セットされた対象がありません");
        else if (found == null) Tell($"セットされた対象に指定の{typeof(T).Name}がセットされていません");
        return found;
    }

    void Tell(string mistake) => Log.Error($"<{Owner.Name} - {StateName}>：{mistake}");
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
