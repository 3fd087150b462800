namespace Game;

/// <summary>Overrides a float shader property on one renderer, for all its materials or for one.</summary>
public sealed class AdvancedSetMaterialFloat : RepeatingAction
{
    public OwnerOr TargetObject;
    public Var<int> MaterialIndex;
    public bool PerRenderer;
    public string PropertyName = "";
    public Var<float> FloatValue;

    protected override void Run()
    {
        if (TargetObject.Of(this)?.Get<Renderer>() is not { } renderer || FloatValue.IsNone || PropertyName == "")
            FsmActionUtils.LogError(this, "Renderer、FloatValue、もしくはプロパティ名が設定されていません");
        else (PerRenderer ? renderer.Values : renderer.SlotValues(MaterialIndex.Value)).Set(PropertyName, FloatValue.Value);
    }
}

/// <summary>Overrides a colour shader property on one material of a renderer.</summary>
public sealed class AdvancedSetMaterialColor : RepeatingAction
{
    public OwnerOr TargetObject;
    public Var<int> MaterialIndex;
    public string PropertyName = "_Color";
    public Var<Color> ColorValue = Color.Black;

    protected override void Run()
    {
        if (TargetObject.Of(this)?.Get<Renderer>() is not { } renderer || ColorValue.IsNone)
            FsmActionUtils.LogError(this, "Renderer、もしくはColorValueが設定されていません");
        else renderer.SlotValues(MaterialIndex.Value).Set(PropertyName, ColorValue.Value);
    }
}
