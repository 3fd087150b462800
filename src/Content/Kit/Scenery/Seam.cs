namespace Content;

public static class SeamPiece
{
    /// <summary>A crack in the ground, mended with gold.</summary>
    public static SceneObject Seam(this Kit kit, Vector3 from, Vector3 to, float width = 0.07f) =>
        kit.Put("Seam", from, 0, o => kit.AddStaticMesh(o, m =>
        {
            var offset = kit.IsMirrored ? (to - from) with { X = from.X - to.X } : to - from;
            var across = Vector3.Cross(Vector3.UnitY, offset).Normalized();
            var joints = Math.Max((int)(offset.Length() / 0.7f), 2);
            m.Lacquer(Palette.Gold);
            var previous = Vector3.Zero;
            for (var i = 1; i <= joints; i++)
            {
                var next = offset * ((i + m.RandomRange(-0.25f, 0.25f)) / joints) + across
                    * (i == joints ? 0 : m.RandomRange(-0.32f, 0.32f));
                Crack(previous, next, width);
                if (m.RandomRange(0, 1) > 0.6f)
                    Crack(next, next + offset.Normalized() * m.RandomRange(0.1f, 0.6f) + across * m.RandomRange(-0.9f, 0.9f), width * 0.5f);
                previous = next;
            }

            void Crack(Vector3 a, Vector3 b, float thickness) =>
                m.At(0, 0, 0).Beam(a, b + (b - a).Normalized() * thickness * 0.4f, new Vector2(thickness, 0.02f), bevel: 0.006f);
        }));
}
