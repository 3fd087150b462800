using System.Text.RegularExpressions;

namespace Game;

/// <summary>
/// Expands key placeholders in texts: "{Pull}" becomes the label of the bound key on the player's keyboard layout,
/// or of the gamepad button if the gamepad was used last. "{Look}" and "{Walk}" name the look and movement controls, "{FreeTrigger}"
/// the trigger of the hand that can catch or operate something now, "{SpiritTrigger}" that of the hand that can shoot, and "{SkipTrigger}"
/// that which is being held to skip a scene. The spaces in a name are no-break spaces, which keep it on one line.
/// </summary>
public static partial class KeyNames
{
    sealed class State
    {
        public Controls? Controls;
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

    /// <summary>Whether placeholders expand to gamepad buttons.</summary>
    public static bool UsesGamepad => Shared.Value.Controls is { IsGamepadActive: true };

    /// <summary>The kind of gamepad whose buttons texts name, told by the label of its right face button; null if they name keys.</summary>
    internal static string? GamepadKind => UsesGamepad ? Shared.Value.LabelOf(KeyCode.PadEast) : null;

    /// <summary>In menus, A chooses and B goes back; on a gamepad without these labels, the buttons in their usual places.</summary>
    internal static (KeyCode Choose, KeyCode Back) MenuButtons =>
        (ButtonLabelled("A") ?? KeyCode.PadSouth, ButtonLabelled("B") ?? KeyCode.PadEast);

    /// <summary>The hand that holds a spirit, if only one does.</summary>
    internal static Const.LeftOrRight? SpiritHand
    {
        get
        {
            if (!Player.IsExists) return null;
            bool left = Player.Instance.LeftHandDevice.HoldSpirit != null, right = Player.Instance.RightHandDevice.HoldSpirit != null;
            return left == right ? null : left ? Const.LeftOrRight.Left : Const.LeftOrRight.Right;
        }
    }

    /// <summary>Expands the placeholders. Keys without a label are named by their caption.</summary>
    internal static string Fill(string text, Func<string, string> caption)
    {
        var isPad = UsesGamepad;
        return text.Contains('{') ? Braces().Replace(text, match => (match.Groups[1].Value switch
        {
            "Look" => caption(isPad ? "Key.PadRightX" : "Key.Mouse"),
            "Walk" => isPad ? caption("Key.PadLeftX") : string.Join(' ', WalkKeys.Select(NameOf)),
            "FreeTrigger" => NameOf(SpiritHand == Const.LeftOrRight.Right ? InputAction.LeftTrigger : InputAction.RightTrigger),
            "SpiritTrigger" => NameOf(SpiritHand == Const.LeftOrRight.Left ? InputAction.LeftTrigger : InputAction.RightTrigger),
            "SkipTrigger" => NameOf(VRInput.EventSkipHand == Const.LeftOrRight.Left ? InputAction.LeftTrigger : InputAction.RightTrigger),
            var name => Enum.TryParse<InputAction>(name, out var action) ? NameOf(action) : match.Value,
        }).Replace(' ', '\u00A0')) : text;

        string NameOf(InputAction action)
        {
            var key = Bindings.KeyOf(action, isPad);
            // Unlike the letters, Escape is named in the player's language whatever the system calls it.
            var label = key == KeyCode.Escape ? "" : Shared.Value.LabelOf(key);
            return label != "" ? label : caption($"Key.{key}");
        }
    }

    static KeyCode? ButtonLabelled(string label)
    {
        for (var button = KeyCode.PadSouth; button <= KeyCode.PadNorth; button++)
            if (Shared.Value.LabelOf(button) == label) return button;
        return null;
    }

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Braces();
}
