namespace Game;

/// <summary>A boss's flying swords. It hands them out, and keeps those that move together from stacking the same sound.</summary>
public abstract class BossSwordListBase : Component
{
    readonly record struct PlaySEInfo(float Time, Vector3 Position);

    const float ThrottleSeconds = 0.2f;

    /// <summary>The squared distance within which a sound is refused grows by this much with each recent play.</summary>
    const float ThrottleSquareMetres = 100;

    /// <summary>Attacks take their swords from the front.</summary>
    public List<BossTigerSword> _Swords = [];

    readonly Dictionary<string, List<PlaySEInfo>> _playSEHistory = [];

    public BossTigerSword? GetUsableSword() => _Swords.Find(static sword => !sword.IsShowing);
    public List<BossTigerSword> GetSwords(int num) => _Swords.GetRange(0, num);
    public IReadOnlyList<BossTigerSword> GetAllSwords() => _Swords;

    public void SetSwordDamage(int damage)
    {
        foreach (var sword in _Swords) sword.SetDamage(damage);
    }

    /// <summary>Returns whether the sound may play at the agent now, and if so records it.</summary>
    public bool DetermineShouldPlaySE(SoundAgent? soundAgent, string? seid)
    {
        if (soundAgent == null || string.IsNullOrEmpty(seid)) return false;
        if (!_playSEHistory.TryGetValue(seid, out var recent)) _playSEHistory[seid] = recent = [];
        recent.RemoveAll(static play => play.Time <= Clock.Now - ThrottleSeconds);

        var position = soundAgent.Transform.Position;
        foreach (var play in recent)
        {
            if (Vector3.DistanceSquared(play.Position, position) >= recent.Count * ThrottleSquareMetres) continue;
            Log.Info($"Suppress SE {seid}");
            return false;
        }
        recent.Add(new PlaySEInfo(Clock.Now, position));
        return true;
    }
}

/// <summary>The swords of the Tiger or the God, who set their damage.</summary>
public sealed class BossTigerSwordList : BossSwordListBase;
