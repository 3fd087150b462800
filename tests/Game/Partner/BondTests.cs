namespace Tests;

/// <summary>The bond between player and partner at increasing distances.</summary>
public sealed class BondTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();
    readonly int _baselineLoops;

    public BondTests()
    {
        _game.Run(seconds: 2);
        _baselineLoops = Loops;
        Player.Instance.PlayerPartnerBondEnabled = true;
        // There is no ground where the tests put her.
        Partner.Instance.Rigidbody.IsKinematic = true;
    }

    public void Dispose() => _game.Dispose();

    bool IsSeen => _game.The<Game.Effect.PlayerEyeEffectManager>()._EyeEffectMeshRenderer!.Values.IsKeywordOn("LINK_EFFECT_ON");
    bool IsHeard => Loops > _baselineLoops;
    static int Loops => SoundManager.Instance.GetLoopSoundHandles([]);

    void PlacePartner(float metres, float seconds = 0.1f)
    {
        Partner.Instance.Transform.Position = Player.Instance.Transform.Position + Vector3.UnitZ * metres;
        _game.Run(seconds);
    }

    [Fact]
    public void A_stretched_bond_warns_and_then_deals_damage()
    {
        PlacePartner(34);
        Assert.False(IsSeen || IsHeard);
        PlacePartner(38, seconds: 6);
        Assert.True(IsSeen && IsHeard && _game.Health.IsFullHealth);
        PlacePartner(45, seconds: 5.1f);
        Assert.Equal(90, _game.Health.CurrentHitPoint);
        PlacePartner(1);
        Assert.False(IsSeen || IsHeard);
    }

    [Fact]
    public void Disabling_the_bond_stops_its_effect_and_sound()
    {
        PlacePartner(38);
        Player.Instance.PlayerPartnerBondEnabled = false;
        _game.Step(2);
        Assert.False(IsSeen || IsHeard);
    }

    [Fact]
    public void Fading_out_a_warning_that_is_already_over_stays_silent()
    {
        var bond = _game.The<PlayerPartnerBond>();
        PlacePartner(1);
        bond.StartEventMode(intensity: 1, duration: 0.5f, fadeInTime: 0, fadeOutTime: 0, onFinish: null, startIntensity: 0);
        Assert.True(IsHeard);
        _game.Run(seconds: 1);
        bond.EndEventMode(fadeOutTime: 1);
        Assert.False(IsHeard);
    }
}
