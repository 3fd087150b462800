namespace Engine;

/// <summary>Bone cloth for skirts and sleeves: each bone's hem is a damped spring (Verlet) around its animated position.</summary>
[Runs(In = Phase.Agents, Order = -LateOrder.Cloth, Late = LateOrder.Cloth)]
public sealed class Cloth : IKSolver
{
    public Transform[] Bones = [];

    /// <summary>The hem's position in each bone's space.</summary>
    public Vector3 Hem = new(0, -0.4f, 0);

    /// <summary>Per step: the share of the distance to the animated hem that is made up, and the share of velocity lost.</summary>
    public float Stiffness = 0.06f, Damping = 0.12f;
    public float MaxAngle = 25;

    /// <summary>0 shows the animation and resets the simulation to it; 1 shows the simulation.</summary>
    public float BlendWeight = 1;

    (Vector3 Now, Vector3 Before)[] _hems = [];

    /// <summary>Raised before every simulation step.</summary>
    public event Action? PreUpdate;

    protected override void OnEnable() => _hems = [];

    protected override void Solve()
    {
        PreUpdate?.Invoke();
        var reset = BlendWeight <= 0 || _hems.Length != Bones.Length;
        if (_hems.Length != Bones.Length) _hems = new (Vector3, Vector3)[Bones.Length];
        for (var i = 0; i < Bones.Length; i++)
        {
            var animated = Bones[i].PointToWorld(Hem);
            if (reset) _hems[i] = (animated, animated);
            else Swing(Bones[i], animated, ref _hems[i]);
        }
    }

    void Swing(Transform bone, Vector3 animated, ref (Vector3 Now, Vector3 Before) hem)
    {
        var rest = animated - bone.Position;
        if (Clock.Delta > 0)
        {
            var free = hem.Now + (hem.Now - hem.Before) * (1 - Damping) + (animated - hem.Now) * Stiffness;
            hem = (bone.Position + Maths.RotateTowards(rest, free - bone.Position, MaxAngle), hem.Now);
        }
        StoreLocalState(bone);
        bone.Rotation = Maths.Slerp(Quaternion.Identity, Maths.FromTo(rest, hem.Now - bone.Position), BlendWeight) * bone.Rotation;
    }
}
