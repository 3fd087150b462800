/*
 * Tests three effects around spirits: pooled barriers that follow their owner, a trail ball that
 * flies to a moving target, and an absorber that draws particles in. Each test builds a small
 * scene, triggers the effect, and lets the game run for a set number of frames or seconds. It then
 * reads the resulting positions, active flags or particle data. The times matter, because the
 * checks are placed just before and after the moment at which an effect should end.
 */
using Content;
using Game.Effect;

namespace Tests;

public class SpiritEffectTests
{
    [Theory]
    [InlineData("destroyed")]
    [InlineData("back in its pool")]
    public void A_barrier_follows_its_owner_and_returns_to_the_pool(string end)
    {
        SceneObject guard = null!, other = null!;
        using var game = ShootingRange.Open(scene =>
        {
            scene.GetAll<Map>()[0]._MapSettings.BarrierPoolManager =
                SpiritBarrier.BuildPools(scene.Create("Barriers"), BarrierPool.Type.MobFireLv1);
            guard = scene.Create("Guard", o => o.Add<SpiritBarrierInvoker>());
            other = scene.Create("Other", o => o.Add<SpiritBarrierInvoker>());
        });
        // Gathered before the first barrier is shown, so the list holds the pool's own stock and
        // its size can be compared at the end.
        var barriers = game.All<SpiritBarrier>();
        Show(guard);
        Show(other);
        // Moved after the barrier was shown, so a barrier that only took over its owner's first
        // position would be found at x = 0.
        guard.Transform.Position = Vector3.UnitX * 3;
        game.Run(seconds: 0.5f);
        var shown = barriers.Find(b => b.Transform.IsSelfOrDescendantOf(guard.Transform))!;
        // Owner at x = 3, plus the given offset of 1 m up, plus 0.2 m along the given direction
        // -z.
        Assert.True(Vector3.Distance(new Vector3(3, 1, -0.2f), shown.Transform.Position) < 1e-3f);
        Assert.Contains("SE_COMMON_BARRIER", game.Sounds);

        // A removed owner returns its barrier at once; the other barrier times out.
        if (end == "destroyed") guard.Destroy();
        else guard.SetActive(false);
        game.Step(2);
        // The barrier sat beneath the guard, yet it must outlive it: alive and inactive, even when
        // the guard is destroyed.
        Assert.True(shown is { Object: { IsAlive: true, Active: false } });
        // With the 0.5 s before, the other barrier has now been up for about 1.6 s and must have
        // ended by itself.
        game.Run(seconds: 1.1f);
        Assert.All(barriers, b => Assert.False(b.Object.Active));
        Show(other);
        Show(other);
        // Showing two more for one owner creates nothing new, so the returned barriers are used
        // again.
        Assert.Equal(barriers.Count, game.All<SpiritBarrier>().Count);

        static void Show(SceneObject by) =>
            by.Get<SpiritBarrierInvoker>()!.Invoke(BarrierPool.Type.MobFireLv1, Vector3.UnitY, -Vector3.UnitZ, by.Transform);
    }

    [Fact]
    public void A_trail_ball_finds_its_target_even_if_it_moves()
    {
        SceneObject hand = null!;
        TrailBallEffect effect = null!;
        using var game = GameDriver.Scene(scene =>
        {
            hand = scene.Create("Hand", o => o.Transform.Position = new Vector3(0, 1, 6));
            var ball = new Template("Ball", o => o.Add(new MeshRenderer { Mesh = Ball }));
            effect = scene.Create("Ball", o => o.Add(new TrailBallEffect
            {
                _Speed = 2,
                _MainBallPrefab = ball,
                _PreBallPrefab = ball,
                _PreBallCount = 3,
            })).Get<TrailBallEffect>()!;
        });
        effect.SetTarget(hand.Transform);
        effect.PlayEffect();
        var main = effect.Object.GetAll<MeshRenderer>()[0];
        // The hand drifts 29 * 0.05 = 1.45 m during the flight, so a ball aimed at the starting
        // point would miss it clearly.
        for (var i = 0; i < 29; i++)
        {
            hand.Transform.Position += Vector3.UnitX * 0.05f;
            game.Step();
        }
        Assert.True(main.Object.Active);
        // The shader's last anchor has to be at the hand's present position, within one frame's
        // drift of 5 cm.
        Assert.True(main.Values.TryGet(ShaderValue.Id("_Anchor3"), out Vector4 end));
        Assert.True(Vector3.Distance(end.AsVector3(), hand.Transform.Position) < 0.05f);
        // Still flying after 29 frames and finished by 31, with the balls that fly ahead switched
        // off too.
        game.Step(2);
        Assert.All(effect.Object.GetAll<MeshRenderer>(), ball => Assert.False(ball.Object.Active));
    }

    static Mesh Ball => new MeshBuilder().Sphere(1).Build("Ball");

    [Fact]
    public void The_absorber_draws_particles_in_range_to_a_ring_or_a_point()
    {
        ParticleSystem ring = null!, point = null!;
        using var game = GameDriver.Scene(scene =>
        {
            ring = Make(scene, a =>
            {
                a._TargetType = ParticleAbsorber.TargetType.Disc;
                a._TargetRadius = 1;
                a._AbsorbSpeed = 3;
                a._HorizontalApproachSpeedScalar = 4;
                a._VerticalApproachSpeedScalar = 4;
            });
            point = Make(scene, a =>
            {
                a._DeadAfterReached = true;
                a._AbsorbSpeed = 3;
                a._RangeModifier = true;
                a._AffectRange = 4;
            });
        });
        Put(ring, new Vector3(0.2f, 0.5f, 0), new Vector3(0, -1, 3));
        Put(point, new Vector3(2, 0, 0), new Vector3(0, 0, 5));
        game.Run(seconds: 2);
        // Both particles must circle on the ring: about 1 m from the centre, close to its plane,
        // and at the absorb speed of 3.
        foreach (var particle in ring.LiveParticles.ToArray())
        {
            Assert.InRange(particle.Position.Flat().Length(), 0.8f, 1.2f);
            Assert.InRange(particle.Position.Y, -0.2f, 0.2f);
            Assert.InRange(particle.Velocity.Length(), 2.9f, 3.1f);
        }
        // The ring keeps both. The point removes the particle that reaches it from 2 m away, while
        // the one at 5 m lies outside the range of 4.
        Assert.Equal((2, 1), (ring.Count, point.Count));
        // Out of range also means untouched: the velocity is still the one it was given.
        Assert.Equal(Vector3.UnitX, point.LiveParticles[0].Velocity);

        static ParticleSystem Make(Scene scene, Action<ParticleAbsorber> set) => scene.Create("Dust", o => o.Add<ParticleAbsorber>(a =>
        {
            // A rate of 0 emits nothing, so the particles are just those that Put places.
            a._ParticleSystem = o.Add(new ParticleSystem { Rate = 0 });
            a._TargetCenter = o.Transform;
            set(a);
        })).Get<ParticleSystem>()!;

        static void Put(ParticleSystem system, params ReadOnlySpan<Vector3> positions)
        {
            // The count comes first, since it decides how many live particles can be written. A
            // life of 60 s far outlasts the run, so one that vanishes was removed by the absorber.
            system.SetCount(positions.Length);
            for (var i = 0; i < positions.Length; i++)
                system.LiveParticles[i] = new Particle { Position = positions[i], Velocity = Vector3.UnitX, RemainingLife = 60, Life = 60 };
        }
    }
}
