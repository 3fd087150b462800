/*
 * Checks the camera callbacks that a frame raises without any screen being drawn: WillDraw on
 * renderers in view, and BeforeCull and AfterRender on each camera. Both tests build a small
 * scene, step two frames and compare what the callbacks recorded.
 */
namespace Tests;

public sealed class VisibilityTests : EngineFixture
{
    [Theory]
    [InlineData(0, 0, 5, true)]
    [InlineData(0, 0, -5, false)]
    [InlineData(20, 0, 5, false)]
    [InlineData(0, -1.5f, 1, true)]
    public void WillDraw_is_raised_inside_the_frustum_even_without_rendering(float x, float y, float z, bool seen)
    {
        SceneObject.Create("Eye", o => o.Add(new Camera { FieldOfView = 75 }));
        var calls = 0;
        SceneObject.Create("Mob", o =>
        {
            o.Transform.Position = new Vector3(x, y, z);
            // The box is 1 m wide, so at (0, -1.5, 1) its centre lies outside the 75 degree view
            // while an edge still reaches in; a test of the centre alone would miss it.
            o.Add(new MeshRenderer { Mesh = new MeshBuilder().Box(Vector3.One).Build("Box") }).WillDraw += () => calls++;
        });
        Loop.Step();
        Loop.Step();
        Assert.Equal(seen ? 2 : 0, calls);
    }

    [Fact]
    public void A_failing_camera_hook_does_not_stop_the_other_cameras()
    {
        var events = "";
        SceneObject.Create("Eye", o => o.Add(new Camera { FieldOfView = 75 }).BeforeCull += () => throw new InvalidOperationException());
        SceneObject.Create("Other", o => o.Add<Camera>(c =>
        {
            c.IsMain = false;
            c.BeforeCull += () => events += "cull ";
            c.AfterRender += () => events += "render ";
        }));
        Loop.Step();
        Loop.Step();
        Assert.Equal("cull render cull render ", events);
        // One error for each frame: the failing hook stays subscribed and is called again.
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
    }
}
