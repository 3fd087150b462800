namespace Content;

/// <summary>A humanoid, 1.7 m tall with the hat: one skinned mesh in one draw call, with a face drawn by its shader.</summary>
public static class Figure
{
    static readonly Dictionary<FigureOutfit, (Material Material, List<(int Joint, Mesh Mesh)> Parts)> Models = [];

    /// <summary>Adds the animator, skeleton, mesh and face. The caller assigns the animator controller.</summary>
    public static Animator Add(SceneObject o, FigureOutfit outfit)
    {
        var animator = o.Add(new Animator { IsHumanoid = true });
        var bones = FigureSkeleton.AddTo(animator);
        if (!Models.TryGetValue(outfit, out var model)) model = Models[outfit] = MakeModel(outfit);

        var renderer = o.Add(new ModelRenderer { Materials = [model.Material], FadesNearCamera = true });
        foreach (var (joint, mesh) in model.Parts)
            renderer.Parts.Add(new ModelPart(mesh, bones[joint]) { Pivot = FigureSkeleton.Joints[joint].Position });

        o.Add(new FigureFace { _Animator = animator, _Renderer = renderer, _Eye = o.Transform.Find(FigureSide.Left.Eye)! });
        foreach (var side in FigureSide.Both) o.Transform.Find(side.Sleeve)!.Object.Add(new HangingSleeve { _Side = side.X });
        return animator;
    }

    /// <summary>Gives a figure a voice that its mouth and face follow.</summary>
    public static VocalizationController AddVoice(SceneObject o)
    {
        var voice = o.Add(new VocalizationController { SoundAgent = o.Add<SoundAgent>() });
        voice.SetLipMotionPlayer(o.Get<FigureFace>()!.AddLipMotion());
        return voice;
    }

    static (Material, List<(int, Mesh)>) MakeModel(FigureOutfit outfit)
    {
        var material = new Material("Figure", Color.White) { Shader = "Figure", TwoSided = true, IsGimmick = true };
        material.Values.Set("_IrisColor", outfit.Iris);
        material.Values.Set("_Glaze", outfit.Glaze);
        material.Values.Set("_SharpFace", outfit.IsMan ? 1 : 0);
        material.Values.Set("_Seams", outfit.HasSeams ? 1 : 0);
        material.Values.Set("_Recovered", Vector4.One);

        var mesh = new FigureMeshBuilder();
        FigureHead.Add(mesh, outfit);
        FigureBody.Add(mesh, outfit);
        return (material, mesh.Build());
    }
}
