namespace Content;

public static class ClayMillPiece
{
    /// <summary>A round tower whose paper sails turn in the wind, 13 m above the ground.</summary>
    public static SceneObject ClayMill(this Kit kit, Vector3 at) => kit.Put("ClayMill", at, 0, o =>
    {
        const float Height = 14;
        o.Add(new CapsuleCollider { Radius = 2, Height = Height + 2, Center = Vector3.UnitY * Height / 2 });
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Clay).Lathe(12, new(2.2f, 0), new(2.5f, 2), new(2.2f, 4.5f));
            m.Lacquer(kit.Palette.Glaze).Lathe(12, new(2.2f, 4.5f), new(2, 5.6f));
            m.Paper(Palette.Paper).Lathe(12, new(2, 5.6f), new(1.4f, 10), new(1.3f, Height));
            Roofing.AddRoof(m.From(Vector3.UnitY * Height), 4.4f, 4.4f);
        });
        var sails = o.Child("Sails", s => s.Transform.LocalPosition = new Vector3(0, Height - 1, -2.6f));
        sails.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, 0, 14) });
        kit.AddDynamicMesh(sails, m =>
        {
            m.Lacquer(Palette.Gold).At(0, 0, 1.6f, Kit.FaceFront).Prism(8, 0.55f, 2, 0.15f);
            for (var i = 0; i < 6; i++)
            {
                m.From(default, new Vector3(0, 0, i * 60)).Paper(Palette.Wood * 0.7f).Prism(4, 0.14f, 8.6f);
                for (var panel = 0; panel < 4; panel++)
                    m.Paper(panel == 3 ? kit.Palette.Accent : Palette.Paper, glow: 0.15f).At(0.6f + panel * 0.2f, 3 + panel * 1.55f, 0)
                        .Box(new Vector3(1.1f + panel * 0.4f, 1.45f, 0.05f));
            }
        });
    });
}
