/*
 * Steps particle systems through the engine loop without drawing and checks their count, state,
 * events and particle positions. Make puts one system on a new object and configures it in the Add
 * callback. The tests then advance time with Run or a single Loop.Step, so that births, deaths and
 * moves happen at known moments.
 */
namespace Tests;

public sealed class ParticleTests : EngineFixture
{
    static ParticleSystem Make(Action<ParticleSystem> set) => SceneObject.Create("Sparks").Add(set);

    [Fact]
    public void A_system_reports_its_stop_once_when_its_last_particle_has_died()
    {
        var stops = 0;
        var sparks = Make(p =>
        {
            // 60 births a second with half a second of life would keep 30 alive, so the capacity
            // of 10 is what limits the count.
            p.Rate = 60;
            p.Life = new(0.5f, 0.5f);
            p.Capacity = 10;
        });
        sparks.Stopped += () => stops++;
        Run(1);
        Assert.Equal(10, sparks.Count);

        sparks.StopEmitting();
        Run(0.1f);
        Assert.True(sparks.IsPlaying && sparks.Count > 0 && stops == 0);
        Run(0.5f);
        Assert.True(!sparks.IsPlaying && sparks.Count == 0 && stops == 1);

        // It also stops after its duration, and can be restarted from its Stopped event.
        sparks.Loops = false;
        sparks.Duration = 0.5f;
        // Play is called from inside the event. Half a second of emission plus half a second of
        // life puts the stop near 1 s, so 1.2 s holds just one more stop and leaves the restarted
        // system playing.
        sparks.Stopped += sparks.Play;
        sparks.Play();
        Run(1.2f);
        Assert.Equal(2, stops);
        Assert.True(sparks.IsPlaying);
    }

    [Fact]
    public void Child_systems_play_and_stop_with_their_parent()
    {
        // Only a placeholder that lets the callback assign the variable; the child's system
        // replaces it.
        var below = new ParticleSystem();
        var above = SceneObject.Create("Fire", o =>
        {
            o.Add(new ParticleSystem { PlaysOnEnable = false });
            o.Child("Smoke", c => below = c.Add(new ParticleSystem { PlaysOnEnable = false }));
        }).Get<ParticleSystem>()!;
        Run(0.2f);
        Assert.False(below.IsPlaying);
        above.Play();
        Run(0.2f);
        Assert.True(below.Count > 0);
        above.Clear();
        Run(0.2f);
        Assert.True(below.Count == 0 && !below.IsPlaying);
    }

    [Fact]
    public void A_burst_appears_where_its_object_is_moved_after_activation()
    {
        var blast = Make(p =>
        {
            p.Burst = 5;
            p.Rate = 0;
            p.Shape = EmitterShape.Point;
            p.Speed = default;
        });
        // The burst must wait for the first step: emitted at creation, it would stay at the old
        // position. A point shape without speed puts the particles exactly on the object.
        blast.Transform.Position = new Vector3(9, 0, 0);
        Loop.Step();
        Assert.Equal(5, blast.Count);
        foreach (var p in blast.LiveParticles) Assert.Equal(9, p.Position.X);
    }

    [Fact]
    public void Callers_can_add_steer_and_kill_particles()
    {
        var dust = Make(p =>
        {
            p.Rate = 0;
            p.Capacity = 5;
            p.Speed = default;
        });
        Run(0.1f);
        dust.SetCount(dust.Capacity);
        // Iterating by reference writes into the system's own particles rather than into copies.
        foreach (ref var p in dust.LiveParticles)
        {
            p.Position = new Vector3(0, 3, 0);
            p.RemainingLife = 1;
            p.Velocity = Vector3.UnitX * 60;
        }
        // Kills one of the five. The others move 60 / 60 = 1 metre in a step of a sixtieth of a
        // second.
        dust.LiveParticles[2].RemainingLife = 0;
        Loop.Step();
        Assert.Equal(4, dust.Count);
        foreach (var p in dust.LiveParticles) Assert.Equal(new Vector3(1, 3, 0), p.Position);
    }
}
