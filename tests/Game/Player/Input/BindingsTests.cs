using System.Text.RegularExpressions;

namespace Tests;

public class BindingsTests
{
    /// <summary>How the README calls the keys that it doesn't call by their name.</summary>
    static readonly Dictionary<KeyCode, string> Words = new()
    {
        [KeyCode.Left] = "←",
        [KeyCode.Right] = "→",
        [KeyCode.Escape] = "Esc",
        [KeyCode.MouseLeft] = "left",
        [KeyCode.MouseRight] = "right",
        [KeyCode.PadLeftTrigger] = "left",
        [KeyCode.PadRightTrigger] = "right",
        [KeyCode.PadLeftShoulder] = "left",
        [KeyCode.PadRightShoulder] = "right",
        [KeyCode.PadUp] = "up",
        [KeyCode.PadLeft] = "left",
        [KeyCode.PadEast] = "east",
        [KeyCode.PadWest] = "west",
        [KeyCode.PadStart] = "Start",
    };

    static readonly Dictionary<string, InputAction[]> Rows = new()
    {
        ["Use the right, the left hand"] = [InputAction.RightTrigger, InputAction.LeftTrigger],
        ["Walk"] = [InputAction.Forward, InputAction.StepLeft, InputAction.Back, InputAction.StepRight],
        ["Turn"] = [InputAction.TurnLeft, InputAction.TurnRight],
        ["Pull, push"] = [InputAction.Pull, InputAction.Push],
        ["Take the partner's hand"] = [InputAction.TakeHand],
        ["Nod, shake the head"] = [InputAction.Nod, InputAction.Shake],
        ["Lean"] = [InputAction.Lean],
        ["Put the devices down"] = [InputAction.PutDown],
        ["Menu"] = [InputAction.Menu],
    };

    [Fact]
    public void The_readme_names_every_key_that_is_bound()
    {
        Assert.Equal([InputAction.Stick], Enum.GetValues<InputAction>().Except(Rows.Values.SelectMany(actions => actions)));
        var readme = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "README.md"));
        foreach (var (start, actions) in Rows)
        {
            var cells = readme.Single(line => line.StartsWith($"| {start}")).Split('|');
            AssertNames(cells[2], actions, isPad: false);
            var hasButton = Bindings.KeyOf(actions[0], pad: true) != Bindings.KeyOf(actions[0], pad: false);
            if (hasButton) AssertNames(cells[3], actions, isPad: true);
        }
    }

    static void AssertNames(string cell, InputAction[] actions, bool isPad)
    {
        var keys = actions.Select(action => Bindings.KeyOf(action, isPad)).Select(key => Words.GetValueOrDefault(key, $"{key}"));
        Assert.Matches(string.Join(".*", keys.Select(key => $@"(?<!\w){Regex.Escape(key)}(?!\w)")), cell);
    }
}
