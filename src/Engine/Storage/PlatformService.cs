using System.Globalization;

namespace Engine;

public readonly record struct Achievement(string Name, int Count, bool IsUnlocked);

public sealed record ServiceError(int Code, string Message, int HttpStatus);

/// <summary>What the service answered, or what went wrong.</summary>
public readonly record struct Reply<T>(T Value, ServiceError? Error = null)
{
    public bool IsError => Error != null;
}

/// <summary>
/// The player's achievements and scores, which outlive saved games. This machine keeps them itself in a file;
/// like those of a service elsewhere, its answers come a frame later.
/// </summary>
public static class PlatformService
{
    sealed class State
    {
        public Store? Account;
        public string[] Achievements = [];
        public ServiceError? Outage;
        public Action<string>? Unlocked;
    }

    static readonly PerGame<State> It = new(() => new State());

    public static bool IsInitialized => It.Value.Account != null;

    /// <summary>While set, every request is answered with it.</summary>
    public static ServiceError? Outage { get => It.Value.Outage; set => It.Value.Outage = value; }

    /// <summary>An achievement is the player's from now on.</summary>
    public static event Action<string>? Unlocked { add => It.Value.Unlocked += value; remove => It.Value.Unlocked -= value; }

    /// <summary>The achievements that exist, known before the service comes up.</summary>
    public static void Define(IEnumerable<string> achievements) => It.Value.Achievements = [.. achievements];

    public static void Initialize(Action done) => NextFrame(() =>
    {
        var account = It.Value.Account = new Store("account.json");
        Loop.Quit += () => account.SaveAndWait();
        done();
    });

    public static void GetAchievements(Action<Reply<List<Achievement>>> reply) =>
        Answer(reply, () => [.. It.Value.Achievements.Select(Read)]);

    public static void AddCount(string achievement, int count, Action<Reply<bool>> reply) =>
        Write(reply, () => Put($"Count {achievement}", Read(achievement).Count + count));

    public static void Unlock(string achievement, Action<Reply<bool>> reply) => Write(reply, () =>
    {
        if (Read(achievement).IsUnlocked) return false;
        Put($"Unlocked {achievement}", 1);
        It.Value.Unlocked?.Invoke(achievement);
        return true;
    });

    /// <summary>Keeps the player's highest score; the answer is whether this one was.</summary>
    public static void WriteEntry(string leaderboard, long score, Action<Reply<bool>> reply) =>
        Write(reply, () => score > (Get($"Score {leaderboard}") ?? long.MinValue) && Put($"Score {leaderboard}", score));

    static Achievement Read(string name) => new(name, (int)(Get($"Count {name}") ?? 0), Get($"Unlocked {name}") != null);

    static long? Get(string key) => long.TryParse(It.Value.Account!.Get(key), CultureInfo.InvariantCulture, out var value) ? value : null;

    static bool Put(string key, long value)
    {
        It.Value.Account!.Set(key, value.ToString(CultureInfo.InvariantCulture));
        return true;
    }

    /// <summary>Takes effect at once, so that a question asked before the answer comes is answered with it.</summary>
    static void Write(Action<Reply<bool>> reply, Func<bool> write)
    {
        var changed = Outage == null && write();
        if (changed) It.Value.Account!.Save();
        Answer(reply, () => changed);
    }

    static void Answer<T>(Action<Reply<T>> reply, Func<T> value) =>
        NextFrame(() => reply(Outage is { } error ? new Reply<T>(default!, error) : new Reply<T>(value())));

    static void NextFrame(Action call)
    {
        Routines.Start(Steps(), token: default);

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Frame;
            call();
        }
    }
}
