using Game.Effect;

namespace Content;

/// <summary>Builds a waving line of light, which grows from its start whenever it is enabled.</summary>
public static class WaveLine
{
    const string EnableTrigger = "EnableLine";
    const float GrowSeconds = 2;

    /// <summary>How far the shader lets the line reach at an emission of 1.</summary>
    const float MetresPerEmission = 10;

    public static SineWaveLineRendererScript Build(SceneObject o, Color color, Transform start, Transform end, float maxMetres = 10)
    {
        var material = EffectMaterials.Transparent("WaveLine", color);
        material.Emission = Color.White;
        var line = o.Add(new LineRenderer { Materials = [material], Width = 0.12f });
        var controller = new AnimatorController("Wave").Triggers(EnableTrigger).Curves(AnimatedEmission.CurveName);
        var layer = controller.Layer("Reach");
        layer.State("Grow", new AnimationClip(GrowSeconds)
            .WithCurve(AnimatedEmission.CurveName, Curve.Linear(0, 0, GrowSeconds, maxMetres / MetresPerEmission)));
        layer.AnyState.To("Grow").When(EnableTrigger).Over(0);
        var animator = o.Add(new Animator { Controller = controller });
        GimmickParts.AnimateEmission(animator, line);
        return o.Add(new SineWaveLineRendererScript
        {
            _TargetLineRenderer = line,
            _LineRendererAnimator = animator,
            _EnableLineTrigger = EnableTrigger,
            _LineStart = start,
            _LineEnd = end,
            _SubdivisionPerMeter = 12,
            _WaveFrequency = 0.7f,
            _WaveAmplitude = 0.3f,
            _WaveAmplitudeModifier = Curve.Through((0, 0), (0.5f, 1), (1, 0)),
        });
    }
}
