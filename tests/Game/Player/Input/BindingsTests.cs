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

    [Theory]
    [InlineData("Use the right, the left hand", InputAction.RightTrigger, InputAction.LeftTrigger)]
    [InlineData("Walk", InputAction.Forward, InputAction.StepLeft, InputAction.Back, InputAction.StepRight)]
    [InlineData("Turn", InputAction.TurnLeft, InputAction.TurnRight)]
    [InlineData("Pull, push", InputAction.Pull, InputAction.Push)]
    [InlineData("Take the partner's hand", InputAction.TakeHand)]
    [InlineData("Nod, shake the head", InputAction.Nod, InputAction.Shake)]
    [InlineData("Lean", InputAction.Lean)]
    [InlineData("Put the devices down", InputAction.PutDown)]
    [InlineData("Menu", InputAction.Menu)]
    public void The_readme_names_the_keys_that_are_bound(string start, params InputAction[] actions)
    {
        var row = File.ReadLines(Path.Combine(AppContext.BaseDirectory, "README.md")).Single(line => line.StartsWith($"| {start}"));
        var cells = row.Split('|');
        AssertNames(cells[2], isPad: false);
        if (Bindings.KeyOf(actions[0], pad: true) != Bindings.KeyOf(actions[0], pad: false)) AssertNames(cells[3], isPad: true);

        void AssertNames(string cell, bool isPad)
        {
            var keys = actions.Select(action => Bindings.KeyOf(action, isPad)).Select(key => Words.GetValueOrDefault(key, $"{key}"));
            Assert.Matches(string.Join(".*", keys.Select(key => $@"(?<!\w){Regex.Escape(key)}(?!\w)")), cell);
        }
    }
}
