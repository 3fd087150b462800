/*
 * Holds the settings of one threat, with no logic of its own: the setters just overwrite public
 * fields.
 */
namespace Game;

/// <summary>While enabled, frightens the partner when she is near.</summary>
public sealed class PartnerThreatObject : Component
{
    public int ThreatValue;
    public float _ReactionDistance, NervousDistance, GuardDistance;
    public bool UseTurn, NotCancelTalkAction, NotContinueGuardMotion;

    public void SetReactionDistance(float distance) => _ReactionDistance = distance;
    public void SetNotCancelTalkAction(bool value) => NotCancelTalkAction = value;
    public void SetNotContinueGuardMotion(bool value) => NotContinueGuardMotion = value;

    /// <summary>
    /// Both are stored as given, with no check that one exceeds the other.
    /// </summary>
    public void SetMotionDistance(float nervousDistance, float guardDistance)
    {
        NervousDistance = nervousDistance;
        GuardDistance = guardDistance;
    }
}
