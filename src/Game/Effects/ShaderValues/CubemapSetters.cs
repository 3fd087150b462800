namespace Game.Effect;

/// <summary>Gives a reflecting mesh the sky's cube map and rotation when it is enabled.</summary>
public sealed class SetSkyboxCubemap : Component
{
    public MeshRenderer? _TargetMeshRenderer;

    protected override void OnEnable()
    {
        if (_TargetMeshRenderer.Alive() is not { Values: var values }) return;
        var sky = Weather.Sky.Values;
        if (!sky.TryGet(ShaderValue.Id("_Rotation"), out Vector4 degrees) || !sky.TryGet(ShaderValue.Id("_CubeMap"), out Texture? cube))
        {
            cube = Texture.BlackCube;
            degrees = Vector4.Zero;
        }
        values.Set("_EnvMap", cube);
        values.Set("_Quaternion", Maths.AngleAxis(degrees.X, Vector3.UnitY).AsVector4());
    }
}

/// <summary>Shows a cube map through a warp gate, turned by an angle in degrees.</summary>
public sealed class SetWarpGateCubemap : Component
{
    public MeshRenderer? _WarpGateMeshRenderer;
    public Texture? _CubemapToSet;
    public float _XZAngle;

    protected override void LateStep()
    {
        if (_WarpGateMeshRenderer.Alive() is not { Values: var values } || _CubemapToSet == null) return;
        values.Set("_SeeThroughCubemap", _CubemapToSet);
        values.Set("_XZAngle", _XZAngle);
    }
}
