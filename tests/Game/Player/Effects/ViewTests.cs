using Game.Effect;

namespace Tests;

/// <summary>What lies over the player's view, as it is drawn.</summary>
public sealed class ViewTests : IDisposable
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
    public void An_effect_is_seen_at_the_border_and_leaves_the_middle_to_the_play(string effect)
    {
        var before = _game.Look(160, 90);
        Effects[effect](Player.Instance);
        var after = _game.Step(2).Look(160, 90);
        Assert.InRange(Change(before, after, column: 10), 0.08f, 1);
        Assert.InRange(Change(before, after, column: 80), 0, 0.2f);

        // Nothing flickers.
        for (var frame = 0; frame < 6; frame++) Assert.InRange(Change(after, after = _game.Step().Look(160, 90), column: 10), 0, 0.05f);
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
    public void Whoever_walks_through_the_partner_goes_on_seeing()
    {
        _game.GoTo("Ch1_Map1").Run(seconds: 1);
        var (she, ahead) = (Partner.Instance.Transform.Position, Player.Instance.Transform.Forward);
        Player.Instance.WarpTo(she - ahead, Player.Instance.Transform.Rotation);
        _game.LeftHand.Push(0, 1);
        _game.RunUntil(() => Player.Instance.DiveInControl.IsInsideObject, seconds: 1);
        var before = _game.Look(160, 90);
        while (Player.Instance.DiveInControl.IsInsideObject) Assert.InRange(Change(before, _game.Step().Look(160, 90), column: 80), 0, 0.2f);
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
    public void Pushing_against_the_side_of_a_bridge_does_not_shake_it_either()
    {
        _game.GoTo("Test_Gimmicks");
        Player.Instance.WarpTo(new Vector3(7.2268f, 0.3945f, -23.875f), Maths.Euler(0, 190, 0));
        _game.LeftHand.Push(0, 1);
        var (place, way) = (Player.Instance.Transform.Position, Vector3.Zero);
        // It came from a place where the mesh bends and lies lower than the planks.
        Assert.True(NavMeshUtils.HasNavMesh(place, out var mesh, Player.Instance.NavMeshQueryFilter) && mesh.Position.Y < place.Y - 0.1f);
        for (var frame = 0; frame < 60; frame++)
        {
            _game.Step();
            var next = (Player.Instance.Transform.Position - place).Flat();
            Assert.True(Vector3.Dot(way, next) >= 0, $"{way} {next}");
            place = Player.Instance.Transform.Position;
            way = next;
        }
    }

    /// <summary>How much the pictures differ on average, in the columns beside one and in half the height.</summary>
    static float Change(Image before, Image after, int column) =>
        Places(column - 10, 20, 22, 45).Average(p => Vector3.Distance(Light(before, p), Light(after, p)));

    static float Brightest(Image it) => Places(0, it.Width, 0, it.Height).Max(p => Light(it, p).Length());

    static IEnumerable<(int X, int Y)> Places(int x, int width, int y, int height) =>
        Enumerable.Range(0, width * height).Select(i => (x + i % width, y + i / width));

    static Vector3 Light(Image it, (int X, int Y) at) => new(it[at.X, at.Y].R, it[at.X, at.Y].G, it[at.X, at.Y].B);
}
