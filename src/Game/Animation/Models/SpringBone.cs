namespace Game;

/// <summary>A swinging bone of hair or a ribbon: a Verlet particle at its tip, kept at the bone's length and out of colliders.</summary>
public sealed class SpringBone : Component
{
    /// <summary>The next bone; its position is the tip.</summary>
    public required Transform Child;

    /// <summary>The direction to the tip in the bone's space.</summary>
    public Vector3 BoneAxis = -Vector3.UnitX;
    public float Radius = 0.05f;

    /// <summary>Keeps this bone's own stiffness and drag instead of the manager's.</summary>
    public bool IsUseEachBoneForceSettings;

    /// <summary>Forces are displacements per step.</summary>
    public float StiffnessForce = 0.01f, DragForce = 0.4f;
    public Vector3 SpringForce = new(0, -0.0001f, 0);
    public SpringCollider[] Colliders = [];

    Pose _restPose = Pose.Identity;

    public float SpringLength { get; private set; }
    public Vector3 CurrTipPos { get; set; }
    public Vector3 PrevTipPos { get; set; }

    public void Reset()
    {
        if (SpringLength == 0) return;
        Transform.LocalRotation = _restPose.Rotation;
        CurrTipPos = PrevTipPos = Child.Position;
    }

    /// <summary>Simulates one step. Takes the parent's world pose and replaces it with this bone's.</summary>
    public void UpdateSpring(ref Pose parent, float weight)
    {
        var rotation = parent.Rotation * _restPose.Rotation;
        var position = parent.Position + parent.Rotation.Rotate(_restPose.Position * Transform.Scale);
        var axis = rotation.Rotate(BoneAxis);
        // In a pause the animator still writes the pose, so the last simulated direction is applied again.
        if (Clock.Delta > 0) MoveTip(position, axis);

        parent = new Pose(position, Maths.Nlerp(rotation, Maths.FromTo(axis, CurrTipPos - position) * rotation, weight));
        Transform.Pose = parent;
    }

    protected override void Wake()
    {
        _restPose = Transform.LocalPose;
        SpringLength = Vector3.Distance(Transform.Position, Child.Position);
        Reset();
    }

    void MoveTip(Vector3 origin, Vector3 axis)
    {
        var tip = AtBoneLength(CurrTipPos + (CurrTipPos - PrevTipPos) * (1 - DragForce) + axis * StiffnessForce + SpringForce);
        foreach (var collider in Colliders)
            if (collider.CheckHit(tip, Radius, out var outside)) tip = AtBoneLength(outside);
        PrevTipPos = CurrTipPos;
        CurrTipPos = tip;

        Vector3 AtBoneLength(Vector3 point) => origin + (point - origin).Normalized() * SpringLength;
    }
}
