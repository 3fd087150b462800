namespace Game;

public sealed partial class PlayerObjectDiveInControl
{
    /// <summary>Nearer in height than this, in metres, the way back is level; and it is unless it rises four times as far as it leads.</summary>
    const float LevelHeight = 0.1f, Steepness = 4;

    /// <summary>Black all around the head, in a thing that stands and in one that moves.</summary>
    public SceneObject _BlackBoxStatic = null!, _BlackBoxDynamic = null!;
    public SceneObject _Message = null!;

    /// <summary>The arrows that show the way back.</summary>
    public SceneObject _EntryIndicatorRoot = null!, _XZIndicator = null!, _UpIndicator = null!, _DownIndicator = null!;

    void ShowBlackBox(CollisionInfo thing)
    {
        SwitchBlackBox(!thing.IsDynamicObject, thing.IsDynamicObject);
        _Message.Transform.Pose = Transform.Pose;
        if (!thing.IsDynamicObject) PointBack(thing);
    }

    void HideBlackBox() => SwitchBlackBox(false, false);

    void SwitchBlackBox(bool isStatic, bool isDynamic)
    {
        _BlackBoxStatic.SetActive(isStatic);
        _BlackBoxDynamic.SetActive(isDynamic);
        _EntryIndicatorRoot.SetActive(isStatic);
        _Message.SetActive(isStatic);
        ValueStore.Global.Switch("ENABLE_DIRECTION_HINT", isStatic);
    }

    void PointBack(CollisionInfo thing)
    {
        var root = _EntryIndicatorRoot.Transform;
        root.Position = root.Position with { Y = Player.Instance.Transform.Position.Y };

        var way = thing.EntryPoint - Transform.Position;
        var (rise, level) = (way.Y, way.Flat());
        var isLevel = MathF.Abs(rise) < LevelHeight || level.Length() > DiveOutToleranceDist || MathF.Abs(rise) < Steepness * level.Length();
        if (isLevel) root.Rotation = Maths.LookRotation(level);
        else root.LocalRotation = Quaternion.Identity;
        _XZIndicator.SetActive(isLevel);
        _UpIndicator.SetActive(!isLevel && rise > 0);
        _DownIndicator.SetActive(!isLevel && rise < 0);
        ValueStore.Global.Set("_HintDirection", new Vector4(root.Forward, 0));
    }
}
