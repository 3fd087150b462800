namespace Game;

/// <summary>An object whose animator sits elsewhere, usually on its model.</summary>
public interface IAnimatorProxy
{
    Animator? GetAnimator();
}

/// <summary>An object that hands out its bones and locators by name.</summary>
public interface ITransformProxy
{
    Transform? GetTransform(string name);
}

/// <summary>Writes scene objects into the reference tables of directors when it wakes.</summary>
public sealed class BindObjectToTimelines : Component
{
    public enum BindType { None, Animator, Transform }

    public sealed class BindOrder
    {
        /// <summary>The name in the reference table.</summary>
        public string Name = "";
        public SceneObject? Object;
        public BindType Type;

        /// <summary>The bone name, for <see cref="BindType.Transform"/>.</summary>
        public string Param = "";
        public string Comment = "";
    }

    public sealed class BindTarget
    {
        public Director?[] TargetDirectors = [];
    }

    public BindOrder[] _BindOrderList = [];

    /// <summary>Binds to every director on this object and below, instead of those in <see cref="_BindTarget"/>.</summary>
    public bool _BindToAllChildren = true;
    public BindTarget _BindTarget = new();

    protected override void Wake()
    {
        Director?[] directors = _BindToAllChildren ? [.. Object.GetAll<Director>()] : _BindTarget.TargetDirectors;
        foreach (var order in _BindOrderList)
        {
            var value = order.Object.Alive() is not { } source ? null : order.Type switch
            {
                BindType.Transform => FindBone(source, order.Param) ?? source,
                BindType.Animator when source.Get<Animator>() == null => FindAnimator(source) ?? source,
                _ => source,
            };
            foreach (var director in directors) director.Alive()?.SetReference(order.Name, value);
        }
    }

    static SceneObject? FindBone(SceneObject source, string boneName)
    {
        var proxy = source.Get<ITransformProxy>();
        var bone = proxy?.GetTransform(boneName);
        if (proxy == null) Log.Warning($"{source.Name}はITransformProxyを持っていません");
        else if (bone == null) Log.Warning($"{source.Name}はITransformProxyですが、{boneName}のTransformが見つかりませんでした");
        return bone?.Object;
    }

    static SceneObject? FindAnimator(SceneObject source)
    {
        var proxy = source.Get<IAnimatorProxy>();
        var animator = proxy?.GetAnimator();
        if (proxy == null) Log.Warning($"{source.Name}はIAnimatorProxyを持っていません");
        else if (animator == null) Log.Warning($"{source.Name}はIAnimatorProxyですが、Animatorを持っていません");
        return animator?.Object;
    }
}
