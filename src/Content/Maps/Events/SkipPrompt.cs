namespace Content;

/// <summary>A panel that says how to skip a cutscene, with a progress bar that fills while the button is held.</summary>
public static class SkipPrompt
{
    const float WidthMetres = 1.36f;
    const float GaugeWidthMetres = 1.22f;

    public static EventSpotManager.EventSkipControl Build(SceneObject map)
    {
        var root = map.Child("SkipPrompt");
        root.AddShadowlessMesh(new MeshBuilder().Plate(WidthMetres, 0.2f, 0.05f).Build("Prompt"),
            Surfaces.UnlitTransparent(Color.Hex("#1B1A24D8")), Pass.OnBlack);
        var gauge = root.Child("Gauge", g => g.Transform.LocalPosition = new Vector3(-GaugeWidthMetres / 2, -0.065f, -0.01f));
        gauge.Child("Line", l => l.Transform.LocalPosition = new Vector3(GaugeWidthMetres / 2, 0, 0))
            .AddShadowlessMesh(new MeshBuilder().Plate(GaugeWidthMetres, 0.014f).Build("Gauge"),
            Surfaces.UnlitTransparent(Color.Hex("#FFC765")), Pass.OnBlack);
        var text = root.Child("Text", t => t.Transform.LocalPosition = new Vector3(0, 0.018f, -0.01f)).Add(new TextMesh
        {
            AutoSizeMax = 0.72f,
            Layout = new Vector2(GaugeWidthMetres, 0.12f),
            Pass = Pass.OnBlack,
        });
        var caption = Kit.AddCaption(root, "Event.Text.Skip", text);
        root.Add(new Sign { Captions = caption });
        root.SetActive(false);
        return new()
        {
            _UIRoot = root,
            _Gauge = gauge.Transform,
            _TextController = caption,
        };
    }
}
