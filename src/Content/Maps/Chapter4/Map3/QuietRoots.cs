using static Content.UndergrowthPieces;

namespace Content;

/// <summary>A ring of mushrooms beyond the pit, where wounds can be cured before the goal.</summary>
static class QuietRoots
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Mound(new(0, -0.08f, 6), radius: 9);
        kit.Terrace(new(0, 0, 7), radius: 4.6f);
        for (var i = -3; i <= 3; i++)
            kit.GreatMushroom(new Vector3(0, 0, 6) + Maths.Polar(i * 36, 7.2f), height: 6.4f - Math.Abs(i) * 0.6f - (i & 1) * 1.4f);
        kit.Border(new(0, 0, 6), radius: 7, fromYaw: -155, toYaw: 155, Mushrooms, Fern);
        area.EndAtGoal(new(0, 0, 7));
    }
}
