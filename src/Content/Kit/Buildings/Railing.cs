using static Content.Kit;

namespace Content;

public static class RailingPiece
{
    /// <summary>Keeps characters from falling off; low enough for projectiles to pass over.</summary>
    public static SceneObject Railing(this Kit kit, Vector3 from, Vector3 to, float height = 0.95f)
    {
        var offset = to - from;
        return kit.Put("Railing", (from + to) / 2, Maths.LookRotation(offset).Yaw(), o =>
        {
            var half = offset.Length() / 2;
            AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(0.14f, height, half * 2));
            kit.AddStaticMesh(o, m =>
            {
                var posts = Math.Max((int)MathF.Round(half / 0.9f), 1);
                m.Paper(kit.Palette.Stone * 0.8f);
                for (var i = 0; i <= posts; i++) m.At(0, 0, (i * 2f / posts - 1) * half).Prism(6, 0.13f, 0.12f, 0.02f);
                m.Lacquer(kit.Palette.Accent);
                for (var i = 0; i <= posts; i++) m.At(0, 0.1f, (i * 2f / posts - 1) * half).Prism(6, 0.065f, height);
                foreach (var y in (ReadOnlySpan<float>)[0.45f, 0.92f])
                    m.At(0, height * y, 0).Box(new Vector3(0.07f, 0.08f, half * 2), 0.015f);
            });
        });
    }
}
