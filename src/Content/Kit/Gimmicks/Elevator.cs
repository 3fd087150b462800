using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class ElevatorPiece
{
    /// <summary>The height of the cage's floor, in metres.</summary>
    internal const float CageFloorHeight = 0.12f;

    /// <summary>The heights of the bars on each side of the cage, in metres. The highest is in view even from right before it.</summary>
    static readonly float[] CageBarHeights = [0.5f, 1, 1.42f];

    /// <summary>
    /// A cage that rises with its riders when activated and returns when deactivated. <paramref name="ahead"/> moves the upper stop
    /// forward, onto the ground there. The front and the back are open, and with <paramref name="isOpenLeft"/> the left side too.
    /// </summary>
    public static SceneObject Elevator(this Kit kit, Vector3 at, float rise, float yaw = 0, float ahead = 0, bool isOpenLeft = false) =>
        kit.Put("Elevator", at, yaw, o =>
        {
            int[] barredSides = isOpenLeft ? [-1] : Sides;
            var cage = o.Child("Cage", c =>
            {
                // The player returns facing in this direction: out of the entrance.
                c.Transform.LocalRotation = Maths.Euler(0, 180, 0);
                c.Tag = Const.TagGround;
                AddSolidBox(c, new Vector3(0, CageFloorHeight / 2, 0), new Vector3(2.6f, CageFloorHeight, 2.6f));
                // Thin bars instead of walls, so that the player can point at objects through the sides.
                foreach (var side in barredSides)
                    foreach (var y in CageBarHeights) AddSolidBox(c, new Vector3(side * 1.2f, y, 0), new Vector3(0.08f, 0.08f, 2.4f));
                kit.AddSharedMesh(c, $"Cage {barredSides.Length}", m => AddCage(m, kit.Palette, barredSides));
            });
            var up = o.Child("Up", u => u.Transform.LocalPosition = new Vector3(0, rise, ahead));
            // A player who steps out during the fade is put back here rather than left in mid-air.
            var playerLocator = cage.Child("Place", p => p.Transform.LocalPosition = new Vector3(0, CageFloorHeight, 0.7f));
            var elevator = o.Add(new Elevator { _CageObject = cage, _UpLocator = up, _PlayerLocator = playerLocator.Transform });
            AddOnOffStateMachine(o, [new ElevatorMoveUp { Target = elevator }], [new ElevatorMoveDown { Target = elevator }]);
        });

    static void AddCage(MeshBuilder m, Palette palette, int[] barredSides)
    {
        m.Paper(palette.Stone).At(0, 0.05f, 0).Box(new Vector3(2.6f, 0.14f, 2.6f), 0.03f);
        m.Lacquer(palette.Accent);
        foreach (var x in Sides)
            foreach (var z in Sides) m.At(x * 1.2f, 0.1f, z * 1.2f).Prism(6, 0.07f, 2.6f);
        m.Lacquer(Palette.Gold);
        foreach (var x in barredSides)
            foreach (var y in CageBarHeights) m.At(x * 1.2f, y, 0).Box(new Vector3(0.06f, 0.08f, 2.4f), 0.02f);
        Roofing.AddRoof(m.From(new Vector3(0, 2.66f, 0)), 3.3f, 3.3f);
    }
}
