namespace Tests;

/// <summary>The bond between player and partner, who has been left farther and farther behind.</summary>
public sealed class BondTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();
    readonly int _music;

    public BondTests()
    {
        _game.Run(seconds: 2);
        _music = Loops;
        Player.Instance.PlayerPartnerBondEnabled = true;
    }

    public void Dispose() => _game.Dispose();

    bool IsSeen => _game.The<Game.Effect.PlayerEyeEffectManager>()._EyeEffectMeshRenderer!.Values.IsOn("LINK_EFFECT_ON");
    bool IsHeard => Loops > _music;
    static int Loops => SoundManager.Instance.GetLoopSoundHandles([]);

    void Leave(float metres, float seconds = 0.1f)
    {
        Partner.Instance.Transform.Position = Player.Instance.Transform.Position + Vector3.UnitZ * metres;
        _game.Run(seconds);
    }

    [Fact]
    public void Stretched_too_far_it_is_seen_and_heard_and_then_it_hurts()
    {
        Leave(34);
        Assert.False(IsSeen || IsHeard);
        Leave(38, seconds: 6);
        Assert.True(IsSeen && IsHeard && _game.Health.IsFullHealth);
        Leave(45, seconds: 5.1f);
        Assert.Equal(90, _game.Health.CurrentHitPoint);
        Leave(1);
        Assert.False(IsSeen || IsHeard);
    }

    [Fact]
    public void A_scene_that_switches_it_off_is_not_disturbed_by_it()
    {
        Leave(38);
        Player.Instance.PlayerPartnerBondEnabled = false;
        _game.Step(2);
        Assert.False(IsSeen || IsHeard);
    }
}
