namespace Content;

/// <summary>Piers on a black lake, curving towards a great lamp. Each gong wants a strong spirit, and lights more of the water.</summary>
public static class Chapter2Map3
{
    /// <summary>The height of the lake.</summary>
    internal const float Water = -1;

    public static readonly MapRecipe Recipe = new("Ch2_Map3", TwinJetty.Build, TwinShrines.Build, JarLookout.Build)
    {
        SunYawDegrees = 120,
        SunElevationDegrees = 50,
        IsIndoors = true,
        Weather = weather => weather with
        {
            SkyTop = Color.Hex("#141A30"),
            SkyHorizon = Color.Hex("#34527A"),
            Fog = Color.Hex("#2D466CD0"),
            SunColor = Color.Hex("#AFC0E0") * 0.7f,
            MistHeight = -40,
        },
    };

    /// <summary>A pier that the player walks on.</summary>
    internal static void LilyPier(this Kit kit, Vector3 at, float radius)
    {
        kit.Pier(at, radius, height: 2);
        kit.Rosette(at, radius: 3);
    }

    /// <summary>Whether the player has what the gongs of this map ask for, so that no advice on how to get it is needed.</summary>
    internal static bool HoldsStrongSpirit() => Array.Exists(Player.Instance.Hands, static hand => hand.HoldSpirit is { IsLevelUp: true });

    /// <summary>A gong for a strong spirit, on a pier of its own. It stays struck in a resumed game.</summary>
    internal static SceneObject GongPier(this AreaBuilder area, Vector3 at, float yaw, Spirit.SpiritType element,
        params SceneObject[] opens)
    {
        area.Kit.Pier(at, radius: 1.9f, height: 2);
        return area.KeepSolved(area.Kit.StrongGong(at, yaw, element, opens));
    }
}
