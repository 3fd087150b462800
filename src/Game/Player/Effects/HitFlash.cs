namespace Game.Effect;

/// <summary>Plays the damage screen flash when its object is activated, then deactivates the object again.</summary>
public sealed class HitFlash : Component
{
    /// <summary>From 1 for a light hit to 4.</summary>
    public int _DamageLevel = 1;

    /// <summary>In seconds. Shorter than the invincibility after a hit, so that every hit flashes.</summary>
    public float _Time = 0.4f;

    /// <summary>Its alpha is the share that also covers the middle of the view.</summary>
    public Color _Color = Color.White;

    protected override void OnEnable()
    {
        Player.Instance.EyeEffect.SetHitColor(_Color);
        Player.Instance.EyeEffect.TriggerDamageLv(_DamageLevel);
        Run(SwitchOff());
    }

    protected override void OnDisable()
    {
        if (Player.IsExists) Player.Instance.EyeEffect.FinishHitEffect();
    }

    IEnumerator<Wait> SwitchOff()
    {
        yield return Wait.Seconds(_Time);
        Object.SetActive(false);
    }
}
