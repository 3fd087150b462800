using static Content.Kit;

namespace Content;

public static class GreatDrumPiece
{
    const float Radius = 1.2f;
    const float CenterHeight = 1.9f;

    /// <summary>A drum too heavy for a spirit to sound. A swung bell that strikes it activates its targets.</summary>
    public static SceneObject GreatDrum(this Kit kit, Vector3 at, float yaw, params SceneObject[] opens) =>
        kit.Put("GreatDrum", at, yaw, o =>
    {
        GimmickParts.AddKinematicBox(o, new Vector3(0, CenterHeight, 0.5f), new Vector3(2 * Radius, 2 * Radius, 1), blocksPaths: false);
        kit.AddSharedMesh(o, "GreatDrum", m => AddDrum(m, kit.Palette));
        var sun = o.Child("Sun", s =>
        {
            s.SetActive(false);
            s.Transform.LocalPosition = new Vector3(0, CenterHeight, -0.05f);
            s.Add(new PointLight { Color = kit.Palette.Light, Range = 7 });
            kit.AddSharedMesh(s, "GreatDrumSun", m => m.Paper(kit.Palette.Light, 1).At(0, 0, 0, FaceFront).Prism(16, Radius * 0.8f, 0.03f));
        });
        o.Add<StateMachine>(m =>
        {
            m.State("Still").On("STRUCK", "Sound");
            m.State("Sound", PlaySound(o, "SE_MAP_GREAT_DRUM"), new ActivateObject { Object = sun }, SendEventTo(Activate, opens))
                .Then("Still");
        });
    });

    static void AddDrum(MeshBuilder m, Palette palette)
    {
        m.Lacquer(Palette.Red).At(0, CenterHeight, 1, FaceFront)
            .Lathe(16, new(Radius * 0.9f, 0), new(Radius * 1.05f, 0.5f), new(Radius * 0.9f, 1));
        m.Paper(Palette.Paper).At(0, CenterHeight, 1.02f, FaceFront).Prism(16, Radius * 0.88f, 1.04f);
        Emblem.AddEmblem(m, new Vector3(0, CenterHeight, -0.03f), Radius);
        m.Lacquer(palette.Accent).At(0, 0, 0);
        foreach (var side in Sides) m.Tube([new(side * 1.1f, 0, 0.5f), new(-side * 0.7f, CenterHeight - 0.8f, 0.5f)], 0.1f, 5);
    }
}
