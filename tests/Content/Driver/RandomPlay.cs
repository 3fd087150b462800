namespace Tests;

/// <summary>Walks, looks around, carries and shoots at random, but the same in every run.</summary>
static class RandomPlay
{
    const float Reach = 25;

    /// <summary>Returns the game's hash after each second of play. Rendering must not change it.</summary>
    public static IEnumerable<ulong> Play(string map, int seconds, bool render = false)
    {
        using var game = GameDriver.Enter(map);
        var random = new Random(1);
        game.LeftHand.Hold(Button.Grip);
        game.RightHand.Hold(Button.Grip);
        for (var second = 0; second < seconds; second++)
        {
            var lean = new Vector3(Range(-0.3f, 0.3f), Devices.EyeHeight - Range(0, 0.5f), Range(-0.3f, 0.3f));
            game.Head.MoveTo(lean, Maths.Euler(Range(-30, 40), Range(-180, 180), 0));
            Use(game.LeftHand);
            Use(game.RightHand);
            game.Run(seconds: 1);
            if (render) game.Look(32, 18);
            yield return game.Hash();
        }

        void Use(DriverHand hand)
        {
            hand.Push(Range(-1, 1), Range(-0.5f, 1));
            if (random.Next(3) == 0 && Targets(game) is { Count: > 0 } targets)
                hand.AimAt(targets[random.Next(targets.Count)]);
            foreach (var button in (ReadOnlySpan<Button>)[Button.Trigger, Button.One, Button.Two])
            {
                if (random.Next(2) == 0) hand.Hold(button);
                else hand.Release(button);
            }
            // A hand is put down now and then, but not for long.
            if (random.Next(12) == 0) hand.Release(Button.Grip);
            else hand.Hold(Button.Grip);
        }

        float Range(float from, float to) => from + (to - from) * random.NextSingle();
    }

    static List<SceneObject> Targets(GameDriver game)
    {
        var here = Player.Instance.Transform.Position;
        return [.. game.All<Collider>().Select(c => c.Object)
            .Where(o => o.Active && GameUtils.IsPointableTargetLayer(o.Layer) && Vector3.Distance(o.Transform.Position, here) < Reach)];
    }
}
