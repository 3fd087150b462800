using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class ScreenPiece
{
    const float Height = 2.2f;
    const float PanelMetres = 0.8f, FoldDegrees = 18;

    /// <summary>
    /// A paper screen that bars the route until it is activated. It glares with the mobs' eyes, to show what holds it up.
    /// </summary>
    public static SceneObject FoldingScreen(this Kit kit, Vector3 at, float width = 3, float yaw = 0) =>
        kit.Put("FoldingScreen", at, yaw, o =>
    {
        kit.AddSill(o, width);
        var panels = o.Child("Panels", p =>
        {
            AddKinematicBox(p, new Vector3(0, Height / 2, 0), new Vector3(width, Height, 0.3f));
            kit.AddSharedMesh(p, $"FoldingScreen {width}", m => AddPanels(m, width));
        });
        var sink = MoveLocal(panels, new Vector3(0, -Height - 0.2f, 0), seconds: 0.9f);
        var hide = new ActivateObject { Object = panels, Active = false };
        o.Add<GimmickActivator>();
        o.Add<StateMachine>(m =>
        {
            m.State("Off").On(Activate, "TurnOn");
            m.State("TurnOn", PlaySound(o, "SE_MOB_SCREEN_OPEN"), sink).Then("On");
            m.State("On", hide);
        });
    });

    static void AddPanels(MeshBuilder m, float width)
    {
        var count = 2 * (int)MathF.Ceiling(width / PanelMetres / 2);
        var panel = width / count / MathF.Cos(FoldDegrees * Maths.DegToRad);
        for (var i = 0; i < count; i++)
        {
            var side = Sides[i % 2];
            m.From(new Vector3(((i + 0.5f) / count - 0.5f) * width, Height / 2, 0), new Vector3(0, side * FoldDegrees, 0));
            m.Paper(Palette.Ink).Box(new Vector3(panel, Height, 0.05f), 0.015f);
            m.Paper(Palette.Paper).At(0, 0.15f, 0).Box(new Vector3(panel - 0.12f, Height - 0.5f, 0.07f));
            m.Paper(Palette.Ink).At(0, 0.4f, 0, new Vector3(0, 0, side * 22)).Box(new Vector3(panel * 0.72f, 0.26f, 0.085f));
            m.Paper(BulletModel.Hostile, glow: 0.8f).Box(new Vector3(panel * 0.6f, 0.15f, 0.1f));
            m.Paper(Palette.Ink).At(0, -0.3f, 0, new Vector3(0, 0, 45)).Box(new Vector3(0.26f, 0.26f, 0.085f));
        }
    }
}
