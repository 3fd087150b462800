using Game.Effect;

namespace Content;

/// <summary>Settings for the trail ball that carries a spirit from its charger to the hand.</summary>
static class SpiritTrail
{
    static readonly Mesh Drop = new MeshBuilder().Paint(Color.White, glow: 0.5f).At(0, 0, 0, new Vector3(90, 0, 0))
        .Lathe(8, new(0, -1), new(0.2f, -0.8f), new(0.4f, -0.6f), new(0.6f, -0.4f), new(0.8f, -0.2f), new(1, 0),
            new(0.85f, 0.5f), new(0.5f, 0.85f), new(0, 1))
        .Build("Drop");
    static readonly Template Ball = new("Ball", o => o.Add(new MeshRenderer
    {
        Mesh = Drop,
        Materials = [new Material("TrailBall", Color.White) { Shader = "TrailBall" }],
        CastsShadow = false,
    }));

    public static void SetUp(TrailBallEffect effect, SpiritElement element)
    {
        effect._MainBallPrefab = Ball;
        effect._PreBallPrefab = Ball;
        effect._PreBallCount = 8;
        effect._Speed = 1 / SpiritVisuals.ArrivalSeconds;
        effect._ColorOverLife = new Gradient((0, element.Color), (1, element.Color));
        effect._MainBallPositionFix = Curve.Ease(0, 0, 1, 1);
        effect._MainBallLocalSize = Curve.Through((0, 0.13f), (0.5f, 0.07f), (1, 0.025f));
        effect._MainBallTailSize = Curve.Through((0, 0), (0.5f, 0.5f), (1, 0.15f));
        effect._EmitterRadius = 0.45f;
        effect._PreBallStartAnchorLength = 0.6f;
        effect._PreBallEndAnchorLength = 0.6f;
        effect._PreBallFinishPoint = 0.9f;
        effect._PreBallGenerateOffsetRange = 0.3f;
        effect._PreBallLifeEndOffset = 0;
        effect._PreBallLocalSize = Curve.Linear(0, 0.045f, 1, 0.02f);
    }
}
