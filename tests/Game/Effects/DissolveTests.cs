/*
 * Checks the dissolve effect that hides an object behind a cover while it appears or vanishes,
 * started from code or from a clip in a sequence. Box builds the object with its cover and, on
 * request, particles. Tests then run the engine to moments just before and after a change, and
 * read the visibility of target, cover and particles, the _Phase value and the number of
 * callbacks. The particle setups are also tested by themselves.
 */
using System.Threading;
using CommonTracks;
using Game.Effect;
using static Game.ObjectCoverEffectController;

namespace Tests;

public sealed class DissolveTests : EngineFixture
{
    /// <summary>
    /// Without a colour no particles are built, and Particles is then null.
    /// </summary>
    static DissolveCover Box(bool hasParticles = true) => DissolveCover.Build(
        SceneObject.Create("Box").Add(new MeshRenderer { Mesh = Cube(), Materials = [new("Box", Color.White)] }),
        hasParticles ? Color.White : null);

    /// <summary>
    /// The cover alone takes 3 seconds. Waiting for the particles makes it 4.5, except when an
    /// object without particles vanishes; an appearing one takes 4.5 even without them.
    /// </summary>
    [Theory]
    [InlineData(true, true, true, 4.5f)]
    [InlineData(true, false, true, 4.5f)]
    [InlineData(false, true, true, 4.5f)]
    [InlineData(false, false, true, 3)]
    [InlineData(true, true, false, 3)]
    public void The_target_is_switched_halfway_and_the_callback_comes_at_the_end(bool appears, bool hasParticles, bool waits, float seconds)
    {
        var box = Box(hasParticles);
        Steps(1);
        var calls = 0;
        ShowObjectCoverEffect([appears ? box.Appearing : box.Vanishing], TimeSetting.Default, () => calls++, waits, default);
        // The target switches at 1.5 seconds, so it is checked at 1.4 and at 1.6. The next run
        // ends 0.1 before the expected end and the last one 0.1 after it: with 4.5 seconds, at 4.4
        // and 4.6.
        Run(1.4f);
        Assert.Equal((!appears, true, false), (box.Target.IsShown, box.Cover.IsShown, box.Particles?.Object.Active == true));
        Run(0.2f);
        Assert.Equal((appears, hasParticles), (box.Target.IsShown, box.Particles?.Object.Active == true));
        Run(seconds - 1.7f);
        Assert.Equal(0, calls);
        Run(0.2f);
        Assert.Equal((1, 2), (calls, box.Cover.Values.Float("_Phase")));
    }

    [Fact]
    public void A_cancelled_or_destroyed_effect_never_calls_back_and_an_empty_one_does_at_once()
    {
        DissolveCover cancelled = Box(), destroyed = Box();
        using var source = new CancellationTokenSource();
        var calls = 0;
        ShowObjectCoverEffect([cancelled.Vanishing], TimeSetting.Default, () => calls++, true, source.Token);
        ShowObjectCoverEffect([destroyed.Vanishing], TimeSetting.Default, () => calls++, true, default);
        // One second is before the switch, so the cancelled target must still be shown. The five
        // seconds that follow outlast the longest effect.
        Run(1);
        source.Cancel();
        destroyed.Target.Object.Destroy();
        Run(5);
        Assert.Equal((0, true), (calls, cancelled.Target.IsShown));
        ShowObjectCoverEffect([], TimeSetting.Default, () => calls++, true, default);
        // No frame has run since the call, so with an empty list the callback comes within the
        // call itself.
        Assert.Equal(1, calls);
    }

    [Fact]
    public void The_clip_dissolves_an_object_with_scraps_to_suit_its_size_and_a_revert_restores_it()
    {
        var box = Box();
        // Must be set before playing, as the rate is worked out from it: 4 × 60 gives the 240
        // expected below.
        box.Particles!._ParticleDensity = 60;
        var sequence = new Sequence();
        sequence.Track<ObjectRemoveEffectTrack>().At(0, ObjectRemoveEffectPlayable.DefaultDuration, box.Clip);
        SceneObject.Create("Director").Add(new Director { Sequence = sequence }).Play();
        Run(0.75f);
        // Halfway to the switch at 1.5 seconds the phase is 0.5.
        Assert.Equal(0.5f, box.Cover.Values.Float("_Phase"), 0.02f);
        Assert.Equal(240, box.Particles._ParticleSystem!.Rate, 0.1f);
        Run(4);
        Assert.False(box.Target.IsShown);
        RevertObjectCoverEffect([box.Vanishing]);
        Assert.Equal((true, false, false), (box.Target.IsShown, box.Cover.IsShown, box.Particles.Object.Active));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_the_removal_setup_replaces_an_emitter_shape_that_is_to_be_kept(bool isRemoval)
    {
        var box = SceneObject.Create("Box").Add(new MeshRenderer { Mesh = Cube() });
        var setup = isRemoval ? new ObjectRemoveParticleSetup() : new ObjectCoverParticleSetup();
        setup.IsOverrideShape = false;
        setup._ParticleSystem = box.Object.Add<ParticleSystem>();
        box.Object.Add(setup).SetupWithRenderer(box);
        // With IsOverrideShape off, the cover setup leaves the surface unset but the removal setup
        // still assigns the renderer. The rate follows the size of the cube in both cases.
        Assert.Equal(isRemoval ? box : null, setup._ParticleSystem.Surface);
        Assert.Equal(4 * setup._ParticleDensity, setup._ParticleSystem.Rate, 0.1f);
    }
}
