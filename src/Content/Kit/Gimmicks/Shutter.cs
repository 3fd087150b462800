using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class ShutterPiece
{
    /// <summary>
    /// A slab that sinks into the ground, on activation or by a timetable. A timed shutter is no obstacle for pathfinding.
    /// </summary>
    public static SceneObject Shutter(
        this Kit kit, Vector3 at, float width = 2, float height = 1.8f, float yaw = 0, bool isTimed = false) =>
        Build(kit, at, width, height, yaw, isTimed, "Slab", m => kit.Palette.Style.AddShutter(m, kit.Palette, width, height));

    /// <summary>A shutter of bars, for a gate through which the way ahead should show.</summary>
    public static SceneObject Grille(this Kit kit, Vector3 at, float width, float height = 2, float yaw = 0)
    {
        var grille = Build(kit, at, width, height, yaw, isTimed: false, "Grille", m => AddGrille(m, kit.Palette, width, height));
        grille.Transform.Find("Slab")!.Object.Add<Lattice>();
        return grille;
    }

    /// <summary>A shutter that follows a timetable of the shutter table until it is activated. From then on it stays open.</summary>
    public static SceneObject TimedShutter(this Kit kit, Vector3 at, float width, float height, string timetable) =>
        kit.Put("TimedShutter", at, 0, o =>
        {
            var shutter = kit.ForChild(o).Shutter(default, width, height, isTimed: true);
            var box = shutter.Get<ShutterBox>()!;
            o.Add(new ShutterBoxManager { _ShutterBoxSO = Tables.Get<ShutterBoxSO>("shutters"), _ShutterBoxList = [box] });
            o.Add<StateMachine>(m =>
            {
                m.State("Timed", new ShutterBoxSetAutoControl { ShutterBoxObject = shutter, Id = timetable }).On(Activate, "Open");
                m.State("Open", new Call(() => box.Enabled = false), SendEventTo(Activate, shutter));
            });
        });

    /// <summary>A framed panel with chevrons that point the way it opens.</summary>
    internal static void AddShutter(MeshBuilder m, Palette palette, float width, float height)
    {
        m.Paper(Palette.Wood).At(0, height / 2, 0).Box(new Vector3(width - 0.1f, height - 0.1f, 0.2f));
        AddFrame(m, palette, width, height);
        var panels = Math.Max((int)MathF.Round(width / 1.3f), 1);
        for (var i = 0; i < panels; i++)
        {
            var x = ((i + 0.5f) / panels - 0.5f) * (width - 0.3f);
            m.Paper(palette.Stone).At(x, height / 2, 0).Box(new Vector3((width - 0.3f) / panels - 0.12f, height - 0.5f, 0.24f), 0.02f);
            m.Lacquer(palette.Accent);
            for (var y = height - 0.55f; y > 0.4f; y -= 0.55f)
                foreach (var side in Sides)
                    m.At(x + side * 0.14f, y, 0, new Vector3(0, 0, side * 35)).Box(new Vector3(0.42f, 0.1f, 0.28f));
        }
    }

    static void AddGrille(MeshBuilder m, Palette palette, float width, float height)
    {
        const float RailHeight = 0.7f;
        var bars = (int)(width / 0.42f);
        m.Lacquer(palette.Accent).At(0, RailHeight, 0).Box(new Vector3(width, 0.12f, 0.2f), 0.02f);
        m.Paper(Palette.Wood).At(0, RailHeight / 2, 0).Box(new Vector3(width - 0.1f, RailHeight, 0.1f));
        for (var i = 0; i <= bars; i++)
        {
            var x = ((float)i / bars - 0.5f) * (width - 0.16f);
            m.Lacquer(palette.Accent).At(x, 0, 0).Prism(4, 0.1f, RailHeight);
            m.Lacquer(Palette.Ink).Prism(4, 0.035f, height - 0.18f).Lacquer(Palette.Gold).At(x, height - 0.2f, 0).Cone(4, 0.07f, 0.2f);
        }
    }

    /// <summary>The slot into which a barrier sinks, nearly flush with the ground, where it stays when the way is open.</summary>
    internal static void AddSill(this Kit kit, SceneObject o, float width) => kit.AddStaticMesh(o,
        m => m.Paper(kit.Palette.Stone).At(0, -0.035f, 0).Box(new Vector3(width - 0.5f, 0.09f, 0.36f), 0.02f));

    static void AddFrame(MeshBuilder m, Palette palette, float width, float height)
    {
        m.Lacquer(palette.Accent);
        foreach (var side in Sides)
        {
            m.At(side * (width / 2 - 0.08f), height / 2, 0).Box(new Vector3(0.16f, height, 0.3f), 0.02f);
            m.At(0, height / 2 + side * (height / 2 - 0.1f), 0).Box(new Vector3(width, 0.18f, 0.32f), 0.02f);
        }
    }

    static SceneObject Build(
        Kit kit, Vector3 at, float width, float height, float yaw, bool isTimed, string mesh, Action<MeshBuilder> shape) =>
        kit.Put("Shutter", at, yaw, o =>
        {
            kit.AddSill(o, width);
            var slab = o.Child("Slab", s =>
            {
                AddKinematicBox(s, new Vector3(0, height / 2, 0), new Vector3(width, height, 0.3f), blocksPaths: !isTimed);
                kit.AddSharedMesh(s, $"{mesh} {width} {height}", shape);
            });
            var open = MoveLocal(slab, new Vector3(0, -height - 0.2f, 0), seconds: 0.5f);
            var shut = MoveLocal(slab, Vector3.Zero, seconds: 0.35f);
            var stateMachine = AddOnOffStateMachine(o, [open], [shut]).On("ON", "TurnOn").On("OFF", "TurnOff");
            o.Add(new ShutterBox { _MoveLogicFSM = stateMachine });
        });
}
