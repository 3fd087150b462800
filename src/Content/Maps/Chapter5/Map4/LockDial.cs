/*
 * Draws the lock's frame and keeps two sets of lights on it: a stud for each hit still wanted and
 * a tick for each second left. The lock's state machine calls ShowHitsTaken as hits land, and runs
 * the action from CountDown while it waits for the last one. The number of ticks is also the
 * length of the countdown, so the time is set once, in the constructor.
 */
namespace Content;

/// <summary>The padlock-shaped frame round the cage's lock. It faces the player, and shows the hits and the time that are left.</summary>
sealed class LockDial
{
    const float Radius = 1.15f;

    readonly SceneObject[] _studs, _ticks;

    /// <param name="hits">The colour of each hit that the lock wants.</param>
    public LockDial(Kit kit, SceneObject o, Color[] hits, int seconds)
    {
        o.Add<Billboard>();
        kit.AddDynamicMesh(o, m =>
        {
            SpiritShapes.AddRing(m.Lacquer(Palette.Gold, glow: 0.4f).At(0, 0, 0, Kit.FaceFront), Radius, 0.12f, 0.1f);
            SpiritShapes.AddRing(m.Paper(Palette.Ink), Radius + 0.25f, 0.06f, 0.42f);
            m.Lacquer(Palette.Gold, glow: 0.4f).At(0, Radius + 0.75f, 0)
                .Tube([new(-0.7f, -0.6f, 0), .. Enumerable.Range(-3, 7).Select(i => OnDial(i * 30, 0.7f)), new(0.7f, -0.6f, 0)], 0.13f, 6);
        });
        // Spreads the studs 24 degrees apart about the bottom of the dial: four of them sit at
        // 144, 168, 192 and 216 degrees.
        _studs = [.. hits.Select((color, i) =>
            Light("Stud", OnDial(180 + 24 * (i - (hits.Length - 1) / 2f), Radius + 0.25f) with { Z = 0.1f }, 0,
            kit.SharedMesh($"LockStud {color}", m => m.Paint(color, glow: 1).Sphere(0.19f, 6))))];
        var tick = kit.SharedMesh("LockTick", m => m.Paint(Color.White, glow: 1).Box(new Vector3(0.26f, 0.34f, 0.12f)));
        // Twenty seconds put a tick every 18 degrees. Each is rolled by its own angle so that its
        // long side points outward.
        _ticks = [.. Enumerable.Range(0, seconds).Select(i => i * 360f / seconds)
            .Select(degrees => Light("Tick", OnDial(degrees, Radius + 0.25f), -degrees, tick))];
        ShowSecondsLeft(0);

        SceneObject Light(string name, Vector3 at, float roll, Mesh mesh) => o.Child(name, light =>
        {
            light.Transform.LocalPosition = at;
            light.Transform.LocalRotation = Maths.Euler(0, 0, roll);
            light.AddShadowlessMesh(mesh, SpiritElement.Shine);
        });
    }

    public void ShowHitsTaken(int count)
    {
        // Also relights studs when the count drops: going from 3 back to 2 lights the third again.
        for (var i = 0; i < _studs.Length; i++) _studs[i].SetActive(i >= count);
    }

    /// <summary>An action that puts out one tick each second, and sends an event after the last.</summary>
    public FsmAction CountDown(string finishEvent) => new CountDownAction(this, finishEvent);

    void ShowSecondsLeft(int seconds)
    {
        for (var i = 0; i < _ticks.Length; i++) _ticks[i].SetActive(i < seconds);
    }

    /// <summary>
    /// Zero degrees is straight up, 90 lies along +X and 180 is straight down.
    /// </summary>
    static Vector3 OnDial(float degrees, float radius) => Maths.Euler(0, 0, -degrees).Rotate(Vector3.UnitY * radius);

    sealed class CountDownAction(LockDial dial, string finishEvent) : FsmAction
    {
        float _secondsLeft;

        public override void Enter()
        {
            _secondsLeft = dial._ticks.Length;
            dial.ShowSecondsLeft(dial._ticks.Length);
        }

        public override void Step()
        {
            // Acts only on the frame that reaches a whole second. From 19.01, a frame of 0.02
            // gives 18.99, which is not above 19, so 19 ticks stay lit; the next frame rounds up
            // to 19 and waits for 18. The step that reaches zero also finishes.
            var shown = (int)MathF.Ceiling(_secondsLeft);
            _secondsLeft -= Clock.Delta;
            if (_secondsLeft > shown - 1) return;
            dial.ShowSecondsLeft(shown - 1);
            SoundManager.Instance.Play3D("SE_MAP_LOCK_TICK", Owner.Transform.Pose);
            if (_secondsLeft <= 0) Finish(finishEvent);
        }

        /// <summary>
        /// Runs on a hit in time too, so no ticks stay lit after the wait.
        /// </summary>
        public override void Exit() => dial.ShowSecondsLeft(0);
    }
}
