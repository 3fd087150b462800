namespace Game;

/// <summary>A map while it is played. Each map scene has one, on an object at its top.</summary>
public sealed class Map : Component
{
    public enum State { Inactive, Loading, Entered, Exiting }

    public MapSettings _MapSettings = null!;

    /// <summary>Fades in through the link with the partner, and how long that waits, in seconds.</summary>
    public bool _UseLinkFadeIn;
    public float _FadeInDelayTime;

    public bool AllowFadeInOnEnterMap { get; set; } = true;
    public Player.LinkEffectType LinkEffectType { get; set; }

    public State CurrentState { get; private set; }
    public bool IsCleared { get; private set; }
    public List<int> ObtainedSecretPoints { get; } = [];
    public bool TempIsMoreSecretPointAfterClearFlavorPlayed { get; set; }

    public ShaderVariantPrewarmCamera? ShaderVariantPrewarmCamera => _MapSettings.ShaderVariantPrewarmCamera;
    public TimelineInitializer? TimelineInitializer => _MapSettings.TimelineInitializer;

    protected override void Start() => CurrentState = State.Loading;
}
