using System.Text;
using Content;

namespace Tests;

/// <summary>A floor with things to carry, and a player whose right hand can take them.</summary>
sealed class MagnetYard : IDisposable
{
    static readonly Vector3 HandPlace = new(0.3f, 1.3f, 0.3f);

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

    /// <summary>Points at it and pulls the trigger, with the right hand unless it is said otherwise.</summary>
    public Grabbable Take(Grabbable it, DriverHand? hand = null)
    {
        hand ??= Game.RightHand;
        hand.AimAt(it.Object);
        Game.Step(5);
        hand.Hold(Button.Trigger);
        Game.Step(2);
        return it;
    }

    public void LetGo(int frames = 2)
    {
        Game.RightHand.Release(Button.Trigger);
        Game.Step(frames);
    }

    /// <summary>Turns the hand evenly to a direction and writes down what the object does meanwhile.</summary>
    public Curve Swing(Grabbable it, float pitch, float yaw, float seconds = 0.4f)
    {
        var (from, to) = (Devices.Hand(Engine.Hand.Right).Pose.Rotation, Maths.Euler(pitch, yaw, 0));
        return Watch(it, seconds, each: share => Game.RightHand.MoveTo(HandPlace, Maths.Slerp(from, to, share)));
    }

    public Curve Watch(Grabbable it, float seconds, Vector3 walk = default, Action<float>? each = null)
    {
        var curve = new Curve();
        var frames = (int)(seconds * 60);
        for (var i = 1; i <= frames; i++)
        {
            each?.Invoke((float)i / frames);
            Player.Instance.Transform.Position += walk * Clock.Step;
            Game.Step();
            curve.Add(it);
        }
        return curve;
    }

    public void Dispose()
    {
        Hands.Dispose();
        Assert.Empty(Game.Errors);
    }

    /// <summary>Where something was and how fast, frame by frame.</summary>
    public sealed class Curve
    {
        readonly List<(Vector3 Place, float Speed)> _points = [];

        public float TopSpeed => _points.Max(p => p.Speed);
        public Vector3 End => _points[^1].Place;

        /// <summary>Seconds until it lies still for good.</summary>
        public float RestsAfter => (_points.FindLastIndex(p => p.Speed > 0.05f) + 1) / 60f;
        public float Farthest(Func<Vector3, float> measure) => _points.Max(p => measure(p.Place));

        public void Add(Grabbable it) => _points.Add((it.Transform.Position, it._Rigidbody.Velocity.Length()));

        public override string ToString()
        {
            var text = new StringBuilder();
            for (var i = 0; i < _points.Count; i += 6) text.AppendLine($"{i / 60f:0.0} s  {_points[i].Place:0.00}  {_points[i].Speed:0.00} m/s");
            return text.ToString();
        }
    }
}
