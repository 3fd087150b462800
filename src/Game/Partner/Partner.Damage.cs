namespace Game;

public sealed partial class Partner
{
    /// <summary>Overrides the damage voice for one hit.</summary>
    public sealed class RequestOverrideDamageVoice
    {
        public bool AcceptAlreadyDead, AcceptOtherActionDoing;
    }

    /// <summary>Damages the shared health through the partner. By default the hit comes from in front of her.</summary>
    public void DamagePartner(int damageAmount, HealthSystem.DamageSource source, Vector3? hitPos = null, Quaternion? hitDir = null,
        bool ignoreShieldMode = false, RequestOverrideDamageVoice? overrideVoice = null) =>
        GameManager.Instance.GameHealth.DamagePartner(damageAmount, source, hitPos ?? Transform.Position,
            hitDir ?? Maths.LookRotation(-Transform.Forward), ignoreShieldMode);

    /// <summary>Kills the partner at once, without a death animation.</summary>
    public void InstantKill() => GameManager.Instance.GameHealth.Kill();
}
