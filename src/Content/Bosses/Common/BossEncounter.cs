namespace Content;

/// <summary>
/// What a boss arena tells its map: the boss, and the scenes before and after the fight, which are seen from the area's start.
/// </summary>
/// <param name="Entrance">Plays as the map fades in; the battle starts at its end. Put the boss in place with a last <c>Do</c>.</param>
/// <param name="Victory">Plays after the boss's death; usually <see cref="LightBallModel.ReturnLight"/> and a line.</param>
public sealed record BossEncounter(BossBase Boss, Action<StoryScript> Entrance, Action<StoryScript> Victory)
{
    public string Music { get; init; } = "BGM_BOSS";

    /// <summary>
    /// Leaves the arena as the death sequence does, for a saved game that resumes at the scene after the fight. By default only the boss's
    /// light remains.
    /// </summary>
    public Action ShowBeaten { get; init; } = () => LeaveOnlyLight(Boss);

    static void LeaveOnlyLight(BossBase boss)
    {
        foreach (var renderer in boss.Object.GetAll<Renderer>()) renderer.Enabled = false;
        boss.DisableBodyColliders();
        if (boss._LightBall is not { } light) return;
        foreach (var renderer in light.Object.GetAll<Renderer>()) renderer.Enabled = true;
        light.Object.SetActive(true);
    }
}
