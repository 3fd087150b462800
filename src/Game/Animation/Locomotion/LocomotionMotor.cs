namespace Game;

/// <summary>
/// The animator side of a <see cref="LocomotionAgent"/>: the smoothed speed and turn parameters, and the root motion switches.
/// </summary>
sealed class LocomotionMotor(LocomotionAgent owner)
{
    const float AnimatorSpeedLimit = 2;
    const float AnimatorDirectionLimit = 0.5f;
    const float SmoothingSeconds = 0.15f;

    /// <summary>The least change of a parameter per frame, so that smoothing arrives exactly.</summary>
    public const float MinChange = 0.01f;

    static readonly NameHash SpeedParam = "Common_Speed", StrafeSpeedParam = "Common_StrafeSpeed", DirectionParam = "Common_Direction";
    static readonly NameHash IsLocomotionParam = "Common_IsLocomotion", LocomotionState = "Locomotion";

    public static float Smoothing => MathF.Min(1, Clock.Delta / SmoothingSeconds);

    /// <summary>In the character's space: x sideways, z forward.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>The smoothed turn parameter; positive turns right.</summary>
    public float Direction { get; private set; }
    public float StrafeSpeed { get; set; }
    public bool IsIdle { get; private set; } = true;
    public bool ApplyRootMotionPosition { get; private set; }
    public bool ApplyRootMotionRotation { get; set; }

    public bool IsEnteringOrInLocomotion => Animator.NextOrCurrent().ShortName == LocomotionState;

    /// <summary>Also while a transition blends the gait in or out.</summary>
    public bool IsGaitVisible => Animator.Current().ShortName == LocomotionState || IsEnteringOrInLocomotion;

    public float SlowDownRate => 1 - owner.MoveSetting.GoalSlowDownRate;

    /// <summary><see cref="SlowDownRate"/>, growing from 0 over the first second of a navigation state.</summary>
    public float RampedSlowDownRate => Maths.Lerp(0, SlowDownRate, owner.NavigationStateTime);

    Animator Animator => owner.Animator;

    public void Start()
    {
        IsIdle = false;
        Animator.SetBool(IsLocomotionParam, true);
        UseRootMotion(false);
    }

    public void LeaveLocomotion()
    {
        Animator.SetBool(IsLocomotionParam, false);
        UseRootMotion(false);
    }

    public void UseRootMotion(bool use) => ApplyRootMotionPosition = ApplyRootMotionRotation = use;

    /// <summary>Moves the speed parameters towards a world velocity.</summary>
    public void Accelerate(Vector3 worldVelocity, float maxChange)
    {
        var wanted = owner.Root.DirectionToLocal(worldVelocity);
        SetVelocity(
            MathUtils.LerpMinMax(Velocity.X, wanted.X, Smoothing, MinChange, maxChange),
            MathUtils.LerpMinMax(Velocity.Z, wanted.Z, Smoothing, MinChange, maxChange));
    }

    public void SmoothDirection(float target, float rate, float minChange, float maxChange = float.PositiveInfinity) =>
        SetDirection(MathUtils.LerpMinMax(Direction, target, rate, minChange, maxChange));

    public void SetDirection(float direction)
    {
        Direction = Math.Clamp(direction, -AnimatorDirectionLimit, AnimatorDirectionLimit);
        Animator.SetFloat(DirectionParam, Direction);
    }

    /// <summary>Eases the parameters to zero. Once all are there, the animator leaves its locomotion state.</summary>
    public void SlowDownToIdle(bool turnToo, float rate)
    {
        if (!Animator.IsActiveAndEnabled) rate = 1;
        StrafeSpeed = TowardsZero(StrafeSpeed);
        SetVelocity(TowardsZero(Animator.GetFloat(StrafeSpeedParam)), TowardsZero(Animator.GetFloat(SpeedParam)));
        if (!turnToo) return;

        SetDirection(TowardsZero(Animator.GetFloat(DirectionParam)));
        if (StrafeSpeed != 0 || Velocity != Vector3.Zero || Direction != 0) return;
        Animator.SetBool(IsLocomotionParam, false);
        IsIdle = true;

        float TowardsZero(float value) => MathUtils.LerpMinMax(value, 0, rate, MinChange);
    }

    void SetVelocity(float sideways, float forward)
    {
        Velocity = new Vector3(sideways, 0, forward);
        Animator.SetFloat(StrafeSpeedParam, Math.Clamp(sideways, -AnimatorSpeedLimit, AnimatorSpeedLimit));
        Animator.SetFloat(SpeedParam, Math.Clamp(forward, -AnimatorSpeedLimit, AnimatorSpeedLimit));
    }
}
