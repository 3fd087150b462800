namespace Game;

public sealed partial class Partner
{
    /// <summary>Other words than usual for one hit.</summary>
    public sealed class RequestOverrideDamageVoice
    {
        public bool AcceptAlreadyDead, AcceptOtherActionDoing;
    }

    /// <summary>Hurts the shared health on her side. Without a place the hit comes from in front of her.</summary>
    public void DamagePartner(int damageAmount, HealthSystem.DamageSource source, Vector3? hitPos = null, Quaternion? hitDir = null,
        bool ignoreShieldMode = false, RequestOverrideDamageVoice? overrideVoice = null) =>
        GameManager.Instance.GameHealth.DamagePartner(damageAmount, source, hitPos ?? Transform.Position,
            hitDir ?? Maths.LookRotation(-Transform.Forward), ignoreShieldMode);

    /// <summary>Ends her at once, without a death motion.</summary>
    public void InstantKill() => GameManager.Instance.GameHealth.Kill();
}
