using static Content.KilnShapes;
using static Engine.Maths;
using static Game.Const.SoundEnvironment;

namespace Content;

/// <summary>
/// Roofs of the last halls, under which sounds reverberate. They cast no shadow, so that the sun still models what stands below.
/// </summary>
public static class KilnRoofPieces
{
    /// <summary>A narrower vault covers a room, not a hall.</summary>
    const float HallWidthMetres = 10;

    /// <summary>How far a cupola reaches over the walls.</summary>
    const float OverhangMetres = 0.5f;

    /// <summary>A pointed barrel vault along z. The position is its centre, at the height from which it springs.</summary>
    public static SceneObject KilnVault(this Kit kit, Vector3 at, float width, float length, float yaw = 0) =>
        kit.Put("KilnVault", at, yaw, o => kit.AddDynamicMesh(o, m =>
        {
            const float CourseMetres = 1.5f;
            var courses = (int)MathF.Round(length / CourseMetres);
            for (var i = 0; i < courses; i++)
                AddArch(m.Paper(kit.Palette.Glaze, 0.15f).At(0, 0, ((i + 0.5f) / courses - 0.5f) * length),
                    width, width * ArchRise, new Vector2(length / courses, 0.3f));
        }).CastsShadow = false)
            .AddReverb(width < HallWidthMetres ? IndoorWeakReverb : IndoorStrongReverb, width, length);

    /// <summary>A ribbed, pointed cupola with an opening at its top. The position is the centre of its base.</summary>
    public static SceneObject KilnCupola(this Kit kit, Vector3 at, float radius, float height, int ribs = 12) =>
        kit.Put("KilnCupola", at, 0, o => kit.AddDynamicMesh(o, m =>
        {
            const int Courses = 7;
            Vector2[] curve = [.. Enumerable.Range(0, Courses + 1).Select(i => ArchPoint(radius, height, 0.9f * i / Courses))];
            m.At(0, 0, 0, new Vector3(0, 180f / ribs, 0));
            for (var i = 0; i < Courses; i++)
                AddRevolved(m.Paper(kit.Palette.Glaze * (i % 2 == 0 ? 1 : 0.85f), 0.15f),
                    [curve[i], curve[i + 1], curve[i + 1] + new Vector2(0.3f), curve[i] + new Vector2(0.3f)], ribs);
            m.Lacquer(Porcelain * 0.85f, 0.1f);
            for (var i = 0; i < ribs; i++)
                m.Tube(Array.ConvertAll(curve, p => Polar(i * 360f / ribs, p.X - 0.1f, p.Y)), 0.28f, 4);
            SpiritShapes.AddRing(m.Paper(Ember, 0.8f).At(0, curve[^1].Y, 0), curve[^1].X, 0.6f, 0.6f, 2 * ribs);
        }).CastsShadow = false)
            .AddReverb(IndoorStrongReverb, 2 * (radius - OverhangMetres), 2 * (radius - OverhangMetres));
}
