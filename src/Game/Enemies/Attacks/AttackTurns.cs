namespace Game;

/// <summary>
/// Makes the mobs of a map attack one after another, so that a player can follow a fight however many there are. An attack that nobody can
/// dodge, from out of view or on the partner, comes after a longer pause. A mob also waits that long after it has noticed somebody, and
/// after the partner has healed the player.
/// </summary>
public sealed class AttackTurns
{
    const float PauseSeconds = 2, UnavoidablePauseSeconds = 5;

    /// <summary>Shortens the pause before the attack of a berserk mob.</summary>
    const float BerserkerRate = 0.5f;

    /// <summary>The player sees what is within this angle of his view direction.</summary>
    const float HalfViewDegrees = 50;

    /// <summary>The mobs that could attack, in the order in which they got ready, with the frame in which they last asked.</summary>
    readonly List<(Mob Mob, int Frame)> _queue = [];
    float _pauseStart;

    /// <summary>A mob asks in each frame in which it could attack. If the answer is true, it must.</summary>
    public bool TryTake(Mob mob)
    {
        if (Partner.HoldsOffAttacks) _pauseStart = Clock.Now;
        Enqueue(mob);
        foreach (var (next, _) in _queue)
        {
            if (!IsPauseOver(next)) continue;
            if (next != mob) return false;
            _pauseStart = Clock.Now;
            return true;
        }
        return false;
    }

    void Enqueue(Mob mob)
    {
        _queue.RemoveAll(static entry => entry.Frame < Clock.Frame - 1);
        for (var i = 0; i < _queue.Count; i++)
        {
            if (_queue[i].Mob != mob) continue;
            _queue[i] = (mob, Clock.Frame);
            return;
        }
        _queue.Add((mob, Clock.Frame));
    }

    bool IsPauseOver(Mob mob)
    {
        var pause = IsInView(mob) && !mob.AI.Perception.IsPartnerDetection ? PauseSeconds : UnavoidablePauseSeconds;
        if (mob.AI.IsBerserker) pause *= BerserkerRate;
        return Clock.Now >= MathF.Max(_pauseStart, mob.AI.NoticedTime) + pause;
    }

    static bool IsInView(Mob mob) =>
        Player.IsExists && Player.Instance.FaceTransform is { } face
        && Maths.Angle((mob.Transform.Position - face.Position).Flat(), face.Forward.Flat()) <= HalfViewDegrees;
}
