using static Content.FigureBones;

namespace Content;

/// <summary>Adds what moves by itself on a figure: hair and ribbon, the skirt, the shoulders' helper bones and the eyes' jitter.</summary>
public static class FigureSecondaryMotion
{
    /// <summary>Call after <see cref="Figure.Add"/>, on the same object.</summary>
    public static void Add(SceneObject o)
    {
        SpringCollider[] body =
        [
            Bone(Head).Object.Add(new SpringSphereCollider { Center = Vector3.UnitY * 0.125f, Radius = 0.12f }),
            Bone(Torso).Object.Add(new SpringCapsuleCollider
            {
                Direction = SpringCapsuleCollider.CapsuleDirection.YAxis,
                Radius = 0.09f,
                Height = 0.48f,
            }),
        ];
        o.Add(new SpringManager
        {
            StiffnessForce = 0.014f,
            DragForce = 0.22f,
            SpringBones = [.. SpringChains.SelectMany(chain => chain.Zip(chain.Skip(1), AddSpring))],
        });

        var skirt = o.Add(new Cloth
        {
            Bones = [.. SkirtHem.Select(Bone)],
            Hem = -Vector3.UnitY * 0.2f,
            Stiffness = 0.1f,
            Damping = 0.1f,
            MaxAngle = 14,
        });
        o.Add(new ClothController { _Cloth = skirt, _Bones = [new(Bone(Hips))] });
        o.Add<SkirtCollision>();

        o.Add(new SubBoneManager { SubBones = [.. FigureSide.Both.Select(AddShoulder)] });
        o.Add(new EyeJitterController { _EyeTransforms = [.. FigureSide.Both.Select(side => Bone(side.Eye))] });

        Transform Bone(string name) => o.Transform.Find(name)!;

        SubBone AddShoulder(FigureSide side) => Bone(side.Shoulder).Object.Add(new SubBone
        {
            TargetBone = Bone(side.Arm),
            RotateX = new(SubBone.RotationAxis.X, 0.5f),
            RotateY = new(SubBone.RotationAxis.Y, 0.5f),
            RotateZ = new(SubBone.RotationAxis.Z, 0.5f),
        });

        SpringBone AddSpring(string bone, string tip) => Bone(bone).Object.Add(new SpringBone
        {
            Child = Bone(tip),
            BoneAxis = Bone(tip).LocalPosition.Normalized(),
            Radius = 0.02f,
            SpringForce = -Vector3.UnitY * 0.006f,
            Colliders = body,
        });
    }
}
