using System.Globalization;

namespace Game;

/// <summary>Display updates that many menus share.</summary>
static class MenuWidgets
{
    static readonly int MainTexID = ShaderValue.Id("_MainTex");

    /// <summary>A toggle is two objects in one position, of which one is shown.</summary>
    public static void ShowToggle(SceneObject on, SceneObject off, bool isOn)
    {
        on.SetActive(isOn);
        off.SetActive(!isOn);
    }

    public static void ShowToggle(VRUIButton on, VRUIButton off, bool isOn) => ShowToggle(on.Object, off.Object, isOn);

    /// <summary>Selects one of two radio buttons.</summary>
    public static void ShowChoice(VRUIButton first, VRUIButton second, bool isFirst)
    {
        first.SetButtonSelect(isFirst);
        second.SetButtonSelect(!isFirst);
    }

    /// <summary>Lights the first <paramref name="litCount"/> marks of a meter or a row of stars.</summary>
    public static void ShowMarks(Renderer[] marks, int litCount, Texture on, Texture off)
    {
        for (var i = 0; i < marks.Length; i++) marks[i].Values.Set(MainTexID, i < litCount ? on : off);
    }

    /// <summary>Disables the arrow of a stepper that has reached the end of its range.</summary>
    public static void LimitArrows(VRUIButton left, VRUIButton right, int value, int min, int max)
    {
        left.SetInteractable(value > min);
        right.SetInteractable(value < max);
    }

    public static string FormatScore(int score) => score.ToString("#,##0", CultureInfo.InvariantCulture);
}
