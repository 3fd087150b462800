using System.Text;
using Content;

namespace Tests;

/// <summary>Fixture for magnet tests: a floor, factories for crates and blocks, and helpers that drive the right hand.</summary>
sealed class MagnetYard : IDisposable
{
    static readonly Vector3 HandPosition = new(0.3f, 1.3f, 0.3f);

    public readonly HandRoom Hands = new();
    readonly Kit _kit = new(SceneObject.Create("Kit"), Palette.Of(1));

    public GameDriver Game => Hands.Game;
    public HandDevice Hand => Hands.Right;

    public static SceneObject Box(Vector3 center, Vector3 size, string tag = "") => SceneObject.Create("Box", o =>
    {
        o.Tag = tag;
        o.Transform.Position = center;
        o.Add(new BoxCollider { Size = size });
    });

    public Grabbable Crate(Vector3 at, float mass = 10, float size = 0.8f) => _kit.Crate(at, size, mass).Get<Grabbable>()!;
    public Grabbable Block(Vector3 at) => _kit.Block(at).Get<Grabbable>()!;

    /// <summary>Aims at the object and holds the trigger; uses the right hand by default.</summary>
    public Grabbable Take(Grabbable grabbable, DriverHand? hand = null)
    {
        hand ??= Game.RightHand;
        hand.AimAt(grabbable.Object);
        Game.Step(5);
        hand.Hold(Button.Trigger);
        Game.Step(2);
        return grabbable;
    }

    public void LetGo(int frames = 2)
    {
        Game.RightHand.Release(Button.Trigger);
        Game.Step(frames);
    }

    /// <summary>Rotates the hand at a constant rate to a direction and records the object's motion.</summary>
    public Trajectory Swing(Grabbable grabbable, float pitch, float yaw, float seconds = 0.4f)
    {
        var from = Devices.Hand(Engine.Hand.Right).Pose.Rotation;
        var to = Maths.Euler(pitch, yaw, 0);
        return Watch(grabbable, seconds, onFrame: t => Game.RightHand.MoveTo(HandPosition, Maths.Slerp(from, to, t)));
    }

    public Trajectory Watch(Grabbable grabbable, float seconds, Vector3 walk = default, Action<float>? onFrame = null)
    {
        var trajectory = new Trajectory();
        var frames = (int)(seconds * 60);
        for (var i = 1; i <= frames; i++)
        {
            onFrame?.Invoke((float)i / frames);
            Player.Instance.Transform.Position += walk * Clock.Step;
            Game.Step();
            trajectory.Add(grabbable);
        }
        return trajectory;
    }

    public void Dispose()
    {
        Hands.Dispose();
    }

    /// <summary>An object's position and speed, frame by frame.</summary>
    public sealed class Trajectory
    {
        readonly List<(Vector3 Position, float Speed)> _points = [];

        public float TopSpeed => _points.Max(p => p.Speed);
        public Vector3 End => _points[^1].Position;

        /// <summary>Seconds until the object finally comes to rest.</summary>
        public float RestsAfter => (_points.FindLastIndex(p => p.Speed > 0.05f) + 1) / 60f;
        public float Farthest(Func<Vector3, float> measure) => _points.Max(p => measure(p.Position));

        public void Add(Grabbable grabbable) => _points.Add((grabbable.Transform.Position, grabbable._Rigidbody.Velocity.Length()));

        public override string ToString()
        {
            var text = new StringBuilder();
            for (var i = 0; i < _points.Count; i += 6)
                text.AppendLine($"{i / 60f:0.0} s  {_points[i].Position:0.00}  {_points[i].Speed:0.00} m/s");
            return text.ToString();
        }
    }
}
