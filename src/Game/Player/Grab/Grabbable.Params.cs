namespace Game;

public sealed partial class Grabbable
{
    /// <summary>The body settings that a grab overrides and restores.</summary>
    readonly record struct RigidbodyInfo(float Mass, float Drag, float AngularDrag, Freeze Constraints)
    {
        public static RigidbodyInfo Read(Body body) => new(body.Mass, body.Drag, body.AngularDrag, body.Freeze);

        public void Write(Body body)
        {
            body.Mass = Mass;
            body.Drag = Drag;
            body.AngularDrag = AngularDrag;
            body.Freeze = Constraints;
        }
    }

    /// <summary>Body settings used during a grab.</summary>
    public sealed record RigidbodyParams
    {
        public float MassScale = 1, Drag = 1, AngularDrag = 1;
    }

    /// <summary>
    /// Joint settings of the magnet's tether: "Hand" values are for the spring, "Target" values for the ball joint at the object.
    /// </summary>
    public sealed record TetherParams
    {
        public float HandConnectedMassScale = 100;
        public JointSpring HandLinearLimitSpring = new(2.5f, 0.5f);
        public JointDrive HandXYZDrive = new(1, 0.1f, 10);
        public float HandBreakForce = 100, HandBreakTorque = 200;

        public float TargetConnectedMassScale = 25;
        public float TargetBreakForce = 10000, TargetBreakTorque = 20000;
        public float TwistLimitSpringDamper = 0.1f, SwingLimitSpringDamper = 0.1f;

        /// <summary>Smoothing rate per second at which the object follows the hand.</summary>
        public float MagnetFollowSpeed = 1;
    }
}
