using static Content.Kit;

namespace Content;

public static class DispenserPiece
{
    /// <summary>A spout on a tall jar. Each activation drops the next of its items in front of it.</summary>
    public static SceneObject Dispenser(this Kit kit, Vector3 at, float yaw, params SceneObject[] items) =>
        kit.Put("Dispenser", at, yaw, o =>
    {
        const float Height = 4, SpreadMetres = 0.72f;
        kit.ForChild(o).Jar(default, Height);
        var mouth = new Vector3(0, 2.3f, -2.5f);
        kit.AddStaticMesh(o, m =>
        {
            m.Lacquer(kit.Palette.Accent).Tube([new(0, 2.7f, -0.8f), new(0, 3, -1.9f), new(0, 2.8f, -2.4f), mouth], 0.5f, 8);
            SpiritShapes.AddRing(m.Lacquer(kit.Palette.Accent).At(0, 0.02f, mouth.Z), 1, 0.04f, 0.1f, 14);
        });
        for (var i = 0; i < items.Length; i++)
        {
            // All round the mouth, so that none lands on or leans against another.
            items[i].SetActive(false);
            items[i].Transform.Position = o.Transform.PointToWorld(mouth + Maths.Polar(90 + i * 360f / items.Length, SpreadMetres, -0.3f));
        }

        o.Add<StateMachine>(m =>
        {
            m.State("Gave0").On(Activate, "Gave1");
            for (var i = 1; i <= items.Length; i++)
            {
                var item = items[i - 1];
                m.State($"Gave{i}", new Call(() => PaperDissolve.Add(item)), PlaySound(o, "SE_MAP_BOWL"))
                    .On(Activate, i < items.Length ? $"Gave{i + 1}" : null);
            }
        });
    });
}
