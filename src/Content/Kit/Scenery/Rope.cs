namespace Content;

/// <summary>The parabola of a rope, cable or chain that sags by some metres at its middle.</summary>
static class Rope
{
    public static Vector3 PointAt(Vector3 from, Vector3 to, float sag, float t) =>
        Vector3.Lerp(from, to, t) - Vector3.UnitY * (sag * 4 * t * (1 - t));

    public static Vector3[] Points(Vector3 from, Vector3 to, float sag, int segments) =>
        [.. Enumerable.Range(0, segments + 1).Select(i => PointAt(from, to, sag, (float)i / segments))];
}
