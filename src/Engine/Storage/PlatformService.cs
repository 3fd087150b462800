using System.Globalization;

namespace Engine;

public readonly record struct Achievement(string Name, int Count, bool IsUnlocked);

public sealed record ServiceError(int Code, string Message, int HttpStatus);

/// <summary>The result of a service request: a value or an error.</summary>
public readonly record struct Reply<T>(T Value, ServiceError? Error = null)
{
    public bool IsError => Error != null;
}

/// <summary>
/// The player's achievements and leaderboard scores, stored in a local file apart from the saved games.
/// Replies are asynchronous like those of an online service: they arrive one frame later.
/// </summary>
public static class PlatformService
{
    sealed class State
    {
        public readonly Store Account = new("account.json", StorageTrouble.Kind.TrophiesSetAside);
        public bool IsInitialized;
        public string[] Achievements = [];
        public ServiceError? Outage;
        public Action<string>? Unlocked;
    }

    static readonly PerGame<State> Shared = new(() => new State());

    public static bool IsInitialized => Shared.Value.IsInitialized;

    /// <summary>Simulates an outage: while set, every request fails with this error.</summary>
    public static ServiceError? Outage { get => Shared.Value.Outage; set => Shared.Value.Outage = value; }

    /// <summary>Raised with the name of a newly unlocked achievement.</summary>
    public static event Action<string>? Unlocked { add => Shared.Value.Unlocked += value; remove => Shared.Value.Unlocked -= value; }

    /// <summary>Declares the achievements. Call it before <see cref="Initialize"/>.</summary>
    public static void Define(IEnumerable<string> achievements) => Shared.Value.Achievements = [.. achievements];

    /// <summary>Calls back a frame later.</summary>
    public static void Initialize(Action done)
    {
        Loop.Quit += static () => Shared.Value.Account.SaveAndWait();
        NextFrame(() =>
        {
            Shared.Value.IsInitialized = true;
            done();
        });
    }

    public static void GetAchievements(Action<Reply<List<Achievement>>> reply) =>
        ReplyNextFrame(reply, () => [.. Shared.Value.Achievements.Select(Read)]);

    public static void AddCount(string achievement, int count, Action<Reply<bool>> reply) =>
        Write(reply, () => Put($"Count {achievement}", Read(achievement).Count + count));

    public static void Unlock(string achievement, Action<Reply<bool>> reply) => Write(reply, () =>
    {
        if (Read(achievement).IsUnlocked) return false;
        Put($"Unlocked {achievement}", 1);
        Shared.Value.Unlocked?.Invoke(achievement);
        return true;
    });

    /// <summary>Keeps the player's highest score. The reply says whether this one is a new best.</summary>
    public static void WriteEntry(string leaderboard, long score, Action<Reply<bool>> reply) =>
        Write(reply, () => score > (Get($"Score {leaderboard}") ?? long.MinValue) && Put($"Score {leaderboard}", score));

    static Achievement Read(string name) => new(name, (int)(Get($"Count {name}") ?? 0), Get($"Unlocked {name}") != null);

    static long? Get(string key) =>
        long.TryParse(Shared.Value.Account.Get(key), CultureInfo.InvariantCulture, out var value) ? value : null;

    static bool Put(string key, long value)
    {
        Shared.Value.Account.Set(key, value.ToString(CultureInfo.InvariantCulture));
        return true;
    }

    /// <summary>Applies the write at once, so a read issued before the reply already sees it.</summary>
    static void Write(Action<Reply<bool>> reply, Func<bool> write)
    {
        var changed = Outage == null && write();
        if (changed) Shared.Value.Account.Save();
        ReplyNextFrame(reply, () => changed);
    }

    static void ReplyNextFrame<T>(Action<Reply<T>> reply, Func<T> value) =>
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
