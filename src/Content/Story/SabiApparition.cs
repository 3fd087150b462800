namespace Content;

/// <summary>Sabi as he shows himself in story scenes: afloat and larger than life.</summary>
static class SabiApparition
{
    public static void Build(SceneObject o)
    {
        var model = o.Child("Model", m => m.Transform.LocalScale = new Vector3(1.5f));
        Figure.Add(model, RivalModel.Outfit).Controller = PartnerAnimator.Controller;
        o.Add(new VocalizationController { SoundAgent = o.Add<SoundAgent>() });
        o.Add(new PointLight { Color = DarkBall.Violet, Range = 8 });
    }
}
