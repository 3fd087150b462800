/*
 * Builds a small prompt from two flat meshes and a text, and returns it as the control through
 * which skipping an event is shown. Build hangs the parts under one child of the given map and
 * switches that child off, so nothing is seen until the control's root is activated. Show puts
 * both meshes in the pass that the text uses too.
 */
namespace Content;

/// <summary>A plate that says how to skip an event, and a line below that fills up while the player does.</summary>
public static class SkipPrompt
{
    const float Width = 1.1f, GaugeWidth = 0.96f;

    static readonly Material Back = new("Prompt", Color.Hex("#1B1A24D8")) { Shader = "Unlit", Blend = Blend.Transparent };
    static readonly Material Line = new("Gauge", Color.Hex("#FFC765")) { Shader = "Unlit", Blend = Blend.Transparent };

    public static EventSpotManager.EventSkipControl Build(SceneObject map)
    {
        var root = map.Child("SkipPrompt");
        Show(root, new MeshBuilder().Plate(Width, 0.2f, 0.05f), Back);
        // The gauge's origin is the line's left end, x = -0.48, and the line is moved back by
        // 0.48. Scaling the gauge along x therefore stretches the line from its left end.
        var gauge = root.Child("Gauge", g => g.Transform.LocalPosition = new Vector3(-GaugeWidth / 2, -0.065f, -0.01f));
        Show(gauge.Child("Line", l => l.Transform.LocalPosition = new Vector3(GaugeWidth / 2, 0, 0)), new MeshBuilder().Plate(GaugeWidth, 0.014f), Line);
        var text = root.Child("Text", t => t.Transform.LocalPosition = new Vector3(0, 0.018f, -0.01f)).Add<TextMesh>(t => (t.Size, t.Pass) = (0.72f, Pass.OnBlack));
        root.SetActive(false);
        return new()
        {
            _UIRoot = root,
            _Gauge = gauge.Transform,
            _TextController = root.Add<TextController>(c => c.TextMappings = [new() { _CaptionId = "Event.Text.Skip", _TextMesh = text }]),
        };
    }

    static void Show(SceneObject o, MeshBuilder shape, Material material) => o.Add<MeshRenderer>(r =>
    {
        r.Mesh = shape.Build("Prompt");
        r.Materials = [material];
        r.Pass = Pass.OnBlack;
    });
}
