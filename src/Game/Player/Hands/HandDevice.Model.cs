/*
 * Swaps the visible device model to suit the controller type and drives its animator from the
 * input. UpdateHandDeviceModel starts the ChooseModel coroutine, which waits for VR, maps the type
 * to an id and hands the first matching entry with a usable device to ShowModel. ShowModel makes
 * it the current _Model, which AnimateModel reads.
 */
using static Game.VRManager;

namespace Game;

public sealed partial class HandDevice
{
    /// <summary>The device model for one controller type.</summary>
    public sealed record HandDeviceModelInfo(string Id, HandDeviceModelBase? Device);

    public const string ModelIdDefault = "Default", ModelIdVive = "Vive", ModelIdMove = "Move";

    static readonly NameHash
        TriggerHash = "HandTrigger", ButtonNearHash = "HandButtonNear", ButtonFarHash = "HandButtonFar",
        HandlePositionXHash = "HandHandlePositionX", HandlePositionYHash = "HandHandlePositionY";

    public HandDeviceModelInfo[] _HandDeviceModels = [];

    Routine? _modelUpdate;

    /// <summary>Shows the model for the controller type once VR is initialised.</summary>
    public void UpdateHandDeviceModel()
    {
        // Ends a search that may still be waiting for VR, so that two coroutines can't both choose
        // a model.
        _modelUpdate?.Stop();
        _modelUpdate = Run(ChooseModel());
    }

    IEnumerator<Wait> ChooseModel()
    {
        while (!VRManager.IsExists || !VRManager.Instance.IsInitialized) yield return Wait.Frame;

        var id = VRInput.ControllerType switch
        {
            ControllerType.Vive => ModelIdVive,
            ControllerType.Move => ModelIdMove,
            _ => ModelIdDefault,
        };
        foreach (var info in _HandDeviceModels)
        {
            if (info.Id != id) continue;
            if (info.Device.Alive() is { } model)
            {
                ShowModel(model, id);
                yield break;
            }
            // The loop goes on, so a later entry with the same id can still supply the model.
            Log.Warning("指定したIDのDevice参照がありません。設定をスキップします。");
        }
        Log.Warning("HandDeviceModelの変更ができませんでした。指定したIDが存在しないかDeviceの参照に失敗しています。");
    }

    void ShowModel(HandDeviceModelBase model, string id)
    {
        if (model == _Model) return;
        // Looked up before _Model changes, because the new root takes over the old one's slot.
        // Without a match the array stays as it is.
        var slot = Array.IndexOf(_RenderableCollectionRoots, _Model?._RenderableCollectionRoot);
        if (slot >= 0) _RenderableCollectionRoots[slot] = model._RenderableCollectionRoot;
        _Model?.Object.SetActive(false);
        _Model = model;
        model.Object.SetActive(true);
        SetVisible(IsVisible);
        Log.Info($"HandDeviceModelを更新しました。ID = {id}");
    }

    /// <summary>Mirrors trigger, buttons and stick on the model while the device is held.</summary>
    void AnimateModel(Vector2 stick)
    {
        if (_Model?._Animator is not { } animator) return;
        var isHeld = IsHoldingDevice;
        // A device that isn't held gets a centred stick and released buttons instead of keeping
        // its last pose.
        if (!isHeld) stick = Vector2.Zero;
        animator.SetBool(TriggerHash, isHeld && VRInput.GetTrigger(_AttachHand));
        animator.SetBool(ButtonNearHash, isHeld && VRInput.GetButtonOne(_AttachHand));
        animator.SetBool(ButtonFarHash, isHeld && VRInput.GetButtonTwo(_AttachHand));
        // X is mirrored for the right hand: 0.5 becomes -0.5 there and stays 0.5 on the left.
        animator.SetFloat(HandlePositionXHash, _AttachHand == Const.LeftOrRight.Right ? -stick.X : stick.X);
        animator.SetFloat(HandlePositionYHash, stick.Y);
    }
}
