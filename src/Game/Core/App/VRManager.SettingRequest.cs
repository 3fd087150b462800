namespace Game;

public sealed partial class VRManager
{
    /// <summary>A batch of render setting changes. Settings that are unset or already have the value are left alone.</summary>
    public sealed class SettingRequest
    {
        public const int DefaultFFRLevel = 2;
        public const int DefaultAntiAliasing = 2;
        public const float DefaultRenderScale = 1;

        /// <summary>Factor on the render scale for one frame, to make a new anti-aliasing level take effect.</summary>
        const float RebuildScale = 0.9f;

        int? _ffrLevel, _antiAliasing, _textureLevel, _shadowQuality, _graphicsTier, _shaderLevel;
        float? _renderScale, _lodBias;

        static RenderSettings Current => RenderSettings.Current;

        /// <summary>The settings at start-up and in every map without overrides: the player's choice, where there is one.</summary>
        public static SettingRequest Default()
        {
            var request = new SettingRequest();
            request.SetFFRLevel(DefaultFFRLevel);
            if (PlatformUtils.HasGraphicsOptions && SaveDataManager.IsExists)
            {
                request.SetRequest(SaveDataManager.Instance.SystemData);
                return request;
            }
            request.SetRenderScaleSamePlatformDefault();
            request.SetAntiAliasing(DefaultAntiAliasing);
            return request;
        }

        public void SetFFRLevel(int level) => Set(ref _ffrLevel, level, Current.FoveationLevel);
        public void SetRenderScale(float scale) => Set(ref _renderScale, scale, Current.RenderScale);
        public void SetRenderScaleSamePlatformDefault() => SetRenderScale(DefaultRenderScale);
        public void SetAntiAliasing(int samples) => Set(ref _antiAliasing, samples, Current.AntiAliasing);
        public void SetTextureLevel(int level) => Set(ref _textureLevel, level, Current.TextureLimit);
        public void SetLODBias(float bias) => Set(ref _lodBias, bias, Current.LodBias);
        public void SetShadowQuality(int quality) => _shadowQuality = (quality > 0) == Current.Shadows ? null : quality;
        public void SetShadowGraphicsTier(int tier) => Set(ref _graphicsTier, tier, Current.GraphicsTier);
        public void SetShaderLevel(PlayerOptions.QualityMode3 level) => Set(ref _shaderLevel, (int)level, Current.ShaderLevel);

        /// <summary>Requests the player's graphics options.</summary>
        public void SetRequest(SystemData systemData)
        {
            SetTextureLevel(PlayerOptions.TextureLevelValue(systemData.TextureLevel));
            SetLODBias(PlayerOptions.LODBiasValue(systemData.LODDistanceLevel));
            SetShadowQuality(PlayerOptions.ShadowQualityValue(systemData.ShadowLevel));
            SetShadowGraphicsTier(PlayerOptions.ShadowGraphicsTierValue(systemData.ShadowLevel));
            SetShaderLevel(systemData.ShaderLevel);
            SetRenderScale(systemData.ResolutionScale / 100f);
            SetAntiAliasing(systemData.ResolutionScale < 100 ? 2 : 4);
        }

        internal IEnumerator<Wait> Apply()
        {
            var now = Current;
            now.FoveationLevel = _ffrLevel ?? now.FoveationLevel;
            now.AntiAliasing = _antiAliasing ?? now.AntiAliasing;
            if (_renderScale != null) now.RenderScale = _renderScale.Value;
            else if (_antiAliasing != null)
            {
                // The headset recreates its render targets only when their size changes.
                var scale = now.RenderScale;
                now.RenderScale = scale * RebuildScale;
                yield return Wait.Frame;
                now.RenderScale = scale;
            }
            now.TextureLimit = _textureLevel ?? now.TextureLimit;
            now.LodBias = _lodBias ?? now.LodBias;
            now.Shadows = _shadowQuality == null ? now.Shadows : _shadowQuality > 0;
            now.GraphicsTier = _graphicsTier ?? now.GraphicsTier;
            now.ShaderLevel = _shaderLevel ?? now.ShaderLevel;
        }

        static void Set(ref int? item, int value, int now) => item = value == now ? item : value;
        static void Set(ref float? item, float value, float now) => item = Maths.Approximately(value, now) ? item : value;
    }
}
