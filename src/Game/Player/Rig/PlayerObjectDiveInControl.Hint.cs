namespace Game;

public sealed partial class PlayerObjectDiveInControl
{
    // The arrow points up or down only if the entry point is at least this far above or below, and the slope this steep.
    const float MinVerticalHintMetres = 0.1f;
    const float MinVerticalHintSlope = 4;

    /// <summary>The blackout around the head inside a static and inside a dynamic object.</summary>
    public SceneObject _BlackBoxStatic = null!, _BlackBoxDynamic = null!;
    public SceneObject _Message = null!;

    /// <summary>The arrows that point back to the entry point.</summary>
    public SceneObject _EntryIndicatorRoot = null!, _XZIndicator = null!, _UpIndicator = null!, _DownIndicator = null!;

    void ShowBlackBox(CollisionInfo collision)
    {
        SwitchBlackBox(!collision.IsDynamicObject, collision.IsDynamicObject);
        _Message.Transform.Pose = Transform.Pose;
        if (!collision.IsDynamicObject) UpdateExitIndicator(collision);
    }

    void HideBlackBox() => SwitchBlackBox(false, false);

    void SwitchBlackBox(bool isStatic, bool isDynamic)
    {
        _BlackBoxStatic.SetActive(isStatic);
        // On a screen, what comes too near fades. Somebody right behind the player must not darken the view.
        _BlackBoxDynamic.SetActive(isDynamic && Player.Instance.MainCamera is not { FadeDistance: > 0 });
        _EntryIndicatorRoot.SetActive(isStatic);
        _Message.SetActive(isStatic);
        ValueStore.Global.SetKeyword("ENABLE_DIRECTION_HINT", isStatic);
    }

    void UpdateExitIndicator(CollisionInfo collision)
    {
        var root = _EntryIndicatorRoot.Transform;
        root.Position = root.Position with { Y = Player.Instance.Transform.Position.Y };

        var offset = collision.EntryPoint - Transform.Position;
        var rise = MathF.Abs(offset.Y);
        var horizontal = offset.Flat();
        var isLevel = rise < MinVerticalHintMetres || horizontal.Length() > DiveOutToleranceDist
            || rise < MinVerticalHintSlope * horizontal.Length();
        if (isLevel) root.Rotation = Maths.LookRotation(horizontal);
        else root.LocalRotation = Quaternion.Identity;
        _XZIndicator.SetActive(isLevel);
        _UpIndicator.SetActive(!isLevel && offset.Y > 0);
        _DownIndicator.SetActive(!isLevel && offset.Y < 0);
        ValueStore.Global.Set("_HintDirection", new Vector4(root.Forward, 0));
    }
}
