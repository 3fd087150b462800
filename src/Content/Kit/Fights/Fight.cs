using static Content.Kit;

namespace Content;

/// <summary>A group of mobs that counts as won when each has been defeated once. It begins when its object is activated.</summary>
public sealed class Fight : Component
{
    public const string WonState = "Won";

    public MobSpawner[] Spawners = [];

    /// <summary>Whether any of the mobs has been defeated.</summary>
    public bool HasLosses { get; internal set; }

    public bool IsWon => Get<StateMachine>()!.ActiveState == WonState;

    /// <summary>
    /// Whether any of the mobs is alive and awake. The last one falls some time before the fight counts as won, so texts about the mobs
    /// ask this.
    /// </summary>
    public bool IsOn => !IsWon && Array.Exists(Spawners, static spawner => spawner.LivingMob != null);
}

public static class FightPiece
{
    const string Kill = "KILL";

    /// <summary>Mobs whose defeat activates the targets.</summary>
    public static Fight Fight(this Kit kit, SceneObject[] opens, params Foe[] foes)
    {
        var group = kit.Within("Fight", default);
        var o = group.Root;
        var spawners = Array.ConvertAll(foes, foe => group.Spawner(foe));
        SceneObject[] reviving = [.. spawners.Where((_, i) => foes[i].Revives).Select(s => s.Object)];

        // One state for each number of mobs left, so that no kill is lost when two fall in the same frame.
        o.Add<StateMachine>(m =>
        {
            for (var left = foes.Length; left > 0; left--)
                m.State($"Left{left}").On(Kill, left > 1 ? $"Left{left - 1}" : Content.Fight.WonState);
            m.State(Content.Fight.WonState, new CloseMobSpawner { MobSpawners = reviving }, SendEventTo(Activate, opens));
        });
        var fight = o.Add(new Fight { Spawners = spawners });
        foreach (var spawner in spawners)
            group.Graph(m =>
            {
                m.State("Alive", new MobDeathEvent { TargetObject = spawner.Object, SendEvent = "DEAD" }).On("DEAD", "Count");
                m.State("Count", new Call(() => fight.HasLosses = true), SendEventTo(Kill, o)).Then("Defeated");
                m.State("Defeated", new MobRespawnEvent { TargetObject = spawner.Object, SendEvent = "BACK" }).On("BACK", "Back");
                m.State("Back", MobTalks.SayBack()).Then("Defeated");
            }, "KillCounter");
        return fight;
    }

    /// <summary>Hides an object, such as a later fight, until the returned one is activated.</summary>
    public static SceneObject Reveal(this Kit kit, SceneObject hidden)
    {
        hidden.SetActive(false);
        return kit.Graph(m =>
        {
            m.State("Hidden").On(Activate, "Shown");
            m.State("Shown", new ActivateObject { Object = hidden });
        }, "Reveal");
    }

    /// <summary>
    /// A fight that begins with its area and activates a gate or one of its locks. In a game that resumes after this area the mobs stay
    /// away, so a gate of the main route must be marked with <see cref="AreaBuilder.KeepOpen"/>.
    /// </summary>
    public static Fight Fight(this AreaBuilder area, SceneObject opens, params Foe[] foes)
    {
        var fight = area.Kit.ForChild(area.Mobs).Fight([opens], foes);
        area.Area._MobSpawners = [.. area.Area._MobSpawners, .. fight.Spawners];
        return fight;
    }
}
