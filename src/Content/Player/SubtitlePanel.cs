namespace Content;

/// <summary>Builds the subtitle panel: light text on a dark plate, drawn over everything including a black screen.</summary>
static class SubtitlePanel
{
    const float MaxWidthMetres = 1.9f;

    /// <summary>Low enough to clear the partner's face, which is below the player's eye level.</summary>
    const float BelowGazeDegrees = 16;

    /// <summary>A panel that lagged further would cover the key hint or leave the window.</summary>
    const float MaxLagDegrees = 7;

    /// <summary>Japanese and Korean glyphs are denser, so they are set a little larger and wider.</summary>
    static readonly SubtitleObject.TextOptions[] Options =
    [
        new() { Language = Const.Language.ja, FontSize = 0.8f, CharacterSpacing = 2 },
        new() { Language = Const.Language.en },
        new() { Language = Const.Language.de },
        new() { Language = Const.Language.es },
        new() { Language = Const.Language.fr },
        new() { Language = Const.Language.ko, FontSize = 0.8f, WordSpacing = 5 },
    ];

    public static SubtitleController Build(SceneObject o)
    {
        var panel = o.Child("Panel");
        var text = panel.Child("Text", t => t.Transform.LocalEuler = new Vector3(0, 180, 0));
        var subtitle = panel.Add(new SubtitleObject
        {
            _TextOptions = Options,
            _TextMesh = text.Add(new TextMesh
            {
                Layout = new Vector2(MaxWidthMetres, 0),
                HorizontalAlign = Align.Start,
                VerticalAlign = Align.Start,
                Pass = Pass.OnBlack,
            }),
            _Plate = text.Child("Plate", p => p.Transform.LocalPosition = Vector3.UnitZ * 0.01f).Add(new MeshRenderer
            {
                Materials = [Surfaces.UnlitTransparent(Palette.Ink.WithAlpha(0.85f))],
                Pass = Pass.OnBlack,
                CastsShadow = false,
            }),
        });
        return o.Add(new SubtitleController { _SubtitleObject = subtitle, _OffsetRotX = BelowGazeDegrees, _TolerateAngle = MaxLagDegrees });
    }
}
