/*
 * Builds a lock-on line whose style follows an animator parameter. Line, animator and reader share
 * one child object, which the returned controller lists together with its beam and animator.
 */
using Game.Effect;

namespace Content;

/// <summary>The lock-on line: thin and dashed, or solid with "HideWave".</summary>
public static class TargetBeamModel
{
    public static readonly Material Stroke = new("BossBeam", BulletModel.Hostile) { Shader = "BossBeam", Blend = Blend.Transparent };

    static readonly AnimatorController Controller = BuildController();

    public static BossTargetBeamController Build(SceneObject o)
    {
        var root = o.Child("TargetBeam");
        var line = root.Add(new LineRenderer { Materials = [Stroke], Width = 0.025f, MinWidthPerMetre = 0.008f });
        var animator = root.Add(new Animator { Controller = Controller });
        // HideWave reads as 1 when set, which makes _Dashes 0 and the line solid.
        root.Add(new AnimatorReader(animator, "HideWave", hidden => line.Values.Set("_Dashes", 1 - hidden)));
        var beam = root.Add(new BossBeam { _TargetLineRenderer = line });
        return o.Add(new BossTargetBeamController { _TargetBeamList = [new(root, beam, animator)] });
    }

    static AnimatorController BuildController()
    {
        var controller = new AnimatorController("TargetBeam").Bools("HideWave");
        // Has no clip, since the animator is only needed to hold the bool.
        controller.Layer("Base Layer").State("shown");
        return controller;
    }
}
