namespace Game;

public sealed partial class VRManager
{
    /// <summary>How pictures are to be drawn. What is not set stays as it is, and so does what already has the wanted value.</summary>
    public sealed class SettingRequest
    {
        public const int DefaultFFRLevel = 2, DefaultAntiAliasing = 2;
        public const float DefaultRenderScale = 1;

        /// <summary>The render scale while new anti-aliasing comes into force.</summary>
        const float RebuildScale = 0.9f;

        int? _ffrLevel, _antiAliasing, _textureLevel, _shadowQuality, _graphicsTier;
        float? _renderScale, _lodBias;

        static RenderSettings Now => RenderSettings.Current;

        /// <summary>What holds from the start, and in every map without a wish of its own.</summary>
        public static SettingRequest Default()
        {
            var request = new SettingRequest();
            request.SetFFRLevel(DefaultFFRLevel);
            request.SetRenderScaleSamePlatformDefault();
            request.SetAntiAliasing(DefaultAntiAliasing);
            return request;
        }

        public void SetFFRLevel(int level) => Set(ref _ffrLevel, level, Now.FoveationLevel);
        public void SetRenderScale(float scale) => Set(ref _renderScale, scale, Now.RenderScale);
        public void SetRenderScaleSamePlatformDefault() => SetRenderScale(DefaultRenderScale);
        public void SetAntiAliasing(int samples) => Set(ref _antiAliasing, samples, Now.AntiAliasing);
        public void SetTextureLevel(int level) => Set(ref _textureLevel, level, Now.TextureLimit);
        public void SetLODBias(float bias) => Set(ref _lodBias, bias, Now.LodBias);
        public void SetShadowQuality(int quality) => _shadowQuality = (quality > 0) == Now.Shadows ? null : quality;
        public void SetShadowGraphicsTier(int tier) => Set(ref _graphicsTier, tier, Now.GraphicsTier);

        /// <summary>What the player has chosen.</summary>
        public void SetRequest(SystemData systemData)
        {
            SetTextureLevel(PlayerOptions.TextureLevelValue(systemData.TextureLevel));
            SetLODBias(PlayerOptions.LODBiasValue(systemData.LODDistanceLevel));
            SetShadowQuality(PlayerOptions.ShadowQualityValue(systemData.ShadowLevel));
            SetShadowGraphicsTier(PlayerOptions.ShadowGraphicsTierValue(systemData.ShadowLevel));
            SetRenderScale(systemData.ResolutionScale / 100f);
            SetAntiAliasing(systemData.ResolutionScale < 100 ? 2 : 4);
        }

        internal IEnumerator<Wait> Apply()
        {
            var now = Now;
            now.FoveationLevel = _ffrLevel ?? now.FoveationLevel;
            now.AntiAliasing = _antiAliasing ?? now.AntiAliasing;
            if (_renderScale != null) now.RenderScale = _renderScale.Value;
            else if (_antiAliasing != null)
            {
                // Only a new size makes the headset rebuild its pictures.
                var scale = now.RenderScale;
                now.RenderScale = scale * RebuildScale;
                yield return Wait.Frame;
                now.RenderScale = scale;
            }
            now.TextureLimit = _textureLevel ?? now.TextureLimit;
            now.LodBias = _lodBias ?? now.LodBias;
            now.Shadows = _shadowQuality == null ? now.Shadows : _shadowQuality > 0;
            now.GraphicsTier = _graphicsTier ?? now.GraphicsTier;
        }

        static void Set(ref int? item, int value, int now) => item = value == now ? item : value;
        static void Set(ref float? item, float value, float now) => item = Maths.Near(value, now) ? item : value;
    }
}
