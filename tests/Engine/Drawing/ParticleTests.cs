/*
 * Checks the life of particle systems: emitting up to a capacity, stopping, restarting, acting on
 * systems below them and being changed from outside. Make creates an object with one configured
 * system, and Run or Loop.Step lets time pass before counts and states are compared.
 */
namespace Tests;

public sealed class ParticleTests : Yard
{
    static ParticleSystem Make(Action<ParticleSystem> set) => SceneObject.Create("Sparks").Add(set);

    [Fact]
    public void A_system_reports_its_stop_once_when_its_last_particle_has_died()
    {
        var stops = 0;
        var sparks = Make(p => (p.Rate, p.Life, p.Capacity) = (60, new(0.5f, 0.5f), 10));
        sparks.Stopped += () => stops++;
        Run(1);
        // 60 a second living for 0.5 s would make 30, so the capacity of 10 is the limit.
        Assert.Equal(10, sparks.Count);

        sparks.StopEmitting();
        Run(0.1f);
        // Stopping only ends the emission; the system counts as playing until its last particle is
        // gone.
        Assert.True(sparks.IsPlaying && sparks.Count > 0 && stops == 0);
        Run(0.5f);
        Assert.True(!sparks.IsPlaying && sparks.Count == 0 && stops == 1);

        // By its own length as well, and it can begin anew from its own notice.
        (sparks.Loops, sparks.Duration) = (false, 0.5f);
        // Runs after the counting handler and starts the system from within its own notice. The
        // second run is over after 0.5 + 0.5 = 1 s at the latest, so at 1.2 s the count is 2 and a
        // third run is under way.
        sparks.Stopped += sparks.Play;
        sparks.Play();
        Run(1.2f);
        Assert.Equal(2, stops);
        Assert.True(sparks.IsPlaying);
    }

    [Fact]
    public void Systems_below_play_and_stop_with_the_one_above()
    {
        var below = new ParticleSystem();
        var above = SceneObject.Create("Fire", o =>
        {
            o.Add<ParticleSystem>(p => p.PlaysOnEnable = false);
            o.Child("Smoke", c => below = c.Add<ParticleSystem>(p => p.PlaysOnEnable = false));
        }).Get<ParticleSystem>()!;
        Run(0.2f);
        Assert.False(below.IsPlaying);
        above.Play();
        Run(0.2f);
        Assert.True(below.Count > 0);
        // Clearing the upper system removes the particles below as well and stops the lower
        // system, so none come back during the next run.
        above.Clear();
        Run(0.2f);
        Assert.True(below.Count == 0 && !below.IsPlaying);
    }

    [Fact]
    public void Others_may_steer_fill_and_end_particles()
    {
        var dust = Make(p => (p.Rate, p.Capacity, p.Speed) = (0, 5, default));
        Run(0.1f);
        dust.SetCount(dust.Capacity);
        // Living gives access to the particles themselves, so the ref is needed: writing to a copy
        // would change nothing.
        foreach (ref var p in dust.Living) (p.Position, p.Rest, p.Velocity) = (new Vector3(0, 3, 0), 1, Vector3.UnitX * 60);
        // Rest is the life that remains, so this particle goes in the next step while the other
        // four move on by 60 / 60 = 1 along X.
        dust.Living[2].Rest = 0;
        Loop.Step();
        Assert.Equal(4, dust.Count);
        foreach (var p in dust.Living) Assert.Equal(new Vector3(1, 3, 0), p.Position);
    }
}
