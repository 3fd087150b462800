namespace Game.Effect;

/// <summary>Colours the view for a hit, each time its object is switched on, and switches it off again.</summary>
public sealed class HitFlash : Component
{
    /// <summary>From 1 for a light hit to 4.</summary>
    public int _DamageLevel = 1;

    /// <summary>Seconds; shorter than the player is safe after a hit, so that the next one is seen again.</summary>
    public float _Time = 0.4f;

    protected override void OnEnable()
    {
        if (!Player.IsExists) return;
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
