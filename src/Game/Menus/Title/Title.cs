namespace Game;

/// <summary>The title page: its entrance animation is long the first time in a run, and its credits open after an ending.</summary>
public sealed class Title : Component
{
    static readonly PerGame<bool> TitleChanged = new(() => false);

    public Animator _Animator = null!;
    public VRUIButton _CreditButton = null!;

    protected override void Start()
    {
        _Animator.SetBool("StartUp", !TitleChanged.Value);
        TitleChanged.Value = true;
        _CreditButton.SetInteractable(SaveDataManager.Instance.SystemData.IsUnlockedCostume(Const.CostumeType.BlackPriestess));
        Player.Instance.RequestRecenter();
        TrophyManager.Instance.SyncTrophyCountProgressWithRemote();
    }
}
