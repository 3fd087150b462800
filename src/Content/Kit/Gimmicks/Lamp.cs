using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class LampPiece
{
    /// <summary>The emission scale of a lamp that is switched off.</summary>
    internal const float UnlitEmission = 0.12f;

    /// <summary>A paper lamp on a stand, lit while it is active.</summary>
    public static SceneObject Lamp(this Kit kit, Vector3 at, float height = 1.1f) => kit.Put("Lamp", at, 0, o =>
    {
        AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(0.3f, height, 0.3f));
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.75f).Prism(6, 0.2f, 0.12f, 0.03f)
                .Lacquer(Palette.Ink).At(0, 0.1f, 0).Prism(6, 0.035f, height - 0.35f);
            m.At(0, height - 0.29f, 0).Prism(8, 0.1f, 0.05f).At(0, height + 0.05f, 0).Prism(8, 0.1f, 0.05f);
        });
        var paper = o.Child("Paper", p =>
        {
            p.Transform.LocalPosition = new Vector3(0, height - 0.25f, 0);
            var light = kit.AddEmissiveMesh(p, "Lamp", m =>
                m.Lathe(8, new(0.1f, 0), new(0.18f, 0.07f), new(0.2f, 0.15f), new(0.18f, 0.23f), new(0.1f, 0.3f)));
            light.Values.Set("_EmissionScale", UnlitEmission);
        });
        var glow = kit.AddLight(o, height, range: 5).Object;
        glow.SetActive(false);
        AddOnOffStateMachine(o, [PlaySound(o, "SE_MAP_LAMP"), SetEmission(paper, 1), new ActivateObject { Object = glow }],
            [SetEmission(paper, UnlitEmission), new ActivateObject { Object = glow, Active = false }]);
    });

    /// <summary>An action that sets the emission scale of a lamp.</summary>
    public static AdvancedSetMaterialFloat SetEmission(SceneObject lamp, float strength) =>
        new() { TargetObject = lamp, PerRenderer = true, PropertyName = "_EmissionScale", FloatValue = strength };
}
