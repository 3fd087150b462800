namespace Game.Effect;

/// <summary>Draws one of the Bird's beams, from its line renderer's position to a target.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class BossBirdBeamController : Component
{
    static readonly int LengthId = ShaderValue.Id("_Length");

    public LineRenderer _LineRenderer = null!;

    Vector3 _target;

    public void SetBeamTarget(Vector3 target) => _target = target;

    protected override void Wake() => _LineRenderer.WorldSpace = true;

    /// <summary>Drawn after animation, so that the line stays attached to the moving wing.</summary>
    protected override void LateStep()
    {
        var start = _LineRenderer.Transform.Position;
        _LineRenderer.Set([start, _target]);
        _LineRenderer.Values.Set(LengthId, Vector3.Distance(start, _target));
    }
}
