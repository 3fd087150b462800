namespace Game;

/// <summary>An object that the player's head can clip into. Its renderers are hidden while at least one requester asks for it.</summary>
public sealed class DiveInObject : Component
{
    /// <summary>A moving object: the head need not leave where it entered.</summary>
    public bool _IsDynamicObject;
    public Renderer?[] _RendererList = [];

    readonly HashSet<int> _requesters = [];
    DiveInObject? _other;

    public bool IsDynamicObject => _IsDynamicObject;

    /// <summary>
    /// Each requester that hides the renderers must show them again. Requests are forwarded if another object is referenced.
    /// </summary>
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

    /// <summary>Forwards all later show and hide requests to another object.</summary>
    public void SetOtherRendererListReference(DiveInObject? other) => _other = other;
}
