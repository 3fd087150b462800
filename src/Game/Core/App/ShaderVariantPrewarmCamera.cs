namespace Game;

/// <summary>Renders the map twice behind the black screen, so that shaders and meshes cause no first-use hitch in play.</summary>
public sealed class ShaderVariantPrewarmCamera : Component
{
    /// <summary>Far enough for every object to cast a shadow.</summary>
    const float PrewarmShadowDistance = 1e8f;

    public Camera _Camera = null!;

    float _shadowDistance;
    bool _hasPrepared;
    Action? _onFinish;

    public void PrewarmShaderVariants(Action onFinish)
    {
        _shadowDistance = RenderSettings.Current.ShadowDistance;
        RenderSettings.Current.ShadowDistance = PrewarmShadowDistance;
        _hasPrepared = false;
        _onFinish = onFinish;
        Object.SetActive(true);
    }

    protected override void OnEnable() => _Camera.AfterRender += AfterRender;
    protected override void OnDisable() => _Camera.AfterRender -= AfterRender;

    void AfterRender()
    {
        if (_onFinish == null) return;
        if (!_hasPrepared)
        {
            _hasPrepared = true;
            return;
        }
        RenderSettings.Current.ShadowDistance = _shadowDistance;
        var onFinish = _onFinish;
        _onFinish = null;
        Object.SetActive(false);
        onFinish();
    }
}
