namespace Game;

public sealed partial class LocomotionAgent
{
    public enum NavigationState { Stop, PathPending, AgentMove, TurnToTarget, TurnToLookAt, GoalTurn, GoalFit }

    /// <summary>The three results (GoalStop, NoRouteStop, ShortLocomotion) last for one frame and are followed by Inactive.</summary>
    public enum AgentState { Move, GoalStop, NoRouteStop, Inactive, ShortLocomotion }

    public enum RotationMethod { ConstantTime, MultipleOfTime, ConstantSpeed }

    /// <summary>How long a turn on the spot is planned to take.</summary>
    public readonly record struct RotationParams(RotationMethod Method, float UnitTime, float UnitAngle)
    {
        public float Seconds(float degrees) => Method switch
        {
            _ when UnitTime <= 0 || (Method != RotationMethod.ConstantTime && (UnitAngle <= 0 || degrees <= 0)) => 1,
            RotationMethod.MultipleOfTime => UnitTime * MathF.Ceiling(degrees / UnitAngle),
            RotationMethod.ConstantSpeed => UnitTime * degrees / UnitAngle,
            _ => UnitTime,
        };
    }

    /// <summary>The gain from remaining angle to turn parameter, and the limits of that parameter's change per second.</summary>
    public sealed class OnSpotRotateSettings
    {
        public float DecelAngle = 60;
        public float AccelDirectionMultiplier = 15, AccelMinSmoothThreshold = 0.4f, AccelMaxSmoothThreshold = 0.6f;
        public float DecelDirectionMultiplier = 3, DecelMinSmoothThreshold = 0.3f, DecelMaxSmoothThreshold = 0.6f;
    }

    public sealed class HighPrecSettings
    {
        public float GoalRadius = 0.05f;
        public float FixPosOnGoalTurnMin = 0.005f, FixPosOnGoalTurnMax = 0.005f;

        /// <summary>Degrees per frame.</summary>
        public float FixRotOnGoalFit = 0.005f;
    }

    public sealed class NavigationRequest
    {
        public Vector3 GoalPosition;

        /// <summary>The object to face at the goal. Takes priority over <see cref="TurnForward"/>.</summary>
        public Transform? TurnTarget;
        public Vector3? TurnForward;

        /// <summary>The point the character keeps looking at; decides whether she strafes.</summary>
        public Vector3 LookAtPos;

        /// <summary>
        /// The state that follows path finding. With TurnToTarget or TurnToLookAt the character first turns on the spot, to the path's
        /// first corner or to <see cref="LookAtPos"/>.
        /// </summary>
        public NavigationState StartState = NavigationState.AgentMove;

        /// <summary>Horizontal. With 0, getting as close as possible counts as arrival.</summary>
        public float GoalRadius;

        /// <summary>Ends exactly on the goal.</summary>
        public bool IsHighPrecisionMode;

        /// <summary>Metres per frame by which a high-precision walk is pulled onto the goal.</summary>
        public float FixPosOnGoalTurnMin, FixPosOnGoalTurnMax;
        public MoveSettingSO? MoveSetting;
        public Action? OnNavigationStart, OnApproachSlowDown, OnFaceGoalDirection, OnGoalStop, OnNavigationStop;
        public bool AllowShortLocomotion;
        public string Name = "";

        public bool HasGoalTurnTarget => TurnTarget.Alive() != null || TurnForward != null;

        /// <summary>The direction to face when standing at the given position; zero if there is none.</summary>
        internal Vector3 FacingFrom(Vector3 position) => (TurnTarget.Alive()?.Position - position ?? TurnForward ?? Vector3.Zero).Flat();
    }
}
