using Game.Effect;

namespace Content;

/// <summary>The light in which a spirit comes from its charger to the hand.</summary>
static class SpiritTrail
{
    static readonly Mesh Drop = new MeshBuilder().Paint(Color.White, glow: 0.5f).At(0, 0, 0, new Vector3(90, 0, 0))
        .Lathe(8, new(0, -1), new(0.2f, -0.8f), new(0.4f, -0.6f), new(0.6f, -0.4f), new(0.8f, -0.2f), new(1, 0), new(0.85f, 0.5f), new(0.5f, 0.85f), new(0, 1)).Build("Drop");
    static readonly Template Ball = new("Ball", o => o.Add(new MeshRenderer
    {
        Mesh = Drop,
        Materials = [new Material("TrailBall", Color.White) { Shader = "TrailBall" }],
        CastsShadow = false,
    }));

    public static void SetUp(TrailBallEffect it, SpiritElement element)
    {
        it._MainBallPrefab = Ball;
        it._PreBallPrefab = Ball;
        it._PreBallCount = 8;
        it._Speed = 1 / SpiritLook.Arrival;
        it._ColorOverLife = new Gradient((0, element.Color), (1, element.Color));
        it._MainBallPositionFix = Curve.Ease(0, 0, 1, 1);
        it._MainBallLocalSize = Curve.Through((0, 0.13f), (0.5f, 0.07f), (1, 0.025f));
        it._MainBallTailSize = Curve.Through((0, 0), (0.5f, 0.5f), (1, 0.15f));
        it._EmitterRadius = 0.45f;
        it._PreBallStartAnchorLength = 0.6f;
        it._PreBallEndAnchorLength = 0.6f;
        it._PreBallFinishPoint = 0.9f;
        it._PreBallGenerateOffsetRange = 0.3f;
        it._PreBallLifeEndOffset = 0;
        it._PreBallLocalSize = Curve.Linear(0, 0.045f, 1, 0.02f);
    }
}
