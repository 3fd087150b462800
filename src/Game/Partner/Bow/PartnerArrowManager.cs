namespace Game;

/// <summary>The quiver of a costume.</summary>
public sealed class PartnerQuiver : Component
{
    /// <summary>One anchor for each arrow.</summary>
    public Transform[] _Arrows = [];
}

/// <summary>Hands out the partner's arrows in order. A shot arrow is gone until <see cref="ResetArrows"/>.</summary>
public sealed class PartnerArrowManager : Component
{
    public PartnerArrow[] _PartnerArrows = [];

    public PartnerArrow? ArrowInHand { get; private set; }

    /// <summary>Includes the arrow in her hand; -1 before the first reset.</summary>
    public int RemainingArrowsCount { get; private set; } = -1;

    /// <summary>The index of the next arrow to be shot, or -1 if none is left.</summary>
    public int CurrentTakeArrowIndex => RemainingArrowsCount > 0 ? _PartnerArrows.Length - RemainingArrowsCount : -1;

    public void InitializeArrows(PartnerQuiver? quiver)
    {
        if (quiver is not { _Arrows.Length: > 0 }) return;
        foreach (var (arrow, anchor) in _PartnerArrows.Zip(quiver._Arrows)) arrow.SetDefaultParent(anchor);
        ResetArrows();
    }

    public void ResetArrows()
    {
        foreach (var arrow in _PartnerArrows) arrow.Reset();
        RemainingArrowsCount = _PartnerArrows.Length;
        ArrowInHand = null;
    }

    public void ShowArrows(bool isShow)
    {
        foreach (var arrow in _PartnerArrows) arrow.ShowArrow(isShow);
    }

    public bool TakeArrow(Transform handBone)
    {
        if (RemainingArrowsCount <= 0) return Refuse("矢の残り本数がありません。意図せず呼ばれている可能性があります。");
        if (ArrowInHand != null) return Refuse("既に矢を手に持っています。");
        ArrowInHand = _PartnerArrows[CurrentTakeArrowIndex];
        ArrowInHand.Attach(handBone, isOverride: true);
        return true;
    }

    public bool ReturnArrow()
    {
        if (ArrowInHand == null) return Refuse("手に矢をもっていません。");
        ArrowInHand.ReturnDefaultParent();
        ArrowInHand = null;
        return true;
    }

    public bool RequestShootArrow(Transform? target, float power)
    {
        if (ArrowInHand == null) return Refuse("手に矢をもっていません。放つ動作が実行出来ませんでした。");
        ArrowInHand.Shoot(target, power);
        ArrowInHand = null;
        RemainingArrowsCount--;
        return true;
    }

    static bool Refuse(string warning)
    {
        Log.Warning(warning);
        return false;
    }
}
