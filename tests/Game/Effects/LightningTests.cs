using Game.Effect;
using static Game.Effect.LightningEffectManager;
using static Tests.TestObjects;

namespace Tests;

public sealed class LightningTests : EngineFixture
{
    readonly LightningEffectManager _manager;
    readonly LightningEffectAnchor _start, _end;

    public LightningTests()
    {
        _manager = Lightning.Build(SceneObject.Create("Lightning"));
        _start = Anchor(0);
        _end = Anchor(10);
    }

    List<LineRenderer> Bolts => _manager.Object.GetAll<LineRenderer>(inactive: false);

    static LightningEffectAnchor Anchor(float x) => At(x, 0, 5).Add(new LightningEffectAnchor { _EmitterSize1D = 0 });

    int Connect(bool move = false, bool alert = false) => _manager.LightningConnect(_start, _end, LightningSpiritType.Fire, move, alert);

    [Fact]
    public void Bolts_begin_after_one_interval_join_the_anchors_and_die_out_with_an_anchor()
    {
        _start._MaxCount = 2;
        Connect();
        Steps(5);
        Assert.Empty(Bolts);
        Run(1);
        Assert.Equal(2, Bolts.Count);
        var points = Bolts[0].Points.ToArray();
        AssertNear(_start.Transform.Position, points[0]);
        AssertNear(_end.Transform.Position, points[^1]);
        Assert.Contains(points, p => MathF.Abs(p.Y) > 0.1f);
        _end.Object.Destroy();
        Run(1);
        Assert.Empty(Bolts);
    }

    [Fact]
    public void A_stale_index_does_not_stop_the_next_connection()
    {
        var first = Connect();
        _manager.LightningDisconnect(first);
        Run(0.5f);
        Connect();
        _manager.LightningDisconnect(first);
        _manager.LightningDisconnect(-1);
        Run(1);
        Assert.NotEmpty(Bolts);
    }

    [Fact]
    public void A_thin_growing_line_reaches_full_length_and_eases_to_a_new_size_and_colour()
    {
        var index = Connect(move: true, alert: true);
        Steps(9);
        Assert.Equal(0.2f, Bolts[0].Width);
        Assert.InRange(Bolts[0].Values.Float("MoveStartLength"), 0, 1.5f);
        _manager.SetConnectionAlertMode(index, false);
        _manager.SetSizeScale(index, 2, setbackColor: true);
        Run(4);
        Assert.Equal(2, Bolts[0].Width, 0.01f);
        Assert.Equal((0, 10), (Bolts[0].Values.Float("Move"), Bolts[0].Values.Float("MoveStartLength")));
        Assert.Equal(Lightning.Violet.R, Bolts[0].Values.Float("_Color0"), 0.01f);
    }

    [Fact]
    public void The_simple_controller_disconnects_when_it_is_disabled()
    {
        var controller = SceneObject.Create("Fence").Add(new LightningEffectSimpleController { _AnchorPairList = [new(_start, _end)] });
        Steps(1);
        controller.StartEffect();
        Run(1);
        Assert.NotEmpty(Bolts);
        controller.Enabled = false;
        Run(0.5f);
        Assert.Empty(Bolts);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(20, 8)]
    [InlineData(90, 21)]
    public void A_thunderbolt_arrives_sooner_the_shorter_it_is(float length, int frames)
    {
        var thunder = Thunder.Build(SceneObject.Create("Thunder"));
        Steps(1);
        var start = Clock.Frame;
        int? arrival = null;
        thunder.StartEffect(default, Vector3.UnitX * length, _ => arrival = Clock.Frame - start);
        Run(0.5f);
        Assert.InRange(arrival!.Value, frames, frames + 1);
        Assert.Equal(length > 0, thunder._ThunderMeshRenderer.IsShown);
        Run(0.5f);
        Assert.False(thunder._ThunderMeshRenderer.IsShown || thunder._ThunderHeadEffectObject.Active);
    }

    [Fact]
    public void A_thunderbolt_started_by_a_hit_arrives_and_an_aborted_one_does_not()
    {
        var thunder = Thunder.Build(SceneObject.Create("Thunder"));
        var hits = new List<Vector3>();
        thunder.StartEffect(default, Vector3.UnitX, hit => thunder.StartEffect(hit, Vector3.UnitY, hits.Add));
        Run(1);
        thunder.StartEffect(default, Vector3.UnitZ * 50, hits.Add);
        Steps(3);
        thunder.AbortEffect();
        Run(1);
        Assert.Equal([Vector3.UnitY], hits);
    }
}
