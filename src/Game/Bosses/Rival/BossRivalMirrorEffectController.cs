namespace Game.Effect;

/// <summary>Shows up to three arrow marks on the Rival's sphere, and passes them to its shader as global values.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class BossRivalMirrorEffectController : Component
{
    static readonly int[] PositionIds = Ids("_ArrowPosition"), DataIds = Ids("_ArrowData");

    /// <summary>Inactive until their arrow hits.</summary>
    public SceneObject? _ArrowEffectObject0, _ArrowEffectObject1, _ArrowEffectObject2;

    /// <summary>A mark's animation scales its anchor: x is the mark's radius, y its strength.</summary>
    public Transform? _RefAnchor0, _RefAnchor1, _RefAnchor2;

    int _currentObject;

    public void SetArrow(Vector3 position, Vector3 normal)
    {
        var index = _currentObject++;
        if (Mark(index).Effect is not { } effect) return;
        effect.Transform.SetPose(position, Maths.LookRotation(normal));
        effect.SetActive(true);
        ValueStore.Global.Set(PositionIds[index], new Vector4(position, 0));
    }

    protected override void Wake()
    {
        foreach (var id in PositionIds.Concat(DataIds)) ValueStore.Global.Set(id, Vector4.Zero);
    }

    protected override void LateStep()
    {
        for (var i = 0; i < DataIds.Length; i++)
            if (Mark(i) is ({ Active: true }, { LocalScale: var scale }))
                ValueStore.Global.Set(DataIds[i], new Vector4(scale.X * scale.X, scale.Y, 0, 0));
    }

    static int[] Ids(string prefix) => [.. Enumerable.Range(0, 3).Select(i => ShaderValue.Id($"{prefix}{i}"))];

    (SceneObject? Effect, Transform? Anchor) Mark(int index) => index switch
    {
        0 => (_ArrowEffectObject0, _RefAnchor0),
        1 => (_ArrowEffectObject1, _RefAnchor1),
        2 => (_ArrowEffectObject2, _RefAnchor2),
        _ => default,
    };
}
