namespace Content;

/// <summary>Sabi as he shows himself in story scenes: afloat and larger than life.</summary>
sealed class SabiApparition
{
    public const float Scale = 1.5f;

    /// <summary>The object stays inactive until a scene shows it.</summary>
    public SabiApparition(SceneObject o)
    {
        Object = o;
        o.SetActive(false);
        var model = o.Child("Model", m => m.Transform.LocalScale = new Vector3(Scale));
        Animator = Figure.Add(model, FigureOutfit.SabiInGlaze);
        Animator.Controller = RivalAnimator.Controller;
        Voice = Figure.AddVoice(model);
        o.Add(new PointLight { Color = DarkBall.Violet * 0.6f, Range = 8 });
    }

    public SceneObject Object { get; }
    public Animator Animator { get; }
    public VocalizationController Voice { get; }
}
