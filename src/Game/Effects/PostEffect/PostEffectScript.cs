/*
 * Each late step copies the fog fields and a colour grading into the global shader values, where
 * the gimmick set has names of its own. The ordinary grading depends on where the main camera
 * stands: the first triangle of anchors that contains it blends their settings by barycentric
 * weight, and elsewhere the global grading applies. The triangles are built once in Start, before
 * which no area has any effect. Enabling and disabling only switch a flag for the shaders; the
 * values last published stay in place.
 */
namespace Game.Effect;

/// <summary>
/// Publishes a map's fog and colour grading as global shader values. Both exist a second time for materials marked as gimmicks.
/// </summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class PostEffectScript : Component
{
    public readonly record struct ColorGradientArea(
        ColorGradientAreaAnchor? Anchor0, ColorGradientAreaAnchor? Anchor1, ColorGradientAreaAnchor? Anchor2);

    static readonly Color DefaultUpColor = new(1, 1, 1, 0.316f), DefaultHaze = new(0.376f, 0.58f, 0.745f, 0.431f);

    /// <summary>Distance fog goes from the near to the far colour over the fade length. Alpha is the density.</summary>
    public Color _GradientBaseNearColor = Color.Clear, _GradientBaseFarColor = DefaultHaze;
    public float _GradientBaseDistance, _GradientBaseFadeLength;

    /// <summary>Height fog starts the spread above and below the base height, and thickens by the scales per metre.</summary>
    public Color _GradientUpColor = DefaultUpColor, _GradientDownColor = DefaultHaze;
    public float _BaseHeight = 1, _HeightSpread = 1.1f, _GradientUpVScale = 0.025f, _GradientDownVScale = 0.02f;

    public Color _GradientBaseNearColorGimmick = Color.Clear, _GradientBaseFarColorGimmick = DefaultHaze;
    public float _GradientBaseDistanceGimmick, _GradientBaseFadeLengthGimmick;
    public Color _GradientUpColorGimmick = DefaultUpColor, _GradientDownColorGimmick = DefaultHaze;
    public float _BaseHeightGimmick = 1, _HeightSpreadGimmick = 1.1f, _GradientUpVScaleGimmick = 0.025f, _GradientDownVScaleGimmick = 0.02f;

    /// <summary>
    /// Only the first is replaced inside an area. The gimmick grading is published as it stands,
    /// wherever the camera is.
    /// </summary>
    public ColorGradientSetting _GlobalColorGradient = new(), _GlobalColorGradientGimmick = new();

    /// <summary>The first area that contains the camera replaces the global grading. Their shapes are fixed at the start.</summary>
    public List<ColorGradientArea> _ColorGradientAreas = [];
    public float _EffectColorGradientRate = 1;

    static readonly PerGame<bool> PostEnabled = new(() => false);

    AreaData[] _areas = [];

    public static bool IsEnable() => PostEnabled.Value;

    /// <summary>
    /// The shader value is the inverse of the flag, 0 when enabled and 1 when disabled. Change the
    /// flag only through here, or IsEnable and the shaders will disagree.
    /// </summary>
    public static void SetEnable(bool enable)
    {
        PostEnabled.Value = enable;
        ValueStore.Global.Set("No_Post_Effect", enable ? 0 : 1);
    }

    /// <summary>
    /// Takes a snapshot of the corner positions. Call it again after moving an anchor or changing
    /// the list; the anchors' weights and settings are read anew in every blend and need no
    /// rebuild.
    /// </summary>
    public void SetupColorGradientAreas() => _areas = [.. _ColorGradientAreas.Select(area => new AreaData(area))];

    /// <summary>
    /// Shaders find these values by name, so a renamed string here silently cuts the link to them.
    /// </summary>
    public void SetFogProperties()
    {
        var values = ValueStore.Global;
        values.Set("Gradient_Up_Color", _GradientUpColor);
        values.Set("Gradient_Base_FarColor", _GradientBaseFarColor);
        values.Set("Gradient_Base_NearColor", _GradientBaseNearColor);
        values.Set("Gradient_Down_Color", _GradientDownColor);
        values.Set("Gradient_Base_Distance", _GradientBaseDistance);
        values.Set("Gradient_Base_FadeLength", _GradientBaseFadeLength);
        values.Set("BaseHeight", _BaseHeight);
        values.Set("HeightSpread", _HeightSpread);
        values.Set("Gradient_Up_VScale", _GradientUpVScale);
        values.Set("Gradient_Down_VScale", _GradientDownVScale);

        values.Set("Gradient_Up_Color_Gimmick", _GradientUpColorGimmick);
        values.Set("Gradient_Base_FarColor_Gimmick", _GradientBaseFarColorGimmick);
        values.Set("Gradient_Base_NearColor_Gimmick", _GradientBaseNearColorGimmick);
        values.Set("Gradient_Down_Color_Gimmick", _GradientDownColorGimmick);
        values.Set("Gradient_Base_Distance_Gimmick", _GradientBaseDistanceGimmick);
        values.Set("Gradient_Base_FadeLength_Gimmick", _GradientBaseFadeLengthGimmick);
        values.Set("BaseHeight_Gimmick", _BaseHeightGimmick);
        values.Set("HeightSpread_Gimmick", _HeightSpreadGimmick);
        values.Set("Gradient_Up_VScale_Gimmick", _GradientUpVScaleGimmick);
        values.Set("Gradient_Down_VScale_Gimmick", _GradientDownVScaleGimmick);
    }

    public void SetColorGradientProperties()
    {
        var grading = GradingAtCamera();
        var values = ValueStore.Global;
        values.Set("ColorGradientMixerMatrix", grading.MixerMatrix);
        values.Set("ColorGradientContrast", grading.ContrastVector);
        values.Set("ColorGradientGamma", grading.GammaVector);
        values.Set("ColorGradientRate", _EffectColorGradientRate);
        values.Set("ColorGradientMixerMatrixGimmick", _GlobalColorGradientGimmick.MixerMatrix);
        values.Set("ColorGradientContrastGimmick", _GlobalColorGradientGimmick.ContrastVector);
        values.Set("ColorGradientGammaGimmick", _GlobalColorGradientGimmick.GammaVector);
    }

    protected override void Start()
    {
        SetupColorGradientAreas();
        SetEnable(true);
    }

    protected override void OnEnable() => SetEnable(true);
    protected override void OnDisable() => SetEnable(false);

    protected override void LateStep()
    {
        SetFogProperties();
        SetColorGradientProperties();
    }

    ColorGradientSetting GradingAtCamera()
    {
        if (Camera.Main is not { } camera) return _GlobalColorGradient;
        // The order of the list decides where areas overlap or share an edge, since the search
        // ends at the first hit.
        foreach (var area in _areas)
            if (area.TryGetWeights(camera.Transform.Position.ToVector2XZ(), out var weights)) return Blend(area.Area, weights);
        return _GlobalColorGradient;
    }

    ColorGradientSetting Blend(ColorGradientArea area, Vector3 weights)
    {
        // This start value survives only if no corner has a positive weight. The first one that
        // has gets a lerp factor of weight / sum = 1 and replaces it entirely.
        var blend = _GlobalColorGradient;
        var sum = 0f;
        // Must keep the order of the weights' components: X belongs to Anchor0, Y to Anchor1 and Z
        // to Anchor2.
        ReadOnlySpan<ColorGradientAreaAnchor?> corners = [area.Anchor0, area.Anchor1, area.Anchor2];
        for (var i = 0; i < corners.Length; i++)
        {
            // One lost corner drops the whole blend, including what was already mixed in, in
            // favour of the global grading.
            if (corners[i].Alive() is not { } anchor) return _GlobalColorGradient;
            var weight = anchor._Weight * weights[i];
            // Also keeps the sum above zero for the division below.
            if (weight <= 0) continue;
            // A running weighted mean.
            sum += weight;
            // Weights 0.5, 0.3 and 0.2 give factors 1, 0.375 and 0.2. The first setting then keeps
            // 0.625 * 0.8 = 0.5 of the result and the second 0.375 * 0.8 = 0.3, so the shares need
            // not add up to one beforehand.
            blend = ColorGradientSetting.Lerp(blend, anchor._UseGlobalSetting ? _GlobalColorGradient : anchor._AnchorSetting, weight / sum);
        }
        return blend;
    }

    /// <summary>An area's triangle on the horizontal plane. One with missing or collinear corners contains nothing.</summary>
    readonly struct AreaData
    {
        readonly Vector2 _origin, _edge1, _edge2;
        readonly float _doubleArea;

        public AreaData(ColorGradientArea area)
        {
            Area = area;
            // Leaves the doubled area at zero, which TryGetWeights rejects.
            if (area is not ({ } a, { } b, { } c)) return;
            _origin = a.Transform.Position.ToVector2XZ();
            _edge1 = b.Transform.Position.ToVector2XZ() - _origin;
            _edge2 = c.Transform.Position.ToVector2XZ() - _origin;
            // Its sign depends on the winding of the corners, but the numerators in TryGetWeights
            // change sign with it, so either order works.
            _doubleArea = Cross(_edge1, _edge2);
        }

        public ColorGradientArea Area { get; }

        /// <summary>The barycentric coordinates of a position, if it is inside or on the edge.</summary>
        public bool TryGetWeights(Vector2 position, out Vector3 weights)
        {
            weights = default;
            if (Maths.Approximately(_doubleArea, 0)) return false;
            var offset = position - _origin;
            // With edges (4, 0) and (0, 2) the doubled area is 8. An offset of (1, 1) gives w1 = 2
            // / 8 = 0.25 and w2 = 4 / 8 = 0.5, which leaves 0.25 for the origin's corner.
            float w1 = Cross(offset, _edge2) / _doubleArea, w2 = Cross(_edge1, offset) / _doubleArea;
            weights = new Vector3(1 - w1 - w2, w1, w2);
            // The three add up to one, so none can exceed one if none is negative. Outside the
            // triangle the weights are still filled in, and only the result tells that they are
            // unusable.
            return weights is { X: >= 0, Y: >= 0, Z: >= 0 };
        }

        static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    }
}
