namespace Game;

/// <summary>A page of the title menu.</summary>
public class OutgameScreen : Component
{
    public TextController? _TextController;

    public void SetActive(bool active)
    {
        if (active) SetInstructionCaption();
        Object.SetActive(active);
    }

    public void SetInstructionCaption()
    {
        if (_TextController != null) ControlInstructions.Refresh(_TextController);
    }
}
