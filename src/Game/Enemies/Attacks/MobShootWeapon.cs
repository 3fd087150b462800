namespace Game;

/// <summary>A mob's gun. It aims at the end of the frame, after the animation has posed the bone that carries it.</summary>
public sealed class MobShootWeapon : Component
{
    const float EffectSeconds = 3;

    /// <summary>The part that turns to aim; at rest it has its parent's rotation.</summary>
    public Transform _BulletLaunchTransform = null!;

    /// <summary>Where bullets wait and leave.</summary>
    public Transform _MuzzleTransform = null!;
    public SceneObject? _ChargeEffect;

    /// <summary>Each shot shows the first of these muzzle flashes that isn't showing already.</summary>
    public SceneObject[] _ShootEffects = [];
    public ParticleSystem[] _EffectParticles = [];
    public Animator _Animator = null!;
    public Renderer[] _Meshes = [];

    /// <summary>Indexed by element.</summary>
    public Material[] _ElementMaterials = [];
    public MobCoverEffectController _CoverEffectController = null!;

    Routine? _charging;

    public Transform BulletLaunchTransform => _BulletLaunchTransform;
    public Transform MuzzleTransform => _MuzzleTransform;

    public void SetMuzzleLocalPosition(Vector3 position) => _MuzzleTransform.LocalPosition = position;
    public void PlayAnimation(NameHash trigger) => _Animator.SetTrigger(trigger);
    public void SetupCoverEffect() => _CoverEffectController.SetupEffectDataList();
    public void ShowGenerateEffect() => _CoverEffectController.ShowGenerateEffect(_CoverEffectController.RevertGenerateEffect);
    public void ShowRemoveEffect() => _CoverEffectController.ShowRemoveEffect(null);
    public void RevertCoverEffect() => _CoverEffectController.RevertAllEffects();

    public void SetMaterial(Spirit.SpiritType spiritType)
    {
        foreach (var mesh in _Meshes) mesh.Materials = [_ElementMaterials[(int)spiritType]];
    }

    public void ResetWeapon()
    {
        OnDeath();
        _BulletLaunchTransform.LocalRotation = Quaternion.Identity;
        foreach (var flash in _ShootEffects) flash.SetActive(false);
        foreach (var particles in _EffectParticles) particles.Clear();
    }

    /// <summary>Stops aiming where it is, without calling back.</summary>
    public void OnDeath()
    {
        StopRoutines();
        _ChargeEffect?.SetActive(false);
    }

    public void PlayChargeEffect()
    {
        if (_ChargeEffect == null) return;
        _charging?.Stop();
        _ChargeEffect.SetActive(false);
        _ChargeEffect.Transform.SetParentAndReset(_MuzzleTransform);
        _charging = Run(Show(_ChargeEffect));
    }

    public void PlayShootEffect()
    {
        if (Array.Find(_ShootEffects, static e => !e.ActiveSelf) is not { } flash) return;
        flash.Transform.Position = _MuzzleTransform.Position;
        flash.Transform.LocalRotation = Quaternion.Identity;
        Run(Show(flash));
    }

    /// <summary>
    /// Swings onto the target over <paramref name="duration"/> seconds and tracks it for <paramref name="wait"/> more.
    /// <paramref name="rotationFunc"/> gives the world rotation that points the launch transform at the target.
    /// </summary>
    public void Aim(Func<Transform, Quaternion> rotationFunc, float delay, float duration, float wait, Action onCompleted)
    {
        Run(Steps());

        IEnumerator<Wait> Steps()
        {
            for (var time = 0f; time < delay; time += Clock.Delta) yield return Wait.FrameEnd;
            var start = _BulletLaunchTransform.Rotation;
            for (var time = 0f; time <= duration + wait; time += Clock.Delta)
            {
                var t = time < duration ? time / duration : 1;
                _BulletLaunchTransform.Rotation = Quaternion.Lerp(start, rotationFunc(_BulletLaunchTransform), t * t);
                yield return Wait.FrameEnd;
            }
            onCompleted();
        }
    }

    /// <summary>Tracks the target for <paramref name="delay"/> seconds more, then swings back to rest.</summary>
    public void ResetAim(Func<Transform, Quaternion> rotationFunc, float delay, float duration, Action onCompleted)
    {
        Run(Steps());

        IEnumerator<Wait> Steps()
        {
            for (var time = 0f; time <= delay + duration; time += Clock.Delta)
            {
                var left = 1 - Maths.InverseLerp(delay, delay + duration, time);
                var rest = _BulletLaunchTransform.Parent!.Rotation;
                _BulletLaunchTransform.Rotation = Quaternion.Lerp(rotationFunc(_BulletLaunchTransform), rest, 1 - left * left);
                yield return Wait.FrameEnd;
            }
            _BulletLaunchTransform.LocalRotation = Quaternion.Identity;
            onCompleted();
        }
    }

    static IEnumerator<Wait> Show(SceneObject effect)
    {
        effect.SetActive(true);
        yield return Wait.Seconds(EffectSeconds);
        effect.SetActive(false);
    }
}
