namespace Game;

public sealed partial class SpiritCollisionController
{
    /// <summary>
    /// How a level-2 Wind spirit lifts a body: launched up to the maximum height or its apex, it hovers there for a while.
    /// </summary>
    public sealed record WindLv2Settings
    {
        /// <summary>Scales the body's velocity at launch.</summary>
        public Vector3 InitialVelocityMultiplier = new(0.2f, 0, 0.2f);
        public float RevolutionsPerSecond = 3, LiftForce = 500;

        /// <summary>Seconds of hovering; height of the bobbing in metres; seconds for each half of a bob.</summary>
        public float StationaryDuration = 5, FloatingAmplitude = 0.1f, FloatingCycleTime = 0.25f;

        /// <summary>In world space, not above the ground.</summary>
        public float MaxHeight = 10;

        /// <summary>
        /// Stays at the launch point. The two animators move with the body and fade through their "EffectAlpha" parameter.
        /// </summary>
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
            top ??= HoverPosition(settings.MaxHeight, startsAbove);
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
        SetEffectAlpha(settings.RisingEffect, 1);
        SetEffectAlpha(settings.FloatingEffect, 1);
    }

    /// <summary>Returns the hover position once the body has reached the maximum height or its apex; null until then.</summary>
    Vector3? HoverPosition(float maxHeight, bool startedAbove)
    {
        var position = _Rigidbody.Transform.Position;
        var speed = _Rigidbody.Velocity.Y;
        if (startedAbove ? position.Y <= maxHeight : position.Y >= maxHeight) return position with { Y = maxHeight };
        if (startedAbove || speed > 0) return null;
        return position with { Y = position.Y - speed * speed / 2 / Physics.Gravity.Y };
    }

    void Hover(WindLv2Settings settings, Vector3 point, float time)
    {
        var bob = settings.FloatingCycleTime <= 0 ? 0 : 0.5f * (1 - MathF.Cos(MathF.PI * time / settings.FloatingCycleTime));
        _Rigidbody.Transform.Position = point + Vector3.UnitY * (settings.FloatingAmplitude * bob);
        _Rigidbody.Velocity = Vector3.Zero;
        SetEffectAlpha(settings.FloatingEffect, 1 - time / settings.StationaryDuration);
        SetEffectAlpha(settings.RisingEffect, time < settings.RisingEffectFadeDuration ? 1 - time / settings.RisingEffectFadeDuration : 0);
    }

    void EndLift()
    {
        IsWindLv2Effecting = false;
        if (_Rigidbody.Alive() != null) _Rigidbody.Velocity = Vector3.Zero;
        SetEffectAlpha(_WindLv2Settings.RisingEffect, 0);
        SetEffectAlpha(_WindLv2Settings.FloatingEffect, 0);
    }

    static void SetEffectAlpha(Animator? effect, float alpha)
    {
        effect?.Object.SetActive(alpha > 0);
        effect?.SetFloat(HashParamEffectAlpha, alpha);
    }

    void ShowStartEffect(WindLv2Settings settings)
    {
        HideStartEffect();
        if (settings.RisingStartEffect.Alive() is not { } effect) return;
        effect.Transform.SetParent(null);
        effect.Transform.SetPose(_Rigidbody.Transform.Position, Quaternion.Identity);
        effect.SetActive(true);
        _startEffect = Timers.After(this, settings.RisingStartEffectDuration, HideStartEffect);
    }

    void HideStartEffect()
    {
        _startEffect?.Stop();
        _startEffect = null;
        if (_WindLv2Settings.RisingStartEffect.Alive() is not { } effect) return;
        effect.SetActive(false);
        effect.Transform.SetParent(_Rigidbody.Transform);
    }
}
