using static Content.Kit;

namespace Content;

public static class ThornsPiece
{
    /// <summary>A patch of ground that damages characters standing in it.</summary>
    public static SceneObject Thorns(this Kit kit, Vector3 at, float width = 2, float depth = 2, float yaw = 0) =>
        kit.Put("Thorns", at, yaw, o =>
        {
            AddTriggerBox(o, new Vector3(0, 0.25f, 0), new Vector3(width, 0.5f, depth));
            o.Add(new DamageArea { _DamageSEID = "SE_MAP_THORNS" });
            kit.AddStaticMesh(o, m =>
            {
                // A thicket of bent stems on burnt ground.
                m.Paper(Palette.Ink).At(0, 0.01f, 0).Box(new Vector3(width, 0.03f, depth), 0.015f);
                var count = (int)(width * depth * 8);
                for (var i = 0; i < count; i++)
                {
                    var stem = Color.Lerp(Palette.Ink, Color.Hex("#A8285E"), m.RandomRange(0.1f, 0.9f));
                    var height = m.RandomRange(0.3f, 0.75f);
                    var lean = m.RandomRange(8, 34);
                    m.Lacquer(stem)
                        .At(m.RandomRange(-0.46f, 0.46f) * width, 0, m.RandomRange(-0.46f, 0.46f) * depth,
                        new Vector3(lean, m.RandomRange(0, 360), 0))
                        .Cone(4, 0.065f, height);
                    if (i % 3 == 0) m.Lacquer(Color.Hex("#FF5A7A"), 0.35f).Lathe(4, new(0.02f, height * 0.72f), new(0, height * 1.04f));
                }
            });
        });
}
