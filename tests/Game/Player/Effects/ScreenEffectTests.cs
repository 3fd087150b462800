using Game.Effect;

namespace Tests;

/// <summary>The full-screen effects, checked in rendered frames.</summary>
public sealed class ScreenEffectTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public void Dispose() => _game.Dispose();

    static readonly Dictionary<string, Action<Player>> Effects = new()
    {
        ["a heavy hit"] = p => p.EyeEffect.TriggerDamageLv(4),
        ["hardly any health"] = p => p.EyeEffect.SetPlayerHP(0.05f),
        ["a bond at its end"] = p => p.EyeEffect.SetLinkEffect(1),
        ["quick turning"] = p => p.EyeEffect.SetMoveEyeCover(0.8f),
    };

    public static TheoryData<string> EffectNames => [.. Effects.Keys];

    [Theory, MemberData(nameof(EffectNames))]
    public void An_effect_covers_the_border_and_leaves_the_centre_clear(string effect)
    {
        var before = _game.Look(160, 90);
        Effects[effect](Player.Instance);
        var after = _game.Step(2).Look(160, 90);
        Assert.InRange(MeanDifference(before, after, column: 10), 0.08f, 1);
        Assert.InRange(MeanDifference(before, after, column: 80), 0, 0.2f);

        // Nothing flickers.
        for (var frame = 0; frame < 6; frame++)
            Assert.InRange(MeanDifference(after, after = _game.Step().Look(160, 90), column: 10), 0, 0.05f);
    }

    [Fact]
    public void Fades_hide_everything()
    {
        Player.Instance.LinkFade(fadeIn: false, Player.LinkEffectType.Special, autoOff: true, null);
        Assert.InRange(Brightest(_game.Run(seconds: 1.9f).Look(160, 90)), 0, 0.1f);
        Player.Instance.EyeEffect.SetBlackOutFade(1);
        Assert.Equal(0, Brightest(_game.Run(seconds: 0.5f).Look(160, 90)));
    }

    [Fact]
    public void Walking_through_the_partner_does_not_black_out_the_view()
    {
        _game.GoTo("Ch1_Map1").Run(seconds: 1);
        Partner.Instance.SetTurnToPlayerEnabled(false);
        Partner.Instance.SetEnableObstacle(false);
        var partner = Partner.Instance.Transform.Position;
        var ahead = Player.Instance.Transform.Forward;
        Player.Instance.WarpTo(partner - ahead, Player.Instance.Transform.Rotation);
        _game.LeftHand.Push(0, 1);
        _game.RunUntil(() => Player.Instance.DiveInControl.IsInsideObject, seconds: 1);
        var before = _game.Look(160, 90);
        while (Player.Instance.DiveInControl.IsInsideObject)
            Assert.InRange(MeanDifference(before, _game.Step().Look(160, 90), column: 80), 0, 0.2f);
    }

    [Fact]
    public void Nothing_shakes_the_view()
    {
        _game.GoTo("Ch1_Map1").Run(seconds: 1);
        var eyes = Player.Instance.FaceTransform!.Pose;
        Player.Instance.EyeEffect.SetLinkEffect(1);
        for (var frame = 0; frame < 200; frame++)
        {
            if (frame % 50 == 0) Player.Instance.DamagePlayer(frame == 150 ? 100 : 20, HealthSystem.DamageSource.Boss);
            _game.Step();
            Assert.Equal(eyes, Player.Instance.FaceTransform.Pose);
        }
        Assert.False(_game.Health.IsAlive());
    }

    [Fact]
    public void Pushing_against_the_side_of_a_bridge_does_not_jitter()
    {
        _game.GoTo("Test_Gimmicks");
        _game.LeftHand.Push(0, 1);
        for (var yaw = 0; yaw < 360; yaw += 30)
        {
            Player.Instance.WarpTo(new Vector3(8.75f, 0.45f, -24.2f), Maths.Euler(0, yaw, 0));
            var position = Player.Instance.Transform.Position;
            var lastMove = Vector3.Zero;
            for (var frame = 0; frame < 60; frame++)
            {
                _game.Step();
                var move = (Player.Instance.Transform.Position - position).Flat();
                Assert.True(Vector3.Dot(lastMove, move) >= 0, $"{yaw}: {lastMove} {move}");
                position = Player.Instance.Transform.Position;
                lastMove = move;
            }
        }
    }

    /// <summary>
    /// The mean colour difference of two images in a strip 20 pixels wide around a column, over the middle half of the height.
    /// </summary>
    static float MeanDifference(Image before, Image after, int column) =>
        Pixels(column - 10, 20, 22, 45).Average(p => Vector3.Distance(Rgb(before, p), Rgb(after, p)));

    static float Brightest(Image it) => Pixels(0, it.Width, 0, it.Height).Max(p => Rgb(it, p).Length());

    static IEnumerable<(int X, int Y)> Pixels(int x, int width, int y, int height) =>
        Enumerable.Range(0, width * height).Select(i => (x + i % width, y + i / width));

    static Vector3 Rgb(Image it, (int X, int Y) at) => new(it[at.X, at.Y].R, it[at.X, at.Y].G, it[at.X, at.Y].B);
}
