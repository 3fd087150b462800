namespace Content;

/// <summary>Copies an animator curve to the emission scale of renderers: 0 is off, 1 full brightness.</summary>
[Runs(Late = LateOrder.ReadBones)]
sealed class AnimatedEmission : Component
{
    public const string CurveName = "Glow";

    public Animator Animator = null!;
    public Renderer[] Renderers = [];

    float _applied = -1;

    /// <summary>Adds an animator layer that plays clip i while the integer parameter is i.</summary>
    public static void AddLayer(AnimatorController controller, string parameter, params AnimationClip[] clips)
    {
        var layer = controller.Layer(CurveName);
        for (var i = 0; i < clips.Length; i++)
        {
            var state = layer.State($"{parameter}{i}", clips[i]);
            for (var other = 0; other < clips.Length; other++)
                if (other != i) state.To($"{parameter}{other}").When(parameter, other);
        }
    }

    protected override void LateStep()
    {
        var strength = Animator.GetFloat(CurveName);
        if (strength == _applied) return;
        _applied = strength;
        foreach (var renderer in Renderers) renderer.Values.Set("_EmissionScale", strength);
    }
}
