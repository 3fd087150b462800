using static Content.Kit;

namespace Content;

static class NestPiece
{
    /// <summary>A socket for an egg. Its child "Glow" is a highlight ring, switched off at first.</summary>
    public static SceneObject Nest(this Kit kit, Vector3 at) => kit.Put("Nest", at, 0, o =>
    {
        AddSolidBox(o, new Vector3(0, 0.35f, 0), new Vector3(0.7f, 0.7f, 0.7f));
        var locator = o.Child("Place", p => p.Transform.LocalPosition = new Vector3(0, 1, 0));
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.8f).Prism(8, 0.42f, 0.5f, 0.06f);
            BasketPiece.AddBowl(m.From(new Vector3(0, 0.42f, 0)), kit.Palette);
        });
        o.Child("Glow", g =>
        {
            g.SetActive(false);
            g.Transform.LocalPosition = new Vector3(0, 0.9f, 0);
            kit.AddEmissiveMesh(g, "Nest", m => SpiritShapes.AddRing(m, 0.6f, 0.05f, 0.05f, 24));
        });
        o.Add(new FitGrabbable
        {
            _MyTriggerCollider = AddTriggerBox(o, new Vector3(0, 1.1f, 0), new Vector3(1.5f, 1.5f, 1.5f)),
            _FitTargetName = "Egg",
            _FitLocator = locator.Transform,
            _FitPosition = (true, true, true),
        });
    });
}
