namespace Game;

/// <summary>Sends one event for the enhanced Bird and another for the normal one.</summary>
public sealed class BossBirdCheckEnhancedVersion : BossCanQuery<BossBird>
{
    protected override bool Test() => Boss._UseEnhancedVersion;
}
