namespace Game.Effect;

/// <summary>Publishes the time since the map was loaded, at four speeds.</summary>
public sealed class ShaderGlobalPropertyManager : Component
{
    protected override void Step() => ValueStore.Global.Set("_MapTime", new Vector4(1 / 20f, 1, 2, 3) * GameManager.TimeSinceMapLoad);
}

/// <summary>Publishes a colour as a global shader value in every frame.</summary>
public sealed class SetGlobalColor : Component
{
    public string _Keyword = "";

    /// <summary>Selects <see cref="_ColorHDR"/> instead of <see cref="_Color"/>.</summary>
    public bool _HDR;
    public Color _Color = Color.Clear, _ColorHDR = Color.Clear;
    public bool _ClearColorOnDisable;

    protected override void LateStep() => Write(_HDR ? _ColorHDR : _Color);

    protected override void OnDisable()
    {
        if (_ClearColorOnDisable) Write(Color.Clear);
    }

    void Write(Color color)
    {
        if (_Keyword != "") ValueStore.Global.Set(_Keyword, color);
    }
}

/// <summary>Publishes a float as a global shader value in every frame.</summary>
public sealed class SetGlobalShaderProperty : Component
{
    public string _PropertyName = "";
    public float _FloatProperty;
    public bool _SetBackPropertyOnDisable = true;
    public float _SetBackFloatProperty;

    protected override void LateStep() => Write(_FloatProperty);
    protected override void OnDestroy() => OnDisable();

    protected override void OnDisable()
    {
        if (_SetBackPropertyOnDisable) Write(_SetBackFloatProperty);
    }

    void Write(float value)
    {
        if (_PropertyName != "") ValueStore.Global.Set(_PropertyName, value);
    }
}

/// <summary>Passes a position to all shaders or to one renderer in every frame.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class SetPositionToShaderProperty : Component
{
    public bool _GlobalProperty;

    /// <summary>Defaults to this object.</summary>
    public Transform? _ReferenceTransform;
    public Renderer? _TargetRenderer;
    public string _ShaderPropertyName = "";

    protected override void LateStep()
    {
        if (_ShaderPropertyName == "") return;
        var values = _GlobalProperty ? ValueStore.Global : _TargetRenderer.Alive()?.Values;
        values?.Set(_ShaderPropertyName, new Vector4((_ReferenceTransform.Alive() ?? Transform).Position, 0));
    }
}
