namespace Game;

/// <summary>The Rival's flying swords, which deal his sword damage.</summary>
public sealed class BossRivalSwordList : BossSwordListBase
{
    public BossRival _Rival = null!;

    protected override void Wake() => SetSwordDamage(_Rival.SwordDamage);
}
