namespace Game;

/// <summary>Simulates a model's spring bones after animation and IK.</summary>
[Runs(Late = LateOrder.Springs)]
public sealed class SpringManager : Component
{
    /// <summary>Blends from the rest pose (0) to the simulation (1). At 0 the bones keep their animated pose.</summary>
    public float DynamicRatio = 1;
    public float StiffnessForce = 0.01f, DragForce = 0.4f;

    /// <summary>Factors on the two forces, spread over the list of bones.</summary>
    public Curve StiffnessCurve = Curve.Constant(1), DragCurve = Curve.Constant(1);

    /// <summary>Each chain from its root bone down.</summary>
    public SpringBone[] SpringBones = [];

    public void UpdateParameters()
    {
        for (var i = 0; i < SpringBones.Length; i++)
        {
            if (SpringBones[i].IsUseEachBoneForceSettings) continue;
            var along = (float)i / Math.Max(SpringBones.Length - 1, 1);
            SpringBones[i].StiffnessForce = StiffnessForce * Sample(StiffnessCurve, along);
            SpringBones[i].DragForce = DragForce * Sample(DragCurve, along);
        }

        static float Sample(Curve curve, float t) => curve.Keys.Length == 0 ? 0 : curve.At(Maths.Lerp(curve.Keys[0].Time, curve.Length, t));
    }

    /// <summary>Settles all bones at once; call it after a teleport.</summary>
    public void Reset()
    {
        foreach (var bone in SpringBones) bone.Reset();
    }

    protected override void Start()
    {
        UpdateParameters();
        Reset();
    }

    protected override void LateStep()
    {
        if (DynamicRatio == 0) return;
        foreach (var bone in SpringBones)
        {
            var parent = bone.Transform.Parent!.Pose;
            bone.UpdateSpring(ref parent, DynamicRatio);
        }
    }
}
