using static Engine.Maths;
using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>What the two fighting rooms of <see cref="Chapter6Map2"/> share.</summary>
static class WaveRoom
{
    public const float Height = 10;

    /// <summary>How far behind its area's start a room begins.</summary>
    public const float Porch = 2;

    /// <summary>The pause before each wave.</summary>
    public const float BreakSeconds = 2.5f;

    const float WaveSeconds = 32;

    /// <summary>A round hall whose entrance, towards -Z, belongs to the room before. Returns its exit door.</summary>
    public static SceneObject BuildHall(AreaBuilder area, Vector3 center, float distance, int sides, int exitSide, bool hasEntrance)
    {
        var kit = area.Kit;
        // The floors of both halls reach under the wall between them, one just below the other.
        kit.GlazeFloor(center with { Y = hasEntrance ? -0.01f : 0 }, distance / MathF.Cos(MathF.PI / sides) + 0.2f);
        var width = kit.Rotunda(center, distance, Height, sides, sharedSide: hasEntrance ? sides / 2 : null, without: exitSide);
        kit.KilnCupola(center with { Y = Height }, distance + 0.5f, distance, sides);
        kit.Chandelier(center with { Y = 5.6f }, radius: distance * 0.42f, drop: Height + distance * 0.9f - 5.6f);
        var yaw = exitSide * 360f / sides;
        area.EndAt(center + Polar(yaw, distance + Porch), yaw);
        area.Bounds = new Bounds(center, new Vector3(2 * distance + 2));
        return area.KeepOpen(kit.PortalWall(center + Polar(yaw, distance), width, Height, yaw));
    }

    /// <summary>One charger of each element, in an arc beyond the centre.</summary>
    public static void PlaceChargers(Kit kit, Vector3 center, float distance)
    {
        kit.Charger(center + Polar(-30, distance), Fire, "FireCharger");
        kit.Charger(center + Polar(30, distance), Wind, "WindCharger");
        kit.Charger(center + Polar(90, distance), Earth, "EarthCharger");
    }

    /// <summary>Waves that, unlike the last fight's, don't get shorter.</summary>
    public static MobWaveManager AddWaves(
        Kit kit, Vector3 center, float radius, MobSpecies[] species, params MobWaveManager.PhaseParam[] phases)
    {
        var waves = MobSpawnerModel.AddWaves(kit.Put("Waves", center), radius, species, phases);
        waves._WaveBaseTime = WaveSeconds;
        waves._WaveTimeDownRate = 1;
        return waves;
    }

    /// <summary>The seal that starts a flow of waves. It does nothing in a saved game that resumes after the area.</summary>
    public static SceneObject BuildStartSeal(AreaBuilder area, Vector3 at, SceneObject flow)
    {
        area.RemoveOnceCleared(flow);
        area.Hint("VO_P0001_HintCandleSeal", afterSeconds: 30, when: () => flow.IsIn("Wait"), about: "Socket");
        return area.Kit.Seal(at, flow);
    }

    /// <summary>The actions of a state that opens the next wave and sends an event when it is over.</summary>
    public static FsmAction[] RunWave(MobWaveManager waves, string overEvent) =>
    [
        Kit.PlaySound(waves.Object, "SE_MAP_BELL_1"),
        new Call(waves.OpenWave),
        new Check(() => waves.IsWaveClosed) { YesEvent = overEvent, EveryFrame = true },
    ];
}
