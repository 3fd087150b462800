using static Content.Kit;

namespace Content;

public static class HopperPiece
{
    const float BallRadius = 0.82f;

    /// <summary>How far the foot of a chute lies above the ground on which its cup stands.</summary>
    public const float CupHeight = 2.5f;

    /// <summary>
    /// A hopper at the head of a chute and a cup at its foot. Activation sends a clay ball down, which activates the target from the cup.
    /// A ball that falls through a gap shatters, and the next one follows.
    /// </summary>
    public static SceneObject Hopper(this Kit kit, Chute chute, SceneObject opens, Color? ballColor = null) =>
        kit.Put("Hopper", chute.Head, 0, o =>
        {
            kit.AddStaticMesh(o, m => AddHopper(m, kit.Palette));
            AddSolidBox(o, Vector3.UnitY * -10.5f, new Vector3(2, 20, 2));
            var cup = kit.Put("Cup", chute.Foot - Vector3.UnitY * CupHeight, 0, c => BuildCup(kit, c));
            var ball = o.Child("Ball", b => b.Transform.LocalPosition = Vector3.UnitY * BallRadius);
            kit.AddSharedMesh(ball, $"ClayBall {ballColor}", m => AddBall(m, ballColor ?? Palette.Gold));

            var shards = ScrapEffects.AddBurst(o.Child("Shards"), ballColor ?? Palette.Gold, count: 40, speed: 6, size: 0.4f);
            var fall = new MoveTo { Object = ball, Seconds = 0.7f };
            var settle = new MoveTo { Object = ball, Position = cup.Transform.Position + Vector3.UnitY * 2.25f, Seconds = 0.3f };
            o.Add<StateMachine>(m =>
            {
                m.State("Ready").On(Activate, "Roll");
                m.State("Roll", PlaySound(o, "SE_MAP_CHUTE"), new SlideDown { Chute = chute, Move = p => Roll(ball.Transform, p) })
                    .On("ARRIVED", "Settle").On("FELL", "Fall");
                m.State("Fall", new Call(() => fall.Position = ball.Transform.Position with { Y = cup.Transform.Position.Y }), fall)
                    .Then("Shatter");
                m.State("Shatter", PlaySound(ball, "SE_MAP_CLAY_THUD"), new Call(Shatter), new WaitTime { Seconds = 3 }).Then("Refill");
                m.State("Refill", MoveLocal(ball, Vector3.UnitY * BallRadius, seconds: 0.5f)).Then("Roll");
                m.State("Settle", settle).Then("Done");
                m.State("Done", PlaySound(cup, "SE_MAP_BOWL"), SendEventTo(Activate, opens));
            });

            // The same ball waits in the funnel as the next one.
            void Shatter()
            {
                shards.Transform.Position = ball.Transform.Position + Vector3.UnitY * BallRadius;
                shards.Play();
                ball.Transform.LocalPosition = Vector3.UnitY * 2.8f;
            }
        });

    static void Roll(Transform ball, Vector3 contact)
    {
        var step = contact + Vector3.UnitY * BallRadius - ball.Position;
        var heading = Maths.Euler(0, MathF.Atan2(step.X, step.Z) * Maths.RadToDeg, 0);
        var turn = heading * Maths.Euler(step.Length() / BallRadius * Maths.RadToDeg, 0, 0) * heading.Inverse();
        ball.SetPose(ball.Position + step, Quaternion.Normalize(turn * ball.Rotation));
    }

    static void BuildCup(Kit kit, SceneObject o)
    {
        o.Add(new CapsuleCollider { Radius = 0.8f, Height = 3, Center = Vector3.UnitY * 0.6f });
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.85f).At(0, -0.2f, 0).Lathe(8, new(0.8f, 0), new(0.8f, 0.45f), new(0.5f, 0.6f), new(0.45f, 1.35f));
            PotteryPieces.AddBowl(m.Lacquer(kit.Palette.Glaze).At(0, 1.1f, 0), sides: 14);
            SpiritShapes.AddRing(m.Lacquer(Palette.Gold).At(0, 2, 0), 0.96f, 0.14f, 0.07f, 14);
        });
    }

    static void AddBall(MeshBuilder m, Color color)
    {
        m.Paper(color, glow: 0.2f).Sphere(BallRadius * BallPiece.DrawnSize, 12);
        SpiritShapes.AddRing(m.Paper(Palette.Paper).At(0, 0, 0, new Vector3(40, 0, 0)), BallRadius * (BallPiece.DrawnSize + 0.01f), 0.04f,
            0.2f, 12);
    }

    /// <summary>A roofed funnel on a braced tower, which reaches far below the chute.</summary>
    static void AddHopper(MeshBuilder m, Palette palette)
    {
        for (var yaw = 0; yaw < 360; yaw += 90)
        {
            m.From(default, new Vector3(0, yaw, 0)).Paper(Palette.Wood * 0.8f).At(1, -20, 1).Prism(4, 0.16f, 24.4f).At(0, 0, 0);
            for (var y = -0.4f; y > -12; y -= 2.4f)
                m.Paper(Palette.Wood).Beam(new(-1, y, 1), new(1, y, 1), new(0.12f, 0.14f))
                    .Beam(new(-1, y, 1), new(1, y - 2.4f, 1), new(0.08f, 0.1f));
        }
        m.From(default).Paper(palette.Clay).Lathe(10, new(0.85f, 1.85f), new(0.9f, 2.2f), new(1.7f, 3));
        m.Lacquer(palette.Glaze).Lathe(10, new(1.7f, 3), new(1.75f, 3.7f));
        Roofing.AddRoof(m.From(Vector3.UnitY * 4.3f), 4.2f, 4.2f);
    }
}
