/*
 * Fills the settings pages with controls and wires them to the component that runs each page. A
 * method adds its component to the page's object, passes that component's handlers to the controls
 * and stores the returned buttons, texts and meters in its fields, so that the component can
 * update them later. OptionColumn places rows in the order they are requested, so moving a call
 * moves its row on the board. Finish is called after a page's controls have been added and yields
 * its text controller.
 */
namespace Content;

/// <summary>Builds the four settings windows of the option menu.</summary>
static class OptionWindows
{
    public static PlayerOptionSound Sound(MenuPanel panel) => panel.Object.Add<PlayerOptionSound>(w =>
    {
        // Four rows to a column leave room for wider spacing than the default: they lie at 0.8,
        // 0.4, 0 and -0.4.
        var left = new OptionColumn(panel, OptionColumn.LeftX, rowSpacing: 0.4f);
        // Stepper also returns its arrows, but they are dropped here, so the window has no
        // reference to them as it has to those of the subtitle language.
        w._SystemLanguageValue = left.Stepper("Language", w.OnClickSystemLanguageSelectLeft, w.OnClickSystemLanguageSelectRight).Value;
        // Sits between the language row at 0.8 and the subtitle row at 0.4. It has no caption id,
        // so its text has to be set at run time.
        w._LanguageNote = panel.Text(null, OptionColumn.LeftX, 0.605f, 0.08f, width: 2.2f, color: Palette.PaleGold);
        (w._EnableSubtitleButtonOn, w._EnableSubtitleButtonOff) = left.Toggle("Subtitles", w.OnClickEnableSubtitleToggleButton);
        (w._SubtitleLanguageSelectLeft, w._SubtitleLanguageValue, w._SubtitleLanguageSelectRight) =
            left.Stepper("SubtitleLanguage", w.OnClickSubtitleLanguageSelectLeft, w.OnClickSubtitleLanguageSelectRight);
        w._VoiceLanguageValue = left.Stepper("VoiceLanguage", w.OnClickVoiceLanguageSelectLeft, w.OnClickVoiceLanguageSelectRight).Value;

        var right = new OptionColumn(panel, OptionColumn.RightX, rowSpacing: 0.4f);
        (w._BGMVolumeSelectLeft, w._BGMVolumeMeter, w._BGMVolumeValue, w._BGMVolumeSelectRight) =
            right.Meter("Music", w.OnClickBGMVolumeSelectLeft, w.OnClickBGMVolumeSelectRight);
        (w._SEVolumeSelectLeft, w._SEVolumeMeter, w._SEVolumeValue, w._SEVolumeSelectRight) =
            right.Meter("Effects", w.OnClickSEVolumeSelectLeft, w.OnClickSEVolumeSelectRight);
        (w._VoiceVolumeSelectLeft, w._VoiceVolumeMeter, w._VoiceVolumeValue, w._VoiceVolumeSelectRight) =
            right.Meter("Voices", w.OnClickVoiceVolumeSelectLeft, w.OnClickVoiceVolumeSelectRight);
        (w._VibrationStrengthSelectLeft, w._VibrationStrengthMeter, w._VibrationStrengthValue, w._VibrationStrengthSelectRight) =
            right.Meter("Vibration", () => w.OnClickVibrationStrengthSelect(-1), () => w.OnClickVibrationStrengthSelect(1));

        // Effects and voices get a second handler on top of the one that steps the volume; +=
        // leaves existing handlers in place. Music and vibration have no such handler.
        w._SEVolumeSelectLeft._EventOnClick += w.OnReleaseSEVolumeButton;
        w._SEVolumeSelectRight._EventOnClick += w.OnReleaseSEVolumeButton;
        w._VoiceVolumeSelectLeft._EventOnClick += w.OnReleaseVoiceVolumeButton;
        w._VoiceVolumeSelectRight._EventOnClick += w.OnReleaseVoiceVolumeButton;
        // OptionColumn creates all meter segments with the unlit texture, so the window needs both
        // textures to draw a value.
        w._VolumeOnTexture = MenuTextures.MeterOn;
        w._VolumeOffTexture = MenuTextures.MeterOff;
        w._SoundAgent = panel.Object.Add<SoundAgent>();
        w._TextController = panel.Finish();
    });

    public static PlayerOptionMove Move(MenuPanel panel) => panel.Object.Add<PlayerOptionMove>(w =>
    {
        // Both columns hold six rows at the default spacing, from 0.8 down to -0.65. A seventh
        // would land at -0.94.
        var left = new OptionColumn(panel, OptionColumn.LeftX);
        (w._FreeMoveModeButton, w._WarpMoveModeButton) =
            left.Choice("Move", "FreeMove", w.OnClickFreeMoveModeButton, "WarpMove", w.OnClickWarpMoveModeButton);
        (w._HeadDirectionButton, w._HandDirectionButton) =
            left.Choice("Direction", "Head", w.OnClickHeadDirectionButton, "Hand", w.OnClickHandDirectionButton);
        (w._FixDirectionOnMoveButtonOn, w._FixDirectionOnMoveButtonOff) =
            left.Toggle("FixDirection", w.OnClickFixDirectionOnMoveToggleButton);
        (w._SlowMoveSpeedButton, w._NormalMoveSpeedButton) =
            left.Choice("Speed", "Slow", w.OnClickSlowMoveSpeedButton, "Normal", w.OnClickNormalMoveSpeedButton);
        (w._InputLeftButton, w._InputRightButton) =
            left.Choice("MoveHand", "Left", w.OnClickLeftInputButton, "Right", w.OnClickRightInputButton);
        (w._HoldToGripToggleOn, w._HoldToGripToggleOff) = left.Toggle("HoldToGrip", w.OnClickHoldToGripToggle);
        // Toggle returns the buttons but not their row, so the row is reached as the parent of one
        // of them; switching it off takes the label and both buttons along. It is the last row of
        // its column, so hiding it leaves no gap.
        w._HoldToGripUIRoot = w._HoldToGripToggleOn.Transform.Parent!.Object;

        // The height row at the end of this column discards the meter's value text, so the height
        // is shown by the segments alone.
        var right = new OptionColumn(panel, OptionColumn.RightX);
        (w._SnapTurnButton, w._SmoothTurnButton) =
            right.Choice("Turn", "SnapTurn", w.OnClickSnapTurnButton, "SmoothTurn", w.OnClickSmoothTurnButton);
        (w._TurnSpeedDownButton, w._TurnSpeedValue, w._TurnSpeedUpButton) =
            right.Stepper("TurnSpeed", w.OnClickTurnSpeedDownButton, w.OnClickTurnSpeedUpButton);
        (w._SnapEffectToggleOn, w._SnapEffectToggleOff) = right.Toggle("SnapEffect", w.OnClickSnapEffectToggleButton);
        (w._MoveSicknessEffectButtonOn, w._MoveSicknessEffectButtonOff) = right.Toggle("Vignette", w.OnClickMoveSicknessEffectToggleButton);
        (w._PlayStyleSittingButton, w._PlayStyleStandingButton) =
            right.Choice("PlayStyle", "Sitting", w.OnClickPlayStyleSitting, "Standing", w.OnClickPlayStyleStanding);
        (w._PlayerHeightDownButton, w._HeightMeters, _, w._PlayerHeightUpButton) =
            right.Meter("Height", w.OnClickPlayerHeightDown, w.OnClickPlayerHeightUp);

        w._HeightOnTexture = MenuTextures.MeterOn;
        w._HeightOffTexture = MenuTextures.MeterOff;
        w._TextController = panel.Finish();
    });

    public static PlayerOptionGraphics Graphics(MenuPanel panel) => panel.Object.Add<PlayerOptionGraphics>(w =>
    {
        // A single column in the middle. Its five rows end at -0.36, which leaves room for the
        // buttons at -0.66. Its handlers take the direction as -1 or 1 instead of having one
        // method per arrow.
        var column = new OptionColumn(panel, centerX: 0);
        (w._TextureSelectLeft, w._TextureValue, w._TextureSelectRight) = Stepper("Textures", w.OnClickTextureSelect);
        (w._LODDistanceSelectLeft, w._LODDistanceValue, w._LODDistanceSelectRight) = Stepper("DetailDistance", w.OnClickLODDistanceSelect);
        (w._ShadowSelectLeft, w._ShadowValue, w._ShadowSelectRight) = Stepper("Shadows", w.OnClickShadowSelect);
        (w._ShaderSelectLeft, w._ShaderValue, w._ShaderSelectRight) = Stepper("Shaders", w.OnClickShaderSelect);
        (w._ResolutionSelectLeft, w._ResolutionMeter, w._ResolutionValue, w._ResolutionSelectRight) =
            column.Meter("Resolution", () => w.OnClickResolutionSelect(-1), () => w.OnClickResolutionSelect(1));
        // Calls this window's own SetDefault, whereas the Defaults button in the menu's footer
        // calls the one of PlayerOption.
        panel.Button("Defaults", "Option.Text.Defaults", -0.5f, -0.66f, 0.9f, w.SetDefault);
        panel.Button("Apply", "Option.Text.Apply", 0.5f, -0.66f, 0.9f, w.ApplySettings);
        // Centred on 1.68 and 1.3 wide, the note starts at 1.03, just right of the Apply button,
        // which ends at 0.95. The window keeps its object to show or hide it.
        w._AppliedNote = panel.Text("Option.Text.Applied", 1.68f, -0.66f, 0.1f, width: 1.3f, Align.Start, Palette.PaleGold).Object;

        // A dialog page without answers: the player can't dismiss it, so the window has to show
        // and hide it through its root. It is finished separately from the page it belongs to.
        var applying = panel.DialogPage("Applying", "Option.Text.Applying");
        applying.Finish();
        w._ApplyingUIRoot = applying.Object;
        // The choice carries no action, unlike the title choice in OptionMenu, so the window must
        // act on the answer itself.
        w._DiscardConfirmDialog = panel.Question("Discard", "Graphics.Text.DiscardConfirm",
            new DialogChoice("Option.Text.Discard", LosesProgress: true));
        w._MeterOnTexture = MenuTextures.MeterOn;
        w._MeterOffTexture = MenuTextures.MeterOff;
        w._TextController = panel.Finish();

        (VRUIButton, TextMesh, VRUIButton) Stepper(string name, Action<int> step) => column.Stepper(name, () => step(-1), () => step(1));
    });

    /// <summary>
    /// The cards and confirmations are the same as in the title's prompt, so a change to
    /// DifficultyPrompt's shared methods shows in both places; the handlers passed in decide what a
    /// click does here.
    /// </summary>
    public static PlayerOptionDifficulty Difficulty(MenuPanel panel) => panel.Object.Add<PlayerOptionDifficulty>(w =>
    {
        (w._NormalModeButton, w._ShieldModeButton) =
            DifficultyPrompt.AddChoices(panel, w.OnClickNormalModeButton, w.OnClickShieldModeButton);
        (w._NormalConfirmDialog, w._ShieldConfirmDialog) = DifficultyPrompt.AddConfirmations(panel);
        w._TextController = panel.Finish();
    });
}
