/*
 * Builds the room through MenuRoom, fills the panel on its board and hands the changing parts to a
 * MapResultRoom component. Stars and clear time stand on the left of the board, secret points and
 * score on the right, with the buttons below. Texts created with a null caption, and the icons'
 * textures, are left for the component to set from the result.
 */
namespace Content;

/// <summary>The result room shown after a cleared map, in evening light.</summary>
static class ResultRoom
{
    /// <summary>
    /// The mist height is relative: MenuRoom adds the object's own height, so a room at 10 has its
    /// mist at 7.5.
    /// </summary>
    static readonly Weather Evening = Palette.SkyWeather("#3B3F8F", "#FFD3B0") with
    {
        SunColor = Color.Hex("#FFD9A8"),
        SunYaw = 39,
        SunElevation = 34,
        Fog = Color.Hex("#F0B9A6E0"),
        FogDistance = 12,
        FogLength = 110,
        Mist = Color.Hex("#F4C7B4"),
        MistHeight = -2.5f,
        MistDepth = 12,
    };

    /// <summary>
    /// Must stay below Evening: static fields are initialised in textual order, so above it Weather
    /// would receive an unset value.
    /// </summary>
    static readonly MenuRoom Room = new(Palette.Of(3) with
    {
        Stone = Color.Hex("#8A93AB"),
        Accent = Color.Hex("#CE4534"),
        Weather = Evening,
    });

    public static MapResultRoom Build(SceneObject o)
    {
        // This overload takes a bare object, so the hand type and the entry points, which the one
        // for maps sets, aren't set here.
        var panel = Room.Build(o);
        return o.Add<MapResultRoom>(r =>
        {
            r._MapName = panel.Text(null, 0, MenuPanel.HeadingY, 0.28f, width: 2, color: Palette.PaleGold);
            panel.Text("Result.Text.Stars", -1.1f, 0.7f, 0.12f, width: 2, color: MenuPanel.Muted);
            r._ScoreStarRenderers = panel.Icons("Star", MenuTextures.StarOn, Const.MapRankMax, -1.1f, 0.32f, size: 0.48f);
            // Earned comes first and unearned second; the secret point textures keep the same
            // order.
            r._ScoreStarTextures = [MenuTextures.StarOn, MenuTextures.StarOff];
            panel.Text("Result.Text.Secrets", 1.1f, 0.7f, 0.12f, width: 2, color: MenuPanel.Muted);
            r._SecretPointRenderers = panel.Icons("SecretPoint", MenuTextures.SecretOn, Const.SecretPointMax, 1.1f, 0.32f, size: 0.42f);
            r._SecretPointTextures = [MenuTextures.SecretOn, MenuTextures.SecretOff];

            panel.Text("Result.Text.Time", -1.1f, -0.18f, 0.12f, width: 2, color: MenuPanel.Muted);
            r._ClearTimeText = panel.Text(null, -1.1f, -0.44f, 0.28f, width: 2);
            panel.Text("Result.Text.Score", 1.1f, -0.18f, 0.12f, width: 2, color: MenuPanel.Muted);
            // Narrower than the time, so that it ends at 1.8 and leaves room for the shield icon,
            // which starts at 1.81.
            r._ClearTimeScoreText = panel.Text(null, 1.1f, -0.44f, 0.28f, width: 1.4f);
            r._ShieldIcon = panel.Icon("Shield", MenuTextures.Shield, 1.95f, -0.44f, size: 0.28f).Object;

            panel.Button("Retry", "Result.Text.Retry", -1.45f, MenuPanel.FooterY, 1.35f, r.OnClickRetryButton);
            // Shares its place with the map select button below, so the room keeps both objects in
            // order to show just one.
            r._ReturnTitleButton = panel.Button("Title", "Menu.Text.Title", 0, MenuPanel.FooterY, 1.35f, r.OnTitlePressed).Object;
            r._ReturnMapSelectButton =
                panel.Button("MapSelect", "Result.Text.MapSelect", 0, MenuPanel.FooterY, 1.35f, r.OnMapSelectPressed).Object;
            panel.Button("Next", "Result.Text.Next", 1.45f, MenuPanel.FooterY, 1.35f, r.OnNextPressed);
            panel.Instructions();
            r._RetryConfirmDialog = panel.Question("ConfirmRetry", MapQuestion.RetryCaptionId,
                new DialogChoice("Result.Text.Retry", LosesProgress: true));
            r._TextController = panel.Finish();
        });
    }
}
