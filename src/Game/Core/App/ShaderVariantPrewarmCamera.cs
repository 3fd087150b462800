namespace Game;

/// <summary>Renders the map twice out of sight, so that shaders and meshes cause no first-use hitch in play.</summary>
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
        _hasPrepared = false;
        _onFinish = onFinish;
        Object.SetActive(true);
    }

    protected override void OnEnable()
    {
        _Camera.BeforeCull += BeforeCull;
        _Camera.AfterRender += AfterRender;
    }

    protected override void OnDisable()
    {
        _Camera.BeforeCull -= BeforeCull;
        _Camera.AfterRender -= AfterRender;
    }

    void BeforeCull()
    {
        _shadowDistance = RenderSettings.Current.ShadowDistance;
        RenderSettings.Current.ShadowDistance = PrewarmShadowDistance;
    }

    void AfterRender()
    {
        // The player's own view may be rendered in between.
        RenderSettings.Current.ShadowDistance = _shadowDistance;
        if (!_hasPrepared)
        {
            _hasPrepared = true;
            return;
        }
        Object.SetActive(false);
        _onFinish?.Invoke();
        _onFinish = null;
    }
}
