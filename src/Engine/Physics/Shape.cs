using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// A convex shape as it stands in the world: a box without a radius, a line or a point with one, which makes capsules and
/// balls, or else the triangles around a hull.
/// </summary>
struct Shape : ISupportMappable
{
    /// <summary>How far a ray's start may lie inside a surface and still count as on it.</summary>
    const float Skin = 2e-6f;

    public Vector3 Center;
    public Quaternion Rotation;
    public Vector3 Half;
    public float Radius;

    /// <summary>The corners of a hull about its centre, three for each triangle.</summary>
    public Vector3[]? Corners;

    public static Shape Box(Vector3 center, Vector3 half, Quaternion rotation) =>
        new() { Center = center, Half = half, Rotation = rotation };

    /// <summary>A ball or, with a half length along its y axis, a capsule.</summary>
    public static Shape Round(Vector3 center, float radius, float half, Quaternion rotation) =>
        new() { Center = center, Half = new Vector3(0, half, 0), Radius = radius, Rotation = rotation };

    public readonly Bounds Bounds
    {
        get
        {
            if (Corners == null)
            {
                var turned = Matrix4x4.CreateFromQuaternion(Rotation);
                var box = new Bounds(-Half, Half).Through(turned).Grown(Radius);
                return new Bounds(box.Min + Center, box.Max + Center);
            }
            var bounds = Bounds.Empty;
            foreach (var corner in Corners) bounds = bounds.With(Center + Rotation.Rotate(corner));
            return bounds;
        }
    }

    /// <summary>Near enough to weigh the parts of a body against each other.</summary>
    public readonly float Volume
    {
        get
        {
            var half = Half + new Vector3(Radius);
            if (Corners != null)
                foreach (var corner in Corners) half = Vector3.Max(half, Vector3.Abs(corner));
            return half.X * half.Y * half.Z;
        }
    }

    /// <summary>Whether both have the same form and size, wherever they are.</summary>
    public readonly bool IsLike(in Shape other) => Half == other.Half && Radius == other.Radius && Corners == other.Corners;

    public readonly Vector3 ClosestPoint(Vector3 point)
    {
        if (Corners != null)
        {
            var pin = SupportPrimitives.CreatePoint();
            return NarrowPhase.Distance(pin, this, JQuaternion.Identity, Rotation, point, Center, out _, out var nearest, out _, out _) ? nearest : point;
        }
        var local = Rotation.Inverse().Rotate(point - Center);
        var core = Vector3.Clamp(local, -Half, Half);
        var way = local - core;
        return way.LengthSquared() <= Radius * Radius ? point : Center + Rotation.Rotate(core + way.Normal() * Radius);
    }

    /// <summary>Where a ray enters from outside. The direction has length 1.</summary>
    public readonly bool Ray(Vector3 from, Vector3 direction, float length, out float distance, out Vector3 normal)
    {
        var back = Rotation.Inverse();
        Vector3 start = back.Rotate(from - Center), way = back.Rotate(direction);
        var met = Corners != null ? RayToTriangles(start, way, out distance, out normal)
            : Radius == 0 ? RayToBox(start, way, out distance, out normal)
            : RayToRound(start, way, out distance, out normal);
        if (!met || distance < -Skin || distance > length) return false;

        distance = MathF.Max(distance, 0);
        normal = Rotation.Rotate(normal);
        return true;
    }

    readonly bool RayToBox(Vector3 start, Vector3 way, out float distance, out Vector3 normal)
    {
        distance = float.NegativeInfinity;
        normal = default;
        var end = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            if (way[axis] == 0)
            {
                if (MathF.Abs(start[axis]) > Half[axis]) return false;
                continue;
            }
            var side = MathF.Sign(way[axis]);
            var enter = (-side * Half[axis] - start[axis]) / way[axis];
            end = MathF.Min(end, (side * Half[axis] - start[axis]) / way[axis]);
            if (enter <= distance) continue;
            distance = enter;
            normal = default;
            normal[axis] = -side;
        }
        return distance <= end;
    }

    /// <summary>A capsule is a cylinder with a ball at each end; without length both balls are one.</summary>
    readonly bool RayToRound(Vector3 start, Vector3 way, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        var end = way.Y > 0 ? -Half.Y : Half.Y;
        var speed = way.Flat().Length();
        if (Half.Y > 0 && speed > 1e-6f)
        {
            if (!RayToBall(start.Flat(), way.Flat() / speed, out distance)) return false;
            distance /= speed;
            var height = start.Y + way.Y * distance;
            normal = (start + way * distance).Flat() / Radius;
            if (MathF.Abs(height) <= Half.Y) return true;
            end = height > 0 ? Half.Y : -Half.Y;
        }
        start.Y -= end;
        if (!RayToBall(start, way, out distance)) return false;
        normal = (start + way * distance) / Radius;
        return true;
    }

    readonly bool RayToBall(Vector3 start, Vector3 way, out float distance)
    {
        var nearest = -Vector3.Dot(start, way);
        var depth = Radius * Radius - (start + way * nearest).LengthSquared();
        distance = nearest - MathF.Sqrt(MathF.Max(depth, 0));
        return depth >= 0;
    }

    /// <summary>Triangles are met from their front only, so a ray from inside a hull leaves it unseen.</summary>
    readonly bool RayToTriangles(Vector3 start, Vector3 way, out float distance, out Vector3 normal)
    {
        distance = float.PositiveInfinity;
        normal = default;
        for (var i = 0; i < Corners!.Length; i += 3)
        {
            Vector3 a = Corners[i], b = Corners[i + 1], c = Corners[i + 2];
            var face = Vector3.Cross(b - a, c - a);
            var speed = Vector3.Dot(way, face);
            if (speed >= 0) continue;

            var to = Vector3.Dot(a - start, face) / speed;
            if (to < -Skin || to >= distance) continue;
            var p = start + way * to;
            if (IsLeft(a, b) || IsLeft(b, c) || IsLeft(c, a)) continue;
            distance = to;
            normal = face.Normal();

            bool IsLeft(Vector3 from, Vector3 next) => Vector3.Dot(Vector3.Cross(next - from, p - from), face) < 0;
        }
        return normal != default;
    }

    readonly void ISupportMappable.SupportMap(in JVector direction, out JVector result)
    {
        Vector3 way = direction;
        var core = new Vector3(way.X < 0 ? -Half.X : Half.X, way.Y < 0 ? -Half.Y : Half.Y, way.Z < 0 ? -Half.Z : Half.Z);
        if (Corners != null)
        {
            core = Corners[0];
            foreach (var corner in Corners)
                if (Vector3.Dot(corner, way) > Vector3.Dot(core, way)) core = corner;
        }
        result = core + way.Normal() * Radius;
    }

    readonly void ISupportMappable.GetCenter(out JVector point)
    {
        var center = Vector3.Zero;
        if (Corners != null)
            foreach (var corner in Corners) center += corner / Corners.Length;
        point = center;
    }

    public readonly Shape Grown(float by) => this with { Radius = Radius + by };

    public readonly bool Overlaps(in Shape other) =>
        NarrowPhase.Overlap(this, other, Rotation, other.Rotation, JVector.Zero, other.Center - Center);

    /// <summary>How deep both overlap, the way out of the other one for this one, and a point between.</summary>
    public readonly bool Penetrates(in Shape other, out Vector3 point, out Vector3 outward, out float depth)
    {
        var overlap = NarrowPhase.MprEpa(this, other, Rotation, other.Rotation, JVector.Zero, other.Center - Center, out var a, out var b, out var normal, out depth);
        point = Center + (Vector3)(a + b) / 2;
        outward = -(Vector3)normal;
        return overlap;
    }

    /// <summary>How far this shape gets along a direction before it meets another one.</summary>
    public readonly bool Sweep(in Shape other, Vector3 direction, float length, out float distance, out Vector3 point, out Vector3 normal)
    {
        distance = 0;
        point = default;
        normal = -direction;
        // What it only touches, it may leave or slide along.
        if (Grown(-1e-4f).Overlaps(other)) return true;

        var met = NarrowPhase.Sweep(this, other, Rotation, other.Rotation, JVector.Zero, other.Center - Center, direction, JVector.Zero,
            out _, out var at, out var towards, out distance);
        if (!met || distance > length || Vector3.Dot(towards, direction) < 1e-3f) return false;

        // Distance 0 is kept for what it overlaps from the start.
        distance = MathF.Max(distance, Skin);
        point = Center + (Vector3)at;
        normal = -(Vector3)towards;
        return true;
    }
}
