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
        kit.Put("Shutter", at, yaw, o =>
        {
            kit.AddStaticMesh(o, m => m.Paper(Palette.Ink).At(0, 0.02f, 0).Box(new Vector3(width + 0.3f, 0.08f, 0.7f), 0.03f));
            var slab = o.Child("Slab", s =>
            {
                AddKinematicBox(s, new Vector3(0, height / 2, 0), new Vector3(width, height, 0.3f), blocksPaths: !isTimed);
                kit.AddSharedMesh(s, $"Slab {width} {height}", m =>
                {
                    m.Paper(kit.Palette.Stone * 0.9f).At(0, height / 2, 0).Box(new Vector3(width, height, 0.3f), 0.05f);
                    m.Lacquer(kit.Palette.Accent).At(0, height - 0.25f, 0).Box(new Vector3(width * 0.86f, 0.12f, 0.34f), 0.02f);
                });
            });
            var open = MoveLocal(slab, new Vector3(0, -height - 0.2f, 0), seconds: 0.5f);
            var shut = MoveLocal(slab, Vector3.Zero, seconds: 0.35f);
            var stateMachine = AddOnOffStateMachine(o, [open], [shut]).On("ON", "TurnOn").On("OFF", "TurnOff");
            o.Add(new ShutterBox { _MoveLogicFSM = stateMachine });
        });

    /// <summary>Shutters side by side, one for each timetable ID of the shutter table.</summary>
    public static SceneObject ShutterRow(this Kit kit, Vector3 at, float width, float height, float yaw, params string[] timetables) =>
        kit.Put("ShutterRow", at, yaw, o =>
        {
            var row = new Kit(o, kit.Palette, kit.Seed);
            var boxes = new ShutterBox[timetables.Length];
            for (var i = 0; i < boxes.Length; i++)
            {
                var x = (i - (boxes.Length - 1) / 2f) * width;
                boxes[i] = row.Shutter(new(x, 0, 0), width - 0.1f, height, isTimed: true).Get<ShutterBox>()!;
            }
            o.Add(new ShutterBoxManager { _ShutterBoxSO = Tables.Get<ShutterBoxSO>("shutters"), _ShutterBoxList = boxes });
            var start = boxes.Zip(timetables, (box, id) => new ShutterBoxSetAutoControl { ShutterBoxObject = box.Object, Id = id });
            o.Add<StateMachine>(m => m.State("Begin", [.. start]));
        });
}
