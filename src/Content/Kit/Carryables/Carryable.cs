namespace Content;

public static class Carryable
{
    /// <summary>Lets the magnet pick an object up. Objects with the same <paramref name="name"/> share one mesh.</summary>
    public static Grabbable MakeGrabbable(this Kit kit, SceneObject o, float mass, string name, Action<MeshBuilder> shape)
    {
        o.Layer = Const.LayerPointable;
        var body = o.Add(new Body { Mass = mass });
        var renderer = kit.AddSharedMesh(o, name, shape);
        renderer.Materials = Surfaces.Emissive(kit.Palette.Light * 0.25f)[..renderer.Materials.Length];
        renderer.Values.Set("_EmissionScale", 0);
        renderer.FadesNearCamera = true;
        o.Add(new IgnoreCollisionController { _Rigidbody = body, _Colliders = [.. o.GetAll<Collider>()] });
        return o.Add<Grabbable>(g =>
        {
            g._Rigidbody = body;
            g._EmitRenderers = [renderer];
            MagnetTuning.Tune(g);
        });
    }
}
