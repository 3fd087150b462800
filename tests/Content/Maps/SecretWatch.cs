namespace Tests;

/// <summary>
/// Measures how long the secret targets of a map are in plain view of a player who doesn't look for them. One of them has to be, or
/// newcomers never learn what they look for.
/// </summary>
sealed class SecretWatch(GameDriver game)
{
    const int IntervalFrames = 6;

    /// <summary>The script plays on at once, where a newcomer stops and looks.</summary>
    const float MinSeconds = 1.5f;

    const float MaxDegreesOffCenter = 30;

    /// <summary>The distance at which a target that faces the player is 20 pixels wide on a screen of 1280 × 720.</summary>
    const float MaxMetres = 17;

    readonly Dictionary<int, float> _seconds = [];
    List<SecretPoint> _targets = [];
    BossBase? _boss;
    Map? _map;
    int _frame;

    public void Check()
    {
        if (_frame++ % IntervalFrames != 0 || !Player.IsExists || GameManager.Instance.IsLoading || ScreenFade.IsPlaying()) return;
        if (Map.Current != _map) Watch(Map.Current);
        // Too little time is left after a boss's death.
        if (_boss?.IsDead == true) return;
        foreach (var target in _targets)
            if (IsInPlainView(target)) _seconds[target.ID] += IntervalFrames * Clock.Step;
    }

    /// <summary>Fails unless one of the targets seen since the last call was in view for long enough.</summary>
    public void AssertSeen()
    {
        Assert.True(_seconds.Values.Max() >= MinSeconds,
            $"Seconds in view of each secret target: {string.Join(", ", _seconds.Select(s => $"{s.Key}: {s.Value:0.0}"))}");
        _seconds.Clear();
    }

    void Watch(Map? map)
    {
        _map = map;
        _boss = game.All<BossBase>().FirstOrDefault();
        _targets = game.All<SecretPoint>();
        foreach (var target in _targets) _seconds.TryAdd(target.ID, 0);
    }

    /// <summary>Also counts a target that has been shot, as a player who missed it would still see it.</summary>
    static bool IsInPlainView(SecretPoint target)
    {
        var eyes = HumanSenses.Eyes;
        var line = target.Transform.Position - eyes.Position;
        return target.Object.Active && Maths.Angle(line, eyes.Forward) < MaxDegreesOffCenter
            && Vector3.Dot(line.Normalized(), target.Transform.Forward) > line.Length() / MaxMetres
            && HumanSenses.HasLineOfSight(target.Transform.Position, target.Object);
    }
}
