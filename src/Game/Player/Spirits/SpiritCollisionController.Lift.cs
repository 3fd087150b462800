namespace Game;

public sealed partial class SpiritCollisionController
{
    /// <summary>How strong wind lifts a body: up to a height or as far as the throw goes, then it hovers there for a while.</summary>
    public sealed record WindLv2Settings
    {
        /// <summary>What is left of its speed when it is thrown up.</summary>
        public Vector3 InitialVelocityMultiplier = new(0.2f, 0, 0.2f);
        public float RevolutionsPerSecond = 3, LiftForce = 500;

        /// <summary>Seconds in the air, in which it bobs up by the amplitude and down again, each way in the cycle time.</summary>
        public float StationaryDuration = 5, FloatingAmplitude = 0.1f, FloatingCycleTime = 0.25f;

        /// <summary>In the world, not above the ground.</summary>
        public float MaxHeight = 10;

        /// <summary>Stays where the body took off; the other two go with it and fade by their "EffectAlpha".</summary>
        public SceneObject? RisingStartEffect;
        public Animator? RisingEffect, FloatingEffect;
        public float RisingStartEffectDuration = 2, RisingEffectFadeDuration = 0.2f;
    }

    static readonly NameHash HashParamEffectAlpha = "EffectAlpha";

    Routine? _startEffect;

    IEnumerator<Wait> Lift(WindLv2Settings settings)
    {
        yield return Wait.Physics;
        var startsAbove = _Rigidbody.Transform.Position.Y >= settings.MaxHeight;
        if (!_Rigidbody.IsKinematic) Launch(settings, startsAbove ? 0 : settings.LiftForce);

        Vector3? top = null;
        var hovered = 0f;
        while (top == null || hovered < settings.StationaryDuration)
        {
            yield return Wait.Physics;
            if (_Rigidbody.IsKinematic) break;
            top ??= TopOfWay(settings.MaxHeight, startsAbove);
            if (top == null) continue;
            Hover(settings, top.Value, hovered);
            hovered += Clock.Step;
        }
        StopCurrentCoroutine();
    }

    void Launch(WindLv2Settings settings, float force)
    {
        var body = _Rigidbody;
        var spin = settings.RevolutionsPerSecond * MathF.Tau;
        body.Velocity = body.Velocity * settings.InitialVelocityMultiplier + Vector3.UnitY * (force / body.Mass);
        body.MaxAngularVelocity = MathF.Max(body.MaxAngularVelocity, spin);
        body.AngularVelocity = Vector3.UnitY * spin;

        ShowStartEffect(settings);
        Show(settings.RisingEffect, 1);
        Show(settings.FloatingEffect, 1);
    }

    /// <summary>Where it stops, once it is there: at the greatest height or, when it falls again, where it turned.</summary>
    Vector3? TopOfWay(float maxHeight, bool startedAbove)
    {
        var (here, speed) = (_Rigidbody.Transform.Position, _Rigidbody.Velocity.Y);
        if (startedAbove ? here.Y <= maxHeight : here.Y >= maxHeight) return here with { Y = maxHeight };
        if (startedAbove || speed > 0) return null;
        return here with { Y = here.Y - speed * speed / 2 / Physics.Gravity.Y };
    }

    void Hover(WindLv2Settings settings, Vector3 point, float time)
    {
        var bob = settings.FloatingCycleTime <= 0 ? 0 : 0.5f * (1 - MathF.Cos(MathF.PI * time / settings.FloatingCycleTime));
        _Rigidbody.Transform.Position = point + Vector3.UnitY * (settings.FloatingAmplitude * bob);
        _Rigidbody.Velocity = Vector3.Zero;
        Show(settings.FloatingEffect, 1 - time / settings.StationaryDuration);
        Show(settings.RisingEffect, time < settings.RisingEffectFadeDuration ? 1 - time / settings.RisingEffectFadeDuration : 0);
    }

    void EndLift()
    {
        IsWindLv2Effecting = false;
        if (_Rigidbody.Alive() != null) _Rigidbody.Velocity = Vector3.Zero;
        Show(_WindLv2Settings.RisingEffect, 0);
        Show(_WindLv2Settings.FloatingEffect, 0);
    }

    static void Show(Animator? effect, float alpha)
    {
        effect?.Object.SetActive(alpha > 0);
        effect?.SetFloat(HashParamEffectAlpha, alpha);
    }

    void ShowStartEffect(WindLv2Settings settings)
    {
        TakeBackStartEffect();
        if (settings.RisingStartEffect.Alive() is not { } effect) return;
        effect.Transform.SetParent(null);
        effect.Transform.SetPose(_Rigidbody.Transform.Position, Quaternion.Identity);
        effect.SetActive(true);
        _startEffect = Timers.After(this, settings.RisingStartEffectDuration, TakeBackStartEffect);
    }

    void TakeBackStartEffect()
    {
        _startEffect?.Stop();
        _startEffect = null;
        if (_WindLv2Settings.RisingStartEffect.Alive() is not { } effect) return;
        effect.SetActive(false);
        effect.Transform.SetParent(_Rigidbody.Transform);
    }
}
