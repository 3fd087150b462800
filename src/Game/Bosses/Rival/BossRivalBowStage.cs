namespace Game;

/// <summary>
/// A stand from which the partner shoots. The Rival seals it with swords, which spirits can knock off until it is full, and strikes it
/// with thunder, which breaks it once she has shot from it.
/// </summary>
public sealed class BossRivalBowStage : Component
{
    /// <summary>A point for one sword, which is free while it holds none.</summary>
    public sealed class SwordLocator(Transform locator)
    {
        public Transform Locator { get; } = locator;
        public BossTigerSword? Sword { get; set; }
    }

    const float ThunderNoticeSeconds = 2, ThunderBlankSeconds = 1;

    public BossRival.BowStageType BowStageType;
    public Spirit.SpiritType _SwordWeakSpiritType;
    public Transform[] _SwordPoints = [];
    public Transform _ThunderPoint = null!;
    public SceneObject _NormalModelRoot = null!, _BrokenModelRoot = null!;

    /// <summary>Set by the stage's state machine when she has shot from it.</summary>
    public bool IsInvoked { get; set; }
    public bool IsBroken { get; private set; }
    public SwordLocator[] SwordLocators { get; private set; } = [];
    public int SwordCount { get; private set; }
    public bool IsFull => GetFreeSwordLocatorIndex() < 0;

    /// <summary>Returns -1 if the stage is full.</summary>
    public int GetFreeSwordLocatorIndex() => Array.FindIndex(SwordLocators, static locator => locator.Sword == null);
    public Transform GetSwordLocatorTransform(int index) => SwordLocators[index].Locator;

    public void SetSwordToSwordLocator(int index, BossTigerSword sword, bool breakable)
    {
        SwordLocators[index].Sword = sword;
        SwordCount++;
        if (!breakable) return;

        if (SwordCount < SwordLocators.Length) MakeBreakable(sword);
        else
            foreach (var locator in SwordLocators) MakeUnbreakable(locator.Sword);
    }

    public void HideAllSwords(bool immediately)
    {
        foreach (var locator in SwordLocators)
        {
            locator.Sword?.Hide(immediately);
            locator.Sword = null;
        }
        SwordCount = 0;
    }

    public void StartThunder(BossTigerThunder thunder, int damage)
    {
        // Stages share thunders. Subscribe after the start, which ends a running strike and so unsubscribes its stage.
        thunder.StartThunder(tiger: null, _ThunderPoint, Vector3.Zero, ThunderNoticeSeconds, ThunderBlankSeconds, damage, swordFence: null);
        thunder.EndThunderEvent += OnEndThunder;
        if (IsInvoked) thunder.ImpactThunderEvent += OnImpactThunder;
    }

    public void ChangeModel(bool isBroken)
    {
        _NormalModelRoot.SetActive(!isBroken);
        _BrokenModelRoot.SetActive(isBroken);
    }

    protected override void Wake()
    {
        SwordLocators = Array.ConvertAll(_SwordPoints, point => new SwordLocator(point));
        ChangeModel(isBroken: false);
    }

    void MakeBreakable(BossTigerSword sword)
    {
        sword.SetSpiritColor(_SwordWeakSpiritType);
        sword.SetSpiritColliderEnabled(true, _SwordWeakSpiritType);
        sword.BeginHideListener += OnBeginHideSword;
    }

    void MakeUnbreakable(BossTigerSword? sword)
    {
        if (sword == null) return;
        sword.RevertSpiritColor();
        sword.SetSpiritColliderEnabled(false, _SwordWeakSpiritType);
        sword.BeginHideListener -= OnBeginHideSword;
    }

    void OnBeginHideSword(BossTigerSword sword)
    {
        sword.BeginHideListener -= OnBeginHideSword;
        if (Array.Find(SwordLocators, locator => locator.Sword == sword) is not { } held) return;
        held.Sword = null;
        SwordCount--;
    }

    void OnImpactThunder(BossTigerThunder thunder)
    {
        thunder.ImpactThunderEvent -= OnImpactThunder;
        ChangeModel(isBroken: true);
        IsBroken = true;
    }

    void OnEndThunder(BossTigerThunder thunder)
    {
        thunder.ImpactThunderEvent -= OnImpactThunder;
        thunder.EndThunderEvent -= OnEndThunder;
        HideAllSwords(immediately: false);
    }
}
