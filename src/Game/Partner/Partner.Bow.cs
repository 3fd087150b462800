namespace Game;

// Her bow and arrows, as cut-scenes and state machines use them.
public sealed partial class Partner
{
    [Flags]
    public enum BowAndArrow { Bow = 1, Arrow = 2 }

    /// <summary>The bow and the quiver belong to her current model; the arrows pass from one model to the next.</summary>
    public PartnerBow? _PartnerBow;
    public PartnerArrowManager? _PartnerArrowManager;

    public PartnerBow? PartnerBow => _PartnerBow;
    public BowAndArrow ShowBowAndArrowState { get; private set; }
    public bool IsShowBowAndArrows => ShowBowAndArrowState == (BowAndArrow.Bow | BowAndArrow.Arrow);

    public void ShowBowAndArrow(BowAndArrow state)
    {
        if (_PartnerBow == null || _PartnerArrowManager == null) return;
        ShowBowAndArrowState = state;
        _PartnerBow.Object.SetActive(state.HasFlag(BowAndArrow.Bow));
        _PartnerArrowManager.ShowArrows(state.HasFlag(BowAndArrow.Arrow));
        Logger.Info?.Invoke($"弓を{Verb(BowAndArrow.Bow)}、矢を{Verb(BowAndArrow.Arrow)}");

        string Verb(BowAndArrow part) => state.HasFlag(part) ? "表示します" : "非表示にします";
    }

    /// <summary>Moves the bow into her hand or onto her back. Does nothing unless bow and arrows are shown.</summary>
    public void ChangeTakeBowOwner(bool isHand)
    {
        if (!IsShowBowAndArrows) return;
        if (isHand) _PartnerBow!.ChangeParent(CurrentModelBinding.TakeBowHandBone!);
        else _PartnerBow!.RevertDefaultParent();
    }

    /// <summary>Moves an arrow into her hand or back into the quiver. Does nothing unless bow and arrows are shown.</summary>
    public void ChangeTakeArrowOwner(bool isHand)
    {
        if (!IsShowBowAndArrows) return;
        if (isHand) _PartnerArrowManager!.TakeArrow(CurrentModelBinding.TakeWeaponBoneRight!);
        else _PartnerArrowManager!.ReturnArrow();
    }

    public void RequestShootArrow(Transform? target, float power) => _PartnerArrowManager?.RequestShootArrow(target, power);

    public void ResetBowAndArrows()
    {
        _PartnerBow?.ResetBow();
        _PartnerArrowManager?.ResetArrows();
    }

    void BindBow(PartnerModelBinding model)
    {
        _PartnerBow = model.PartnerBow;
        _PartnerArrowManager?.InitializeArrows(model.PartnerQuiver);
    }
}
