namespace Tests;

/// <summary>Presses random keys and looks around, often at things that can be pointed at.</summary>
sealed class RandomPlayer(GameDriver game, int seed)
{
    static readonly KeyCode[] Keys =
    [
        KeyCode.W, KeyCode.W, KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.Left, KeyCode.Right, KeyCode.Shift,
        KeyCode.MouseLeft, KeyCode.MouseLeft, KeyCode.MouseLeft, KeyCode.MouseRight, KeyCode.MouseRight, KeyCode.E, KeyCode.Q,
        KeyCode.F, KeyCode.G, KeyCode.Y, KeyCode.N,
    ];

    readonly Controls _controls = game.UseDesktopControls();
    readonly Random _random = new(seed);

    /// <summary>Toggles one key, perhaps turns the view, and plays on for up to 0.4 s.</summary>
    public void Act()
    {
        var key = Keys[_random.Next(Keys.Length)];
        _controls.Set(key, !_controls.Held(key));
        if (_random.Next(3) == 0)
        {
            var targets = game.All<Pointable>().Select(p => p.Transform).Append(Partner.Instance.Transform).ToArray();
            LookAt(targets[_random.Next(targets.Length)].Position, _random.Next(1, 20));
        }
        if (_random.Next(4) == 0) _controls.MoveMouse(new Vector2(_random.Next(-400, 400), _random.Next(-150, 150)));
        game.Run(seconds: _random.NextSingle() * 0.4f);
    }

    public void LookAt(Vector3 target, int frames)
    {
        for (var left = frames; left > 0; left--)
        {
            _controls.MoveMouse(Devices.Space!.Head!.AnglesTo(target) / DesktopPlayer.MouseDegreesPerCount / left);
            game.Step();
        }
    }
}
