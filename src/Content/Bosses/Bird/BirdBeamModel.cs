/*
 * Assembles the beam of one wing and returns the emitter that holds all its parts. The line hangs
 * on the wing and moves with it, while the landing point, damage, pattern and threat hang on the
 * ground object. Two controllers, shared by all beams, drive the looks: each writes a curve,
 * "Width" or "Heat", and an AnimatorReader passes its value on to the line or to the sparks and
 * light. The curve names must therefore agree between controller and reader.
 */
using Game.Effect;

namespace Content;

/// <summary>A wing's beam: a thin warning line that swells into the beam, and sparks where it burns the ground.</summary>
static class BirdBeamModel
{
    const float BeamRadius = 0.45f;

    static readonly AnimatorController Beam = BuildBeamController(), Burn = BuildBurnController();

    public static BossBirdBeamEmitter Build(BossBird bird, Transform wing, SceneObject ground, int side)
    {
        var root = wing.Object.Child("Beam", b => b.Transform.LocalPosition = BirdBody.Jewel(side));
        var line = root.Add(new LineRenderer { Materials = [TargetBeamModel.Stroke] });
        var animator = root.Add(new Animator { Controller = Beam });
        // The width alone decides whether the line shows, so the state "Off" hides it by writing
        // 0.
        root.Add(new AnimatorReader(animator, "Width", width =>
        {
            line.Width = width;
            line.Enabled = width > 0;
        }));
        // The suffix gives each side a group of its own under the shared ground object.
        var parts = ground.Child($"Beam{BoneNames.Suffix(side)}");
        var landing = parts.Child("Landing");
        return root.Add(new BossBirdBeamEmitter
        {
            _BossBird = bird,
            _BeamRoot = root.Transform,
            _Beam = root.Add(new BossBirdBeamController { _LineRenderer = line }),
            _BeamAnimator = animator,
            _TargetBeamController = TargetBeamModel.Build(root),
            _BeamCollider = parts.Child("Damage", d => d.Layer = Const.LayerBossBullet)
                .Add(new CapsuleCollider { Axis = Axis.Z, Radius = BeamRadius, IsTrigger = true }),
            _BeamPattern = BuildPattern(parts.Child("Pattern"), side),
            _LandingPoint = landing.Transform,
            _BeamBurnEffectAnimator = BuildBurn(landing),
            _SoundAgent = landing.Add<SoundAgent>(),
            _BeamThreatObject = parts.Child("Threat").Add(BossBuilder.AttackThreat(distance: 8)),
        });
    }

    /// <summary>The sweep starts at the arena's rim below the Bird.</summary>
    static BossBirdBeamPattern BuildPattern(SceneObject o, int side) => o.Add(new BossBirdBeamPattern
    {
        _ControlPoints = Array.ConvertAll([new Vector3(side, 0, 8), new Vector3(side * 0.3f, 0, 10)],
            at => o.Child("Point", p => p.Transform.LocalPosition = at).Transform),
        _SplitInterval = 2,
    });

    static Animator BuildBurn(SceneObject o)
    {
        var animator = o.Add(new Animator { Controller = Burn });
        // Starts with a rate of 0, so nothing sparks until the reader below raises it.
        var sparks = ScrapEffects.AddStream(o, BulletModel.Hostile, rate: 0, capacity: 70, speed: 7, size: 0.45f);
        sparks.Force = Vector3.UnitY * 6;
        var light = o.Child("Light", l => l.Transform.LocalPosition = Vector3.UnitY)
            .Add(new PointLight { Color = BulletModel.Hostile, Range = 7 });
        // A heat of 1 gives a rate of 80 and lights the lamp; 0 stops new sparks and puts it out.
        o.Add(new AnimatorReader(animator, "Heat", heat =>
        {
            sparks.Rate = 80 * heat;
            light.Enabled = heat > 0;
        }));
        return animator;
    }

    static AnimatorController BuildBeamController()
    {
        // The triggers lead from "Off" through "Warning" to "Cast". "Cancel" cuts to "Off" at once
        // from either state, while "Finish" lets a cast beam thin out over 0.25 s.
        var controller = new AnimatorController("BirdBeam").Triggers("Warning", "Cast", "Finish", "Cancel").Floats("WarningPhase")
            .Curves("Width");
        var layer = controller.Layer("Base Layer");
        layer.State("Off", Width(_ => 0)).To("Warning").When("Warning").Over(0);
        // The line flickers between 0.08 and a limit that grows with "WarningPhase": 0.16 at a
        // phase of 0.5, and 0.24 at 1.
        layer.State("Warning", Width(p => 0.08f + 0.16f * p["WarningPhase"] * (1 + p.Wave(periods: 8)) / 2))
            .To("Off").When("Cancel").Over(0).To("Cast").When("Cast").Over(0.08f);
        // Twice the radius is 0.9, the diameter of the damage capsule. The wave makes the drawn
        // beam swell and shrink by 12 percent around it, from about 0.79 to 1.01.
        layer.State("Cast", Width(p => 2 * BeamRadius * (1 + 0.12f * p.Wave(periods: 14))))
            .To("Off").When("Cancel").Over(0).To("Off").When("Finish").Over(0.25f);
        return controller;

        // The clip loops each second, so the waves need a whole number of periods, as 8 and 14
        // are, to join at the wrap.
        static AnimationClip Width(Func<PoseWriter, float> width) => new AnimationClip(1, p => p.SetCurve("Width", width(p))).Looping();
    }

    static AnimatorController BuildBurnController()
    {
        var controller = new AnimatorController("BirdBurn").Triggers("Enable", "Finish").Curves("Heat");
        var layer = controller.Layer("Base Layer");
        layer.State("Off").To("On").When("Enable").Over(0);
        // Both changes take no time, so the heat jumps between its two values and the burn starts
        // and stops at once.
        layer.State("On", new AnimationClip(1, p => p.SetCurve("Heat", 1))).To("Off").When("Finish").Over(0);
        return controller;
    }
}
