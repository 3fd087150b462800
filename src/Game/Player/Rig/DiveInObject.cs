namespace Game;

/// <summary>Something that the player's head may come into. Its renderers hide for as long as anybody asks for it.</summary>
public sealed class DiveInObject : Component
{
    /// <summary>It moves, so the head need not come out where it came in.</summary>
    public bool _IsDynamicObject;
    public Renderer?[] _RendererList = [];

    readonly HashSet<int> _requesters = [];
    DiveInObject? _other;

    public bool IsDynamicObject => _IsDynamicObject;

    /// <summary>Who hides them must show them again. Another object may have taken over that business.</summary>
    public void SetRenderersEnabled(bool enable, int? originalId = null)
    {
        var id = originalId ?? Object.Id;
        if (_other.Alive() is { } other)
        {
            other.SetRenderersEnabled(enable, id);
            return;
        }
        if (_RendererList.Length == 0) return;

        var wasHidden = _requesters.Count > 0;
        if (enable) _requesters.Remove(id);
        else _requesters.Add(id);
        if (_requesters.Count > 0 == wasHidden) return;

        foreach (var renderer in _RendererList)
            if (renderer != null) renderer.ForcedOff = !enable;
    }

    public void SetRendererList(Renderer?[] list, bool reset)
    {
        if (reset) SetRenderersEnabled(true);
        _RendererList = list;
    }

    /// <summary>From now on that object does what this one is asked for.</summary>
    public void SetOtherRendererListReference(DiveInObject? other) => _other = other;
}
