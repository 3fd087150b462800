using Game.Effect;
using static Tests.TestObjects;

namespace Tests;

public sealed class PostEffectTests : EngineFixture
{
    static Matrix4x4 Mixer => ValueStore.Global.TryGet(ShaderValue.Id("ColorGradientMixerMatrix"), out Matrix4x4 mixer) ? mixer : default;

    static ColorGradientAreaAnchor Anchor(float x, float z, float red, float weight = 1) =>
        At(x, 9, z)
            .Add(new ColorGradientAreaAnchor { _AnchorSetting = new() { _Red = red }, _Weight = weight, _UseGlobalSetting = red == 0 });

    [Theory]
    [InlineData(0, 0, 1, 0.5f)]
    [InlineData(10, 0, 1, 2)]
    [InlineData(5, 5, 1, 3)]
    [InlineData(5, 5, 3, 3.5f)]
    [InlineData(0, 10, 0, 0.5f)]
    [InlineData(6, 6, 1, 0.5f)]
    public void The_first_triangle_around_the_camera_blends_its_corners(float x, float z, float weight, float red)
    {
        At(x, 0, z).Add<Camera>();
        SceneObject.Create("Post").Add(new PostEffectScript
        {
            _GlobalColorGradient = new() { _Red = 0.5f },
            _ColorGradientAreas =
            [
                new(Anchor(0, 0, 9), Anchor(5, 5, 9), Anchor(10, 10, 9)),
                new(Anchor(0, 0, 0), Anchor(10, 0, 2), Anchor(0, 10, 4, weight)),
                new(Anchor(0, 0, 9), Anchor(0, 10, 9), Anchor(10, 0, 9)),
                default,
            ],
        });
        Steps(1);
        Assert.Equal(red, Mixer.M11, 1e-4f);
    }

    [Fact]
    public void Gimmicks_have_a_grading_of_their_own_and_mixer_vectors_are_columns()
    {
        using var screen = Screen.OffScreen(16, 16);
        SceneObject.Create("Eye").Add<Camera>();
        var material = new Material("Red", new Color(1, 0, 0)) { Shader = "Unlit" };
        SceneObject.Create("Wall")
            .Add(new MeshRenderer { Mesh = new MeshBuilder().At(0, 0, 1).Plate(9, 9).Build("Wall"), Materials = [material] });
        var post = SceneObject.Create("Post").Add(new PostEffectScript
        {
            _GradientBaseDistance = 50,
            _GradientBaseDistanceGimmick = 50,
            _GlobalColorGradient = new() { _MixerR = Vector3.UnitZ },
            _GlobalColorGradientGimmick = new() { _Saturation = 0 },
        });
        AssertNear(Vector3.UnitZ, Pixel(), 0.02f);
        material.IsGimmick = true;
        AssertNear(new Vector3(0.299f), Pixel(), 0.02f);
        post.Enabled = false;
        AssertNear(Vector3.UnitX, Pixel(), 0.02f);

        Vector3 Pixel()
        {
            Steps(1);
            screen.Draw();
            return ((Vector4)screen.Read()[8, 8]).AsVector3();
        }
    }

    [Fact]
    public void A_room_opened_over_a_map_has_its_own_fog_whichever_closes_first()
    {
        var room = SceneObject.Create("Room", o => o.SetActive(false));
        room.Add(new Surroundings { Weather = new() { FogDistance = 7 } });
        var map = SceneObject.Create("Map").Add(new Surroundings { Weather = new() { FogDistance = 50 } });
        room.SetActive(true);
        AssertFog(7);
        room.SetActive(false);
        AssertFog(50);
        room.SetActive(true);
        map.Object.Destroy();
        AssertFog(7);

        static void AssertFog(float distance)
        {
            Steps(2);
            Assert.Equal((true, distance), (PostEffectScript.IsEnable(), ValueStore.Global.Float("Gradient_Base_Distance")));
        }
    }
}
