namespace Content;

/// <summary>Lays out one column of an option window, top down: each row is a label with its control to the right.</summary>
sealed class OptionColumn(MenuPanel panel, float centerX, float rowSpacing = 0.29f)
{
    public const float LeftX = -1.17f;
    public const float RightX = 1.21f;

    const float TopY = 0.8f;
    const float LabelWidth = 0.94f;
    const float ControlWidth = 1.26f;
    const int MeterSegments = 10;

    int _rowCount;

    /// <summary>Adds a row and returns its panel, which is centred on the control.</summary>
    public MenuPanel Row(string name)
    {
        var row = panel.Group(name, centerX + LabelWidth / 2, TopY - _rowCount++ * rowSpacing);
        row.Text($"Option.Text.{name}", -(ControlWidth + LabelWidth) / 2 - 0.02f, 0, 0.1f, LabelWidth - 0.02f, Align.Start, lines: 2);
        return row;
    }

    /// <summary>Two radio buttons.</summary>
    public (VRUIButton, VRUIButton) Choice(string name, string first, Action onFirst, string second, Action onSecond)
    {
        var row = Row(name);
        const float Width = ControlWidth / 2 - 0.015f;
        const float X = (ControlWidth - Width) / 2;
        return (Button(first, -X, onFirst), Button(second, X, onSecond));

        VRUIButton Button(string answer, float x, Action onClick)
        {
            var button = row.Button(answer, $"Option.Text.{answer}", x, 0, Width, onClick);
            // As large as the labels, so that long words fit without standing out as smaller.
            button._Caption!.AutoSizeMax = 1;
            return button;
        }
    }

    /// <summary>An On and an Off button in one position; the window shows one of them.</summary>
    public (VRUIButton On, VRUIButton Off) Toggle(string name, Action flip)
    {
        var row = Row(name);
        var on = row.Button("On", "Option.Text.On", 0, 0, ControlWidth, flip);
        on._ButtonTextures[(int)VRUIButton.ButtonType.Normal] = MenuTextures.Buttons[(int)VRUIButton.ButtonType.Selected];
        return (on, row.Button("Off", "Option.Text.Off", 0, 0, ControlWidth, flip));
    }

    /// <summary>A value between two arrows.</summary>
    public (VRUIButton Left, TextMesh Value, VRUIButton Right) Stepper(string name, Action onLeft, Action onRight)
    {
        var row = Row(name);
        return (Arrow(row, -1, onLeft), row.Text(null, 0, 0, 0.11f, width: 0.76f), Arrow(row, 1, onRight));
    }

    /// <summary>A bar meter and its value between two arrows.</summary>
    public (VRUIButton Left, Renderer[] Meter, TextMesh Value, VRUIButton Right) Meter(string name, Action onLeft, Action onRight)
    {
        var row = Row(name);
        var meter = Enumerable.Range(0, MeterSegments)
            .Select(i => row.Image("Segment", MenuTextures.MeterOff, -0.345f + i * 0.056f, 0, new Vector2(0.042f, 0.15f)));
        return (Arrow(row, -1, onLeft), [.. meter], row.Text(null, 0.285f, 0, 0.1f, width: 0.2f), Arrow(row, 1, onRight));
    }

    static VRUIButton Arrow(MenuPanel row, int direction, Action step) =>
        row.Arrow(direction < 0 ? "Left" : "Right", direction, direction * (ControlWidth - MenuPanel.ButtonHeight) / 2, 0, step);
}
