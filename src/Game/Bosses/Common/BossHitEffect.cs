namespace Game;

/// <summary>Flashes a boss's meshes around a hit. The shader animates the flash from its start time.</summary>
public sealed class BossHitEffect
{
    /// <summary>How long a flash is animated and follows its transform, in seconds.</summary>
    const float EffectTime = 5;

    static readonly int PositionId = ShaderValue.Id("_HitPosition"), NowId = ShaderValue.Id("_HitEffectNow");

    public Renderer[] _Meshes = [];
    public Color _StunEffectColor = Color.White, _CoreDamageEffectColor = Color.White;

    Transform? _damageTransform;
    float _elapsedTime = EffectTime;

    public void PlayCoreDamageEffect(Transform damageTransform) => Play(_CoreDamageEffectColor, damageTransform.Position, damageTransform);
    public void PlayStunEffect(Transform damageTransform) => Play(_StunEffectColor, damageTransform.Position, damageTransform);
    public void PlayStunEffect(Vector3 hitPosition) => Play(_StunEffectColor, hitPosition, follow: null);

    public void OverwriteMeshes(Renderer[] renderers) => _Meshes = renderers;

    public void Update()
    {
        if (_elapsedTime >= EffectTime) return;
        _elapsedTime += Clock.Delta;
        if (_damageTransform.Alive() is { } followed) SetPosition(followed.Position);
        foreach (var mesh in _Meshes) mesh.Values.Set(NowId, GameManager.TimeSinceMapLoad);
    }

    void Play(Color color, Vector3 position, Transform? follow)
    {
        foreach (var mesh in _Meshes)
        {
            mesh.Values.Set("_HitEffectAlpha", 1);
            mesh.Values.Set("_HitEffectStartTime", GameManager.TimeSinceMapLoad);
            mesh.Values.Set("_HitEffectColor", color);
        }
        SetPosition(position);
        _damageTransform = follow;
        _elapsedTime = 0;
    }

    void SetPosition(Vector3 position)
    {
        foreach (var mesh in _Meshes) mesh.Values.Set(PositionId, new Vector4(position, 0));
    }
}
