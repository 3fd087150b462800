namespace Content;

/// <summary>The small label between the hands that shows which key to press.</summary>
static class KeyHintPlate
{
    static readonly Vector2 Size = new(0.222f, 0.052f);

    public static void Build(SceneObject view) => view.Child("KeyHint").Add<KeyHint>(h =>
    {
        h._PlateHeight = Size.Y;
        h._Plate = h.Object.Child("Plate", p =>
        {
            p.SetActive(false);
            p.AddShadowlessMesh(new MeshBuilder().Plate(Size.X, Size.Y, 0.012f).Build("KeyHint"),
                Surfaces.UnlitTransparent(Color.Hex("#1B1A24D8")), Pass.Menus);
        });
        h._Text = h._Plate.Child("Text", t => t.Transform.LocalPosition = -Vector3.UnitZ * 0.002f)
            .Add(new TextMesh { AutoSizeMax = 0.15f, Layout = Size - new Vector2(0.014f, 0.004f), Pass = Pass.Menus });
    });
}
