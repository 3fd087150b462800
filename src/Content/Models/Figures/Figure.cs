using static Content.FigureBones;

namespace Content;

/// <summary>The colours of a figure's clothes, hair and skin.</summary>
public sealed record FigureOutfit(Color Robe, Color Skirt, Color Trim, Color Hat, Color Ribbon, Color Hair, Color Skin)
{
    static readonly Color Pale = Color.Hex("#F2D3BD"), Ink = Color.Hex("#2A2430");

    public static readonly FigureOutfit Partner = new(
        Palette.Paper, Palette.Red, Color.Hex("#E9B44C"), Color.Hex("#33303F"), Color.Hex("#E9B44C"), Ink, Pale);

    /// <summary>The NPCs of the first yards.</summary>
    public static readonly FigureOutfit Keeper = new(
        Color.Hex("#8FA9B8"), Color.Hex("#3B4A63"), Color.Hex("#F1EAD8"), Color.Hex("#C9A66B"), Palette.Red, Color.Hex("#5A4636"), Pale);
}

/// <summary>
/// A humanoid built from primitives, 1.75 m tall with the hat: rigid meshes on a skeleton, with bones for eyes, brows and mouth.
/// </summary>
public static class Figure
{
    static readonly Material Cloth = new("Figure", Color.White);

    /// <summary>Adds the animator, skeleton and meshes. The caller assigns the animator controller.</summary>
    public static Animator Add(SceneObject o, FigureOutfit outfit)
    {
        var animator = o.Add(new Animator { IsHumanoid = true });
        var root = animator.Bone(Root);
        var hips = animator.Bone(Hips, root, new Vector3(0, HipHeight, 0));
        var torso = animator.Bone(Torso, animator.Bone(Spine, hips, new Vector3(0, 0.14f, 0)), new Vector3(0, 0.14f, 0));
        var head = animator.Bone(Head, animator.Bone(Neck, torso, new Vector3(0, 0.29f, 0)), new Vector3(0, 0.06f, 0));
        animator.Bone(SkirtFront, hips, new Vector3(0, 0.12f, 0));
        animator.Bone(SkirtBack, hips, new Vector3(0, 0.12f, 0));
        animator.Bone(Mouth, head, new Vector3(0, 0.048f, 0.121f));
        animator.Bone(LookWeights, root);
        animator.Bone(FootLock, root);
        foreach (var side in FigureSide.Both) AddSide(animator, side, hips, torso, head);

        var ribbon = head;
        for (var i = 0; i < Ribbon.Length; i++)
            ribbon = animator.Bone(Ribbon[i], ribbon, i == 0 ? new Vector3(0, 0.19f, -0.18f) : new Vector3(0, -0.17f, 0));

        o.Add<ModelRenderer>(model =>
        {
            model.Materials = [Cloth];
            foreach (var (bone, mesh) in FigureShapes.Of(outfit)) model.Parts.Add(new ModelPart(mesh, o.Transform.Find(bone)!));
        });
        return animator;
    }

    static void AddSide(Animator animator, FigureSide side, Transform hips, Transform torso, Transform head)
    {
        var arm = animator.Bone(side.Arm, torso, new Vector3(0.13f * side.X, 0.23f, 0));
        var hand = animator.Bone(side.Hand, animator.Bone(side.Forearm, arm, new Vector3(0, -0.23f, 0)), new Vector3(0, -0.23f, 0));
        animator.Bone(side.Weapon, hand, new Vector3(0, -0.06f, 0.01f));

        var thigh = animator.Bone(side.Thigh, hips, new Vector3(HipOffset * side.X, 0, 0));
        var shin = animator.Bone(side.Shin, thigh, new Vector3(0, -LegSegmentLength, 0));
        animator.Bone(side.Toe, animator.Bone(side.Foot, shin, new Vector3(0, -LegSegmentLength, 0)), ToeOffset);

        animator.Bone(side.Eye, head, new Vector3(0.05f * side.X, 0.108f, 0.126f));
        animator.Bone(side.Brow, head, new Vector3(0.052f * side.X, 0.15f, 0.122f));
    }
}
