using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class DoorPiece
{
    /// <summary>How far behind the posts the open leaves go: enough to hide their rings, which reach beyond the edge.</summary>
    const float OpenGapMetres = 0.15f;

    /// <summary>Two leaves that slide apart while the door is active.</summary>
    public static SceneObject Door(this Kit kit, Vector3 at, float width = 2.6f, float height = 2.8f, float yaw = 0) =>
        kit.Put("Door", at, yaw, o =>
        {
            foreach (var side in Sides)
                AddSolidBox(o, new Vector3(side * (width / 2 + 0.2f), height / 2, 0), new Vector3(0.4f, height, 0.5f));
            kit.AddStaticMesh(o, m => kit.Palette.Style.AddDoorway(m, kit.Palette, width, height));
            SceneObject[] leaves = [.. Sides.Select(side => o.Child("Leaf", leaf =>
            {
                leaf.Transform.LocalPosition = new Vector3(side * width / 4, 0, 0);
                AddKinematicBox(leaf, new Vector3(0, height / 2, 0), new Vector3(width / 2, height, 0.14f));
                kit.AddSharedMesh(leaf, $"Leaf {width} {height} {side}", m => AddLeaf(m, kit.Palette, width / 2, height, -side));
            }))];
            AddOnOffStateMachine(o, on: Slide(width * 0.75f + OpenGapMetres), off: Slide(width / 4));

            FsmAction[] Slide(float offset) =>
            [
                PlaySound(o, "SE_MAP_DOOR"),
                .. leaves.Select((leaf, i) => MoveLocal(leaf, new Vector3(Sides[i] * offset, 0, 0), seconds: 1.6f)),
            ];
        });

    internal static void AddDoorway(MeshBuilder m, Palette palette, float width, float height)
    {
        m.Paper(palette.Stone * 0.75f).At(0, 0.01f, 0).Box(new Vector3(width + 0.9f, 0.06f, 0.7f), 0.02f).Lacquer(Palette.Ink);
        foreach (var side in Sides)
            m.At(side * (width / 2 + 0.2f), height / 2 + 0.1f, 0).Box(new Vector3(0.4f, height + 0.2f, 0.5f), 0.04f);
        m.At(0, height + 0.3f, 0).Box(new Vector3(2 * width + 0.3f, 0.26f, 0.62f), 0.04f);
        AddWings(m, palette, width, height + 0.2f);
        Roofing.AddRoof(m.From(new Vector3(0, height + 0.42f, 0)), 2 * width + 1, 1.5f);
    }

    /// <summary>The walls beside the doorway that hide the open leaves.</summary>
    internal static void AddWings(MeshBuilder m, Palette palette, float width, float height)
    {
        m.Paper(palette.Stone);
        foreach (var side in Sides)
            m.At(side * (0.75f * width + OpenGapMetres), height / 2, 0).Box(new Vector3(width / 2 + 0.04f, height, 0.34f), 0.03f);
    }

    /// <summary>
    /// Planks with iron bands and one ring of the emblem. The rings of both leaves interlock when the door is shut, and are flat enough to
    /// slide into a wall.
    /// </summary>
    static void AddLeaf(MeshBuilder m, Palette palette, float width, float height, int innerSide)
    {
        var planks = Math.Max((int)(width / 0.3f), 2);
        for (var i = 0; i < planks; i++)
            m.Lacquer(palette.Accent)
                .At(((i + 0.5f) / planks - 0.5f) * width, height / 2, 0)
                .Box(new Vector3(width / planks - 0.015f, height - 0.04f, 0.1f), 0.015f);
        m.Lacquer(Palette.Ink);
        foreach (var y in (ReadOnlySpan<float>)[0.16f, 0.84f]) m.At(0, height * y, 0).Box(new Vector3(width, 0.16f, 0.14f), 0.015f);
        foreach (var side in Sides)
            Emblem.AddEmblemRing(m, new Vector3(innerSide * width / 2, height * 0.5f, side * 0.07f), 0.9f, -innerSide, tilt: 0.04f);
    }
}
