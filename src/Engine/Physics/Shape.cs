using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>A convex shape in world space: a box (no radius), a sphere or capsule (a point or segment with a radius), or a hull.</summary>
struct Shape : ISupportMappable
{
    /// <summary>How far a ray's start may lie inside a surface and still count as on it.</summary>
    const float SkinMetres = 2e-6f;

    public Vector3 Center;
    public Quaternion Rotation;
    public Vector3 HalfSize;
    public float Radius;

    /// <summary>For a hull: its triangle list, relative to the centre.</summary>
    public Vector3[]? Corners;

    public static Shape Box(Vector3 center, Vector3 halfSize, Quaternion rotation) =>
        new() { Center = center, HalfSize = halfSize, Rotation = rotation };

    public static Shape Sphere(Vector3 center, float radius) => Capsule(center, radius, halfLength: 0, Quaternion.Identity);

    /// <summary>A capsule along the local y axis; <paramref name="halfLength"/> excludes the caps.</summary>
    public static Shape Capsule(Vector3 center, float radius, float halfLength, Quaternion rotation) =>
        new() { Center = center, HalfSize = new Vector3(0, halfLength, 0), Radius = radius, Rotation = rotation };

    public readonly Bounds Bounds
    {
        get
        {
            if (Corners == null)
            {
                var rotation = Matrix4x4.CreateFromQuaternion(Rotation);
                var box = new Bounds(-HalfSize, HalfSize).Transformed(rotation).Expanded(Radius);
                return new Bounds(box.Min + Center, box.Max + Center);
            }
            var bounds = Bounds.Empty;
            foreach (var corner in Corners) bounds = bounds.With(Center + Rotation.Rotate(corner));
            return bounds;
        }
    }

    /// <summary>A rough volume, only good for weighting a body's colliders against each other.</summary>
    public readonly float Volume
    {
        get
        {
            var half = HalfSize + new Vector3(Radius);
            if (Corners != null)
                foreach (var corner in Corners) half = Vector3.Max(half, Vector3.Abs(corner));
            return half.X * half.Y * half.Z;
        }
    }

    /// <summary>Whether both have the same form and size, ignoring their poses.</summary>
    public readonly bool HasSameSize(in Shape other) => HalfSize == other.HalfSize && Radius == other.Radius && Corners == other.Corners;

    public readonly Vector3 ClosestPoint(Vector3 point)
    {
        if (Corners != null)
        {
            var pointShape = SupportPrimitives.CreatePoint();
            var isOutside = NarrowPhase.Distance(
                pointShape, this, JQuaternion.Identity, Rotation, point, Center, out _, out var nearest, out _, out _);
            return isOutside ? nearest : point;
        }
        var local = Rotation.Inverse().Rotate(point - Center);
        var core = Vector3.Clamp(local, -HalfSize, HalfSize);
        var offset = local - core;
        return offset.LengthSquared() <= Radius * Radius ? point : Center + Rotation.Rotate(core + offset.Normalized() * Radius);
    }

    /// <summary>Finds where a ray enters the shape from outside. The direction must be normalised.</summary>
    public readonly bool Ray(Vector3 from, Vector3 direction, float length, out float distance, out Vector3 normal)
    {
        var inverse = Rotation.Inverse();
        Vector3 start = inverse.Rotate(from - Center), localDirection = inverse.Rotate(direction);
        var isHit = Corners != null ? RayToTriangles(start, localDirection, out distance, out normal)
            : Radius == 0 ? RayToBox(start, localDirection, out distance, out normal)
            : RayToCapsule(start, localDirection, out distance, out normal);
        if (!isHit || distance < -SkinMetres || distance > length) return false;

        distance = MathF.Max(distance, 0);
        normal = Rotation.Rotate(normal);
        return true;
    }

    readonly bool RayToBox(Vector3 start, Vector3 direction, out float distance, out Vector3 normal)
    {
        distance = float.NegativeInfinity;
        normal = default;
        var end = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            if (direction[axis] == 0)
            {
                if (MathF.Abs(start[axis]) > HalfSize[axis]) return false;
                continue;
            }
            var side = MathF.Sign(direction[axis]);
            var enter = (-side * HalfSize[axis] - start[axis]) / direction[axis];
            end = MathF.Min(end, (side * HalfSize[axis] - start[axis]) / direction[axis]);
            if (enter <= distance) continue;
            distance = enter;
            normal = default;
            normal[axis] = -side;
        }
        return distance <= end;
    }

    /// <summary>Tests the cylinder first, then the sphere of the cap on that end.</summary>
    readonly bool RayToCapsule(Vector3 start, Vector3 direction, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        var end = direction.Y > 0 ? -HalfSize.Y : HalfSize.Y;
        var speed = direction.Flat().Length();
        if (HalfSize.Y > 0 && speed > 1e-6f)
        {
            if (!RayToSphere(start.Flat(), direction.Flat() / speed, out distance)) return false;
            distance /= speed;
            var height = start.Y + direction.Y * distance;
            normal = (start + direction * distance).Flat() / Radius;
            if (MathF.Abs(height) <= HalfSize.Y) return true;
            end = height > 0 ? HalfSize.Y : -HalfSize.Y;
        }
        start.Y -= end;
        if (!RayToSphere(start, direction, out distance)) return false;
        normal = (start + direction * distance) / Radius;
        return true;
    }

    readonly bool RayToSphere(Vector3 start, Vector3 direction, out float distance)
    {
        var nearest = -Vector3.Dot(start, direction);
        var depth = Radius * Radius - (start + direction * nearest).LengthSquared();
        distance = nearest - MathF.Sqrt(MathF.Max(depth, 0));
        return depth >= 0;
    }

    /// <summary>Back faces are skipped, so a ray that starts inside a hull does not hit it.</summary>
    readonly bool RayToTriangles(Vector3 start, Vector3 direction, out float distance, out Vector3 normal)
    {
        distance = float.PositiveInfinity;
        normal = default;
        for (var i = 0; i < Corners!.Length; i += 3)
        {
            Vector3 a = Corners[i], b = Corners[i + 1], c = Corners[i + 2];
            var face = Vector3.Cross(b - a, c - a);
            var speed = Vector3.Dot(direction, face);
            if (speed >= 0) continue;

            var to = Vector3.Dot(a - start, face) / speed;
            if (to < -SkinMetres || to >= distance) continue;
            var p = start + direction * to;
            if (IsLeft(a, b) || IsLeft(b, c) || IsLeft(c, a)) continue;
            distance = to;
            normal = face.Normalized();

            bool IsLeft(Vector3 from, Vector3 next) => Vector3.Dot(Vector3.Cross(next - from, p - from), face) < 0;
        }
        return normal != default;
    }

    readonly void ISupportMappable.SupportMap(in JVector direction, out JVector result)
    {
        Vector3 toward = direction;
        var core = new Vector3(
            toward.X < 0 ? -HalfSize.X : HalfSize.X, toward.Y < 0 ? -HalfSize.Y : HalfSize.Y, toward.Z < 0 ? -HalfSize.Z : HalfSize.Z);
        if (Corners != null)
        {
            core = Corners[0];
            foreach (var corner in Corners)
                if (Vector3.Dot(corner, toward) > Vector3.Dot(core, toward)) core = corner;
        }
        result = core + toward.Normalized() * Radius;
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

    /// <summary>Computes the penetration depth, the direction that moves this shape out of the other, and a contact point.</summary>
    public readonly bool Penetrates(in Shape other, out Vector3 point, out Vector3 outward, out float depth)
    {
        var overlap = NarrowPhase.MprEpa(this, other, Rotation, other.Rotation, JVector.Zero, other.Center - Center,
            out var a, out var b, out var normal, out depth);
        point = Center + (Vector3)(a + b) / 2;
        outward = -(Vector3)normal;
        return overlap;
    }

    /// <summary>Sweeps this shape along a direction and finds its first contact with another.</summary>
    public readonly bool Sweep(in Shape other, Vector3 direction, float length, out float distance, out Vector3 point, out Vector3 normal)
    {
        distance = 0;
        point = default;
        normal = -direction;
        // Shrunk slightly, so that a shape that merely touches can move away or slide along.
        if (Grown(-1e-4f).Overlaps(other)) return true;

        var isHit = NarrowPhase.Sweep(this, other, Rotation, other.Rotation, JVector.Zero, other.Center - Center, direction, JVector.Zero,
            out _, out var at, out var towards, out distance);
        if (!isHit || distance > length || Vector3.Dot(towards, direction) < 1e-3f) return false;

        // Distance 0 is reserved for an initial overlap.
        distance = MathF.Max(distance, SkinMetres);
        point = Center + (Vector3)at;
        normal = -(Vector3)towards;
        return true;
    }
}
