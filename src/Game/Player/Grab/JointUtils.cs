namespace Game;

/// <summary>Joints that are made once for an object and used again when it is tied anew.</summary>
public static class JointUtils
{
    const float HingeLimit = 20, Unbreakable = float.PositiveInfinity;

    public static BallJoint CreateBallJoint(SceneObject it, Body? connectedBody, float breakForce = Unbreakable, float breakTorque = Unbreakable,
        float twistLimitSpringDamper = 0, float swingLimitSpringDamper = 0)
    {
        var joint = Tie<BallJoint>(it, connectedBody, breakForce, breakTorque);
        joint.TwistDamper = twistLimitSpringDamper;
        joint.SwingDamper = swingLimitSpringDamper;
        return joint;
    }

    public static FixedJoint CreateFixedJoint(SceneObject it, Body? connectedBody, float breakForce = Unbreakable, float breakTorque = Unbreakable) =>
        Tie<FixedJoint>(it, connectedBody, breakForce, breakTorque);

    /// <summary>A new hinge swings a little to both sides; one that is there keeps its limits.</summary>
    public static HingeJoint CreateHingeJoint(SceneObject it, Body? connectedBody, float breakForce = Unbreakable, float breakTorque = Unbreakable)
    {
        var isNew = it.Get<HingeJoint>() == null;
        var joint = Tie<HingeJoint>(it, connectedBody, breakForce, breakTorque);
        if (isNew)
        {
            joint.UseLimits = true;
            joint.Min = -HingeLimit;
            joint.Max = HingeLimit;
        }
        return joint;
    }

    public static ConfigurableJoint CreateConfigurableJoint(SceneObject it, Body? connectedBody, float breakForce = Unbreakable, float breakTorque = Unbreakable, JointSettings? like = null)
    {
        var joint = Tie<ConfigurableJoint>(it, connectedBody, breakForce, breakTorque);
        if (like is { } settings) joint.Settings = settings;
        return joint;
    }

    static T Tie<T>(SceneObject it, Body? connectedBody, float breakForce, float breakTorque) where T : Joint, new()
    {
        var joint = it.GetOrAddComponent<T>();
        joint.BreakForce = breakForce;
        joint.BreakTorque = breakTorque;
        joint.EnableCollision = false;
        joint.ConnectedBody = connectedBody;
        return joint;
    }
}
