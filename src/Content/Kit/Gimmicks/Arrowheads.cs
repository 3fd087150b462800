namespace Content;

public static class ArrowheadsPiece
{
    /// <summary>Golden arrowheads that turn 1.2 to 2.7 m above the object, pointing down at it.</summary>
    public static void AddArrowheads(this Kit kit, SceneObject o)
    {
        kit.AddSharedMesh(o, "Arrowheads", m =>
        {
            for (var i = 0; i < 3; i++)
            {
                var radius = 0.2f + 0.05f * i;
                m.At(0, 1.6f + 0.55f * i, 0, new Vector3(180, 45 * i, 0));
                m.Lacquer(Palette.Ink).Prism(4, radius + 0.02f, 0.07f).Paper(Palette.Gold, glow: 0.8f).Cone(4, radius, 0.42f);
            }
        });
        o.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, 60, 0) });
    }
}
