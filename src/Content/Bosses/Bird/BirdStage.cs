namespace Content;

/// <summary>What both of the Bird's arenas share: the wheel, three gates around it, the flight paths and the entrance.</summary>
public static class BirdStage
{
    public const float WheelRadius = 14, GateDistance = 21;

    /// <summary>Heights above the wheel, low enough for a level view from its middle to show the Bird.</summary>
    public const float PerchHeight = 3.4f, FlyingHeight = 5.5f;

    /// <summary>The gates stand on isles below the wheel.</summary>
    const float GateHeight = 10;

    /// <summary>A flight ends a little behind its gate.</summary>
    const float HoverDistance = GateDistance + 2.5f;

    /// <summary>The wheel's centre; the player starts near its rim.</summary>
    public static readonly Vector3 Center = new(0, 0, 5);

    /// <summary>The directions of the 12, 3 and 9 o'clock gates.</summary>
    public static readonly float[] GateYaws = [0, 90, -90];

    /// <summary>A position by its direction and distance from the centre.</summary>
    public static Vector3 At(float yaw, float distance, float height = 0) => Center + Maths.Polar(yaw, distance, height);

    public static BossBirdStage Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.PottersWheel(Center, WheelRadius);
        area.EndAt(Center * 2);
        var perches = Array.ConvertAll(GateYaws, yaw =>
        {
            var foot = At(yaw, GateDistance, PerchHeight - GateHeight);
            kit.Isle(foot - Vector3.UnitY * 0.08f, width: 13, depth: 7, yaw);
            kit.PerchGate(foot, GateHeight, yaw);
            return kit.Put("Perch", At(yaw, GateDistance, PerchHeight), yaw + 180).Transform;
        });
        var o = kit.Put("Center", Center);
        return o.Add(new BossBirdStage
        {
            _Center = o.Transform,
            _ToriiHead12OfClock = perches[0],
            _ToriiHead3OfClock = perches[1],
            _ToriiHead9OfClock = perches[2],
            _FlyingPatterns = Array.ConvertAll(GateYaws, from => Array.ConvertAll(GateYaws, to => BuildPattern(kit, from, to))),
        });
    }

    /// <summary>The Bird sails in from the distance, lands on the 12 o'clock gate and screeches.</summary>
    public static void WriteEntrance(StoryScript script, AreaBuilder area, BossBird bird)
    {
        const float FlightSeconds = 5.5f;
        var perch = bird._BossBirdStage._ToriiHead12OfClock;
        Vector3[] points =
            [At(-30, 60, 18), At(-22, 34, 8), At(25, 24, 7), At(24, 38, 11), At(0, 30, 7.5f), At(0, GateDistance, PerchHeight)];
        var path = CurveUtils.Resample(Array.ConvertAll(points, area.Object.Transform.PointToWorld), spacing: 2);
        path.Add(perch.Position);
        bird.Transform.Position = path[0];

        script.Sequence
            .Signal(0, () => bird.Animator.Play("flight"))
            .Signal(1.5f, bird._Effects.PlayMoveSound)
            .Signal(FlightSeconds - 1, () => bird.Animator.SetTrigger("Landing"))
            .Signal(FlightSeconds + 1, () => bird.Animator.SetTrigger("Screech"))
            .Signal(FlightSeconds + 1.6f, bird._Effects.PlayDamageVoice)
            .Track<CurveTrack>().At(0, FlightSeconds, new CurveClip(new Curve(new(0, 0, 0.25f, 0.25f), new(FlightSeconds, 1)), Fly));
        script.LookAt(bird._Core.Object).Wait(FlightSeconds + 3.3f).Do(() =>
        {
            bird.Transform.Pose = perch.Pose;
            if (!bird.Animator.Current().IsNamed("landingIdle")) bird.Animator.Rebind();
        });

        void Fly(float rate)
        {
            var heading = Maths.LookRotation(CurveUtils.SplineCurve(path, rate + 0.02f) - CurveUtils.SplineCurve(path, rate - 0.02f));
            var rotation = Maths.Slerp(heading, perch.Rotation, Maths.InverseLerp(0.85f, 1, rate));
            bird.Transform.SetPose(CurveUtils.SplineCurve(path, rate), rotation);
        }
    }

    /// <summary>
    /// A swoop along the rim and a climbing turn into the goal, or a loop behind the gate if the Bird stays there. No path crosses the
    /// wheel or passes behind the start, so that a player can follow every flight without looking up or turning round.
    /// </summary>
    static BossBirdFlyingPattern BuildPattern(Kit kit, float from, float to)
    {
        var turn = to == from ? (to > 0 ? -1 : 1) : MathF.Sign(to - from);
        Vector3[] outbound = to == from
            ? [At(from + turn * 26, 21, FlyingHeight - 1), At(from + turn * 30, 32, FlyingHeight + 2)]
            : [At(float.Lerp(from, to, 0.3f), 19.5f, FlyingHeight - 1.5f), At(float.Lerp(from, to, 0.6f), 22, FlyingHeight + 0.5f)];
        var side = to == from ? turn : -turn;
        Vector3[] points =
            [.. outbound, At(to + side * 12, 33, FlyingHeight + 3), At(to, 30, FlyingHeight + 1.5f), At(to, HoverDistance, FlyingHeight)];
        var pattern = kit.Within("FlightPath", default);
        return pattern.Root.Add(new BossBirdFlyingPattern
        {
            _ControlPoints = Array.ConvertAll(points, at => pattern.Put("Point", at).Transform),
            _SplitInterval = 2,
        });
    }
}
