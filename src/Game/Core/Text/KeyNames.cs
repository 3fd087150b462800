using System.Text.RegularExpressions;

namespace Game;

/// <summary>
/// Lets texts name the keys of this very player: "{Pull}" becomes what stands on that key of the keyboard,
/// or on the gamepad's button if the gamepad was used last. "{Look}" and "{Walk}" are what turns the head and what moves the feet.
/// </summary>
public static partial class KeyNames
{
    sealed class State
    {
        public Controls? Controls;
        public Func<KeyCode, string> LabelOf = static key => key < KeyCode.MouseLeft ? key.ToString() : "";
    }

    static readonly InputAction[] WalkKeys = [InputAction.Forward, InputAction.StepLeft, InputAction.Back, InputAction.StepRight];
    static readonly PerGame<State> It = new(() => new State());

    /// <summary>What the player plays with, and what stands on its keys; nothing where only words can tell.</summary>
    public static void Use(Controls controls, Func<KeyCode, string> labelOf)
    {
        It.Value.Controls = controls;
        It.Value.LabelOf = labelOf;
    }

    /// <summary>Whether the gamepad's buttons are named. Texts that were written before speak of the other ones.</summary>
    public static bool AreOfPad => It.Value.Controls is { PadIsLast: true };

    /// <summary>Fills in the names; keys without a label have a caption.</summary>
    internal static string Fill(string text, Func<string, string> caption)
    {
        var isPad = AreOfPad;
        return text.Contains('{') ? Braces().Replace(text, match => match.Groups[1].Value switch
        {
            "Look" => caption(isPad ? "Key.PadRightX" : "Key.Mouse"),
            "Walk" => isPad ? caption("Key.PadLeftX") : string.Join(' ', WalkKeys.Select(NameOf)),
            var name => Enum.TryParse<InputAction>(name, out var deed) ? NameOf(deed) : match.Value,
        }) : text;

        string NameOf(InputAction deed)
        {
            var key = Bindings.KeyOf(deed, isPad);
            var label = It.Value.LabelOf(key);
            return label != "" ? label : caption($"Key.{key}");
        }
    }

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Braces();
}
