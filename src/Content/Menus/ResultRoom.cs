namespace Content;

/// <summary>The result room shown after a cleared map, in evening light.</summary>
static class ResultRoom
{
    const float Left = -1.55f;
    const float Right = 1.55f;

    static readonly Color MutedText = Color.Hex("#C9BFB0");
    static readonly Weather Evening = Palette.SkyWeather("#3B3F8F", "#FFD3B0") with
    {
        SunColor = Color.Hex("#FFD9A8"),
        SunYaw = 39,
        SunElevation = 34,
        MistHeight = -2.5f,
        MistDepth = 12,
    };

    static readonly MenuRoom Room = new(Palette.Of(3) with
    {
        Stone = Color.Hex("#8A93AB"),
        Accent = Color.Hex("#CE4534"),
        Weather = Evening with { Fog = Color.Hex("#F0B9A6E0"), FogDistance = 12, FogLength = 110, Mist = Color.Hex("#F4C7B4") },
    });

    public static MapResultRoom Build(SceneObject o)
    {
        var panel = Room.Build(o);
        return o.Add<MapResultRoom>(r =>
        {
            r._MapName = panel.Text(null, Left + 0.5f, 0.72f, 0.34f, width: 1, across: Align.Start, color: Palette.PaleGold);
            r._ScoreStarRenderers =
                [.. Enumerable.Range(0, 3).Select(i => panel.Icon("Star", MenuTextures.Stars[0], (i - 1) * 0.58f, 0.36f, 0.5f))];
            r._ScoreStarTextures = MenuTextures.Stars;
            r._SecretPointRenderers = [.. Enumerable.Range(0, 2)
                .Select(i => panel.Icon("SecretPoint", MenuTextures.SecretPoints[0], Right - 0.36f + i * 0.28f, 0.72f, 0.22f))];
            r._SecretPointTextures = MenuTextures.SecretPoints;

            panel.Text("Result.Text.Time", -0.8f, -0.04f, 0.1f, color: MutedText);
            r._ClearTimeText = panel.Text(null, -0.8f, -0.22f, 0.26f);
            panel.Text("Result.Text.Score", 0.8f, -0.04f, 0.1f, color: MutedText);
            r._ClearTimeScoreText = panel.Text(null, 0.8f, -0.22f, 0.26f);
            r._ShieldIcon = panel.Icon("Shield", MenuTextures.Shield, 0, -0.2f, 0.26f).Object;

            panel.Button("Retry", "Result.Text.Retry", -1.1f, -0.6f, 0.95f, r.OnRetryPressed);
            r._ReturnTitleButton = panel.Button("Title", "Menu.Text.Title", 0, -0.6f, 0.95f, r.OnTitlePressed).Object;
            r._ReturnMapSelectButton = panel.Button("MapSelect", "Result.Text.MapSelect", 0, -0.6f, 0.95f, r.OnMapSelectPressed).Object;
            panel.Button("Next", "Result.Text.Next", 1.1f, -0.6f, 0.95f, r.OnNextPressed);
            panel.Text("Common.Text.ControlInstructions", 0, -0.86f, 0.075f, color: MutedText);
            r._TextController = panel.Finish();
        });
    }
}
