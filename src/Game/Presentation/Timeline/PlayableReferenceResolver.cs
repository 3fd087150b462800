namespace Game;

/// <summary>
/// How a clip finds an object: a well-known one (by default the partner), a named entry of the director's reference table, or a direct
/// reference. <c>_Resolver = { Target = animator }</c> and <c>_Resolver = { ReferenceName = "Boss" }</c> also set the mode.
/// </summary>
public class PlayableReferenceResolver<T>(PlayableReferenceResolver<T>.Type resolveType = default) where T : class
{
    public enum Type { ReferenceResolver, GraphResolver, Object }

    public Type _ResolveType = resolveType;
    public ReferenceResolver.Type _ReferenceResolverType = ReferenceResolver.Type.Partner;
    public string _GraphResolverName = "";
    public Exposed<T> _Object;

    public Type ResolveType => _ResolveType;

    public Exposed<T> Target
    {
        set
        {
            _ResolveType = Type.Object;
            _Object = value;
        }
    }

    public string ReferenceName
    {
        set
        {
            _ResolveType = Type.GraphResolver;
            _GraphResolverName = value;
        }
    }

    public T? GetReference(Director director)
    {
        switch (_ResolveType)
        {
            case Type.Object: return _Object.Resolve(director);
            case Type.GraphResolver: return FromReferenceTable(director);
            case Type.ReferenceResolver: return GetFromReferenceResolver(_ReferenceResolverType);
            default:
                Log.Error($"Resolve Type({_ResolveType})が不正です");
                return null;
        }
    }

    public virtual T? GetFromReferenceResolver(ReferenceResolver.Type type) => null;

    T? FromReferenceTable(Director director)
    {
        if (director.GetReference(_GraphResolverName) is not { } entry)
        {
            // An entry whose object has been destroyed is no authoring mistake.
            if (!director.HasReference(_GraphResolverName)) Log.Error($"{_GraphResolverName}では参照が見つかりませんでした");
            return null;
        }
        var holder = entry as SceneObject ?? (entry as Transform)?.Object;
        if ((entry as T ?? holder?.Transform as T ?? holder?.Get<T>()) is { } found) return found;

        var entryName = (holder ?? (entry as Component)?.Object)?.Name;
        Log.Error($"{director.Sequence?.Name}に渡されたオブジェクト({entryName})から{typeof(T).Name}が取得できません");
        return null;
    }
}

public sealed class PlayableSceneObjectResolver : PlayableReferenceResolver<SceneObject>
{
    public override SceneObject? GetFromReferenceResolver(ReferenceResolver.Type type) => ReferenceResolver.GetGameObject(type);
}

public sealed class PlayableAnimatorResolver : PlayableReferenceResolver<Animator>
{
    public override Animator? GetFromReferenceResolver(ReferenceResolver.Type type) => ReferenceResolver.GetAnimator(type);
}

public sealed class PlayableTransformResolver(PlayableReferenceResolver<Transform>.Type resolveType = default)
    : PlayableReferenceResolver<Transform>(resolveType)
{
    public override Transform? GetFromReferenceResolver(ReferenceResolver.Type type) => ReferenceResolver.GetTransform(type);
}

public sealed class PlayableLookTransformResolver : PlayableReferenceResolver<Transform>
{
    public override Transform? GetFromReferenceResolver(ReferenceResolver.Type type) => ReferenceResolver.GetLookTransform(type);
}

public sealed class PlayableIKManagerResolver : PlayableReferenceResolver<IKManager>
{
    public override IKManager? GetFromReferenceResolver(ReferenceResolver.Type type) => ReferenceResolver.GetIKManager(type);
}

public sealed class PlayableLookAtSystemResolver : PlayableReferenceResolver<LookAtSystem>
{
    public override LookAtSystem? GetFromReferenceResolver(ReferenceResolver.Type type) => ReferenceResolver.GetLookAtSystem(type);
}

public sealed class PlayablePortableObjectResolver : PlayableReferenceResolver<PortableObject>
{
    public override PortableObject? GetFromReferenceResolver(ReferenceResolver.Type type)
    {
        Log.Error("ReferenceResolverから取得できるPortableObjectはありません");
        return null;
    }
}

public sealed class PlayableVocalizationControllerResolver : PlayableReferenceResolver<VocalizationController>
{
    public override VocalizationController? GetFromReferenceResolver(ReferenceResolver.Type type) =>
        ReferenceResolver.GetVocalizationController(type);
}
