namespace Game;

/// <summary>Creates joints, reusing an object's existing joint of the same type.</summary>
public static class JointUtils
{
    const float HingeLimitDegrees = 20;
    const float Unbreakable = float.PositiveInfinity;

    public static BallJoint CreateBallJoint(SceneObject owner, Body? connectedBody,
        float breakForce = Unbreakable, float breakTorque = Unbreakable,
        float twistLimitSpringDamper = 0, float swingLimitSpringDamper = 0)
    {
        var joint = GetOrAddJoint<BallJoint>(owner, connectedBody, breakForce, breakTorque);
        joint.TwistDamper = twistLimitSpringDamper;
        joint.SwingDamper = swingLimitSpringDamper;
        return joint;
    }

    public static FixedJoint CreateFixedJoint(SceneObject owner, Body? connectedBody,
        float breakForce = Unbreakable, float breakTorque = Unbreakable) =>
        GetOrAddJoint<FixedJoint>(owner, connectedBody, breakForce, breakTorque);

    /// <summary>A new hinge gets narrow default limits; an existing one keeps its own.</summary>
    public static HingeJoint CreateHingeJoint(SceneObject owner, Body? connectedBody,
        float breakForce = Unbreakable, float breakTorque = Unbreakable)
    {
        var isNew = owner.Get<HingeJoint>() == null;
        var joint = GetOrAddJoint<HingeJoint>(owner, connectedBody, breakForce, breakTorque);
        if (isNew)
        {
            joint.UseLimits = true;
            joint.Min = -HingeLimitDegrees;
            joint.Max = HingeLimitDegrees;
        }
        return joint;
    }

    public static ConfigurableJoint CreateConfigurableJoint(SceneObject owner, Body? connectedBody,
        float breakForce = Unbreakable, float breakTorque = Unbreakable, JointSettings? template = null)
    {
        var joint = GetOrAddJoint<ConfigurableJoint>(owner, connectedBody, breakForce, breakTorque);
        if (template is { } settings) joint.Settings = settings;
        return joint;
    }

    static T GetOrAddJoint<T>(SceneObject owner, Body? connectedBody, float breakForce, float breakTorque) where T : Joint, new()
    {
        var joint = owner.GetOrAddComponent<T>();
        joint.BreakForce = breakForce;
        joint.BreakTorque = breakTorque;
        joint.EnableCollision = false;
        joint.ConnectedBody = connectedBody;
        return joint;
    }
}
