/*
 * Stores one occluder's shape, offset and extent, and writes them to the particle renderer's
 * shader values. The setters pick the material and write at once; LateStep then repeats the write
 * so that the shader follows a moving occluder.
 */
namespace Game.Effect;

/// <summary>Tells a particle shader about a box or sphere on another object, which then blocks the particles.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class RayParticleOccluder : Component
{
    public enum OccluderType { Cube, Sphere }

    public Material? _SphereOccluderMaterial, _CubeOccluderMaterial;
    public ParticleSystem? _ParticleSystemRenderer;

    Transform? _occluder;
    Vector3 _centerOffset;
    float _extent;
    OccluderType _type;

    /// <summary>The extent is half the box's size; the offset is in the occluder's space.</summary>
    public void SetCubeOccluder(Transform occluder, float extent, Vector3 centerOffset) =>
        SetOccluder(OccluderType.Cube, _CubeOccluderMaterial, occluder, extent, centerOffset);

    public void SetSphereOccluder(Transform occluder, float radius, Vector3 centerOffset) =>
        SetOccluder(OccluderType.Sphere, _SphereOccluderMaterial, occluder, radius, centerOffset);

    public void UpdatePropertyBlock()
    {
        // Returns early before the first setter call and after the occluder is destroyed; in the
        // latter case the values written last remain.
        if (_occluder.Alive() is not { } occluder || _ParticleSystemRenderer.Alive() is not { Values: var values }) return;
        // A sphere needs only its centre in world space, while a box also needs the occluder's
        // rotation, so it gets the whole inverse matrix.
        if (_type == OccluderType.Sphere) values.Set("OccluderSphereCenter", new Vector4(occluder.PointToWorld(_centerOffset), 0));
        else values.Set("OccluderWorldToObject", occluder.InverseMatrix);
        values.Set("OccluderCenterOffset", new Vector4(_centerOffset, 0));
        values.Set("OccluderExtent", _extent);
    }

    protected override void LateStep() => UpdatePropertyBlock();

    void SetOccluder(OccluderType type, Material? material, Transform occluder, float extent, Vector3 centerOffset)
    {
        if (_ParticleSystemRenderer == null) return;
        _type = type;
        _occluder = occluder;
        _extent = extent;
        _centerOffset = centerOffset;
        // Replaces the whole material list; a null material leaves it empty.
        _ParticleSystemRenderer.Materials = material == null ? [] : [material];
        // Must come after the fields are stored, because it reads them.
        UpdatePropertyBlock();
    }
}
