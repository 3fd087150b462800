using static Content.Kit;

namespace Content;

public static class InverterPiece
{
    /// <summary>Keeps its target active from the start, except while it is active itself.</summary>
    public static SceneObject Inverter(this Kit kit, SceneObject target) => kit.Graph(m =>
    {
        m.State("Off", SendEventTo(Activate, target)).On(Activate, "On");
        m.State("On", SendEventTo(Deactivate, target)).On(Deactivate, "Off");
    }, "Inverter");
}
