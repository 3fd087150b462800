namespace Content;

/// <summary>The colours of a figure's clothes, hair and skin.</summary>
public sealed record FigureOutfit(Color Robe, Color Skirt, Color Trim, Color Hat, Color Ribbon, Color Hair, Color Skin)
{
    static readonly Color Pale = Color.Hex("#F2D3BD"), Ink = Color.Hex("#2A2430");

    public static readonly FigureOutfit Partner = new(
        Palette.Paper, Palette.Red, Color.Hex("#E9B44C"), Color.Hex("#33303F"), Color.Hex("#E9B44C"), Ink, Pale);

    public static FigureOutfit Of(Const.CostumeType costume) => Partner;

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
        FigureSkeleton.AddTo(animator);
        o.Add<ModelRenderer>(model =>
        {
            model.Materials = [Cloth];
            foreach (var (bone, mesh) in FigureShapes.Of(outfit)) model.Parts.Add(new ModelPart(mesh, o.Transform.Find(bone)!));
        });
        return animator;
    }
}
