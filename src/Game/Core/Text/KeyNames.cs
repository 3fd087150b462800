using System.Text.RegularExpressions;

namespace Game;

/// <summary>
/// Expands key placeholders in texts: "{Pull}" becomes the label of the bound key on the player's keyboard layout,
/// or of the gamepad button if the gamepad was used last. "{Look}" and "{Walk}" name the look and movement controls, and "{FreeTrigger}"
/// the trigger of the hand that can catch something now.
/// </summary>
public static partial class KeyNames
{
    sealed class State
    {
        public Controls? Controls;
        public bool IsOnlyLeftHandFree;
        public Func<KeyCode, string> LabelOf = static key => key < KeyCode.MouseLeft ? key.ToString() : "";
    }

    static readonly InputAction[] WalkKeys = [InputAction.Forward, InputAction.StepLeft, InputAction.Back, InputAction.StepRight];
    static readonly PerGame<State> Shared = new(() => new State());

    /// <summary>Sets the input source and the key label lookup. An empty label falls back to a localised caption.</summary>
    public static void Use(Controls controls, Func<KeyCode, string> labelOf)
    {
        Shared.Value.Controls = controls;
        Shared.Value.LabelOf = labelOf;
    }

    /// <summary>Whether "{FreeTrigger}" names the left hand's trigger. Texts must be refreshed when this changes.</summary>
    public static bool IsOnlyLeftHandFree
    {
        get => Shared.Value.IsOnlyLeftHandFree;
        set => Shared.Value.IsOnlyLeftHandFree = value;
    }

    /// <summary>Whether placeholders expand to gamepad buttons. Texts must be refreshed when this changes.</summary>
    public static bool UsesGamepad => Shared.Value.Controls is { IsGamepadActive: true };

    /// <summary>Expands the placeholders. Keys without a label are named by their caption.</summary>
    internal static string Fill(string text, Func<string, string> caption)
    {
        var isPad = UsesGamepad;
        return text.Contains('{') ? Braces().Replace(text, match => match.Groups[1].Value switch
        {
            "Look" => caption(isPad ? "Key.PadRightX" : "Key.Mouse"),
            "Walk" => isPad ? caption("Key.PadLeftX") : string.Join(' ', WalkKeys.Select(NameOf)),
            "FreeTrigger" => NameOf(IsOnlyLeftHandFree ? InputAction.LeftTrigger : InputAction.RightTrigger),
            var name => Enum.TryParse<InputAction>(name, out var action) ? NameOf(action) : match.Value,
        }) : text;

        string NameOf(InputAction action)
        {
            var key = Bindings.KeyOf(action, isPad);
            var label = Shared.Value.LabelOf(key);
            return label != "" ? label : caption($"Key.{key}");
        }
    }

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Braces();
}
