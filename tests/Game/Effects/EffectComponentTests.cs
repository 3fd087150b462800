using Game.Effect;
using static Tests.TestObjects;

namespace Tests;

public sealed class EffectComponentTests : EngineFixture
{
    readonly Transform _eye;

    public EffectComponentTests() => _eye = SceneObject.Create("Eye").Add<Camera>().Transform;

    [Theory]
    [InlineData(5, 90, true)]
    [InlineData(5, 0, true)]
    [InlineData(15, 90, false)]
    [InlineData(-5, 90, false)]
    public void Wind_pushes_a_lantern_downwind_while_it_is_in_view(float distance, float windYaw, bool sways)
    {
        var wind = At(0, 0, 0)
            .Add(new WindController { _GlobalWindForce = 2, _RandomDirectionIntensity = 0, _RandomDirectionFrequency = 0 });
        wind.Transform.Rotation = Maths.Euler(0, windYaw, 0);
        var lantern = At(0, 0, distance).Add<SwayingObject>().Transform;
        var lean = 0f;
        for (var i = 0; i < 600; i++)
        {
            Steps(1);
            lean -= Vector3.Dot(lantern.Up, wind.Transform.Forward) / 600;
        }
        Assert.InRange(lean, sways ? 0.02f : 0, sways ? 0.3f : 0);
    }

    [Fact]
    public void A_lantern_carried_out_of_sight_gets_no_jolt_when_it_is_seen_again()
    {
        var lantern = At(-30, 0, 5).Add(new SwayingObject { _UseMovementInertia = true }).Transform;
        Steps(20);
        lantern.SetPositionX(0);
        Steps(20);
        AssertNear(Vector3.UnitY, lantern.Up);
        lantern.SetPositionX(0.5f);
        Steps(2);
        Assert.True(lantern.Up.X > 0.02f);
    }

    [Fact]
    public void A_warning_circle_is_drawn_as_large_as_the_attack()
    {
        var circle = At(0, 0, 0);
        WarningCircle.Build(circle, Color.White).SetRadius(2.5f);
        AssertNear(new Vector3(5, 0, 5), circle.Get<MeshRenderer>()!.WorldBounds.Size);
    }

    [Fact]
    public void A_trail_that_is_shown_again_elsewhere_starts_there()
    {
        var trail = At(0, 0, 0).Add<TrailRenderer>();
        Steps(5);
        trail.Object.SetActive(false);
        trail.Transform.SetPositionX(50);
        trail.Object.SetActive(true);
        Steps(1);
        Assert.InRange(trail.WorldBounds.Size.X, 0, 1);
    }

    [Fact]
    public void Dust_follows_a_warp_within_the_frame_and_never_dies()
    {
        var dust = new Kit(At(0, 0, 0), Palette.Of(2)).Dust().Get<ParticleSystem>()!;
        Run(3);
        _eye.Position = new Vector3(100, -50, 7);
        Steps(1);
        Assert.Equal(dust.Capacity, dust.Count);
        foreach (var particle in dust.LiveParticles)
            Assert.True(Vector3.Abs(particle.Position - _eye.Position) is { X: <= 6, Y: <= 4, Z: <= 6 });
    }

    [Fact]
    public void Mist_and_props_are_switched_by_the_horizontal_distance()
    {
        var mist = At(0, 0, 0).Add<ParticleSystem>();
        mist.Object.Add(new GroundEffectScript { _GroundParticles = mist, _UseTriggerArea = true, _TriggerAreaExtents = new(5) });
        var prop = At(0, 0, 0);
        At(0, 99, 0).Add(new VisibleRangeController { _Targets = [prop] });
        foreach (var (x, hasMist, hasProp) in new[] { (6f, false, false), (5, true, false), (4.9f, true, true), (-6, false, false) })
        {
            _eye.SetPositionX(x);
            Steps(1);
            Assert.Equal((hasMist, hasProp), (mist.IsEmitting, prop.Active));
        }
    }

    [Fact]
    public void A_burst_fires_once_for_each_rise_and_is_shared_by_the_rates()
    {
        ParticleSystem[] systems = [.. new[] { 1, 3 }.Select(rate => At(0, 0, 0).Add(new ParticleSystem { Rate = rate }))];
        var trigger = At(0, 0, 0).Transform;
        At(0, 0, 0).Add(new TransformToParticleCaster
        {
            _ParticleSystemList = [.. systems],
            _ConstantAmountReference = trigger,
            _BurstEmissionTrigger = trigger,
            _BurstAmountReference = trigger,
            _BurstAmountCurve = Curve.Constant(8),
        });
        foreach (var y in new[] { 1, 2, 0, 1 })
        {
            trigger.SetPositionY(y);
            Steps(3);
        }
        Assert.Equal([4, 12], systems.Select(s => s.Count));
    }

    [Fact]
    public void An_effect_starts_hidden_and_stays_until_its_closing_sequence_is_over()
    {
        var closings = 0;
        var effect = SceneObject.Create("Effect", o => o.Add(new EffectController
        {
            _EndTimeline = o.Add(new Director { PlayOnActivate = true, Sequence = new Sequence().Signal(0.5f, () => closings++) }),
        })).Get<EffectController>()!;
        Assert.False(effect.Object.Active);
        effect.Show();
        Run(1);
        effect.Hide(immediately: false);
        Run(0.9f);
        Assert.Equal((true, 1), (effect.Object.Active, closings));
        Run(0.2f);
        Assert.False(effect.Object.Active);
    }

    [Fact]
    public void A_beam_grows_from_its_origin_and_switches_itself_off()
    {
        var beam = At(0, 0, 0);
        var box = beam.Child("Box").Add<BoxCollider>();
        beam.Add(new BoxColliderStretcher { _Colliders = [box], _Axis = BoxColliderStretcher.Axis.X });
        Run(0.5f);
        AssertNear(new Vector3(5.5f, 0, 0), box.Transform.PointToWorld(box.Center + Vector3.UnitX * box.Size.X / 2));
        Run(0.55f);
        Assert.False(beam.Active);
    }

    [Fact]
    public void Cubic_random_rotations_reach_all_24_orientations_and_no_others()
    {
        var cube = At(0, 0, 0).Add(new RandomRotationScript { _CubicRandom = true });
        var seen = new HashSet<(Vector3, Vector3)>();
        for (var i = 0; i < 500; i++)
        {
            cube.SetRandomRotation();
            seen.Add((Vector3.Round(cube.Transform.Forward * 10) + Vector3.One, Vector3.Round(cube.Transform.Up * 10) + Vector3.One));
        }
        Assert.Equal(24, seen.Count);
    }

    [Fact]
    public void A_wave_line_has_even_segments_and_hides_while_its_ends_coincide()
    {
        var line = At(0, 0, 0).Add<LineRenderer>();
        var end = At(1.1f, 0, 0).Transform;
        line.Object.Add(new SineWaveLineRendererScript
        {
            _TargetLineRenderer = line,
            _LineStart = line.Transform,
            _LineEnd = end,
            _WaveSpeed = 0
        });
        Steps(1);
        Assert.Equal(6, line.Count);
        AssertNear(new Vector3(0.25f, 1, 0), line.Points[1]);
        Assert.Equal(1.1f, line.Points[^1].X);
        end.Position = default;
        Steps(1);
        Assert.False(line.IsShown);
    }

    [Fact]
    public void A_trail_is_as_long_as_its_life_allows_and_vanishes_at_rest()
    {
        var trail = At(0, 0, 0).Add(new Static2DTrail { _TrailLife = 1, _MaxDistance = 0.3f });
        for (var i = 1; i <= 180; i++)
        {
            trail.Transform.SetPositionX(i / 30f);
            Steps(1);
            // The tail slides between points instead of jumping.
            if (i > 70) AssertNear(new Vector3(2, 1, 0), trail.TrailMeshRenderer!.WorldBounds.Size, 0.04f);
        }
        Run(1.5f);
        Assert.False(trail.TrailMeshRenderer!.IsShown);
        trail.Object.Destroy();
        Steps(1);
        Assert.Null(trail.TrailMeshRenderer.Alive());
    }

    [Fact]
    public void A_ghost_stays_where_the_model_was_and_fades()
    {
        using var screen = Screen.OffScreen(16, 16);
        var model = At(0, 0, 5).Add<ModelRenderer>();
        model.Parts.Add(new ModelPart(new MeshBuilder().Box(new Vector3(2)).Build("Box"), model.Transform));
        var ghosting =
            model.Object.Add(new MeshGhosting { _Material = EffectMaterials.Ghost(Color.Black), _TargetSkinnedMeshRenderers = [model] });
        var sky = BrightnessAfter(0.1f);
        ghosting.GenerateGhost(1);
        model.Transform.SetPositionX(50);
        Assert.InRange(BrightnessAfter(0.1f) / sky, 0.4f, 0.7f);
        Assert.InRange(BrightnessAfter(0.7f) / sky, 0.8f, 0.97f);
        Assert.Equal((sky, 0), (BrightnessAfter(0.3f), ghosting.GhostCount));

        float BrightnessAfter(float seconds)
        {
            Run(seconds);
            screen.Draw();
            return screen.Read()[8, 8].G;
        }
    }
}
