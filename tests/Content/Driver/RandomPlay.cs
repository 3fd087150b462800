using Content;

namespace Tests;

/// <summary>Walks about, looks round, carries things and shoots, all at random. The same seed does the same.</summary>
static class RandomPlay
{
    const float Reach = 25;

    /// <summary>Plays for some seconds and tells after each of them what has become of the game. Whether it is looked at makes no difference.</summary>
    public static IEnumerable<ulong> Play(string map, int seconds, int seed = 1, bool isSeen = false)
    {
        using var game = GameDriver.Enter(map);
        var chance = new Random(seed);
        game.LeftHand.Hold(Button.Grip);
        game.RightHand.Hold(Button.Grip);
        for (var second = 0; second < seconds; second++)
        {
            var lean = new Vector3(Roll(-0.3f, 0.3f), Devices.EyeHeight - Roll(0, 0.5f), Roll(-0.3f, 0.3f));
            game.Head.MoveTo(lean, Maths.Euler(Roll(-30, 40), Roll(-180, 180), 0));
            Use(game.LeftHand);
            Use(game.RightHand);
            game.Run(seconds: 1);
            if (isSeen) game.Look(32, 18);
            yield return game.Hash();
        }
        if (game.Errors.Any()) throw new InvalidOperationException(string.Join('\n', game.Errors.Distinct()));

        void Use(DriverHand hand)
        {
            hand.Push(Roll(-1, 1), Roll(-0.5f, 1));
            if (chance.Next(3) == 0 && Targets(game) is { Count: > 0 } targets) hand.AimAt(targets[chance.Next(targets.Count)]);
            foreach (var button in (ReadOnlySpan<Button>)[Button.Trigger, Button.One, Button.Two])
            {
                if (chance.Next(2) == 0) hand.Hold(button);
                else hand.Release(button);
            }
            // A hand is put down now and then, but not for long.
            if (chance.Next(12) == 0) hand.Release(Button.Grip);
            else hand.Hold(Button.Grip);
        }

        float Roll(float from, float to) => from + (to - from) * chance.NextSingle();
    }

    static List<SceneObject> Targets(GameDriver game)
    {
        var here = Player.Instance.Transform.Position;
        return [.. game.All<Collider>().Select(c => c.Object)
            .Where(o => o.Active && GameUtils.IsPointableTargetLayer(o.Layer) && Vector3.Distance(o.Transform.Position, here) < Reach)];
    }
}
