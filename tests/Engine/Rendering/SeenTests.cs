/*
 * Checks which drawing events Loop.Step raises when there is no screen. Renderers in the camera's
 * view get WillDraw once a step, and cameras get BeforeCull and AfterRender. The tests count or
 * record these calls over two steps.
 */
namespace Tests;

public sealed class SeenTests : Yard
{
    [Theory]
    [InlineData(0, 0, 5, true)]
    [InlineData(0, 0, -5, false)]
    [InlineData(20, 0, 5, false)]
    [InlineData(0, -1.5f, 1, true)]
    public void Steps_without_a_picture_tell_who_is_in_the_view(float x, float y, float z, bool seen)
    {
        SceneObject.Create("Eye", o => o.Add<Camera>());
        var told = 0;
        SceneObject.Create("Mob", o =>
        {
            o.Transform.Position = new Vector3(x, y, z);
            o.Add(new MeshRenderer { Mesh = new MeshBuilder().Box(Vector3.One).Build("Box") }).WillDraw += () => told++;
        });
        Loop.Step();
        Loop.Step();
        Assert.Equal(seen ? 2 : 0, told);
    }

    [Fact]
    public void Every_camera_hears_of_each_step_even_if_another_ones_hook_fails()
    {
        var heard = "";
        // The main camera's hook throws in each step, which leaves two entries in Errors, while
        // the other camera still hears both its events.
        SceneObject.Create("Eye", o => o.Add<Camera>().BeforeCull += () => throw new InvalidOperationException());
        SceneObject.Create("Other", o => o.Add<Camera>(c =>
        {
            c.IsMain = false;
            c.BeforeCull += () => heard += "cull ";
            c.AfterRender += () => heard += "render ";
        }));
        Loop.Step();
        Loop.Step();
        Assert.Equal("cull render cull render ", heard);
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
    }
}
