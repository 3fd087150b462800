using static Game.PartnerModelBinding;

namespace Content;

/// <summary>Completes the figure of one costume: secondary motion, lip sync, the parts that can be lost, and the signs of damage.</summary>
static class PartnerLook
{
    public static void Add(PartnerModelBinding binding)
    {
        var o = binding.Object;
        var animator = o.Get<Animator>()!;
        FigureSecondaryMotion.Add(o);
        binding.ClothControllers = [o.Get<ClothController>()!];
        binding.EyeJitterControllers = [o.Get<EyeJitterController>()!];
        binding.RandomLipSync = o.Add(new RandomLipSync { _Animator = animator });
        binding.LipMotionPlayer = o.Get<FigureFace>()!.AddLipMotion();

        var kinds = Enum.GetValues<RecoverParts.PartsKind>();
        var markers = Array.ConvertAll(kinds, kind => o.Child($"Recovered{kind}"));
        binding._RecoverPartsList =
            [.. kinds.Zip(markers, (kind, marker) => new RecoverParts { _Parts = kind, _RecoveredMeshes = [marker] })];
        o.Add(new PartnerPaint
        {
            _Animator = animator,
            _Renderer = o.Get<ModelRenderer>()!,
            _RecoveredMarkers = markers,
            _LeftSleeve = o.Transform.Find(FigureSide.Left.Sleeve)!.Object.Get<HangingSleeve>()!,
        });
    }
}
