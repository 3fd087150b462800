/*
 * Five graphics settings are held as working copies, which the arrow handlers change step by step
 * and Show writes to the labels, the meter and the arrows. IsDirty comes from comparing the copies
 * with SaveDataManager's SystemData, so stepping back to the applied values clears it.
 * ApplySettings starts a coroutine that stores the copies, hands them to VRManager, prewarms
 * shaders if a map is loaded, and saves. Initialize has to run before the handlers, because it
 * loads the copies. ConfirmDiscard only reports the player's answer; the copies stay as they are
 * until Initialize loads them again.
 */
using System.Globalization;
using static Game.MenuWidgets;
using static Game.PlayerOptions;

namespace Game;

/// <summary>Graphics quality. Unlike the other windows it has its own apply button, and leaving it discards unapplied changes.</summary>
public sealed class PlayerOptionGraphics : PlayerOptionWindow
{
    /// <summary>What the player is about to do; it selects the wording of the question.</summary>
    public enum DiscardConfirmMode { ChangeTab, Ingame, Restart, Title }

    /// <summary>
    /// Per cent per click and also per meter mark, so changing it shifts the point where the right
    /// arrow stops, which is set by the length of _ResolutionMeter.
    /// </summary>
    const int ResolutionStepValue = 10;
    const string DiscardCaptionId = "Graphics.Text.DiscardConfirm";

    public VRUIButton _TextureSelectLeft = null!, _TextureSelectRight = null!;
    public VRUIButton _LODDistanceSelectLeft = null!, _LODDistanceSelectRight = null!;
    public VRUIButton _ShadowSelectLeft = null!, _ShadowSelectRight = null!;
    public VRUIButton _ShaderSelectLeft = null!, _ShaderSelectRight = null!;
    public VRUIButton _ResolutionSelectLeft = null!, _ResolutionSelectRight = null!;
    public TextMesh _TextureValue = null!, _LODDistanceValue = null!, _ShadowValue = null!, _ShaderValue = null!, _ResolutionValue = null!;
    public Renderer[] _ResolutionMeter = [];
    public Texture _MeterOffTexture = Texture.White, _MeterOnTexture = Texture.White;
    public GenericDialog _DiscardConfirmDialog = null!;
    public SceneObject _ApplyingUIRoot = null!;

    /// <summary>Says that the shown settings have been applied, until the next change.</summary>
    public SceneObject _AppliedNote = null!;

    public QualityMode2 CurrentTextureLevel { get; private set; }
    public QualityMode3 CurrentLODDistanceLevel { get; private set; }
    public QualityMode3 CurrentShadowLevel { get; private set; }
    public QualityMode3 CurrentShaderLevel { get; private set; }

    /// <summary>In per cent.</summary>
    public int CurrentResolutionScale { get; private set; }
    /// <summary>
    /// True from the first step of ApplyAndSave to its finally block; meanwhile a further apply is
    /// dropped and ConfirmDiscard answers false.
    /// </summary>
    public bool IsApplying { get; private set; }

    public void Initialize(SystemData systemData)
    {
        ChangeLanguage();
        Load(systemData);
        _DiscardConfirmDialog.Object.SetActive(false);
        _ApplyingUIRoot.SetActive(false);
        IsDirty = IsApplying = false;
    }

    public void SetDefault()
    {
        Load(new SystemData());
        // The defaults may equal the applied settings, in which case nothing is left to apply and
        // the window counts as unchanged.
        IsDirty = IsChanged;
    }

    /// <summary>Asks whether to drop the unapplied changes. The callback receives true if the player does.</summary>
    public void ConfirmDiscard(DiscardConfirmMode mode, Action<bool> callback)
    {
        // The callback is still called here, so a caller waiting for an answer gets a refusal
        // instead of hanging.
        if (IsApplying || _DiscardConfirmDialog.Object.ActiveSelf)
        {
            callback(false);
            return;
        }
        // ChangeTab passes null, while Title, for example, gives
        // "Graphics.Text.DiscardConfirm.Title"; renaming an enum member therefore changes a
        // caption id.
        var wording = mode == DiscardConfirmMode.ChangeTab ? null : $"{DiscardCaptionId}.{mode}";
        _DiscardConfirmDialog.TextController?.SetOverrideCaptionId(DiscardCaptionId, wording);
        _DiscardConfirmDialog.ShowDialog(answer => callback(answer == 0));
    }

    public void ApplySettings()
    {
        if (!IsApplying) Run(ApplyAndSave());
    }

    /// <summary>
    /// The value is a signed step added to the enum's number; Edit drops a sum that names no level,
    /// so the settings stop at the ends and do not wrap.
    /// </summary>
    public void OnClickTextureSelect(int value) => Edit(CurrentTextureLevel + value, level => CurrentTextureLevel = level);
    public void OnClickLODDistanceSelect(int value) => Edit(CurrentLODDistanceLevel + value, level => CurrentLODDistanceLevel = level);
    public void OnClickShadowSelect(int value) => Edit(CurrentShadowLevel + value, level => CurrentShadowLevel = level);
    public void OnClickShaderSelect(int value) => Edit(CurrentShaderLevel + value, level => CurrentShaderLevel = level);

    public void OnClickResolutionSelect(int value)
    {
        var scale = Math.Clamp(CurrentResolutionScale + ResolutionStepValue * value, ResolutionScaleMin, ResolutionScaleMax);
        // At either end the clamp returns the old scale; leaving before Show keeps the applied
        // note visible, since nothing changed.
        if (scale == CurrentResolutionScale) return;
        CurrentResolutionScale = scale;
        IsDirty = IsChanged;
        Show();
    }

    /// <summary>Whether the shown settings differ from the applied ones.</summary>
    bool IsChanged
    {
        get
        {
            var applied = SaveDataManager.Instance.SystemData;
            return CurrentTextureLevel != applied.TextureLevel || CurrentLODDistanceLevel != applied.LODDistanceLevel
                || CurrentShadowLevel != applied.ShadowLevel || CurrentShaderLevel != applied.ShaderLevel
                || CurrentResolutionScale != applied.ResolutionScale;
        }
    }

    IEnumerator<Wait> ApplyAndSave()
    {
        var saves = SaveDataManager.Instance;
        IsApplying = true;
        try
        {
            // The request below is built from SystemData, so the copies must be stored first. From
            // here IsChanged compares against the new values, even if saving fails later.
            Store(saves.SystemData);
            var request = new VRManager.SettingRequest();
            request.SetRequest(saves.SystemData);
            _ApplyingUIRoot.SetActive(true);
            // Preparing the map takes a while without a picture, so let the note be drawn first.
            for (var i = 0; i < FixedTimestep.MaxStepsPerFrame; i++) yield return Wait.Frame;
            yield return Wait.Done(VRManager.Instance.ApplySettingAsync(request));
            if (GameManager.Instance.CurrentMap is { } map) yield return Wait.Steps(GameManager.PrewarmShaderVariants(map));
            // A failed save leaves the window dirty and the note hidden, although the settings are
            // already in SystemData.
            IsDirty = !PlayerOption.SaveSystemData();
            _AppliedNote.SetActive(!IsDirty);
        }
        finally
        {
            // This also runs when a step throws or the enumerator is disposed midway; otherwise
            // IsApplying would stay true and block later applies.
            _ApplyingUIRoot.SetActive(false);
            IsApplying = false;
        }
    }

    void Edit<T>(T level, Action<T> set) where T : struct, Enum
    {
        if (!Enum.IsDefined(level)) return;
        set(level);
        IsDirty = IsChanged;
        Show();
    }

    void Load(SystemData data)
    {
        CurrentTextureLevel = data.TextureLevel;
        CurrentLODDistanceLevel = data.LODDistanceLevel;
        CurrentShadowLevel = data.ShadowLevel;
        CurrentShaderLevel = data.ShaderLevel;
        CurrentResolutionScale = data.ResolutionScale;
        Show();
    }

    void Store(SystemData data)
    {
        data.TextureLevel = CurrentTextureLevel;
        data.LODDistanceLevel = CurrentLODDistanceLevel;
        data.ShadowLevel = CurrentShadowLevel;
        data.ShaderLevel = CurrentShaderLevel;
        data.ResolutionScale = CurrentResolutionScale;
    }

    void Show()
    {
        ShowLevel("Texture", CurrentTextureLevel, _TextureSelectLeft, _TextureValue, _TextureSelectRight);
        ShowLevel("LODDistance", CurrentLODDistanceLevel, _LODDistanceSelectLeft, _LODDistanceValue, _LODDistanceSelectRight);
        ShowLevel("Shadow", CurrentShadowLevel, _ShadowSelectLeft, _ShadowValue, _ShadowSelectRight);
        ShowLevel("Shader", CurrentShaderLevel, _ShaderSelectLeft, _ShaderValue, _ShaderSelectRight);

        // The scale becomes a number of steps above the minimum by integer division: 30 per cent
        // above it gives 3, and so does 35.
        var step = (CurrentResolutionScale - ResolutionScaleMin) / ResolutionStepValue;
        ShowMarks(_ResolutionMeter, step, _MeterOnTexture, _MeterOffTexture);
        _AppliedNote.SetActive(false);
        _ResolutionValue.Text = (CurrentResolutionScale / 100f).ToString("0.0", CultureInfo.InvariantCulture);
        LimitArrows(_ResolutionSelectLeft, _ResolutionSelectRight, step, 0, _ResolutionMeter.Length);
    }

    static void ShowLevel<T>(string setting, T level, VRUIButton left, TextMesh value, VRUIButton right) where T : struct, Enum
    {
        var levels = Enum.GetValues<T>();
        value.Text = LanguageManager.Instance.GetCaption($"Graphics.Text.{setting}.{level}");
        // The arrows work on the position in the list of enum values, not on the enum's number, so
        // with three levels the limits are 0 and 2.
        LimitArrows(left, right, Array.IndexOf(levels, level), 0, levels.Length - 1);
    }
}
