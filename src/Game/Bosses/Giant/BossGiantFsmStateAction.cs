namespace Game;

/// <summary>Base of the Giant's attacks and reactions.</summary>
public abstract class BossGiantFsmStateAction : BossAction<BossGiant>
{
    protected BossGiant Giant => Boss;
}
