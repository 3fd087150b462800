/*
 * Tests bounding boxes against a view volume. Both constructors turn a pose that looks along its
 * local +Z into six world-space planes, each a normal in XYZ and an offset in W, so that a point
 * is inside where dot(normal, point) + W is at least zero. Intersects relies only on that form,
 * whichever constructor made the planes.
 */
namespace Engine;

/// <summary>A view frustum for culling: six planes with inward normals.</summary>
public readonly struct Frustum
{
    readonly Vector4 _near, _far, _left, _right, _bottom, _top;

    /// <summary>A perspective frustum; the field of view is vertical, in degrees.</summary>
    public Frustum(Pose eye, float fieldOfView, float aspect, float near, float far)
    {
        var y = MathF.Tan(fieldOfView / 2 * Maths.DegToRad);
        var x = y * aspect;
        _near = Plane(Vector3.UnitZ, near);
        _far = Plane(-Vector3.UnitZ, -far);
        // The side planes pass through the eye, hence distance 0. At 90 degrees and aspect 1, x is
        // 1, and this plane keeps points with local X + Z >= 0.
        _left = Plane(new Vector3(1, 0, x), 0);
        _right = Plane(new Vector3(-1, 0, x), 0);
        _bottom = Plane(new Vector3(0, 1, y), 0);
        _top = Plane(new Vector3(0, -1, y), 0);

        Vector4 Plane(Vector3 inwards, float distance)
        {
            var normal = eye.Rotation.Rotate(Vector3.Normalize(inwards));
            return new Vector4(normal, -Vector3.Dot(normal, eye.Position) - distance);
        }
    }

    /// <summary>An orthographic frustum, for a directional light.</summary>
    public Frustum(Pose eye, Vector3 halfSize)
    {
        _near = Plane(Vector3.UnitZ, halfSize.Z);
        _far = Plane(-Vector3.UnitZ, halfSize.Z);
        _left = Plane(Vector3.UnitX, halfSize.X);
        _right = Plane(-Vector3.UnitX, halfSize.X);
        _bottom = Plane(Vector3.UnitY, halfSize.Y);
        _top = Plane(-Vector3.UnitY, halfSize.Y);

        Vector4 Plane(Vector3 inwards, float half)
        {
            var normal = eye.Rotation.Rotate(inwards);
            return new Vector4(normal, half - Vector3.Dot(normal, eye.Position));
        }
    }

    public bool Intersects(in Bounds bounds)
    {
        Vector3 center = bounds.Center, half = bounds.Size / 2;
        return Inside(_near) && Inside(_left) && Inside(_right) && Inside(_bottom) && Inside(_top) && Inside(_far);

        bool Inside(Vector4 plane)
        {
            var normal = new Vector3(plane.X, plane.Y, plane.Z);
            // The last term is the box's reach along the normal, so only a box wholly behind one
            // plane is rejected. A box outside near a corner of the volume can still pass.
            return Vector3.Dot(normal, center) + plane.W + Vector3.Dot(Vector3.Abs(normal), half) >= 0;
        }
    }
}
