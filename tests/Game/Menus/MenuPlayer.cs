namespace Tests;

public enum MenuDevice { Mouse, Gamepad, Hands }

/// <summary>Works the menus as a player does: steers the pointer onto a visible button and clicks.</summary>
sealed class MenuPlayer(GameDriver game, MenuDevice device = MenuDevice.Mouse)
{
    /// <summary>Not used by the hands.</summary>
    Controls _controls = device == MenuDevice.Hands ? new() : game.UseDesktopControls();

    /// <summary>The button that is shown and whose path ends like this. There must be exactly one.</summary>
    public VRUIButton Button(string path) =>
        Assert.Single(game.All<VRUIButton>(), b => b.Object.Active && b.Object.Path.EndsWith($"/{path}"));

    public MenuPlayer Click(params string[] paths)
    {
        foreach (var path in paths)
        {
            PointAt(path);
            Press();
        }
        return this;
    }

    /// <summary>Clicks twice without moving the pointer, by default as fast as a double-click.</summary>
    public MenuPlayer DoubleClick(string path, float pause = 0.15f)
    {
        PointAt(path);
        Press();
        game.Run(pause);
        Press();
        game.Run(seconds: 0.5f);
        return this;
    }

    /// <summary>Presses Esc, or Start on the gamepad, and waits for the menu's animation.</summary>
    public MenuPlayer Escape()
    {
        if (device == MenuDevice.Hands) game.LeftHand.Press(Engine.Button.Start);
        else game.Press(device == MenuDevice.Gamepad ? KeyCode.PadStart : KeyCode.Escape);
        game.Run(seconds: 0.3f);
        return this;
    }

    /// <summary>Reaches the title of a game that has just booted; the very first start asks for the play style.</summary>
    public MenuPlayer ReachTitle()
    {
        ReachTitle(game, button => Click(button));
        return this;
    }

    /// <summary>The same for a player who chooses buttons in another way.</summary>
    public static void ReachTitle(GameDriver game, Action<string> choose)
    {
        game.RunUntil(() => IsShown("PlayStyle") || IsShown("TitlePage"));
        if (IsShown("PlayStyle")) choose("PlayStyle/Standing");
        game.RunUntil(() => IsShown("TitlePage")).Arrive();

        bool IsShown(string page) => game.Object(page).Active;
    }

    /// <summary>Kills the process and returns to the title of the next run.</summary>
    public MenuPlayer Restart()
    {
        game.Kill();
        if (device != MenuDevice.Hands) _controls = game.UseDesktopControls();
        return ReachTitle();
    }

    void PointAt(string path)
    {
        // Pages unfold before they can be pointed at, and take no press at once.
        game.Run(seconds: 0.5f);
        var button = Button(path);
        if (device == MenuDevice.Hands)
        {
            game.RightHand.AimAt(button.Object);
            game.RunUntil(() => button.IsBeingPointed, what: $"the pointer is on {path}");
            return;
        }
        game.RunUntil(() => SteerTowards(button), seconds: 5, what: $"the pointer is on {path}");
        _controls.Set(PadAxis.RightX, 0);
        _controls.Set(PadAxis.RightY, 0);
    }

    void Press()
    {
        if (device == MenuDevice.Hands) game.RightHand.Press(Engine.Button.Trigger);
        else game.Press(device == MenuDevice.Gamepad ? KeyCode.PadSouth : KeyCode.MouseLeft);
    }

    /// <summary>Returns whether the pointer has arrived.</summary>
    bool SteerTowards(VRUIButton button)
    {
        var error = Devices.Space!.RightHand!.AnglesTo(button.Transform.Position);
        if (device == MenuDevice.Gamepad)
        {
            var stick = error / MathF.Max(error.Length(), 1) * Math.Clamp(error.Length() / 20, 0.5f, 1);
            _controls.Set(PadAxis.RightX, stick.X);
            _controls.Set(PadAxis.RightY, stick.Y);
        }
        else
        {
            _controls.MoveMouse(error * 3);
        }
        return error.Length() < 1.5f && button.IsBeingPointed;
    }
}

static class MenuIcons
{
    public static bool Shows(this Renderer icon, string texture) =>
        icon.IsShown && icon.Values.TryGet(ShaderValue.Id("_MainTex"), out Texture? shown) && shown.Name == texture;
}

static class TitleShortcuts
{
    /// <summary>Continues the first slot from the title without clicking. An empty slot starts at the given map.</summary>
    public static void ContinueFirstSlot(this GameDriver game, string firstMap)
    {
        GameManager.Instance.PlayStyleSelected = true;
        var slot = SaveDataManager.Instance.GetUserData(0);
        if (!slot.HasData) slot.CurrentMap = slot.CurrentStartMap = firstMap;
        game.The<StartGame>().GameStartContinue(slot);
        game.The<StartGameDifficulty>().SelectDifficulty(slot.DefaultDifficulty);
    }
}
