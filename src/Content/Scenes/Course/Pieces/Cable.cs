namespace Content;

static class CablePiece
{
    /// <summary>
    /// A cable on the ground that shows which objects are connected. The middle point is the control point of its curve.
    /// </summary>
    public static SceneObject Cable(this Kit kit, Vector3 from, Vector3 via, Vector3 to) => kit.Put("Cable", default, 0, o =>
    {
        Transform Locator(Vector3 at) => o.Child("Locator", l => l.Transform.LocalPosition = at with { Y = at.Y + 0.03f }).Transform;
        o.Add<CurveCableGenerator>(c =>
        {
            c.StartLocator = Locator(from);
            c.EndLocator = Locator(to);
            c.ControlLocators = [Locator(via)];
            c.TargetRoot = o.Transform;
            c.HeadLength = 0.25f;
            c.SegmentLength = 0.35f;
            c.HeadPrefab = new Template("Head", h =>
                kit.AddStaticMesh(h, m =>
                    m.Lacquer(Palette.Gold).At(0, 0, c.HeadLength / 2).Box(new Vector3(0.12f, 0.08f, c.HeadLength), 0.02f)));
            c.SegmentPrefab = new Template("Segment", s =>
                kit.AddStaticMesh(s, m =>
                    m.Lacquer(Palette.Ink).At(0, 0, c.SegmentLength / 2).Box(new Vector3(0.06f, 0.05f, c.SegmentLength + 0.03f))));
            c.Generate();
        });
    });
}
